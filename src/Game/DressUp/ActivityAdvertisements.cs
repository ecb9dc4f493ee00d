namespace Game;

/// <summary>Asks for an advertisement at the configured intervals while she plays, but never while she pulls something out of the tray.</summary>
internal sealed class ActivityAdvertisements
{
    private const string LOCATION = "Activity";
    private const float SECONDS_FOR_PRELOAD = 0.1f;

    private Timer? m_AdvertisementTimer;
    private bool m_ShowInterstitial;
    private bool m_HasFinishedDrag = true;
    private bool m_IsPaused;

    public void Start()
    {
        if (AdvertisementHelper.Configuration.SecondsBetweenInterstitials is 0)
            return;
        m_AdvertisementTimer = new Timer(AdvertisementHelper.Configuration.SecondsBetweenInterstitials) { m_OnDone = OnAdvertisementIsDue };
        m_AdvertisementTimer.Start();
    }

    public void Update()
    {
        if (m_IsPaused)
            return;
        m_AdvertisementTimer?.Update();
        if (!m_HasFinishedDrag || !m_ShowInterstitial)
            return;
        m_ShowInterstitial = false;
        m_AdvertisementTimer!.Restart();
        AdvertisementHelper.PreloadAdvertisement(LOCATION, false);
        DelayCall.BySeconds(SECONDS_FOR_PRELOAD, static () => AdvertisementHelper.ShowAdvertisement(LOCATION, 0, "", false));
    }

    /// <summary>Time under a popup doesn't count.</summary>
    public void Pause() => m_IsPaused = true;

    public void Resume() => m_IsPaused = false;

    public void HandleMessage(int msg) => m_HasFinishedDrag = msg switch
    {
        GameMessageIds.Msg_AssetDragged => true,
        GameMessageIds.Msg_AssetBeginDrag => false,
        _ => m_HasFinishedDrag,
    };

    private void OnAdvertisementIsDue()
    {
        m_ShowInterstitial = true;
        m_AdvertisementTimer!.Restart();
    }
}
