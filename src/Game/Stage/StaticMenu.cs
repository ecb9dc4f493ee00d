namespace Game;

/// <summary>The way home, the new beginning, and the way into the album.</summary>
public sealed class StaticMenu : UIMenu
{
    public const string PHOTO_RESTRICTION_TEXT = DressUpEditMode.PHOTO_RESTRICTION_TEXT;
    public const string PHOTO_RESTRICTION_TEXT_IOS = DressUpEditMode.PHOTO_RESTRICTION_TEXT_IOS;
    public const string PERMISSION_CALLBACK_METHOD_NAME = DressUpEditMode.PERMISSION_CALLBACK_METHOD_NAME;
    public const string SAVE_IMAGE_TO_DEVICE = nameof(SaveImageToDevice);
    public const string IMAGE_SAVED_POPUP = DressUpEditMode.IMAGE_SAVED_POPUP;

    private static readonly EngineInstance<StaticMenu> m_Instance = new();

    /// <summary>The main menu comes when it has been heard.</summary>
    [Authored] public SoundClip? m_HomeButtonSfx;
    [Authored] public UIButton? m_HomeButton;
    [Authored] public UIButton? m_RecycleButton;
    [Authored] public UIButton? m_SaveToAlbumButton;

    /// <summary>Sees what is saved.</summary>
    [Authored] public Camera? m_PictureCamera;

    private bool m_AreButtonsEnabled = true;
    private Timer? m_BackButtonTimer;

    /// <summary>What its observers are told.</summary>
    public enum eNotifications
    {
        HOME,
        RECYCLE,
        SAVE_TO_ALBUM,
    }

    public static class ButtonIDs
    {
        public const int HomeButton = 0;
        public const int RecycleButton = 1;
        public const int SaveToAlbumButton = 2;
    }

    public static StaticMenu Instance => m_Instance.Current ?? new SceneObject(nameof(StaticMenu)).Add<StaticMenu>();

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
        {
            Dekorvo.LogError(nameof(StaticMenu), $"Cannot have more than 1 instance of {nameof(StaticMenu)}");
            m_SubjectsList.Clear();
            return;
        }
        NativeImageManager.Instance.ImageSaveResultCallback += OnImageSavedEvent;
        base.OnCreate();
    }

    protected override void OnUpdate()
    {
        // A poster or film may come while the way home is still heard. The main menu waits: beneath it, its greeting and music would be lost.
        if (!FlowManager.IsScreenCovered)
            m_BackButtonTimer?.Update();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!m_Instance.Release(this))
            return;

        // the back key may have led away before the way home was over
        if (m_BackButtonTimer != null)
            TouchManager.Current?.Enabled = true;
        NativeImageManager.Current?.ImageSaveResultCallback -= OnImageSavedEvent;
    }

    public void EnableMenuButtons() => SetButtonsEnabled(true);

    public void DisableMenuButtons() => SetButtonsEnabled(false);

    public override void OnNotify(ISubject subject, object? args)
    {
        if (!m_AreButtonsEnabled || subject is not UIButton button || args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        switch (button.m_UIButtonID)
        {
            case ButtonIDs.HomeButton:
                GoHome();
                break;
            case ButtonIDs.RecycleButton:
                Recycle();
                break;
            case ButtonIDs.SaveToAlbumButton:
                NotifyObservers(eNotifications.SAVE_TO_ALBUM);
                RequestPermission();
                break;
        }
    }

    public void RequestPermission() => Permissions.Ask(Permissions.eMediaType.STORAGE, Owner, SaveImageToDevice);

    public void CheckForPermission() => RequestPermission();

    /// <summary>The device's answer.</summary>
    public void SaveImageToDevice(string status)
    {
        if (status == Permissions.PERMISSION_CALLBACK_GRANTED)
            GenericFunctions.SaveImage(m_PictureCamera);
    }

    public static void HandlePhotosAuthorization(Permissions.eStatusType status) => DressUpEditMode.HandlePhotosAuthorization(status);

    private void Recycle()
    {
        Telemetry.MainMenuTrash_Tapped();
        NotifyObservers(eNotifications.RECYCLE);
        AudioManager.Instance?.RemoveAllAnimationSFX();
        AudioManager.Instance?.PlayUISFX(StageSounds.TakeAway, playOneShot: true);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets, this);
    }

    private void GoHome()
    {
        Telemetry.MainMenuHome_Tapped();
        NotifyObservers(eNotifications.HOME);

        // on again with the main menu
        TouchManager.Instance.Enabled = false;
        KorvoNetworkHubButtonManager.Instance.RemoveKorvoNetworkHubButton(true);
        AdvertisementHelper.PreloadAdvertisement("HomeButton", false);
        if (m_HomeButtonSfx == null)
        {
            GameManager.Instance.LoadMainMenu();
            return;
        }
        AudioManager.Instance?.PlaySFX(m_HomeButtonSfx);
        AudioManager.Instance?.RemoveAllAnimationSFX();
        m_BackButtonTimer = new Timer(m_HomeButtonSfx.Seconds) { m_OnDone = GameManager.Instance.LoadMainMenu };
        m_BackButtonTimer.Start();
    }

    private void OnImageSavedEvent(NativeImageManager.eImageSaveResult result)
    {
        if (result != NativeImageManager.eImageSaveResult.SUCCESS)
            return;
        AudioManager.Instance?.PlayUISFX("shutter");
        AudioManager.Instance?.PlayUISFX("sparkle");
        GenericFunctions.ShowKorvoMessageBox(GenericFunctions.GetLocalizedText(IMAGE_SAVED_POPUP, ""));
    }

    private void SetButtonsEnabled(bool areEnabled)
    {
        m_AreButtonsEnabled = areEnabled;
        m_HomeButton?.SetEnabled(areEnabled);
        m_RecycleButton?.SetEnabled(areEnabled);
        m_SaveToAlbumButton?.SetEnabled(areEnabled);
    }
}
