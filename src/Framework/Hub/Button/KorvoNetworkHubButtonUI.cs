/*
 * Links touches and sliding to the hub button: a tap opens the hub through the manager, and the
 * panel turns its own movements into statuses of its button. A slide reports SLIDING_IN or
 * SLIDING_OUT as it is started, then DISPLAYED or HIDDEN when its interpolation completes;
 * HideImmediate reports HIDDEN directly. A panel without a button reports nothing.
 */
using Status = Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService.eKorvoNetworkHubButtonStatus;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>The part of the hub button that is touched.</summary>
public sealed class KorvoNetworkHubButtonUI : UIButton
{
    public override void OnButtonFire()
    {
        // During an attempt to show an ad the tap is dropped whole, the base's handling included.
        if (AdvertisementHelper.IsAttemptingToShowAd)
            return;
        base.OnButtonFire();
        KorvoNetworkHubButtonManager.Instance.OpenKorvoNetworkHub();
        TouchManager.Instance.CancelAllTouches();
    }
}

/// <summary>The part that slides, and tells its button how far it is.</summary>
public sealed class KorvoNetworkHubButtonUIPanel : UIPanel
{
    [Authored] public eSlideAxis m_CustomSlideAxis;
    [Authored] public KorvoNetworkHubButton? m_KorvoNetworkHubButton;

    public enum eSlideAxis { HORIZONTAL = 0, VERTICAL = 1 }

    public override void Show(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        base.Show(playSFX, canPause, useUnscaledTime);
        m_KorvoNetworkHubButton?.SetCurrentStatus(Status.SLIDING_IN);
        // Stays false for the whole slide; InterpolationCompleteDelegate sets it once the panel
        // has arrived.
        m_KorvoNetworkHubButton?.IsVisible = false;
    }

    public override void Hide(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        base.Hide(playSFX, canPause, useUnscaledTime);
        m_KorvoNetworkHubButton?.SetCurrentStatus(Status.SLIDING_OUT);
    }

    public override void HideImmediate(bool stopAnimation)
    {
        base.HideImmediate(stopAnimation);
        m_KorvoNetworkHubButton?.SetCurrentStatus(Status.HIDDEN);
    }

    protected override void InterpolationCompleteDelegate(SceneObject animated)
    {
        base.InterpolationCompleteDelegate(animated);
        // Serves both directions: after a Show, IsHidden is false, which gives DISPLAYED and a
        // visible button.
        m_KorvoNetworkHubButton?.SetCurrentStatus(IsHidden ? Status.HIDDEN : Status.DISPLAYED);
        m_KorvoNetworkHubButton?.IsVisible = !IsHidden;
    }
}
