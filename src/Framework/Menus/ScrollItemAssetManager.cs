namespace Framework;

/// <summary>Knows which menu items may be used, and makes the things that are dropped from a menu.</summary>
public class ScrollItemAssetManager : Component
{
    private const string ITEM_NAME_END = "_Item";

    private static readonly EngineInstance<ScrollItemAssetManager> s_Instance = new();

    /// <summary>The folder of the templates of dropped items.</summary>
    [Authored] public string m_PrefabPath = "";
    [Authored] public bool m_UseDefaultLoadDropItem = true;

    private SpecialItemReward? m_item;
    private SceneObject? m_ItemObject;
    private string m_AskedItemId = "";

    /// <summary>The newest one; none when the scene has none.</summary>
    public static ScrollItemAssetManager? Instance => s_Instance.Current;

    protected override void OnCreate() => s_Instance.Current = this;

    /// <summary>A new thing, or none.</summary>
    public virtual SceneObject? LoadDropItem(string itemId)
        => m_UseDefaultLoadDropItem && m_PrefabPath.Length > 0 ? Resources.Load<Template>($"{m_PrefabPath}/{itemId}")?.Instantiate() : null;

    /// <summary>Only rewards are ever locked.</summary>
    public virtual bool IsUnlocked(string itemId)
    {
        // without a pack's name in front it is no item of the catalogue
        if (itemId.Length == 0 || itemId[0] == '_')
            return true;

        // asked with every step of a finger, and the same item's object answers the same
        if (itemId != m_AskedItemId || !m_ItemObject.Exists() || !m_ItemObject.IsActiveInHierarchy)
            m_item = FindSpecialItem(itemId);
        bool isUnlocked = true;
        SpecialRewardItemState(m_item, ref isUnlocked);
        return isUnlocked;
    }

    public SpecialItemReward? FindSpecialItem(string itemId)
    {
        m_AskedItemId = itemId;
        m_ItemObject = SceneObject.Find(itemId + ITEM_NAME_END);
        return m_ItemObject?.GetInChildren<SpecialItemReward>();
    }

    public void SpecialRewardItemState(SpecialItemReward? item, ref bool isUnlocked)
    {
        if (item != null)
            isUnlocked = IsEarned(item.m_SpecialItemName);
    }

    internal static bool IsEarned(ScrollItemOverlay.RewardUnlockItems reward) => reward switch
    {
        ScrollItemOverlay.RewardUnlockItems.mirelleHoody => RateThisAppManager.Instance.IsAppRated,
        ScrollItemOverlay.RewardUnlockItems.mirelleButterfly => SaveManager.Instance.IsMessageSent,
        _ => true,
    };
}
