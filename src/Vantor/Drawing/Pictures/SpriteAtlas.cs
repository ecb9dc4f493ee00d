namespace Vantor;

/// <summary>Sprites that share one texture, in the order in which they were authored.</summary>
public sealed class SpriteAtlas(IReadOnlyList<Sprite> sprites) : Asset
{
    public IReadOnlyList<Sprite> Sprites => sprites;
}
