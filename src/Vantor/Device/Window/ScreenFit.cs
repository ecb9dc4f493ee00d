namespace Vantor;

/// <summary>
/// How the fixed 768 × 1024 screen lies in a surface of any size: as large as it fits, in the middle, bars
/// beside it. Surface pixels count from the top left, screen pixels from the bottom left.
/// </summary>
/// <param name="Scale">Surface pixels per screen pixel.</param>
/// <param name="Left">Width of the left bar in surface pixels.</param>
/// <param name="Top">Height of the upper bar in surface pixels.</param>
internal readonly record struct ScreenFit(float Scale, float Left, float Top)
{
    public const int WIDTH = 768;
    public const int HEIGHT = 1024;

    public static ScreenFit For(int surfaceWidth, int surfaceHeight)
    {
        float scale = Math.Max(Math.Min(surfaceWidth / (float)WIDTH, surfaceHeight / (float)HEIGHT), 1f / HEIGHT);

        // whole pixels: a picture that starts between two of them is blurred
        return new(scale, MathF.Floor((surfaceWidth - WIDTH * scale) / 2f), MathF.Floor((surfaceHeight - HEIGHT * scale) / 2f));
    }

    public Vector2 ToScreen(Vector2 surface) => new((surface.X - Left) / Scale, HEIGHT - (surface.Y - Top) / Scale);

    public Vector2 ToSurface(Vector2 screen) => new(Left + screen.X * Scale, Top + (HEIGHT - screen.Y) * Scale);
}
