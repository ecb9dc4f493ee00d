namespace Framework;

/// <summary>The title page between the start and the main menu, with the music that greets the player and the drawer of other apps.</summary>
public class CrossPromoView : View
{
    public const string NEXT_SCENE = "NEXT_ACTION";
    public const string LOCATION_NAME = "LandingPage";

    private const string TIMED_EVENT_NAME = "CrossPromo.CrossPromoScene.TimeSpent";
    private const string IMPRESSION_EVENT_NAME = "CrossPromo.CrossPromoScene.Impressions";
    private const string CLICK_THROUGH_RATE_EVENT_NAME = "CrossPromo.CrossPromoScene.ContinueButtonPressed";

    [Authored] public ActionUIButton? m_CenterContinueButton;

    /// <summary>Covers the page, and fades away when it comes on the screen.</summary>
    [Authored] public Renderer? m_WhiteScreenRenderer;

    /// <summary>The drawer's document has the last word.</summary>
    [Authored] public float m_FadeDuration = 1f;

    /// <summary>Comes to its place in the time in which the cover fades.</summary>
    [Authored] public Arrival? m_Arrival;

    private Material? m_WhiteScreenMaterial;
    private float m_FadeTimer;
    private bool m_ActivateFade;

    public static bool ShouldSkipLandingPage => Drawer is { } drawer && (drawer.Configuration.SkipLandingPage || drawer.ShouldSkipLocation(LOCATION_NAME));

    /// <summary>One that still waits for its answer is as none: enabling it would be its end.</summary>
    private static CrossPromoDrawer? Drawer => CrossPromoDrawer.Current is { IsReady: true } drawer ? drawer : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_FadeDuration = Drawer?.Configuration.CrossPromoSceneFadeInTime ?? m_FadeDuration;
        m_Arrival?.m_Seconds = m_FadeDuration;
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.EntryPoint, LOCATION_NAME);
        if (m_CenterContinueButton is not null)
            m_CenterContinueButton.ButtonFiredResponse += OnContinueButtonFired;
    }

    protected override void OnUpdate()
    {
        if (m_WhiteScreenMaterial is null || !m_ActivateFade)
            return;
        m_FadeTimer += Time.Delta;
        m_ActivateFade = m_FadeTimer < m_FadeDuration;
        m_WhiteScreenMaterial.Color = m_WhiteScreenMaterial.Color.WithAlpha(m_ActivateFade ? 1f - m_FadeTimer / m_FadeDuration : 0f);
    }

    protected override void OnPause(bool isPaused)
    {
        // under a popup the page stays: a parent may be in the middle of the gate
        if (!isPaused || State != eStateId.OPENED)
            return;
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.CloseReason, KorvoNetworkService.Distributer is { StoreViewActive: true } ? "PromptOpen" : "CloseApp");
        TriggerLandingPageNextAction();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        CrossPromoDrawer.ConfigurationUpdated -= ConfigurationUpdated;
        if (m_CenterContinueButton is not null)
            m_CenterContinueButton.ButtonFiredResponse -= OnContinueButtonFired;
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (ShouldSkipLandingPage)
            return;
        m_WhiteScreenMaterial = m_WhiteScreenRenderer?.Material;
        m_ActivateFade = true;
        KorvoTelemetry.StartTimedEvent(TIMED_EVENT_NAME, null);
        KorvoTelemetry.LogEvent(IMPRESSION_EVENT_NAME, null);
        if (Drawer is { } drawer)
            drawer.Enable(LOCATION_NAME);
        else
            CrossPromoDrawer.ConfigurationUpdated += ConfigurationUpdated;
        PlayCrossPromoMusic();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (ShouldSkipLandingPage)
            TriggerLandingPageNextAction();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        KorvoTelemetry.EndTimedEvent(TIMED_EVENT_NAME, null);
        DrawerUserActivity.CloseKNLandingPage();
        AgeGateTelemetry.ClearAgeGateTelemetry();
        CrossPromoDrawer.ConfigurationUpdated -= ConfigurationUpdated;
        CrossPromoDrawer.Current?.Disable();
    }

    /// <summary>The game goes on behind a player who has left it: the next screen is there on return.</summary>
    protected virtual void TriggerLandingPageNextAction() => FlowManager.Instance.TriggerAction(NEXT_SCENE);

    private static void PlayCrossPromoMusic()
    {
        string music = CrossPromoInitializer.Settings?.CrossPromoSceneMusic ?? "";
        if (music.Length == 0)
            return;
        AudioManager.Instance?.PlayMusic(music, crossFade: true, volume: 1f);
        AudioManager.Instance?.SetMusicAsLooping(true);
    }

    private void ConfigurationUpdated(CrossPromoConfiguration config)
    {
        if (CrossPromoDrawer.Current is not { } drawer)
            return;
        CrossPromoDrawer.ConfigurationUpdated -= ConfigurationUpdated;
        drawer.Enable(LOCATION_NAME);
        PlayCrossPromoMusic();
    }

    private void OnContinueButtonFired() => KorvoTelemetry.LogEvent(CLICK_THROUGH_RATE_EVENT_NAME, null);
}
