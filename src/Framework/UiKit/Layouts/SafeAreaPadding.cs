namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Keeps its area away from notches and rounded corners.</summary>
public sealed class SafeAreaPadding : InterfacePart
{
    public static void ApplyPadding(Rectangle area)
    {
        var padding = GetSafePaddingRatio();
        area.AnchorMax -= padding;
        area.AnchorMin += padding;
    }

    /// <summary>In parts of the screen, for both sides the larger one.</summary>
    public static Vector2 GetSafePaddingRatio() => ScreenSafeArea.NormalizedSymmetricInsets;

    protected override void OnCreate() => ApplyPadding(Rectangle);
}
