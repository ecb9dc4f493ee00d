/*
 * Adds the kit's mark to engine images, masks and scroll views; KUIImage also builds a new sprite
 * for each texture it is given.
 */
namespace KorvoStudios.KorvoUI;

public class KUIImage : Image, IKUIElement
{
    /// <summary>Shows the whole texture; none changes nothing.</summary>
    public void SetTexture(Texture? texture)
    {
        if (texture.Exists())
            Sprite = new Sprite(texture);
    }
}

public sealed class KUIMask : Mask, IKUIElement;

public sealed class KUIRectMask2D : RectangleMask, IKUIElement;

public sealed class KUIScrollRect : ScrollView, IKUIElement;
