using SkiaSharp;

namespace Vantor;

/// <summary>A turning ring in front of everything, which says that the device is busy.</summary>
public sealed class BusySign : AfterEffect
{
    private const int DOTS = 10;
    private const float RING_RADIUS = 40f;
    private const float DOT_RADIUS = 9f;
    private const float TURNS_A_SECOND = 0.9f;

    private static readonly EngineLocal<BusySign?> s_Shown = new();

    private readonly SKPaint m_Paint = new() { IsAntialias = true };
    private bool m_HasDimGround;

    public static void Show(bool hasDimGround)
    {
        if (!s_Shown.Value.Exists())
        {
            var home = new SceneObject(nameof(BusySign));
            home.KeepAcrossScenes();
            home.Add(new Camera { Order = float.MaxValue, LayerMask = 0, ClearMode = ClearMode.DepthOnly });
            s_Shown.Value = home.Add<BusySign>();
        }
        s_Shown.Value.m_HasDimGround = hasDimGround;
    }

    public static void Hide() => s_Shown.Value?.Owner.Destroy();

    protected internal override void OnDestroy() => m_Paint.Dispose();

    protected internal override void OnPicture(in CameraPicture picture)
    {
        var canvas = picture.Canvas;
        if (m_HasDimGround)
            canvas.DrawColor(SKColors.Black.WithAlpha(128), SKBlendMode.SrcOver);

        // on a dark disc, so that it is seen on any picture
        var middle = new SKPoint(picture.Area.MidX, picture.Area.MidY);
        m_Paint.Color = SKColors.Black.WithAlpha(150);
        canvas.DrawCircle(middle, RING_RADIUS + 3f * DOT_RADIUS, m_Paint);
        for (int i = 0; i < DOTS; i++)
        {
            float behind = (float)i / DOTS;
            var (x, y) = float.SinCos(MathF.Tau * (Time.UnscaledNow * TURNS_A_SECOND - behind));
            m_Paint.Color = Color.White.WithAlpha(1f - behind).ToSkia();
            canvas.DrawCircle(middle.X + x * RING_RADIUS, middle.Y + y * RING_RADIUS, DOT_RADIUS * (1f - behind / 2f), m_Paint);
        }
    }
}
