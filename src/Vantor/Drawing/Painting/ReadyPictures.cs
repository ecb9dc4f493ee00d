using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantor;

/// <summary>
/// Pictures in the very size, turn and tint in which they stand on the screen. Without a graphics card, copying one
/// costs a tenth to a hundredth of scaling it again. What looks the same for a second frame is kept; what moves or
/// changes is drawn afresh.
/// </summary>
internal sealed class ReadyPictures
{
    private const long MOST_BYTES = 96 << 20;
    private const int FRAMES_KEPT = 100;

    /// <summary>Everything that shapes the pixels, but for the whole pixels of the place.</summary>
    public readonly record struct Key
    {
        private readonly SKImage m_Image;
        private readonly SKColorFilter? m_Filter;
        private readonly SKRect m_Source;
        private readonly Vector4 m_Shape;
        private readonly Vector2 m_Fraction;

        public Key(SKImage image, in SKRect source, in Matrix3x2 place, SKColorFilter? filter)
        {
            m_Image = image;
            m_Source = source;
            m_Filter = filter;
            m_Shape = new(place.M11, place.M12, place.M21, place.M22);
            m_Fraction = Fraction(place.Translation);
        }

        public readonly Matrix3x2 Place => new(m_Shape.X, m_Shape.Y, m_Shape.Z, m_Shape.W, m_Fraction.X, m_Fraction.Y);
    }

    public readonly record struct Keeping(SKSurface Surface, SKCanvas Canvas, SKPointI Corner, Vector2 Offset);

    private struct Ready
    {
        public SKImage Image;
        public SKPointI Corner;
        public int LastFrame;
    }

    private readonly Dictionary<Key, Ready> m_Ready = [];
    private HashSet<Key> m_Asked = [];
    private HashSet<Key> m_AskedBefore = [];
    private long m_Bytes;
    private int m_Frame;

    public void BeginFrame()
    {
        (m_Asked, m_AskedBefore) = (m_AskedBefore, m_Asked);
        m_Asked.Clear();
        if (++m_Frame % FRAMES_KEPT == 0)
            Forget(FRAMES_KEPT);
    }

    /// <summary>Lets go of what wasn't drawn for so many frames, and with that of the pictures that it was made from.</summary>
    public void Forget(int frames)
    {
        foreach (var (key, ready) in m_Ready)
        {
            if (m_Frame - ready.LastFrame < frames)
                continue;
            m_Bytes -= ready.Image.Info.BytesSize64;
            ready.Image.Dispose();
            m_Ready.Remove(key);
        }
    }

    public bool TryDraw(SKCanvas canvas, in Key key, Vector2 position, SKPaint paint)
    {
        ref var ready = ref CollectionsMarshal.GetValueRefOrNullRef(m_Ready, key);
        if (System.Runtime.CompilerServices.Unsafe.IsNullRef(ref ready))
            return false;
        ready.LastFrame = m_Frame;
        var whole = Whole(position);
        canvas.ResetMatrix();
        canvas.DrawImage(ready.Image, whole.X + ready.Corner.X, whole.Y + ready.Corner.Y, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        return true;
    }

    public bool IsWorthKeeping(in Key key)
    {
        m_Asked.Add(key);
        return m_AskedBefore.Contains(key);
    }

    /// <summary>A canvas for the picture's pixels; false when it would take too much memory.</summary>
    /// <param name="isUpright">It covers whole pixels, without a soft edge.</param>
    public bool Begin(in Key key, SKSize size, bool isUpright, bool isOpaque, out Keeping keeping)
    {
        keeping = default;
        var box = key.Place.ToSkia().MapRect(SKRect.Create(size));
        box = isUpright
            ? new(MathF.Round(box.Left), MathF.Round(box.Top), MathF.Round(box.Right), MathF.Round(box.Bottom))
            : new(MathF.Floor(box.Left), MathF.Floor(box.Top), MathF.Ceiling(box.Right), MathF.Ceiling(box.Bottom));
        var corner = new SKPointI((int)box.Left, (int)box.Top);
        var info = new SKImageInfo((int)box.Width, (int)box.Height, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        if (m_Bytes + info.BytesSize64 > MOST_BYTES || SKSurface.Create(info) is not { } surface)
            return false;
        keeping = new(surface, surface.Canvas, corner, key.Place.Translation - new Vector2(corner.X, corner.Y));
        return true;
    }

    public void End(in Key key, in Keeping keeping)
    {
        var image = keeping.Surface.Snapshot();
        keeping.Surface.Dispose();
        m_Ready[key] = new Ready { Image = image, Corner = keeping.Corner, LastFrame = m_Frame };
        m_Bytes += image.Info.BytesSize64;
    }

    // eighths of a pixel: finer than an eye can see
    private static Vector2 Fraction(Vector2 position)
    {
        var eighths = Eighths(position);
        return (eighths - Vector2.Create(8f) * Floor(eighths / 8f)) / 8f;
    }

    private static Vector2 Whole(Vector2 position) => Floor(Eighths(position) / 8f);

    private static Vector2 Eighths(Vector2 position) => Floor(position * 8f + new Vector2(0.5f));

    private static Vector2 Floor(Vector2 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y));
}
