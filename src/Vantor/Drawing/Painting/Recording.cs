using SkiaSharp;

namespace Vantor;

/// <summary>
/// What a camera saw at one moment, as steps of drawing that any thread can carry out later. It holds the pictures that it needs,
/// until the last of its holders has disposed it.
/// </summary>
internal sealed class Recording(SKPicture steps, int width, int height) : IDisposable
{
    private int m_Holders = 1;

    public int Width => width;
    public int Height => height;

    public Recording Share()
    {
        Interlocked.Increment(ref m_Holders);
        return this;
    }

    /// <summary>On black.</summary>
    public SKImage Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.DrawPicture(steps);
        surface.Canvas.DrawColor(SKColors.Black, SKBlendMode.DstOver);

        // the fine art was decoded for this one drawing
        SKGraphics.PurgeResourceCache();
        return surface.Snapshot();
    }

    public void Dispose()
    {
        if (Interlocked.Decrement(ref m_Holders) == 0)
            steps.Dispose();
    }
}
