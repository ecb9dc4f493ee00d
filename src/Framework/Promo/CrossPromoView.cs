namespace Framework;

/// <summary>The title page between the start and the main menu, with the music that greets the player.</summary>
public class CrossPromoView : View
{
    public const string NEXT_SCENE = "NEXT_ACTION";
    public const float FADE_SECONDS = 1f;

    private const string TIMED_EVENT_NAME = "CrossPromo.CrossPromoScene.TimeSpent";
    private const string IMPRESSION_EVENT_NAME = "CrossPromo.CrossPromoScene.Impressions";
    private const string CLICK_THROUGH_RATE_EVENT_NAME = "CrossPromo.CrossPromoScene.ContinueButtonPressed";

    [Authored] public ActionUIButton? m_CenterContinueButton;

    /// <summary>Covers the page, and fades away when it comes on the screen.</summary>
    [Authored] public Renderer? m_WhiteScreenRenderer;
    [Authored] public float m_FadeDuration = FADE_SECONDS;

    private Material? m_WhiteScreenMaterial;
    private float m_FadeTimer;
    private bool m_ActivateFade;

    protected override void OnCreate()
    {
        base.OnCreate();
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
        if (isPaused)
            TriggerLandingPageNextAction();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (m_CenterContinueButton is not null)
            m_CenterContinueButton.ButtonFiredResponse -= OnContinueButtonFired;
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        m_WhiteScreenMaterial = m_WhiteScreenRenderer?.Material;
        m_ActivateFade = true;
        KorvoTelemetry.StartTimedEvent(TIMED_EVENT_NAME, null);
        KorvoTelemetry.LogEvent(IMPRESSION_EVENT_NAME, null);
        PlayCrossPromoMusic();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        KorvoTelemetry.EndTimedEvent(TIMED_EVENT_NAME, null);
    }

    /// <summary>The game goes on behind a player who has left it: the next screen is there on return.</summary>
    protected virtual void TriggerLandingPageNextAction() => FlowManager.Instance.TriggerAction(NEXT_SCENE);

    private static void PlayCrossPromoMusic()
    {
        string music = FrameworkSettings.Instance?.Get<CrossPromoSettings>()?.CrossPromoSceneMusic ?? "";
        if (music.Length == 0)
            return;
        AudioManager.Instance?.PlayMusic(music, crossFade: true, volume: 1f);
        AudioManager.Instance?.SetMusicAsLooping(true);
    }

    private void OnContinueButtonFired() => KorvoTelemetry.LogEvent(CLICK_THROUGH_RATE_EVENT_NAME, null);
}
