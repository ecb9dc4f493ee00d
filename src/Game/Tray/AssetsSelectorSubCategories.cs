namespace Game;

/// <summary>
/// The side of the tray that shows the things of one category: a tab for each sub-category, the menu with its things, and the way
/// back. It waits beside the screen until the tray slides.
/// </summary>
public sealed class AssetsSelectorSubCategories : SubjectObserver, IMessageHandler
{
    public const string PREFABS_PATH = "Prefabs/MirelleLanvey/AssetsSelector/SubCategoriesTabs/";
    public const string PREFAB_NAME = "SubCategoriesTabs";

    private const int BACK_BUTTON = 0;

    private static readonly int[] s_Messages =
        [GameMessageIds.Msg_ScrollDataLoaded, GameMessageIds.Msg_ScrollDataIsEmpty, GameMessageIds.Msg_SelectedASubCategory];

    private static readonly EngineInstance<AssetsSelectorSubCategories> m_Instance = new();

    [Authored] public SceneObject? m_SubCategoriesTabsHolder;
    [Authored] public MirelleItemManager? m_ScrollerItemManager;

    private SceneObject? m_CurrentScrollDataObj;
    private int m_NextSubCategoryTabIndex;
    private MirelleScrollData? m_EmptyScrollData;
    private SubCategoriesTabManager? m_SubCategoriesTabManager;
    private bool m_IsEnabled = true;

    public static AssetsSelectorSubCategories Instance => m_Instance.Current ?? new SceneObject(nameof(AssetsSelectorSubCategories)).Add<AssetsSelectorSubCategories>();

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
        {
            Dekorvo.LogError(nameof(AssetsSelectorSubCategories), $"Cannot have more than 1 instance of {nameof(AssetsSelectorSubCategories)}!");
            return;
        }
        if (CameraManager.Instance.GUICamera is { } camera)
            Transform.Position = Transform.Position with { X = camera.ScreenToWorld(new(1.5f * Screen.Width, 0f, 0f)).X };
        m_SubCategoriesTabManager = AssetLoader.Instance.LoadPrefab(PREFABS_PATH + PREFAB_NAME, m_SubCategoriesTabsHolder, 0f, 0f, 0f)?.Get<SubCategoriesTabManager>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_Instance.Current == this)
            GameMessaging.Instance.AddHandler(this, s_Messages);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!m_Instance.Release(this))
            return;
        m_ScrollerItemManager = null;
        if (m_EmptyScrollData.Exists())
            m_EmptyScrollData.Owner.DestroyNow();
        DestroyContent();
    }

    public void Enable()
    {
        m_IsEnabled = true;
        m_SubCategoriesTabManager?.Enable();
        m_ScrollerItemManager?.Enable();
    }

    public void Disable()
    {
        m_IsEnabled = false;
        m_SubCategoriesTabManager?.Disable();
        m_ScrollerItemManager?.Disable();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (!m_IsEnabled || subject is not UIButton { m_UIButtonID: BACK_BUTTON } button || args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        m_NextSubCategoryTabIndex = 0;
        AssetsSelector.Instance.HandleAssetsSubCategories(button);
    }

    public void HandleMessage(int msg, object? param)
    {
        switch (msg)
        {
            case GameMessageIds.Msg_SelectedASubCategory:
                // a tab that is sliding away belongs to a category that she has left
                if (param is not SubCategoryButton button || AssetsSelector.Instance.IsOpening)
                    break;
                m_NextSubCategoryTabIndex = button.m_TabIndex;
                ChangeSubCategoryTo(button.m_SubCategory);
                break;
            case GameMessageIds.Msg_ScrollDataLoaded:
                if (m_CurrentScrollDataObj.Exists())
                    m_ScrollerItemManager?.SetScrollData(m_CurrentScrollDataObj.Get<MirelleScrollData>());
                ChangeSubCategoryTabTo(m_NextSubCategoryTabIndex);
                break;
            case GameMessageIds.Msg_ScrollDataIsEmpty:
                ChangeSubCategoryTabTo(m_NextSubCategoryTabIndex);
                break;
        }
    }

    /// <summary>The menu is empty until the new content announces itself.</summary>
    public void ChangeSubCategoryTo(AssetsManager.AssetsSubCategories subCategory)
    {
        var assets = AssetsManager.Instance;
        assets.SetCurrentAssetsSubCategory(subCategory);
        ResetScrollDatas();
        if (assets.CurrentAssetsSubCategory != AssetsManager.AssetsSubCategories.Unknown)
            m_CurrentScrollDataObj = AssetLoader.Instance.LoadPrefab(
                AssetLoader.Instance.GetScrollDataPrefabPath(assets.CurrentAssetsCategory, subCategory), null, 0f, 0f, 0f);
    }

    public void InitWithSubCategory(AssetsManager.AssetsSubCategories subCategory) => ChangeSubCategoryTo(subCategory);

    public void InitSubCategoriesTabs()
        => m_SubCategoriesTabManager?.InitTabs(AssetsManager.Instance.GetSubCategoriesCount(AssetsManager.Instance.CurrentAssetsCategory));

    public void ResetScrollDatas()
    {
        if (!m_EmptyScrollData.Exists())
            m_EmptyScrollData = AssetLoader.Instance.LoadPrefab(AssetLoader.Instance.GetEmptyScrollDataPrefabPath(), null, 0f, 0f, 0f)?.Get<MirelleScrollData>();
        m_ScrollerItemManager?.SetScrollData(m_EmptyScrollData);
        DestroyContent();
    }

    private void ChangeSubCategoryTabTo(int index) => m_SubCategoriesTabManager?.ChangeTabTo(index);

    private void DestroyContent()
    {
        if (m_CurrentScrollDataObj.Exists())
            m_CurrentScrollDataObj.DestroyNow();
        m_CurrentScrollDataObj = null;
    }
}
