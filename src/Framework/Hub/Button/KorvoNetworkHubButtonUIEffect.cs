using System.Collections;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>How a hub button moves when it comes and when its icon changes. It chooses the moment of the change.</summary>
public class KorvoNetworkHubButtonUIEffect : Component
{
    /// <summary>For effects of a game's own; none of these reads the two.</summary>
    [Authored] public InterpolationAnimation.EaseInOutType m_EaseType;
    [Authored] public bool m_CanPause = true;

    protected Tween? m_CurrentTween;
    protected KorvoNetworkHubButton? m_KorvoNetworkHubButton;

    protected static bool UseUnscaledTime => KorvoNetworkHubButtonManager.Instance.UseUnscaledTime;

    protected override void OnCreate()
    {
        m_KorvoNetworkHubButton = Get<KorvoNetworkHubButton>();
        if (m_KorvoNetworkHubButton is null)
            Dekorvo.LogException("Cannot find component");
    }

    protected override void OnDestroy() => KillTween();

    /// <summary>An icon's time is over.</summary>
    public virtual void StartEffect()
    {
    }

    /// <summary>The button begins to slide in.</summary>
    public virtual void PlaySlideEffect()
    {
    }

    /// <param name="stopAnimation">The button goes at once; else it slides out.</param>
    public virtual void StopEffect(bool stopAnimation)
    {
        if (stopAnimation)
            KillTween();
    }

    public virtual bool CanSwitchIcon() => true;

    public virtual void ChangeIcon()
    {
        if (CanSwitchIcon())
            m_KorvoNetworkHubButton?.SetCurrentStatus(KorvoNetworkHubButtonService.eKorvoNetworkHubButtonStatus.SWITCH_ICON);
    }

    public static IEnumerator WaitForSeconds(float duration, bool isRealtime) => KorvoNetworkHubButton.WaitForSeconds(duration, isRealtime);

    protected void KillTween()
    {
        m_CurrentTween?.Stop();
        m_CurrentTween = null;
    }
}
