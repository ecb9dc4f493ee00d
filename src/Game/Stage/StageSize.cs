using static Game.AssetsManager;

namespace Game;

/// <summary>Lets a thing that leaves the tray grow to the size that it will have in the picture.</summary>
public sealed class StageSize : Component
{
    private const float SECONDS = 0.25f;

    private float m_Size;
    private float m_Time;

    /// <summary>Does nothing for things that a hand couldn't hold, such as backgrounds, and for those whose icon shows something else.</summary>
    public static void Reach(ItemContainer container)
    {
        var assets = AssetsManager.Instance;
        var (category, subCategory) = (assets.CurrentAssetsCategory, assets.CurrentAssetsSubCategory);
        if (!(assets.IsAssetTransformable(category) || category == AssetsCategories.Clothes) || !container.Item.Exists() || container.Item.Get<ItemData>() is not { } data
            || SceneObject.FindFirst<DraggableObjectsManager>()?.draggableObjectsHook is not { } stage)
            return;
        string path = AssetLoader.Instance.GetArtworkPath(container.m_ItemId, data.DLCPack, category, subCategory);
        if (Resources.Load<Sprite>(path) is { } artwork && container.Item.Get<SpriteRenderer>()?.Sprite is { } icon)
            container.Item.Add(new StageSize { m_Size = artwork.Area.Height / icon.Area.Height * stage.Transform.LossyScale.Y });
    }

    protected override void OnUpdate()
    {
        m_Time = Math.Min(m_Time + Time.Delta, SECONDS);
        float part = m_Time / SECONDS;
        float size = 1f + (m_Size - 1f) * part * (2f - part);
        Transform.LocalScale = new(size, size, 1f);
        Enabled = part < 1f;
    }
}
