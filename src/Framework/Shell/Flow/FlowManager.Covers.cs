/*
 * Makes each cover from its prefab when it is first needed, keeps it for the next time, and makes
 * a new one if it has been destroyed. HideLoadingScreen is a routine that lasts until the loading
 * screen is no longer busy, so whoever runs it can wait for the end. RefreshOverlay sets the
 * overlay's depth from the current view and its visibility from m_OverlayStack.
 */
using System.Collections;

namespace Framework;

/// <summary>The overlay behind popups and the loading screen in front of everything.</summary>
public sealed partial class FlowManager
{
    private LoadingScreen? m_LoadingScreen;
    private SceneObject? m_OverlayInstance;

    public Template? LoadingScreenPrefab { private get; set; }

    public Template? OverlayPrefab { private get; set; }

    public Action? OnLoadingScreenShown { get; set; }

    public Action? OnLoadingScreenHidden { get; set; }

    /// <summary>
    /// Adds to the same delegate that the property holds, so assigning the property drops the
    /// handlers added here.
    /// </summary>
    public event Action m_OnLoadingScreenShown { add => OnLoadingScreenShown += value; remove => OnLoadingScreenShown -= value; }

    public event Action m_OnLoadingScreenHidden { add => OnLoadingScreenHidden += value; remove => OnLoadingScreenHidden -= value; }

    public LoadingScreen? LoadingScreen
    {
        get => m_LoadingScreen;
        set
        {
            // Null counts as another screen too: setting it destroys the one in use.
            if (m_LoadingScreen.Exists() && m_LoadingScreen != value)
            {
                Dekorvo.LogWarning(SCRIPT_NAME, "Tried to set a new loading screen while the previous was not destroyed");
                m_LoadingScreen.Owner.Destroy();
            }
            m_LoadingScreen = value;
        }
    }

    private bool IsLoadingScreenBusy => m_LoadingScreen.Exists() && m_LoadingScreen.IsBusy;

    private void ShowLoading(Dictionary<string, object?>? flowParameters)
    {
        if (!m_LoadingScreen.Exists())
            m_LoadingScreen = LoadingScreenPrefab?.Instantiate<LoadingScreen>();
        // Without a prefab the line above puts null even in place of a destroyed screen, so a
        // plain null test is enough.
        if (m_LoadingScreen is null)
            return;
        m_LoadingScreen.Transform.SetParent(Transform);
        m_LoadingScreen.Transform.LocalPosition = new(0f, 0f, s_Settings.Value.m_LoadingDepth);
        m_LoadingScreen.Show(OnLoadingScreenShown, flowParameters);
    }

    private void HideLoading()
    {
        if (m_LoadingScreen.Exists())
            m_LoadingScreen.Hide(OnLoadingScreenHidden);
    }

    private IEnumerator HideLoadingScreen()
    {
        // Asked before hiding, because a screen that destroys itself can't be asked afterwards.
        bool isDestroyed = m_LoadingScreen.Exists() && m_LoadingScreen.DestroyOnHidden;
        HideLoading();
        while (IsLoadingScreenBusy)
            yield return null;
        if (isDestroyed)
            m_LoadingScreen = null;
    }

    /// <param name="target">The view that the change leads to, if any.</param>
    /// <param name="isPopupComing">One that wants the overlay, but isn't open yet.</param>
    private void RefreshOverlay(ViewNode? target, bool isPopupComing)
    {
        var settings = s_Settings.Value;
        float depth = settings.m_OverlayDepth;
        // The smaller depth wins, so the overlay never lies behind m_OverlayDepth. With that at -5
        // and an offset of 2, a view at -20 gives -18, while a view at 0 would give 2 and gets -5.
        if (CurrentView is { } view && (target is not null || settings.m_HasOverlayOffset))
            depth = Math.Min(view.Transform.LocalPosition.Z + (target?.OverlayOffset ?? settings.m_OverlayOffset), depth);

        bool isWanted = isPopupComing || m_OverlayStack.Contains(true);
        if (isWanted && !m_OverlayInstance.Exists())
            m_OverlayInstance = OverlayPrefab?.Instantiate(Owner);
        if (!m_OverlayInstance.Exists())
            return;
        m_OverlayInstance.Transform.LocalPosition = new(0f, 0f, depth);
        m_OverlayInstance.IsActive = isWanted;
    }
}
