namespace Game;

/// <summary>One place in the row of tabs. It gets a new icon with each category.</summary>
public sealed class SubCategoriesTab : Component
{
    /// <summary>Its place in the row, and that of its sub-category within the category.</summary>
    [Authored] public int m_TabIndex;
    [Authored] public SceneObject? m_TabIconHolder;

    /// <summary>Where it stands in front of the others.</summary>
    [Authored] public Vector3 m_ActivePosition;

    private Vector3 m_OriginalPosition;
    private bool m_IsEnabled = true;
    private SubCategoryButton? m_Button;

    protected override void OnStart() => m_OriginalPosition = Transform.LocalPosition;

    public void InitTab(AssetsManager.AssetsSubCategories subCategory)
    {
        string path = AssetLoader.Instance.GetSubCategoriesButtonsPrefabPath(AssetsManager.Instance.CurrentAssetsCategory);
        if (Resources.Load<Template>(path)?.Instantiate(m_TabIconHolder) is not { } icon)
            return;
        icon.SetLayerOfTree(Layers.Find("UI"));
        m_Button = icon.Get<SubCategoryButton>();
        if (m_Button == null)
            return;
        m_Button.m_SubCategory = subCategory;
        m_Button.m_TabIndex = m_TabIndex;
        m_Button.SetEnabled(m_IsEnabled);
        m_Button.ShowAsChosen(false);
    }

    public void Reset()
    {
        if (m_TabIconHolder is { Transform.ChildCount: > 0 })
            m_TabIconHolder.Transform.GetChild(0).Owner.DestroyNow();
        m_Button = null;
        Show();
    }

    public void BringForward()
    {
        Transform.LocalPosition = m_ActivePosition;
        m_Button?.ShowAsChosen(true);
    }

    public void SendBackward()
    {
        Transform.LocalPosition = m_OriginalPosition;
        m_Button?.ShowAsChosen(false);
    }

    public void Enable() => SetEnabled(true);

    public void Disable() => SetEnabled(false);

    public void Show() => Owner.IsActive = true;

    public void Hide() => Owner.IsActive = false;

    private void SetEnabled(bool isEnabled)
    {
        m_IsEnabled = isEnabled;
        m_Button?.SetEnabled(isEnabled);
    }
}
