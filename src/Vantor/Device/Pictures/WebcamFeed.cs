using SkiaSharp;

namespace Vantor;

/// <summary>
/// A camera's live picture, as a phone's camera gives it: the middle 3 : 4, lying on its side. Turned back by
/// <see cref="ROTATION_ANGLE"/> it stands upright and is mirrored. The camera is open, and its light on, only while it plays.
/// </summary>
public sealed class WebcamFeed : IDisposable
{
    /// <summary>In degrees, clockwise.</summary>
    public const int ROTATION_ANGLE = 270;

    private const float SECONDS_TO_OPEN = 30f;
    private const float SECONDS_OF_SILENCE = 5f;
    private const int TILE = 32;

    private readonly FrameReader m_Reader;
    private IOpenWebcam? m_Open;
    private SKBitmap? m_Pixels;
    private SKImage? m_Image;
    private WebcamState m_State;
    private float m_SilentSeconds;
    private bool? m_WasAllowed;

    public WebcamFeed(Webcam camera)
    {
        Camera = camera;
        m_Reader = Take;
    }

    public Webcam Camera { get; }

    /// <summary>The last picture that came; none before the first. It belongs to the feed.</summary>
    public Texture? Texture { get; private set; }

    public bool IsPlaying => m_Open is not null;

    /// <summary>A picture has come since it began to play.</summary>
    public bool IsLive { get; private set; }

    /// <summary>It has stopped by itself: refused, busy, unplugged or silent. Its camera is no longer among <see cref="Webcams.Usable"/>.</summary>
    public bool HasFailed { get; private set; }

    public void Play()
    {
        if (IsPlaying)
            return;

        // who sat there before the failure may be long gone
        if (HasFailed)
            Forget();
        (HasFailed, m_SilentSeconds) = (false, 0f);
        m_Open = Webcams.Device.Open(Camera);
        if (m_Open is null)
            Fail();
    }

    /// <summary>Closes the camera. The last picture stays.</summary>
    public void Stop()
    {
        m_Open?.Dispose();
        (m_Open, IsLive) = (null, false);
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (m_Open is null)
            return;
        var state = m_Open.State;
        if (state != m_State)
            (m_State, m_SilentSeconds) = (state, 0f);
        m_SilentSeconds += Time.UnscaledDelta;
        if (state is WebcamState.Running or WebcamState.Refused)
            TellAnswer(state == WebcamState.Running);
        if (state == WebcamState.Running)
            m_Open.Read(m_Reader);

        // a refusal is meant for all cameras
        if (state == WebcamState.Refused)
            Webcams.GiveUp(static _ => true);
        // a parent may take any time to read the question
        float patience = state switch { WebcamState.Opening => SECONDS_TO_OPEN, WebcamState.Asking => float.PositiveInfinity, _ => SECONDS_OF_SILENCE };
        if (state is WebcamState.Refused or WebcamState.Gone || m_SilentSeconds >= patience)
            Fail();
    }

    public void Dispose()
    {
        Stop();
        Forget();
    }

    private void TellAnswer(bool isAllowed)
    {
        if (m_WasAllowed != isAllowed)
            AppCallbacks.Current.Send("OnCameraAuthorization", isAllowed ? "3" : "2");
        m_WasAllowed = isAllowed;
    }

    private void Fail()
    {
        Stop();
        HasFailed = true;
        Webcams.GiveUp(camera => camera.Name == Camera.Name);
    }

    private unsafe void Take(ReadOnlySpan<uint> pixels, int width, int height, int stride)
    {
        int unit = Math.Min(width / 3, height / 4), across = 3 * unit, up = 4 * unit;
        if (unit == 0 || pixels.Length < (height - 1) * stride + width)
            return;
        if (m_Pixels?.Width != up)
        {
            Forget();
            m_Pixels = new SKBitmap(new SKImageInfo(up, across, SKColorType.Bgra8888, SKAlphaType.Opaque));
        }
        fixed (uint* first = pixels)
            LayOnSide(first + ((height + up) / 2 - 1) * stride + (width + across) / 2 - 1, stride, (uint*)m_Pixels.GetPixels(), up, across);

        // the same pixels under a new name, so that nothing made of the last picture is shown again
        var last = m_Image;
        m_Image = SKImage.FromPixels(m_Pixels.Info, m_Pixels.GetPixels());
        (Texture ??= new Texture(m_Image) { Name = "Webcam" }).Borrow(m_Image);
        last?.Dispose();
        (IsLive, m_SilentSeconds) = (true, 0f);
    }

    /// <summary>Each row becomes a column of the source, read from its lower right corner. Tile by tile, which stays in the processor's cache.</summary>
    private static unsafe void LayOnSide(uint* lowerRight, int stride, uint* target, int width, int height)
    {
        for (int left = 0; left < width; left += TILE)
        {
            int count = Math.Min(TILE, width - left);
            for (int y = 0; y < height; y++)
            {
                uint* from = lowerRight - (nint)left * stride - y, to = target + (nint)y * width + left;
                for (uint* end = to + count; to < end; to++, from -= stride)
                    *to = *from | 0xFF000000;
            }
        }
    }

    private void Forget()
    {
        Texture?.DestroyNow();
        m_Image?.Dispose();
        m_Pixels?.Dispose();
        (Texture, m_Image, m_Pixels) = (null, null, null);
    }
}
