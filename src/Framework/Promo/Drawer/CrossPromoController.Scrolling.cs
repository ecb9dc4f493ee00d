using System.Collections;

namespace Framework;

// the row of icons, which drifts by itself while nobody touches it
public sealed partial class CrossPromoController
{
    /// <summary>So many seconds the row rests after a finger has left it.</summary>
    public const float SCROLL_TIMEOUT = 3f;
    public const float SCROLL_ACCELERATION_TIME = 2f;

    [Authored] public ScrollItemController? m_ScrollItemController;

    /// <summary>Of the drift, in units a second; below 0 it runs backwards.</summary>
    [Authored] public float m_ScrollSpeed = 50f;
    [Authored] public SceneObject? m_ScrollTouchController;

    private Routine? m_Coroutine;
    private float m_ScrollTimer = SCROLL_TIMEOUT;
    private float m_InitialScrollItemPadding;
    private bool m_HasScrollControllerReset;
    private bool m_ResetScrollControllerUponVisible;

    public bool PauseScrolling
    {
        get;
        set
        {
            // a row that has never drifted need not wait for its first time
            if (value && !field)
                StopScrolling();
            field = value;
        }
    } = true;

    public void StartScroll()
    {
        if (m_ScrollItemController is not { IsScrollable: true, ScrollBehaviour: MomentumScrollBehaviour behaviour })
            return;
        StopRoutine(m_Coroutine);
        m_Coroutine = StartRoutine(AccelerateScrolling(behaviour, m_ScrollSpeed, SCROLL_ACCELERATION_TIME));
    }

    /// <summary>The row goes on at the last speed.</summary>
    public IEnumerator AccelerateScrolling(ScrollBehaviour scrollBehaviour, float velocity, float timeToVelocity)
    {
        float start = scrollBehaviour.IsScrolling ? scrollBehaviour.CurrentVelocity : 0f;
        for (float seconds = 0f; seconds < timeToVelocity && !PauseScrolling && m_CrossPromoUI is not { IsVisible: false };)
        {
            seconds += Time.Delta;
            scrollBehaviour.ScrollLoop(float.Lerp(start, velocity, Math.Min(seconds / timeToVelocity, 1f)), upward: velocity >= 0f);
            yield return null;
        }
    }

    public void StopScrolling()
    {
        StopRoutine(m_Coroutine);
        m_ScrollItemController?.StopScroll();
        m_ScrollTimer = 0f;
    }

    public void OnTrayScaleChange(float trayScaler)
    {
        m_ScrollItemController?.FixedPadding = m_InitialScrollItemPadding * trayScaler;
        ResetMenuWhenVisible();
    }

    private void UpdateScrolling()
    {
        if (m_ScrollItemController is not { IsScrollable: true } menu || m_CrossPromoUI is not { IsVisible: true })
            return;

        // the finger that catches a flung row wants to stop it, not to leave the game
        foreach (var (_, item) in m_CrossPromoItems)
            item.Button?.m_IsEnabled = !menu.IsScrollingMomentum;

        if (menu.ScrollBehaviour is { IsStripTouched: true })
        {
            StopRoutine(m_Coroutine);
            m_ScrollTimer = 0f;
        }
        else if (!PauseScrolling && !menu.IsScrolling && (m_ScrollTimer += Time.Delta) > SCROLL_TIMEOUT)
        {
            StartScroll();
            m_ScrollTimer = 0f;
        }
    }

    private void ResetMenuWhenVisible()
    {
        m_ResetScrollControllerUponVisible = m_CrossPromoUI is not { IsVisible: true };
        if (m_ResetScrollControllerUponVisible || m_ScrollItemController is not { } menu)
            return;
        menu.FirstItemAtBegin = true;
        menu.ResetScrollController();

        // a row that goes on begins at the centre point, and shows that by half an icon at each end
        menu.FirstItemAtBegin = !menu.IsScrollable;
        menu.SnapToItem(0);
    }
}
