namespace Game;

/// <summary>The main menu: greets the player, invites again after a while, and leads on after a few words.</summary>
public sealed class MainMenuView : View
{
    public const string LANDING_PAGE_KEY = "LANDING_PAGE";
    public const string NATIVE_MOVIE_PLAYER_KEY = "NATIVE_MOVIE_PLAYER";
    public const string AD_AGE_GATE_KEY = "ADVERTISEMENT_AGE_GATE";
    public const string PHOTO_FUN_ACTION_KEY = "ACTION_GO_TO_PHOTO_FUN";
    public const string MESSAGE_BOX_KEY = "DIALOG_PROMPT";
    public const string CLOSE_ACTION = FlowManager.FLOW_ACTION_CLOSE;
    public const string SETTINGS_VIEW = "SETTINGS";
    public const string PHOTO_RESTRICTION_TEXT = DressUpEditMode.PHOTO_RESTRICTION_TEXT;

    private const float m_TimeBeforeInactive = 15f;
    private const string LANDING_PAGE_VIEW_KEY = LANDING_PAGE_KEY;
    private const string AD_INTRO_VIEW_KEY = "AD_INTRO";
    private const string PHOTO_FUN_VIEW_KEY = GenericFunctions.PHOTO_FUN_SCENE;
    private const string DRESS_UP_VIEW_KEY = "DRESS_UP";
    private const string DRESS_UP_ACTION_KEY = "ACTION_GO_TO_DRESSUP";
    private const string GO_TO_PHOTO_FUN_ACTION_KEY = "GO_TO_PHOTO_FUN";
    private const string GO_TO_STICKER_GAME_ACTION_KEY = "GO_TO_STICKER_GAME";
    private const string WELCOME_VO_KEY = "mainmenu/welcome";
    private const string DRESS_UP_VO_KEY = "mainmenu/dressup";
    private const string PHOTO_FUN_VO_KEY = "mainmenu/photofun";
    private const string PROMPT_VO_KEY = "mainmenu/prompt";
    private const string BUTTON_SFX_KEY = "button_sound";
    private const string CAMERA_RESTRICTION_KEY = "CAMERA_RESTRICTION_TEXT";
    private const string DEFAULT_LOCALIZATION_KEY = "EN";

    /// <summary>Titles whose clips are named otherwise than their language.</summary>
    private static readonly Dictionary<string, string> LOCALIZATION_LEGACY_FALLBACK = new() { ["es-419"] = "ES_LA", ["fr-CA"] = "FR_CA" };

    [Authored] public SoundClip? m_BackgroundMusic;

    /// <summary>Has a clip for each language, such as "Title_EN".</summary>
    [Authored] public AnimatedSprite? m_TitleTextSprite;

    private readonly Timer m_InactivityTimer = new(m_TimeBeforeInactive);
    private string m_NextFlowActionKey = "";
    private bool m_IsLoadingScene;

    public static class ButtonsIDs
    {
        public const int DRESS_UP_BUTTON = 0;
        public const int PHOTO_FUN_BUTTON = 1;
        public const int SETTINGS_BUTTON = 3;
        public const int PRIVACY_POLICY = 4;
        public const int STICKER_GAME_BUTTON = 5;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ShowTitle();
        PlayIntro();
        m_InactivityTimer.m_OnDone = Invite;
        m_InactivityTimer.Start();
    }

    protected override void OnUpdate()
    {
        // whoever reads what lies over the menu isn't invited to pick a picture
        if (FlowManager.IsScreenCovered && m_InactivityTimer.IsStarted)
            m_InactivityTimer.Restart();
        m_InactivityTimer.Update();

        // the change that was asked for didn't happen: the buttons must work again
        if (m_IsLoadingScene && m_NextFlowActionKey.Length == 0 && FlowManager.Instance is { IsBusy: false } flow && flow.CurrentView == this)
        {
            m_IsLoadingScene = false;
            m_InactivityTimer.Start();
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        KorvoNetworkHubButtonManager.Instance.ShowHubButton("MainMenu");
        switch (parameters?.GetValueOrDefault(ActionNode.FROM_PARAM))
        {
            case PHOTO_FUN_VIEW_KEY or DRESS_UP_VIEW_KEY:
                if (!RateThisAppManager.Instance.TriggerPopup())
                    ShowAdvertisement("HomeButton");
                break;
            case LANDING_PAGE_VIEW_KEY or AD_INTRO_VIEW_KEY:
                ShowAdvertisement("Launch");
                break;
        }
        SceneAdjuster.UpdateObjectsWithAbsolutePositioning(Owner);
    }

    public override void GainFocus(Dictionary<string, object?>? parameters)
    {
        base.GainFocus(parameters);
        KorvoNetworkHubButtonManager.Instance.ShowHubButton("MainMenu");
    }

    protected override void OnViewClosed()
    {
        StopAllAudio();
        base.OnViewClosed();
        RemoveHubButton();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is UIButton button && args is ButtonComponent.ButtonState.ButtonFire && !m_IsLoadingScene)
            OnButtonFired(button.m_UIButtonID);
    }

