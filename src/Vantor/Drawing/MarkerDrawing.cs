using SkiaSharp;

namespace Vantor;

/// <summary>
/// Discs and lines for developers' eyes, over a camera's picture, at places in the world. They show only from within
/// <see cref="Component.OnDrawMarkers"/>, which runs only where <see cref="EngineOptions.DrawsMarkers"/> asks for it.
/// </summary>
public static class MarkerDrawing
{
    private const float LINE_WIDTH = 2f;

    private static readonly EngineLocal<Pen> s_Pen = new(() => new Pen());

    /// <summary>Of what is drawn next. Each component begins with white.</summary>
    public static Color Color
    {
        get => s_Pen.Value.Color;
        set => s_Pen.Value.Color = value;
    }

    /// <summary>The one that has just drawn; none outside the hook.</summary>
    public static Camera? Camera => s_Pen.Value.Camera;

    public static void Disc(Vector3 center, float radius) => s_Pen.Value.Canvas?.DrawCircle(center.X, -center.Y, radius, Paint());

    /// <summary>Equally thick on the screen, however near the camera is.</summary>
    public static void Line(Vector3 from, Vector3 to) => s_Pen.Value.Canvas?.DrawLine(from.X, -from.Y, to.X, -to.Y, Paint());

    internal static void DrawAll(List<Component> components, Camera camera, in DrawContext context)
    {
        var pen = s_Pen.Value;
        context.Enter(Matrix4x4.Identity);
        (pen.Camera, pen.Canvas) = (camera, context.Canvas);
        pen.Paint.StrokeWidth = LINE_WIDTH * 2f * camera.OrthographicSize / camera.PixelRect.Height;
        foreach (var component in components)
        {
            pen.Color = Color.White;
            Engine.Guard(component, static c => c.OnDrawMarkers());
        }
        (pen.Camera, pen.Canvas) = (null, null);
    }

    private static SKPaint Paint()
    {
        var pen = s_Pen.Value;
        pen.Paint.Color = pen.Color.ToSkia();
        return pen.Paint;
    }

    private sealed class Pen
    {
        public readonly SKPaint Paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        public Color Color;
        public Camera? Camera;
        public SKCanvas? Canvas;
    }
}
