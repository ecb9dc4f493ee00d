/*
 * Keeps an index into a list of sprites and steps it with wrap-around; Next and Previous go
 * through Show, which then updates the image. An empty list does nothing.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Shows one of several pictures, round and round.</summary>
public sealed class SpriteSwapper : Component
{
    [Authored] public Image? m_Image;
    [Authored] public List<Sprite> m_Sprites = [];

    private int m_Index;

    /// <summary>The remainder that is never negative.</summary>
    public static int Modulo(int x, int n) => (x % n + n) % n;

    public static void UpdateImage(Image? image, IReadOnlyList<Sprite> sprites, int index)
    {
        if (image.Exists() && index >= 0 && index < sprites.Count && sprites[index].Exists())
            image.Sprite = sprites[index];
    }

    public void Next() => Show(m_Index + 1);

    public void Previous() => Show(m_Index - 1);

    public void UpdateImage() => UpdateImage(m_Image, m_Sprites, m_Index);

    private void Show(int index)
    {
        if (m_Sprites.Count == 0)
            return;
        // With 3 sprites, Previous from index 0 gives (-1 % 3 + 3) % 3 = 2.
        m_Index = Modulo(index, m_Sprites.Count);
        UpdateImage();
    }
}
