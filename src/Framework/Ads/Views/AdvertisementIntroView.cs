using Korvo.Advertisements.Services;
using static Korvo.Advertisements.AdvertisementLocationName;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Korvo.Advertisements.Views;

/// <summary>Before the main menu: shows what there is for "IntroVideo", and never lets the player wait long for it.</summary>
public class AdvertisementIntroView : View
{
    /// <summary>A document may say anything, and until then no button leads on.</summary>
    private const float MOST_SECONDS = 30f;

    [Authored] public string m_ActionKey = "";

    private readonly Timer m_TimeoutTimer = new() { IsHandlingPauseManager = true };
    private bool m_IsLeaving;

    protected override void OnUpdate() => m_TimeoutTimer.Update();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopListening();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (!AdvertisementHelper.CanShowAdvertisement(INTRO_VIDEO, false))
        {
            GoToNextScene();
            return;
        }
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
        AdvertisementHelper.OnPreloadResult += OnPreloadResult;
        AdvertisementHelper.OnAdFailure += OnAdFailure;
        m_TimeoutTimer.m_OnDone = GoToNextScene;
        m_TimeoutTimer.Start(Math.Min(AdvertisementHelper.IntroAdvertisementTimeOutTime, MOST_SECONDS));
        AdvertisementHelper.PreloadAdvertisement(INTRO_VIDEO, false);
    }

    public virtual void OnInterstitialClick() => StopTimer();

    public virtual void GoToNextScene()
    {
        if (m_IsLeaving)
            return;
        m_IsLeaving = true;
        StopTimer();
        StopListening();
        this.WhenFlowIsFree(() => FlowManager.Instance.TriggerAction(m_ActionKey));
    }

    /// <summary>For a close button of the scene.</summary>
    public void GoToNextSceneClose() => GoToNextScene();

    public void StopTimer() => m_TimeoutTimer.Stop();

    private void OnPreloadResult(bool isReady, string location)
    {
        if (location != INTRO_VIDEO)
            return;
        if (isReady)
            AdvertisementHelper.ShowAdvertisement(INTRO_VIDEO, 0f, "", false);
        else
            GoToNextScene();
    }

    private void OnAdFailure()
    {
        if (AdvertisementHelper.RequestedLocation == INTRO_VIDEO)
            GoToNextScene();
    }

    private void OnAdStatusReceived(AdStatusListener service)
    {
        if (AdvertisementHelper.LocationBeingShown != INTRO_VIDEO)
            return;
        if (service.Status == AD_DISPLAYED)
            StopTimer();
        else if (service.Status is AD_CLOSED_BY_USER or AD_DISMISSED
            || (service.Status == AD_DISPLAY_FAILED && service.AdInfo.LastShownLocation == INTRO_VIDEO))
            GoToNextScene();
    }

    private void StopListening()
    {
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdStatusReceived);
        AdvertisementHelper.OnPreloadResult -= OnPreloadResult;
        AdvertisementHelper.OnAdFailure -= OnAdFailure;
    }
}
