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
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
        AdvertisementHelper.OnAdFailure += OnAdFailure;
        m_TimeoutTimer.m_OnDone = GoToNextScene;
        m_TimeoutTimer.Start(Math.Min(AdvertisementHelper.IntroAdvertisementTimeOutTime, MOST_SECONDS));

        // at every start: shows are counted, and one that isn't due fails at once
        AdvertisementHelper.PreloadAdvertisement(INTRO_VIDEO, false);
        AdvertisementHelper.ShowAdvertisement(INTRO_VIDEO, 0f, "", false);
    }

    public virtual void OnInterstitialClick() => StopTimer();

    public virtual void GoToNextScene()
    {
        if (m_IsLeaving)
            return;
        m_IsLeaving = true;
        StopTimer();
        StopListening();
        WhenFlowIsFree(() => FlowManager.Instance.TriggerAction(m_ActionKey));
    }

    /// <summary>For a close button of the scene.</summary>
    public void GoToNextSceneClose() => GoToNextScene();

    public void StopTimer() => m_TimeoutTimer.Stop();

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
        AdvertisementHelper.OnAdFailure -= OnAdFailure;
    }
}
