namespace Vantor;

/// <summary>Margins in pixels that keep their size when a sprite is stretched.</summary>
public readonly record struct SpriteBorder(float Left, float Bottom, float Right, float Top);

/// <summary>A picture with a pivot and a size in the world: a whole texture, or a part of one.</summary>
public sealed class Sprite : Asset
{
    /// <param name="area">Its part of the texture, in pixels from the lower left. None: all of it.</param>
    /// <param name="pivot">What lies on the object's position, 0 to 1 across the picture. None: its middle.</param>
    public Sprite(Texture texture, Rect? area = null, Vector2? pivot = null, float pixelsPerUnit = 1f)
    {
        Texture = texture;
        Name = area is null ? texture.Name : "";
        Area = area ?? new(0f, 0f, texture.Width, texture.Height);
        Pivot = pivot ?? new(0.5f);
        PixelsPerUnit = pixelsPerUnit;
        FullSize = Area.Size;
    }

    public Texture Texture { get; }
    public Rect Area { get; }
    public Vector2 Pivot { get; }
    public float PixelsPerUnit { get; }

    /// <summary>Size in pixels before transparent edges were cut off. Pivot and <see cref="Size"/> go by it.</summary>
    public Vector2 FullSize { get; init; }

    /// <summary>Where the area begins in the full picture, from the lower left.</summary>
    public Vector2 Offset { get; init; }

    public SpriteBorder Border { get; init; }

    /// <summary>The shape by which it is touched, in pixels around the pivot. Only things to be picked up have one.</summary>
    public Vector2[] Outline { get; init; } = [];

    /// <summary>In world units.</summary>
    public Vector2 Size => FullSize / PixelsPerUnit;

    /// <summary>What is visible of it, in units around the pivot.</summary>
    public Rect Shape => ShapeAt(Size);

    /// <summary>What is visible of it, in units around the pivot, when it is stretched to that size.</summary>
    internal Rect ShapeAt(Vector2 size)
    {
        var (_, _, x, y) = Stretch(size);
        return Rect.FromEdges(x.Start, y.Start, x.End, y.End);
    }

    /// <summary>The spans to draw: in pixels of the full picture, and in units around the pivot.</summary>
    internal (SpriteStretch SourceX, SpriteStretch SourceY, SpriteStretch X, SpriteStretch Y) Stretch(Vector2 size)
    {
        var x = SpriteStretch.Source(Offset.X, Area.Width, FullSize.X, Border.Left, Border.Right);
        var y = SpriteStretch.Source(Offset.Y, Area.Height, FullSize.Y, Border.Bottom, Border.Top);
        return (x, y, x.Target(FullSize.X, Border.Left, Border.Right, PixelsPerUnit, Pivot.X, size.X),
            y.Target(FullSize.Y, Border.Bottom, Border.Top, PixelsPerUnit, Pivot.Y, size.Y));
    }
}
