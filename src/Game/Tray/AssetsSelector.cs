namespace Game;

/// <summary>
/// The tray at the bottom of the play screens. Opened it shows the categories; closed it has slid aside, and the things of one
/// category lie in its place.
/// </summary>
public sealed class AssetsSelector : UIMenu
{
    private static readonly EngineInstance<AssetsSelector> m_Instance = new();

    /// <summary>On the tray's upper edge.</summary>
    [Authored] public Transform? m_TrayHeight;

    [Authored] public SoundClip? m_OpenSFX;
    [Authored] public SoundClip? m_CloseSFX;

    private AssetsSelectorSubCategories? m_SubCategories;

    public static AssetsSelector Instance
        => m_Instance.Current ??= SceneObject.FindFirst<AssetsSelector>() ?? new SceneObject(nameof(AssetsSelector)).Add<AssetsSelector>();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Instance.TryClaim(this))
            AbsolutePositioning.TrayTop = m_TrayHeight;
    }

    /// <summary>Nobody sees it until a screen shows it.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        m_SubCategories = SceneObject.FindFirst<AssetsSelectorSubCategories>();
        Hide();
    }

    protected override void OnDestroy()
    {
        m_SubCategories = null;
        m_Instance.Release(this);
        base.OnDestroy();
    }

    public void Show() => Owner.SetActiveRecursivelyPre4(true);

    public void Hide() => Owner.SetActiveRecursivelyPre4(false);

    /// <summary>The player is leaving: what she presses in that moment must not happen any more.</summary>
    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is StaticMenu && args is StaticMenu.eNotifications.HOME)
            Disable();
    }

    public void Enable()
    {
        AssetsSelectorCategories.Instance.Enable();
        m_SubCategories?.Enable();
    }

    public void Disable()
    {
        AssetsSelectorCategories.Instance.Disable();
        m_SubCategories?.Disable();
    }

    /// <param name="args">A category, or <see cref="AssetsSelectorCategories.CAMERA_BUTTON"/>.</param>
    public void HandleAssetsCategories(object args)
    {
        if (IsAnimating)
            return;
        if (args is AssetsSelectorCategories.CAMERA_BUTTON)
        {
            NotifyObservers(args);
            return;
        }
        m_SubCategories?.InitSubCategoriesTabs();
        m_SubCategories?.ChangeSubCategoryTo(AssetsManager.Instance.CurrentAssetsSubCategory);
        if (AssetsManager.Instance.IsChoiceCostly)
            Touches.AwaitPause(isCostly: true);
        Close();
    }

    /// <inheritdoc cref="ChangeToCategoryView"/>
    public void HandleAssetsSubCategories(object args)
    {
        if (!IsAnimating)
            ChangeToCategoryView();
    }

    /// <summary>Goes back to the round pictures.</summary>
    public void ChangeToCategoryView() => Open();

    protected override void OnOpenBegin() => AudioManager.Instance?.PlaySFX(m_OpenSFX);

    protected override void OnCloseBegin() => AudioManager.Instance?.PlaySFX(m_CloseSFX);

    protected override void OnOpenComplete(SceneObject animated)
    {
        base.OnOpenComplete(animated);
        m_SubCategories?.ResetScrollDatas();
    }
}
