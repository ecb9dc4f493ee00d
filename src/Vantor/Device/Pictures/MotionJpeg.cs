using SkiaSharp;

namespace Vantor;

/// <summary>
/// Decodes a webcam's pictures one after the other in the background: a large one takes about as long as a frame. Many cameras leave out
/// tables that a JPEG has. SDL makes grey pictures of theirs; Skia knows what belongs there.
/// </summary>
internal sealed unsafe class MotionJpeg : IDisposable
{
    private const uint MISSING_PIXEL = 0xFF808080;

    private readonly SKBitmap m_Pixels;
    private readonly Func<bool> m_Decode;
    private SKData? m_Jpeg;
    private Task<bool>? m_Decoding;

    public MotionJpeg(int width, int height)
    {
        m_Pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        m_Decode = Decode;
    }

    public bool IsBusy => m_Decoding is { IsCompleted: false };

    /// <summary>Not while it is busy. The picture is copied; a damaged one is left out.</summary>
    public void Begin(ReadOnlySpan<byte> jpeg)
    {
        // some cameras leave out the end too, and without one the decoder gives up the last rows
        m_Jpeg = SKData.Create(jpeg.Length + 2);
        jpeg.CopyTo(m_Jpeg.Span);
        m_Jpeg.Span[^2] = 0xFF;
        m_Jpeg.Span[^1] = 0xD9;
        m_Decoding = Task.Run(m_Decode);
    }

    /// <summary>Hands over the picture that was begun last, once.</summary>
    public void Read(FrameReader reader)
    {
        if (m_Decoding is not { IsCompleted: true } done)
            return;
        m_Decoding = null;
        if (done.Result)
            reader(new((void*)m_Pixels.GetPixels(), m_Pixels.Width * m_Pixels.Height), m_Pixels.Width, m_Pixels.Height, m_Pixels.Width);
    }

    public void Dispose()
    {
        m_Decoding?.Wait();
        m_Pixels.Dispose();
    }

    private bool Decode()
    {
        using var jpeg = m_Jpeg!;
        if (!PictureFile.DecodeJpeg(jpeg, m_Pixels.Info, m_Pixels.GetPixels()))
            return false;

        // what the cable has lost on the way is filled with grey, and that counts as a success
        var lastRow = new ReadOnlySpan<uint>((void*)m_Pixels.GetAddress(0, m_Pixels.Height - 1), m_Pixels.Width);
        return lastRow.ContainsAnyExcept(MISSING_PIXEL);
    }
}
