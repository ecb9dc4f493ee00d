using SkiaSharp;

namespace Vantor;

/// <summary>What all drawing of an engine shares: paint, filters, and pictures kept ready in their drawn size.</summary>
internal sealed class Brushes
{
    private readonly SKPaint m_Paint = new();
    private readonly SKPaint m_Plain = new() { IsAntialias = true };
    private readonly ReadyPictures m_Ready = new();

    public ColorFilters Filters { get; } = new();

    /// <summary>The surface is plain memory: scaling and tinting cost more than copying.</summary>
    public bool IsRaster { get; set; }

    /// <summary>For a drawing that is no frame on the screen.</summary>
    public StillPictures? Stills { get; set; }

    public void BeginFrame() => m_Ready.BeginFrame();

    public void ForgetUnseen() => m_Ready.Forget(frames: 1);

    /// <param name="place">From the picture's pixels, counted from the source's corner, to the canvas.</param>
    /// <param name="isFleeting">It is seen for a frame or two, like a film's.</param>
    public void Draw(SKCanvas canvas, SKImage image, in SKRect source, in Matrix3x2 place, float alpha, SKColorFilter? filter, bool isFleeting)
    {
        bool isUpright = Math.Abs(place.M12) + Math.Abs(place.M21) < 1e-4f && place.M11 > 0f && place.M22 > 0f;
        bool isFullSize = isUpright && Math.Abs(place.M11 - 1f) + Math.Abs(place.M22 - 1f) < 1e-3f;
        m_Paint.Color = Color.White.WithAlpha(alpha).ToSkia();

        if (IsRaster && !isFleeting && !(isFullSize && filter is null))
        {
            var key = new ReadyPictures.Key(image, source, place, filter);
            if (m_Ready.TryDraw(canvas, key, place.Translation, m_Paint))
                return;
            if (m_Ready.IsWorthKeeping(key) && m_Ready.Begin(key, source.Size, isUpright, isUpright && image.AlphaType == SKAlphaType.Opaque, out var keeping))
            {
                m_Paint.Color = SKColors.White;
                DrawNow(keeping.Canvas, image, source, place with { Translation = keeping.Offset }, filter, isUpright, isFullSize);
                m_Ready.End(key, keeping);
                m_Paint.Color = Color.White.WithAlpha(alpha).ToSkia();
                m_Ready.TryDraw(canvas, key, place.Translation, m_Paint);
                return;
            }
        }
        DrawNow(canvas, image, source, place, filter, isUpright, isFullSize);
    }

    /// <summary>A paint for one drawing; the next call changes it.</summary>
    public SKPaint Plain(Color color, SKShader? shader, SKColorFilter? filter)
    {
        m_Plain.Color = color.ToSkia();
        m_Plain.Shader = shader;
        m_Plain.ColorFilter = filter;
        return m_Plain;
    }

    private void DrawNow(SKCanvas canvas, SKImage image, in SKRect source, in Matrix3x2 place, SKColorFilter? filter, bool isUpright, bool isFullSize)
    {
        m_Paint.ColorFilter = filter;
        m_Paint.IsAntialias = !isUpright;
        if (isUpright)
        {
            // a picture in its full size is crisp, and fastest, on whole pixels
            float left = isFullSize ? MathF.Round(place.M31) : place.M31, top = isFullSize ? MathF.Round(place.M32) : place.M32;
            float width = isFullSize ? source.Width : source.Width * place.M11, height = isFullSize ? source.Height : source.Height * place.M22;
            canvas.ResetMatrix();
            canvas.DrawImage(image, source, SKRect.Create(left, top, width, height), isFullSize ? SKSamplingOptions.Default : Texture.Smooth, m_Paint);
        }
        else
        {
            canvas.SetMatrix(place.ToSkia());
            canvas.DrawImage(image, source, SKRect.Create(source.Width, source.Height), Texture.Smooth, m_Paint);
        }
        m_Paint.ColorFilter = null;
    }
}
