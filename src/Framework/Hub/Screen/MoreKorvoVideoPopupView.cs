using static Framework.KorvoNetworkHubAdService;

namespace Framework;

/// <summary>The featured app's film, over and over. It stands still while a gate, a question or the store lies above it.</summary>
public class MoreKorvoVideoPopupView : MoreKorvoPopupView
{
    [Authored] public KorvoNetworkVideoPlayer? m_VideoPlayer;

    private View? m_FlowView;

    private KorvoVideoPlayer? Player => m_VideoPlayer?.Player;

    protected override void OnStart()
    {
        base.OnStart();
        m_FlowView = FlowManager.Current?.CurrentView;
        m_FlowView?.RegisterObserver(this);
        KorvoNetworkService.Distributer?.StoreViewOpened += OnStoreViewOpened;
    }

    // the player starts by itself when it is prepared, and when the window gets the focus back
    protected override void OnUpdate()
    {
        if (m_FlowView.Exists() && m_FlowView.State == View.eStateId.FOCUS_LOST && Player is { VideoPlaying: true })
            Pause();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is View { State: View.eStateId.FOCUS_LOST })
            Pause();
        else if (subject is View { State: View.eStateId.OPENED })
            Resume();
    }

    public override void CreateLayout(CachedAd ad)
    {
        OnAgeGateSuccess += Pause;
        OnAgeGateClosed += Resume;
        if (ad is not { App: { } app, CurrentServingRequest: not null })
            return;
        LayOutApp(ad, app);
        UserActivity.CreativesDisplayed(app.Name, ad.CreativeURI, clear: true);
        m_VideoPlayer?.ShowVideoAd(ad);
    }

    public override void Release()
    {
        base.Release();
        OnAgeGateSuccess -= Pause;
        OnAgeGateClosed -= Resume;
        KorvoNetworkService.Distributer?.StoreViewOpened -= OnStoreViewOpened;
        if (m_FlowView.Exists())
            m_FlowView.UnregisterObserver(this);
        m_VideoPlayer?.ClosePlayer();
    }

    public override bool ShouldTurnOffInGameCameras() => true;

    public override bool ShouldCheckForAspect() => false;

    protected override ConfigURIs? GetCreatives(KorvoNetworkCreativesConfiguration.AppMetadata app) => app.VideoURIInfo;

    /// <summary>A film that can't be played would be shown as a black one, and counted as seen.</summary>
    protected override void TakeCreative(CachedAd ad, string path, Action<bool> onTaken)
    {
        var opening = FilmOpening.Of(path);
        opening.Completed += () =>
        {
            if (opening.Error is null)
                ad.Video = new(path, new VideoResource { Source = FilmSource.Url, Url = path, IsLooping = true }, IsReady: true);
            else if (opening.IsDamaged)
                CreativeFiles.Delete(path);
            onTaken(opening.Error is null);
        };
    }

    private void OnStoreViewOpened(bool isOpen)
    {
        if (isOpen)
            Pause();
        else
            Resume();
    }

    private void Pause() => Player?.Pause();

    private void Resume()
    {
        if (Player is { IsPaused: true } player)
            player.Resume();
    }
}

/// <summary>A film that can be closed only after the entry's seconds.</summary>
public class MoreKorvoVideoTriggerView : MoreKorvoVideoPopupView
{
    /// <summary>A document may ask for an hour. Until the close button comes, Escape doesn't lead out either.</summary>
    private const float MOST_SECONDS = 30f;

    public override float CloseButtonTimer() => Math.Min(CachedAdvertisement?.AdEntry.CloseButtonTimer ?? 0f, MOST_SECONDS);
}

public sealed class MoreKorvoPortraitVideoView : MoreKorvoVideoTriggerView
{
    public const float CONTENT_SCREEN_OFF_POSITION = -268f;

    public override void CreateLayout(CachedAd ad)
    {
        FitUpright(CONTENT_SCREEN_OFF_POSITION);
        base.CreateLayout(ad);
    }
}
