namespace Game;

/// <summary>The screen on which the player dresses the doll and makes a picture.</summary>
public sealed class DressUpView : View, IMessageHandler
{
    private static readonly int[] s_Messages = [GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_AssetBeginDrag];
    private static readonly EngineEvent<Action> s_OnFocusGainEvent = new();

    [Authored] public SoundClip? m_BackgroundMusic;
    [Authored] public DressUpEditMode? m_DressupEditMode;
    [Authored] public MirelleItemManager? m_ItemManager;

    /// <summary>Not seen under a popup.</summary>
    [Authored] public SceneObject? m_StaticMenuObject;

    /// <inheritdoc cref="m_StaticMenuObject"/>
    [Authored] public SceneObject? m_BottomAnchorObject;

    private readonly ActivityAdvertisements m_Advertisements = new();

    /// <summary>What lay above it is gone.</summary>
    public static event Action OnFocusGainEvent
    {
        add => s_OnFocusGainEvent.Add(value);
        remove => s_OnFocusGainEvent.Remove(value);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Advertisements.Start();
        GameMessaging.Instance.AddHandler(this, s_Messages);
        SaveManager.Instance.IsFirstLoopCompleted = true;
    }

    protected override void OnUpdate() => m_Advertisements.Update();

    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
            Telemetry.MainMenuPlay_Timer_End();
        else
            Telemetry.MainMenuPlay_Timer_Start();
    }

    protected override void OnDestroy()
    {
        s_OnFocusGainEvent.Clear();
        Telemetry.MainMenuPlay_Timer_End();
        base.OnDestroy();
    }

    public void HandleMessage(int msg, object? param) => m_Advertisements.HandleMessage(msg);

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        Telemetry.MainMenuPlay_Timer_Start();
        UpdateScreen();
    }

    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        base.CloseView(parameters);
        AudioManager.Instance?.StopMusic(fadeOut: false);
    }

    protected override void OnFocusGain()
    {
        m_StaticMenuObject?.SetActivePre4(true);
        m_BottomAnchorObject?.SetActivePre4(true);
        base.OnFocusGain();
        s_OnFocusGainEvent.Handlers?.Invoke();
        UpdateScreen();
        m_Advertisements.Resume();
    }

    protected override void OnFocusLost()
    {
        m_StaticMenuObject?.SetActivePre4(false);
        m_BottomAnchorObject?.SetActivePre4(false);
        m_Advertisements.Pause();
        base.OnFocusLost();
    }

    private void UpdateScreen()
    {
        KorvoNetworkHubButtonManager.Instance.ShowHubButton("InGame");
        if (m_BackgroundMusic != null && AudioManager.Instance is { } audio)
        {
            audio.SetMusicAsLooping(true);
            audio.PlayMusic(m_BackgroundMusic);
        }
        m_ItemManager?.UpdateItemOverlays();
    }
}
