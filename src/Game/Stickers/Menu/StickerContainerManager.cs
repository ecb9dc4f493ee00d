namespace Game;

/// <summary>Lets what is pulled out of the sticker menu grow into its sticker.</summary>
public sealed class StickerContainerManager : DraggableItemContainerManager
{
    protected override void OnClone(ItemContainer? source, ItemContainer? copy)
    {
        if (source is null)
            return;
        ItemTemplates.LeaveCardBehind(source);

        // only the picture grows: the sticker takes over the scale of the container
        if (StickerSource.FindArtwork(source.m_ItemId) is { } artwork)
            StageSize.Grow(source, artwork, size: 1f, isCentred: false);
    }
}