    /// <summary>Of the title in that language, such as "Title_DE".</summary>
    public static string GetTitleClip(string locale)
        => $"Title_{LOCALIZATION_LEGACY_FALLBACK.GetValueOrDefault(locale, locale).ToUpperInvariant()}";

    /// <summary>Leads to the photo screen once the player has answered whether the camera may be used.</summary>
    public void VerifyCameraPermission() => Permissions.Ask(Permissions.eMediaType.CAMERA, Owner, CheckForCameraPermissionGranted);

    private void OnButtonFired(int button)
    {
        switch (button)
        {
            case ButtonsIDs.DRESS_UP_BUTTON:
                StopAllAudio();
                Telemetry.MainMenuPlay_Tapped();
                Telemetry.MainMenuPlay_Tapped_Paid();
                AudioManager.Instance?.StopMusic(fadeOut: false);
                RemoveHubButton();
                LoadScene(AudioLoader.Instance.GetVOAt(DRESS_UP_VO_KEY, 0), DRESS_UP_ACTION_KEY);
                break;
            case ButtonsIDs.STICKER_GAME_BUTTON:
                StopAllAudio();
                RemoveHubButton();
                LoadScene(null, GO_TO_STICKER_GAME_ACTION_KEY);
                break;
            case ButtonsIDs.PHOTO_FUN_BUTTON:
                StopAllAudio();
                Telemetry.MainMenuPhoto_Tapped();
                Telemetry.MainMenuPhoto_Tapped_Paid();
                RemoveHubButton();
                VerifyCameraPermission();
                break;
            case ButtonsIDs.SETTINGS_BUTTON:
                StopAllAudio();
                RemoveHubButton();
                break;
        }
    }

    /// <summary>The device's answer. Without a camera the photo screen still takes pictures from the album.</summary>
    private void CheckForCameraPermissionGranted(string status)
    {
        if (status == nameof(Permissions.eStatusType.GRANTED))
            GoToPhotoFun();
        else if (status is nameof(Permissions.eStatusType.RESTRICTED) or nameof(Permissions.eStatusType.DENIED))
        {
            GenericFunctions.ShowKorvoMessageBox(GenericFunctions.GetLocalizedText(CAMERA_RESTRICTION_KEY, ""), () =>
            {
                // the way there waits for whatever lies over the menu
                GenericFunctions.TriggerCloseFlowAction();
                GoToPhotoFun();
            });
        }
    }

    private void GoToPhotoFun()
    {
        AudioManager.Instance?.StopMusic(fadeOut: false);
        LoadScene(AudioLoader.Instance.GetVOAt(PHOTO_FUN_VO_KEY, 0), GO_TO_PHOTO_FUN_ACTION_KEY);
    }

    private void ShowTitle()
        => m_TitleTextSprite?.Play(GetTitleClip(CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? DEFAULT_LOCALIZATION_KEY));

    private void PlayIntro()
    {
        if (AudioManager.Instance is not { } audio)
            return;
        if (m_BackgroundMusic is not null && !audio.IsPlayingMusic)
        {
            audio.SetMusicAsLooping(true);
            audio.PlayMusic(m_BackgroundMusic);
        }
        audio.PlayVOSFX(AudioLoader.Instance.GetVOAt(WELCOME_VO_KEY, 0));
    }

    private void Invite()
    {
        AudioManager.Instance?.PlayVOSFX(AudioLoader.Instance.GetRandomVO(PROMPT_VO_KEY));
        m_InactivityTimer.Start();
    }

    private void StopAllAudio()
    {
        m_InactivityTimer.Stop();
        AudioManager.Instance?.StopVOSFX();
    }

    /// <summary>Leads on when the words are spoken; without any, at once.</summary>
    private void LoadScene(SoundClip? words, string actionKey)
    {
        m_NextFlowActionKey = actionKey;
        m_IsLoadingScene = true;
        if (words is not null && AudioManager.Instance is { } audio)
            audio.PlayVOSFXWithCallback(words, TriggerNextAction);
        else
            TriggerNextAction();

        // after the words: they silence all effects that are heard when they begin
        AudioManager.Instance?.PlaySFX(AudioLoader.Instance.GetSFXAt(BUTTON_SFX_KEY, 0));
    }

    // while the words were spoken a gate or a message may have opened, or even another screen
    private void TriggerNextAction() => WhenFlowIsFree(() =>
    {
        string actionKey = m_NextFlowActionKey;
        m_NextFlowActionKey = "";
        FlowManager.Instance.TriggerAction(actionKey);
    });

    private static void ShowAdvertisement(string location)
    {
        AdvertisementHelper.PreloadAdvertisement(location, false);
        AdvertisementHelper.ShowAdvertisement(location, 0, "", false);
    }

    private static void RemoveHubButton() => KorvoNetworkHubButtonManager.Instance.RemoveKorvoNetworkHubButton(true);
}
