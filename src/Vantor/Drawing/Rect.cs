namespace Vantor;

/// <summary>An upright rectangle, y up: (X, Y) is its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Right => X + Width;
    public float Bottom => Y;
    public float Top => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2f, Y + Height / 2f);

    public static Rect FromEdges(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);

    /// <summary>Left and lower edge belong to it, right and upper edge don't.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>The upright box in the world around a rectangle of an object's own space.</summary>
    internal Bounds ToWorld(in Matrix4x4 localToWorld) => new Bounds(new(Center, 0f), new(Size, 0f)).ToWorld(localToWorld);
}
