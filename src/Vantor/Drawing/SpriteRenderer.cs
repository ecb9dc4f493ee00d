namespace Vantor;

/// <summary>Shows a sprite, or in its shape the whole of another picture that its material brings.</summary>
public class SpriteRenderer : Renderer
{
    [Authored] public Sprite? Sprite { get; set; }

    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>
    /// Stretches the sprite to this size in units; its borders keep theirs. None: the sprite's own size.
    /// </summary>
    [Authored] public Vector2? Size { get; set; }

    public override Bounds Bounds
        => Sprite.Exists() ? Sprite.ShapeAt(Size ?? Sprite.Size).ToWorld(Transform.LocalToWorld) : new(Transform.Position, default);

    internal override void Draw(in DrawContext context)
    {
        if (!Sprite.Exists())
            return;
        if (SharedMaterial?.MainTexture is { } picture && picture != Sprite.Texture)
            context.DrawPicture(picture, new(0f, 0f, picture.Width, picture.Height), Sprite.ShapeAt(Size ?? Sprite.Size), Transform.LocalToWorld, Color, SharedMaterial);
        else
            context.DrawSprite(Sprite, Size ?? Sprite.Size, Transform.LocalToWorld, Color, SharedMaterial);
    }
}
