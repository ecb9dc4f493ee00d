namespace Game;

/// <summary>Takes what is pulled out of the sticker menu off its panel, which slides away at that moment, and lets it grow into its sticker.</summary>
public sealed class StickerContainerManager : DraggableItemContainerManager
{
    /// <summary>Stands still, before all of the interface.</summary>
    [Authored] public Transform? m_Hand;

    protected override void OnClone(ItemContainer? source, ItemContainer? copy)
    {
        if (source is null)
            return;
        source.Transform.SetParent(m_Hand);
        source.Transform.LocalPosition = source.Transform.LocalPosition with { Z = 0f };
        ItemTemplates.LeaveCardBehind(source);

        // only the picture grows: the sticker takes over the scale of the container
        if (StickerSource.FindArtwork(source.m_ItemId) is { } artwork)
            StageSize.Reach(source, artwork, size: 1f, isCentred: false);
    }
}
