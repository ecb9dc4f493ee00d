namespace Korvo.Hardware;

/// <summary>
/// What notches and round corners leave of the screen, in parts of its width and height. The larger inset of two opposite
/// sides counts for both, so that what is centred stays so.
/// </summary>
public static class ScreenSafeArea
{
    public static Vector2 NormalizedSymmetricInsets => GetNormalizedSymmetricInsets(Screen.SafeArea, new(Screen.Width, Screen.Height));

    public static Vector2 NormalizedSymmetricSize => Vector2.One - (2f * NormalizedSymmetricInsets);

    internal static Vector2 GetNormalizedSymmetricInsets(Rect safeArea, Vector2 screenSize)
        => Vector2.Max(safeArea.Position, screenSize - safeArea.Position - safeArea.Size) / screenSize;
}
