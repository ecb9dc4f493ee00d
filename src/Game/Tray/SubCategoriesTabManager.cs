namespace Game;

/// <summary>The row of tabs over the things. One of them stands in front.</summary>
public sealed class SubCategoriesTabManager : Component
{
    private const int INVALID_TAB_INDEX = -1;

    /// <summary>In their order in the row.</summary>
    [Authored] public List<SubCategoriesTab> m_SubCategoriesTabs = [];
    [Authored] public SoundClip? m_TabClickSFX;

    private bool m_IsInitialized;
    private int m_CurrentTabIndex = INVALID_TAB_INDEX;
    private bool m_IsEnabled = true;

    /// <summary>Prepares a tab for each sub-category of the current category, and hides the others.</summary>
    public void InitTabs(int count)
    {
        ResetTabs();
        HideUnUsedTabs(count);
        var subCategories = AssetsManager.Instance.GetSubCategoriesFor(AssetsManager.Instance.CurrentAssetsCategory);
        foreach (var tab in m_SubCategoriesTabs.Take(count))
            tab.InitTab(subCategories[tab.m_TabIndex < subCategories.Count ? tab.m_TabIndex : 0]);
        m_IsInitialized = true;
    }

    public void ChangeTabTo(int index)
    {
        if (!m_IsEnabled || !m_IsInitialized || index == INVALID_TAB_INDEX || index >= m_SubCategoriesTabs.Count)
            return;
        if (m_CurrentTabIndex != INVALID_TAB_INDEX && m_CurrentTabIndex != index)
            m_SubCategoriesTabs[m_CurrentTabIndex].SendBackward();
        m_SubCategoriesTabs[index].BringForward();
        if (index != m_CurrentTabIndex)
            AudioManager.Instance?.PlaySFX(m_TabClickSFX);
        m_CurrentTabIndex = index;
    }

    public void Enable()
    {
        m_IsEnabled = true;
        m_SubCategoriesTabs.ForEach(tab => tab.Enable());
    }

    public void Disable()
    {
        m_IsEnabled = false;
        m_SubCategoriesTabs.ForEach(tab => tab.Disable());
    }

    private void ResetTabs()
    {
        m_IsInitialized = false;
        foreach (var tab in m_SubCategoriesTabs)
            tab.Reset();
    }

    private void HideUnUsedTabs(int count)
    {
        foreach (var tab in m_SubCategoriesTabs.Skip(count))
            tab.Hide();
    }
}
