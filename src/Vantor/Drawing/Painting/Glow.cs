using SkiaSharp;

namespace Vantor;

/// <summary>
/// The shine effect: a slanted band of light, and an even brightening. The light lies on a layer with the picture,
/// so that it stays within the picture's shape.
/// </summary>
internal readonly record struct Glow(float Location, float Width, float Flash)
{
    private const float SLANT = 0.4f;

    // from -0.5 to 0.5: nothing, light, nothing
    private static readonly SKPaint s_Band = new()
    {
        BlendMode = SKBlendMode.SrcATop,
        Shader = SKShader.CreateLinearGradient(new(-0.5f, 0f), new(0.5f, 0f),
            [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(180), SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp),
    };

    public static Glow Of(Material material)
        => new(material.GetFloat("_ShineLocation"), material.GetFloat("_ShineWidth"), material.GetFloat("_FlashAmount"));

    // location 0.2 is the place where a sweep begins or rests: the band then lies just left of the picture
    private float Center => (Location - 0.2f) * 1.4f - SLANT / 2f - Width / 2f;

    private bool HasBand => Width > 0f && Center + (Width + SLANT) / 2f > 0.001f && Center - (Width + SLANT) / 2f < 1f;

    public bool IsVisible => Flash > 0f || HasBand;

    /// <param name="place">From the picture's pixels to the canvas.</param>
    public void Begin(SKCanvas canvas, in Matrix3x2 place, SKSize size)
    {
        canvas.SetMatrix(place.ToSkia());
        canvas.SaveLayer(new SKRect(0f, 0f, size.Width, size.Height), null);
    }

    public void End(SKCanvas canvas, in Matrix3x2 place, SKSize size)
    {
        if (HasBand)
        {
            var band = new Matrix3x2(size.Width * Width, 0f, -size.Width * SLANT, size.Height, size.Width * (Center + SLANT / 2f), 0f);
            canvas.SetMatrix((band * place).ToSkia());
            canvas.DrawRect(-0.5f, 0f, 1f, 1f, s_Band);
        }
        if (Flash > 0f)
            canvas.DrawColor(Color.White.WithAlpha(Flash).ToSkia(), SKBlendMode.SrcATop);
        canvas.Restore();
    }
}
