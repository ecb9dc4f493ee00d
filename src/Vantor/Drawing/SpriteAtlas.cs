namespace Vantor;

/// <summary>Sprites that share one texture, in the order in which they were authored.</summary>
public sealed class SpriteAtlas(IReadOnlyList<Sprite> sprites) : Asset
{
    public IReadOnlyList<Sprite> Sprites => sprites;

    /// <summary>-1 when the atlas has no sprite of that name.</summary>
    public int IndexOf(string name)
    {
        for (int i = 0; i < sprites.Count; i++)
        {
            if (sprites[i].Name == name)
                return i;
        }
        return -1;
    }
}
