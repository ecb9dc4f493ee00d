using System.Globalization;

namespace Game;

/// <summary>
/// The screen on which the player decorates a photo. It has two faces: the live picture with the camera buttons, and the photo with
/// the tray. The way back to the first is to load the screen anew. The camera runs only while its picture is seen.
/// </summary>
public sealed class PhotoModeView : View, IMessageHandler
{
    private const string RELOAD_PHOTO_FUN_ACTION = "ACTION_RELOAD_PHOTO_FUN";
    private const string CHOOSE_IMAGE_FROM_DEVICE = nameof(ChooseImageFromGallery);
    private const string CAMERA_RESTRICTION_KEY = "CAMERA_RESTRICTION_TEXT";

    private static readonly int[] s_Messages = [GameMessageIds.Msg_RecaptureModeCamera, GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_AssetBeginDrag];
    private static readonly EngineEvent<Action> s_OnFocusGainEvent = new();

    [Authored] public SoundClip? m_BackgroundMusic;
    [Authored] public UIButton? m_TakePictureButton;
    [Authored] public UIButton? m_FlipCameraButton;
    [Authored] public UIButton? m_CameraRollButton;
    [Authored] public UIButton? m_RecaptureCameraRollButton;
    [Authored] public UIButton? m_RecaptureBackButton;
    [Authored] public UIButton? m_RecaptureCameraButton;
    [Authored] public UIButton? m_HomeButton;

    /// <summary>Where the album button hangs while there is a shutter.</summary>
    [Authored] public Transform? m_PlaceBesideShutter;

    /// <summary>Where it hangs without one.</summary>
    [Authored] public Transform? m_PlaceAlone;

    /// <summary>Not seen under a popup.</summary>
    [Authored] public SceneObject? m_StaticMenus;

    /// <inheritdoc cref="m_StaticMenus"/>
    [Authored] public SceneObject? m_BottomAnchor;

    /// <summary>Carries the tray with its cloth and its bin; closed, it waits below the screen.</summary>
    [Authored] public UIMenu? m_TrayLift;

    [Authored] public RecaptureMenu? m_RecaptureMenu;

    /// <inheritdoc cref="CustomPhotoModule.m_PhotoCamera"/>
    [Authored] public Camera? m_PhotoCamera;

    private readonly ActivityAdvertisements m_Advertisements = new();
    private CustomPhotoModule? m_PhotoModule;
    private PictureContainer? m_PictureContainer;
    private CustomCameraTexture? m_CameraTexture;
    private Vector3 m_StartingPositionPictureBoundingBox;
    private Vector3 m_StartingSizePictureBoundingBox;
    private bool m_CanFlipCamera;
    private bool m_HasCamera = true;
    private bool m_CameraButtonDisplayed;
    private bool m_IsPicking;
    private bool m_WasRefused;
    private bool m_HasToldOfRefusal;
    private bool m_HasSeenMirror;

    /// <summary>What lay above it is gone.</summary>
    public static event Action OnFocusGainEvent
    {
        add => s_OnFocusGainEvent.Add(value);
        remove => s_OnFocusGainEvent.Remove(value);
    }

    private int Cameras => m_CameraTexture is null ? 0 : CameraDetection.Cameras;

    protected override void OnEnable() => NativeImageManager.Instance.OnPhotosAuthorization += HandlePhotosAuthorization;

    protected override void OnStart()
    {
        base.OnStart();
        m_Advertisements.Start();
        GameMessaging.Instance.AddHandler(this, s_Messages);
        SaveManager.Instance.IsFirstLoopCompleted = true;
        NativeApp.SetListener(this);
        NativeApp.AskForCameraAuthorization();
    }

