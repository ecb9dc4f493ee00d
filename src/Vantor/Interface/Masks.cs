using SkiaSharp;

namespace Vantor;

/// <summary>Hides what reaches out of its area; hidden things can't be touched.</summary>
public class RectangleMask : InterfacePart
{
    internal virtual void Begin(in DrawContext context)
    {
        var area = Rectangle.Area;
        context.Enter(Transform.LocalToWorld);
        context.Canvas.ClipRect(new SKRect(area.Left, -area.Top, area.Right, -area.Bottom), SKClipOperation.Intersect, antialias: true);
    }

    internal virtual void End(in DrawContext context) { }
}

/// <summary>Shows of its children only what lies on the graphic of the same object.</summary>
public class Mask : RectangleMask
{
    private static readonly SKPaint s_Keep = new() { BlendMode = SKBlendMode.DstIn };

    /// <summary>Off: the graphic is only the shape.</summary>
    [Authored] public bool ShowsGraphic { get; set; } = true;

    internal override void Begin(in DrawContext context)
    {
        base.Begin(context);
        context.Canvas.SaveLayer(null);
    }

    internal override void End(in DrawContext context)
    {
        context.Canvas.SaveLayer(s_Keep);
        Get<Graphic>()?.Draw(context, Color.White);
        context.Canvas.Restore();
        context.Canvas.Restore();
    }
}
