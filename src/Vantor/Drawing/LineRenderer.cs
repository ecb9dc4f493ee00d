namespace Vantor;

/// <summary>A straight line between two points of its object's own space. It is drawn at the object's depth.</summary>
public sealed class LineRenderer : Renderer
{
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }
    [Authored] public float Width { get; set; } = 2f;
    [Authored] public Color Color { get; set; } = Color.White;

    public override Bounds Bounds => Shape.ToWorld(ShapeToWorld);

    private Rect Shape => new(0f, -Width / 2f, (To - From).AsVector2().Length(), Width);

    private Matrix4x4 ShapeToWorld => Matrix4x4.CreateRotationZ(MathF.Atan2(To.Y - From.Y, To.X - From.X)) * Matrix4x4.CreateTranslation(From) * Transform.LocalToWorld;

    internal override void Draw(in DrawContext context) => context.Fill(Shape, ShapeToWorld, Color * (SharedMaterial?.Color ?? Color.White));
}
