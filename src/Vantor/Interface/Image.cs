namespace Vantor;

/// <summary>
/// A picture stretched over its area, or one colour without a sprite. The borders of a sprite keep their size; one that
/// stretches in one direction only is first scaled as a whole to fit the other.
/// </summary>
public class Image : Graphic, ILayoutElement
{
    [Authored] public Sprite? Sprite { get; set => Change(ref field, value); }

    /// <summary>Stays undistorted, in the middle of its area.</summary>
    [Authored] public bool PreservesAspect { get; set; }

    public float PreferredWidth => Sprite.Exists() ? Sprite.Size.X : 0f;
    public float PreferredHeight => Sprite.Exists() ? Sprite.Size.Y : 0f;

    internal override void Draw(in DrawContext context, Color tint)
    {
        var color = Color * Tint * tint;
        var area = Rectangle.Area;
        if (color.A <= 0f || area.Width <= 0f || area.Height <= 0f)
            return;
        if (!Sprite.Exists())
        {
            if (Sprite is null)
                context.Fill(area, Transform.LocalToWorld, color);
            return;
        }

        var size = area.Size;
        var scale = Vector2.One;
        if (PreservesAspect)
            size = Sprite.Size * Math.Min(size.X / Sprite.Size.X, size.Y / Sprite.Size.Y);
        else if (Sprite.Border is { Top: 0f, Bottom: 0f } and not { Left: 0f, Right: 0f })
            scale = new(size.Y / Sprite.Size.Y);
        else if (Sprite.Border is { Left: 0f, Right: 0f } and not { Top: 0f, Bottom: 0f })
            scale = new(size.X / Sprite.Size.X);

        // the sprite lies around its own pivot, which may be anywhere
        var pivot = area.Center + (Sprite.Pivot - new Vector2(0.5f)) * size;
        var place = Matrix4x4.CreateScale(scale.X, scale.Y, 1f) * Matrix4x4.CreateTranslation(pivot.X, pivot.Y, 0f) * Transform.LocalToWorld;
        context.DrawSprite(Sprite, size / scale, place, color, Material);
    }
}