    protected override void OnUpdate()
    {
        if (!m_IsPicking)
            m_Advertisements.Update();

        // cameras come, go and fail at any time, and also while the window is away
        if (m_HasCamera != Cameras > 0 || m_CanFlipCamera != Cameras > 1)
            RefreshCameraButtonState();
        UpdateLivePicture();

        // who taps on until she sees herself didn't mean the shutter yet
        if (!m_HasSeenMirror && m_CameraTexture?.WebCamTexture is { IsLive: true })
        {
            m_HasSeenMirror = true;
            Touches.AwaitPause();
        }

        // the answer may have come behind the loading screen
        if (m_WasRefused && !m_HasToldOfRefusal && State == eStateId.OPENED && !FlowManager.Instance.IsBusy)
        {
            m_HasToldOfRefusal = true;
            GenericFunctions.ShowKorvoMessageBox(GenericFunctions.GetLocalizedText(CAMERA_RESTRICTION_KEY, ""));
        }
    }

    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
            Telemetry.MainMenuPhoto_Timer_End();
        else
            Telemetry.MainMenuPhoto_Timer_Start();
    }

    protected override void OnDisable()
    {
        NativeImageManager.Current?.OnPhotosAuthorization -= HandlePhotosAuthorization;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        s_OnFocusGainEvent.Clear();
        Telemetry.MainMenuPhoto_Timer_End();
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        Telemetry.MainMenuPhoto_Timer_Start();
        m_PhotoCamera?.Owner.IsActive = true;
        m_PhotoModule = Get<CustomPhotoModule>();
        m_PictureContainer = m_PhotoModule?.m_PictureContainer;
        m_PictureContainer?.Renderer.Enabled = false;
        if (m_PictureContainer?.m_BoundingBox is { } box)
            (m_StartingPositionPictureBoundingBox, m_StartingSizePictureBoundingBox) = (box.Transform.Position, box.Size);
        m_CameraTexture = m_PhotoModule?.m_CameraTexture as CustomCameraTexture;
        if (m_CameraTexture is null)
            Dekorvo.LogWarning("Camera texture is not using the custom class, reverting to standard...");
        SetCameraButtonsActive(true);
        UpdateLivePicture();

        KorvoNetworkHubButtonManager.Instance.ShowHubButton("InGame");
        if (m_BackgroundMusic is not null && AudioManager.Instance is { } audio)
        {
            audio.SetMusicAsLooping(true);
            audio.PlayMusic(m_BackgroundMusic);
        }
    }

    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        m_PhotoModule?.StopCameraCapture();
        base.CloseView(parameters);
        AudioManager.Instance?.StopMusic(fadeOut: false);
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is AssetsSelector)
            HandleAssetSelectorNotification(args);
        else if (subject is UIButton pressed && args is ButtonComponent.ButtonState.ButtonDown)
            CancelPreviousUIButtonPresses(pressed);
        else if (UIButtonExtensions.IsFired(m_TakePictureButton, subject, args))
            TakePicture();
        else if (UIButtonExtensions.IsFired(m_FlipCameraButton, subject, args) && m_CanFlipCamera)
            m_PhotoModule?.SwitchCamera();
        else if (UIButtonExtensions.IsFired(m_CameraRollButton, subject, args) || UIButtonExtensions.IsFired(m_RecaptureCameraRollButton, subject, args))
            RequestPermission();
    }

    public void HandleMessage(int msg, object? param)
    {
        m_Advertisements.HandleMessage(msg);
        if (msg == GameMessageIds.Msg_RecaptureModeCamera)
            FlowManager.Instance.TriggerAction(RELOAD_PHOTO_FUN_ACTION);
    }

    public void HandleAssetSelectorNotification(object? args)
    {
        if (args is not AssetsSelectorCategories.CAMERA_BUTTON)
            return;
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_ShowRecaptureMenu);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_PhotoFunCaptureMenuActivated);
    }

    /// <summary>Only one of its buttons is pressed at a time.</summary>
    public void CancelPreviousUIButtonPresses(UIButton pressed)
    {
        ReadOnlySpan<UIButton?> buttons =
            [m_TakePictureButton, m_FlipCameraButton, m_CameraRollButton, m_HomeButton, m_RecaptureCameraRollButton, m_RecaptureCameraButton, m_RecaptureBackButton];
        foreach (var button in buttons)
        {
            if (button != pressed)
                button?.CancelButton();
        }
    }

    public void SetCameraButtonsActive(bool areActive)
    {
        m_CameraButtonDisplayed = areActive;
        RefreshCameraButtonState();
    }

    public void RefreshCameraButtonState()
    {
        (m_HasCamera, m_CanFlipCamera) = (Cameras > 0, Cameras > 1);
        m_TakePictureButton?.Owner.IsActive = m_CameraButtonDisplayed && m_HasCamera;
        m_FlipCameraButton?.Owner.IsActive = m_CameraButtonDisplayed && m_CanFlipCamera;
        m_CameraRollButton?.Owner.IsActive = m_CameraButtonDisplayed;
        if ((m_HasCamera ? m_PlaceBesideShutter : m_PlaceAlone) is { } place)
            m_CameraRollButton?.Transform.SetParent(place, keepWorld: false);
    }

    public void ShowPictureEditingControls()
    {
        m_TrayLift?.Open();
        AssetsSelector.Instance.Show();
        AssetsSelector.Instance.SetActive(true);
        StaticMenu.Instance.Open();
    }

    public void HidePictureEditingControls()
    {
        m_TrayLift?.Close();
        AssetsSelector.Instance.Hide();
        AssetsSelector.Instance.SetActive(false);
        StaticMenu.Instance.Close();
    }

    public void RequestPermission()
    {
        if (Permissions.GetDeviceStatus(Permissions.eMediaType.STORAGE) == Permissions.eStatusType.GRANTED)
            ChooseImageFromGallery(Permissions.PERMISSION_CALLBACK_GRANTED);
        else
            Permissions.RequestPermission(Permissions.eMediaType.STORAGE, Name, CHOOSE_IMAGE_FROM_DEVICE);
    }

    public void CheckForPermission() => RequestPermission();

    /// <summary>The device's answer.</summary>
    public void ChooseImageFromGallery(string status)
    {
        if (status is nameof(Permissions.eStatusType.RESTRICTED) or Permissions.PERMISSION_CALLBACK_DENIED)
            m_CameraTexture?.ResetCameraTexture();
        if (status != Permissions.PERMISSION_CALLBACK_GRANTED || m_IsPicking || m_PhotoModule is null)
            return;
        m_IsPicking = true;

        // its last picture stays, until it has a new one
        m_PhotoModule.StopCameraCapture();

        // a photo from the album is seen whole, above the tray
        PlaceBoundingBox(GameConstants.TRAY_HEIGHT);
        m_PhotoModule.ChoosePictureFromDeviceLibrary();
    }

    /// <summary>The album's photo is in the container.</summary>
    public void ChoosePhotoSucceedCallback(string answer)
    {
        m_IsPicking = false;
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets, this);
        m_PictureContainer?.Renderer.Enabled = true;
        m_PhotoCamera?.Owner.IsActive = false;
        m_RecaptureMenu?.Close();
        SetCameraButtonsActive(false);
        ShowPictureEditingControls();
    }

    /// <summary>All is as before the album; a live picture comes back with the next frame.</summary>
    public void ChoosePhotoCancelCallback()
    {
        m_IsPicking = false;
        PlaceBoundingBox(0f);
    }

    public static void HandlePhotosAuthorization(Permissions.eStatusType status) => DressUpEditMode.HandlePhotosAuthorization(status);

    /// <summary>The device's message: the number of a <see cref="NativeApp.AuthorizationStatus"/>.</summary>
    public void OnCameraAuthorization(string message)
    {
        if (!int.TryParse(message, CultureInfo.InvariantCulture, out int number))
            return;
        var status = (NativeApp.AuthorizationStatus)number;
        Telemetry.MainMenuPhoto_Camera_Access_Served();
        Telemetry.MainMenuPhoto_Camera_Access_Result(status.ToString());
        m_WasRefused |= status is NativeApp.AuthorizationStatus.Denied or NativeApp.AuthorizationStatus.Restricted;
    }

    protected override void OnFocusGain()
    {
        m_StaticMenus?.SetActivePre4(true);
        m_BottomAnchor?.SetActivePre4(true);
        m_Advertisements.Resume();
        base.OnFocusGain();
        s_OnFocusGainEvent.Handlers?.Invoke();
        KorvoNetworkHubButtonManager.Instance.ShowHubButton("InGame");
    }

    protected override void OnFocusLost()
    {
        m_StaticMenus?.SetActivePre4(false);
        m_BottomAnchor?.SetActivePre4(false);
        m_Advertisements.Pause();
        m_PhotoModule?.StopCameraCapture();
        base.OnFocusLost();
    }

    private void TakePicture()
    {
        if (m_CameraTexture?.WebCamTexture is not { IsLive: true })
            return;
        m_PhotoModule?.TakePicture();
        SetCameraButtonsActive(false);
        ShowPictureEditingControls();
    }

    /// <summary>The one place that starts the camera. Behind a live picture that isn't shown lies the sleeping camera.</summary>
    private void UpdateLivePicture()
    {
        if (!m_CameraButtonDisplayed || m_CameraTexture is null || m_PhotoModule is null)
            return;
        m_CameraTexture.Get<Renderer>()?.Enabled = m_HasCamera;

        // the hub covers the screen without being a popup
        bool isCovered = State is not (eStateId.LOADED or eStateId.OPENING or eStateId.OPENED) || AdvertisementHelper.IsAdBeingDisplayed || PauseManager.Instance.IsPaused;
        if (!m_HasCamera || m_IsPicking || isCovered)
            m_PhotoModule.StopCameraCapture();
        else if (m_CameraTexture.CurrentState == CameraTexture.eStates.CameraStopped)
        {
            m_PhotoModule.m_StartWithFrontCamera = true;
            m_PhotoModule.StartCameraCapture();
        }
    }

    private void PlaceBoundingBox(float coveredHeight)
    {
        if (m_PictureContainer?.m_BoundingBox is not { } box)
            return;
        box.Size = m_StartingSizePictureBoundingBox - new Vector3(0f, coveredHeight, 0f);
        box.Transform.Position = m_StartingPositionPictureBoundingBox + new Vector3(0f, coveredHeight / 2f, 0f);
    }
}
