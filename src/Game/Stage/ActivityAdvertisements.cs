namespace Game;

/// <summary>Asks for an advertisement at the configured intervals while she plays, but never while she writes or pulls something out of the tray.</summary>
internal sealed class ActivityAdvertisements
{
    private const string LOCATION = "Activity";
    private const float SECONDS_FOR_PRELOAD = 0.1f;

    private readonly Timer m_PreloadTimer = new(SECONDS_FOR_PRELOAD) { m_OnDone = static () => AdvertisementHelper.ShowAdvertisement(LOCATION, 0, "", false) };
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

        // not every drag ends with a drop: the "nothing" card places nothing, and a tab takes away what another finger holds
        m_HasFinishedDrag |= Touches.Count == 0;

        // a show that stood in the queue behind a download would come whatever she has begun meanwhile
        if (!m_HasFinishedDrag || TextBubbleTextEntry.IsWriting || AdvertisementHelper.CurrentProcessingAdService is not null)
            return;
        m_PreloadTimer.Update();
        if (!m_ShowInterstitial)
            return;
        m_ShowInterstitial = false;
        m_AdvertisementTimer!.Restart();
        AdvertisementHelper.PreloadAdvertisement(LOCATION, false);
        m_PreloadTimer.Start();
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
