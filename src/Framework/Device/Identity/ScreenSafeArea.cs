namespace Korvo.Hardware;

/// <summary>
/// What notches and round corners leave of the screen: in whole pixels from the lower left, or, normalized, in parts of its
/// width and height. Symmetric: the larger inset of two opposite sides counts for both, so that what is centred stays so.
/// </summary>
public static class ScreenSafeArea
{
    public static Vector2 Insets => GetInsets(Screen.SafeArea);

    public static Vector2 Size => Truncate(Screen.SafeArea.Size);

    public static Vector2 SymmetricInsets => GetSymmetricInsets(Screen.SafeArea, ScreenSize);

    public static Vector2 NormalizedInsets => Insets / ScreenSize;

    public static Vector2 NormalizedSize => Size / ScreenSize;

    public static Vector2 NormalizedSymmetricInsets => SymmetricInsets / ScreenSize;

    public static Vector2 NormalizedSymmetricSize => Vector2.One - (2f * NormalizedSymmetricInsets);

    private static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    internal static Vector2 GetSymmetricInsets(Rect safeArea, Vector2 screenSize)
        => Truncate(Vector2.Max(GetInsets(safeArea), screenSize - safeArea.Size - GetInsets(safeArea)));

    private static Vector2 GetInsets(Rect safeArea) => Truncate(safeArea.Position);

    private static Vector2 Truncate(Vector2 pixels) => Vector2.Truncate(pixels);
}
