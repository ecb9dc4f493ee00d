namespace Korvo.Hardware;

/// <summary>
/// What notches and round corners leave of the screen: in whole pixels from the lower left, or, normalized, in parts of its
/// width and height. Symmetric: the larger inset of two opposite sides counts for both, so that what is centred stays so.
/// </summary>
public static class ScreenSafeArea
{
    public static Vector2 Insets => GetInsets();
    public static Vector2 Size => GetSize();
    public static Vector2 SymmetricInsets => GetSymmetricInsets();
    public static Vector2 NormalizedInsets => GetNormalizedInsets();
    public static Vector2 NormalizedSize => GetNormalizedSize();
    public static Vector2 NormalizedSymmetricInsets => GetNormalizedSymmetricInsets();
    public static Vector2 NormalizedSymmetricSize => GetNormalizedSymmetricSize();

    private static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    public static Rect GetSafeArea() => Screen.SafeArea;

    public static Vector2 GetInsets() => GetInsets(GetSafeArea());

    public static Vector2 GetSize() => Truncate(GetSafeArea().Size);

    public static Vector2 GetSymmetricInsets() => GetSymmetricInsets(GetSafeArea(), ScreenSize);

    public static Vector2 GetNormalizedInsets() => GetInsets() / ScreenSize;

    public static Vector2 GetNormalizedSize() => GetSize() / ScreenSize;

    public static Vector2 GetNormalizedSymmetricInsets() => GetSymmetricInsets() / ScreenSize;

    public static Vector2 GetNormalizedSymmetricSize() => Vector2.One - (2f * GetNormalizedSymmetricInsets());

    internal static Vector2 GetSymmetricInsets(Rect safeArea, Vector2 screenSize)
        => Truncate(Vector2.Max(GetInsets(safeArea), screenSize - safeArea.Size - GetInsets(safeArea)));

    private static Vector2 GetInsets(Rect safeArea) => Truncate(safeArea.Position);

    private static Vector2 Truncate(Vector2 pixels) => Vector2.Truncate(pixels);
}
