namespace Game;

/// <summary>The round pictures in the tray, one for each category.</summary>
public sealed class AssetsSelectorCategories : SubjectObserver
{
    public const string PREFABS_PATH = "Prefabs/MirelleLanvey/AssetsSelector/CategoriesButtons/";
    public const string DRESSUP_PREFAB_NAME = "DressUp_CategoriesButtons";
    public const string PHOTOFUN_PREFAB_NAME = "PhotoFun_CategoriesButtons";

    /// <summary>Beside the categories, which have the numbers before it. It is for the screen to handle.</summary>
    public const int CAMERA_BUTTON = 9;

    private const string VO_KEY = "categories";

    private static readonly EngineInstance<AssetsSelectorCategories> m_Instance = new();

    [Authored] public eViews m_CurrentView;

    private bool m_IsInitialized;
    private bool m_IsEnabled = true;

    public enum eViews
    {
        DRESS_UP,
        PHOTO_FUN,
    }

    public static AssetsSelectorCategories Instance => m_Instance.Current ?? new SceneObject(nameof(AssetsSelectorCategories)).Add<AssetsSelectorCategories>();

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
        {
            Dekorvo.LogError(nameof(AssetsSelectorCategories), $"Cannot have more than 1 instance of {nameof(AssetsSelectorCategories)}!");
            return;
        }
        Init();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_Instance.Release(this);
    }

    public void Init()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        string name = m_CurrentView == eViews.PHOTO_FUN ? PHOTOFUN_PREFAB_NAME : DRESSUP_PREFAB_NAME;
        AssetLoader.Instance.LoadPrefab(PREFABS_PATH + name, Owner, 0f, 0f, 0f);
        m_SubjectsList.AddRange(Owner.GetAllInChildren<UIButton>(includeInactive: true));
    }

    public void Enable() => m_IsEnabled = true;

    public void Disable() => m_IsEnabled = false;

    public override void OnNotify(ISubject subject, object? args)
    {
        if (m_IsEnabled && subject is UIButton button && args is ButtonComponent.ButtonState.ButtonFire)
            HandleCategoryChange(button.m_UIButtonID);
    }

    public void HandleCategoryChange(int buttonID)
    {
        if (AssetsSelector.Instance is not { IsActive: true, IsAnimating: false } tray)
            return;
        if (buttonID == CAMERA_BUTTON)
        {
            tray.HandleAssetsCategories(buttonID);
            return;
        }
        if (buttonID is >= (int)AssetsManager.AssetsCategories.Characters and <= (int)AssetsManager.AssetsCategories.CharacterStickers)
        {
            AssetsManager.Instance.InitAssetsCategory((AssetsManager.AssetsCategories)buttonID);
            tray.HandleAssetsCategories((AssetsManager.AssetsCategories)buttonID);
        }
        PlayButtonSFX(buttonID);
    }

    /// <summary>Each category has two sentences.</summary>
    private static void PlayButtonSFX(int buttonID)
        => AudioManager.Instance?.PlayVOSFX(AudioLoader.Instance.GetVOAt(VO_KEY, 2 * buttonID + Dice.Range(0, 2)));
}
