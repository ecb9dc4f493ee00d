namespace Game;

/// <summary>The panel with the sticker menu. Its subjects are the tabs; a second tap on the chosen one sends it away, or calls it back.</summary>
public sealed class StickerTabController : UIPanel
{
    [Authored] public ScrollItemController? m_ScrollItemController;
    [Authored] public float m_DepthBetweenStickerTabs = 1f;

    /// <summary>From the front to the back.</summary>
    [Authored] public List<StickerTab> m_StickerTabs = [];
    [Authored] public StickerTab? m_SelectedStickerTab;

    protected override void OnCreate()
    {
        m_StickerTabs = [.. m_SubjectsList.OfType<StickerTab>()];
        foreach (var tab in m_StickerTabs)
            tab.Transform.SetParent(Transform);
        m_SelectedStickerTab = m_StickerTabs.FirstOrDefault() ?? m_SelectedStickerTab;
        ReorderStickerTabs(m_SelectedStickerTab);
    }

    protected override void OnStart()
    {
        base.OnStart();
        SetScrollData(m_SelectedStickerTab);
        MarkSelectedTab();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is not StickerTab tab || args is not ButtonComponent.ButtonState.ButtonFire)
            return;

        // a double tap on a tab means that tab, not the way out of the menu that has just come
        Touches.AwaitPause();
        if (tab != m_SelectedStickerTab)
            SelectTab(tab);
        else
            Toggle(display: IsHidden);
    }

    public void SelectTab(StickerTab tab)
    {
        m_SelectedStickerTab = tab;
        ReorderStickerTabs(tab);
        MarkSelectedTab();
        SetScrollData(tab);
        Show(playSFX: IsHidden);
    }

    public void ReorderStickerTabs(StickerTab? front)
    {
        if (front.Exists() && m_StickerTabs.Remove(front))
            m_StickerTabs.Insert(0, front);
        for (int i = 0; i < m_StickerTabs.Count; i++)
            m_StickerTabs[i].Transform.LocalPosition = m_StickerTabs[i].Transform.LocalPosition with { Z = m_DepthBetweenStickerTabs * i };
    }

    public void SetScrollData(StickerTab? tab)
    {
        if (m_ScrollItemController.Exists() && tab.Exists())
            m_ScrollItemController.ScrollData = tab.m_ScrollData;
    }

    public override void Show(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        StopFling();
        base.Show(playSFX, canPause, useUnscaledTime);
    }

    public override void Hide(float duration, bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        StopFling();
        base.Hide(duration, playSFX, canPause, useUnscaledTime);
    }

    private void MarkSelectedTab()
    {
        foreach (var tab in m_StickerTabs)
            tab.ShowChosen(tab == m_SelectedStickerTab);
    }

    /// <summary>The row comes back as she has last seen it.</summary>
    private void StopFling()
    {
        if (m_ScrollItemController is { IsScrollingMomentum: true })
            m_ScrollItemController.StopScroll();
    }
}
