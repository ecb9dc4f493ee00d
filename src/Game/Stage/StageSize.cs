using static Game.AssetsManager;

namespace Game;

/// <summary>Lets a thing that leaves the tray grow to the size that it will have in the picture. Its artwork takes the place of its icon.</summary>
public sealed class StageSize : Component
{
    private const float SECONDS = 0.25f;

    private (float Size, Vector2 Place) m_From;
    private (float Size, Vector2 Place) m_To;
    private float m_Time;

    /// <summary>Does nothing for things that a hand couldn't hold, such as backgrounds, and for those whose icon shows something else.</summary>
    public static void Grow(ItemContainer container)
    {
        var assets = AssetsManager.Instance;
        var (category, subCategory) = (assets.CurrentAssetsCategory, assets.CurrentAssetsSubCategory);
        bool isWorn = category == AssetsCategories.Clothes;

        // the doll may be smaller than the things beside it, as on a photo
        var home = isWorn ? SceneObject.FindFirst<CharacterManager>()?.Owner : SceneObject.FindFirst<DraggableObjectsManager>()?.draggableObjectsHook;
        if (home is null || !(isWorn || assets.IsAssetTransformable(category)) || !container.Item.Exists() || container.Item.Get<ItemData>() is not { } data)
            return;
        string path = AssetLoader.Instance.GetArtworkPath(container.m_ItemId, data.DLCPack, category, subCategory);

        // clothes are drawn at their place on the doll
        if (Resources.Load<Sprite>(path) is { } artwork)
            Grow(container, artwork, home.Transform.LossyScale.Y, isCentred: isWorn);
    }

    /// <param name="isCentred">It is held by the middle of what is visible, else in the end by its pivot.</param>
    public static void Grow(ItemContainer container, Sprite artwork, float size, bool isCentred)
    {
        if (!container.Item.Exists() || container.Item.Get<SpriteRenderer>() is not { Sprite: { } icon } picture)
            return;
        var shape = artwork.Shape;
        float first = Math.Min(icon.Shape.Width / shape.Width, icon.Shape.Height / shape.Height);
        picture.Sprite = artwork;
        container.Item.Add(new StageSize { m_From = (first, -shape.Center * first), m_To = (size, isCentred ? -shape.Center * size : Vector2.Zero) });
    }

    protected override void OnCreate() => Show(0f);

    protected override void OnUpdate()
    {
        m_Time = Math.Min(m_Time + Time.Delta, SECONDS);
        float part = m_Time / SECONDS;
        Show(part * (2f - part));
        Enabled = part < 1f;
    }

    private void Show(float part)
    {
        float size = float.Lerp(m_From.Size, m_To.Size, part);
        Transform.LocalScale = new(size, size, 1f);
        Transform.LocalPosition = new(Vector2.Lerp(m_From.Place, m_To.Place, part), 0f);
    }
}
