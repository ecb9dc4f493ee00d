using System.Collections;
using System.Globalization;

namespace Game;

/// <summary>Gets a photo into its container: from a camera, which it also steers, or from the album.</summary>
public class PhotoModule : Observer
{
    private const string FAIL_TO_LOAD_MESSAGE_KEY = "AGEGATE_FAIL";
    private const string ERROR_MESSAGE_KEY = "MORE_APPS_ERROR_TITLE";
    private const string CONFIRM_BUTTON_MSG_KEY = "CONFIRM_BUTTON_MSG";
    private const string CLOSE_FLOW_ACTION = FlowManager.FLOW_ACTION_CLOSE;
    private const CameraSettings DEFAULT_CAMERA_SETTINGS = 0;

    [Authored] public CameraTexture? m_CameraTexture;
    [Authored] public PictureContainer? m_PictureContainer;

    /// <summary>None: the photo is taken at once.</summary>
    [Authored] public CameraFlash? m_CameraFlash;

    [Authored] public bool m_PlayOnStart = true;
    [Authored] public bool m_StartWithFrontCamera;

    /// <summary>Shown while there is a camera.</summary>
    [Authored] public SceneObject? m_CameraButtons;

    /// <summary>Shown while there are two.</summary>
    [Authored] public SceneObject? m_SwitchCameraButton;

    [Authored] public ConfirmationPopUp? m_ConfirmationPopUp;

    /// <summary>What the container shows when a photo is not kept.</summary>
    [Authored] public Material? m_PictureContainerDefaultMaterial;

    private CameraType m_CurrentCamera;
    private PhotoPicker? m_PhotoPickerPlugin;

    /// <summary>Mirrors the live picture, or the photo, along an axis of the camera's own picture.</summary>
    [Flags]
    public enum CameraSettings { FlipCameraX = 1, FlipCameraY = 2, FlipPictureX = 4, FlipPictureY = 8 }

    public enum CameraType { Front, Back }

    public enum ButtonIDs { StartCamera, StopCamera, PauseCamera, TakePicture, SwitchCamera, ChooseFromDeviceAlbum }

    /// <summary>None set: what suits the way in which the live picture lies.</summary>
    public CameraSettings CameraSettingsFront { get; set; }

    /// <inheritdoc cref="CameraSettingsFront"/>
    public CameraSettings CameraSettingsBack { get; set; }

    public int NumCamerasOnDevice
    {
        get
        {
            if (m_CameraTexture is null)
                Dekorvo.Log("Photo Module : You need to assign a camera texture to detect device");
            return m_CameraTexture?.NumCamerasOnDevice ?? 0;
        }
    }

    /// <summary>Whether the album's last answer has brought a photo.</summary>
    protected bool HasPickedPhoto { get; private set; }

    private int CurrentSettings => (int)(m_CurrentCamera == CameraType.Back ? CameraSettingsBack : CameraSettingsFront);

    protected override void OnStart()
    {
        base.OnStart();
        CameraSettingsFront = CameraSettingsBack = DEFAULT_CAMERA_SETTINGS;
        m_CurrentCamera = m_StartWithFrontCamera ? CameraType.Front : CameraType.Back;
        if (m_CameraTexture is null)
            Dekorvo.LogWarning("You should assign a camera texture to the photo module");
        Webcams.TryAgain();
        RefreshCameraCaptureAvailability();
        m_CameraFlash?.m_FlashMidway = FlashMidwayCallback;
        m_CameraFlash?.m_FlashCompleted = FlashCompletedCallback;
        if (m_PlayOnStart)
            StartCameraCapture();
        m_PhotoPickerPlugin = PhotoPicker.RegisterPhotoPickerCallbacks(Owner);
    }

    protected override void OnPause(bool isPaused)
    {
        if (!isPaused)
        {
            StopRoutine(nameof(WaitToRefreshCameraCaptureAvailability));
            StartRoutine(WaitToRefreshCameraCaptureAvailability());
        }
        OnVisibilityChanged();
    }

    protected override void OnFocus(bool hasFocus) => OnVisibilityChanged();

    public static int GetNumberOfInactiveCamerasOnDevice() => CameraTexture.GetNbAvailableCameras();

    public static bool IsDeviceLibraryResricted() => false;

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is not UIButton button || args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        Action? job = (ButtonIDs)button.m_UIButtonID switch
        {
            ButtonIDs.StartCamera => StartCameraCapture,
            ButtonIDs.StopCamera => StopCameraCapture,
            ButtonIDs.PauseCamera when m_CameraTexture?.CurrentState == CameraTexture.eStates.CameraIsCapturing => PauseCameraCapture,
            ButtonIDs.PauseCamera => ResumeCameraCapture,
            ButtonIDs.TakePicture => TakePicture,
            ButtonIDs.SwitchCamera => SwitchCamera,
            ButtonIDs.ChooseFromDeviceAlbum => ChoosePictureFromDeviceLibrary,
            _ => null,
        };
        job?.Invoke();
    }

    public void StartCameraCapture()
    {
        UpdateCameraSetings();
        m_CameraTexture?.StartCameraCapture(m_StartWithFrontCamera, CurrentSettings);
        FollowDevice();
    }

    public void PauseCameraCapture() => m_CameraTexture?.PauseCameraCapture();

    public void ResumeCameraCapture() => m_CameraTexture?.ResumeCameraCapture();

    public void StopCameraCapture() => m_CameraTexture?.StopCameraCapture();

    public void SwitchCamera()
    {
        UpdateCameraSetings();
        m_CameraTexture?.SwitchCamera(CurrentSettings);
        FollowDevice();
    }

    public void UpdateCameraSetings()
    {
        if (m_CameraTexture is not { IsPortrait: var isPortrait })
            return;
        if (CameraSettingsFront == DEFAULT_CAMERA_SETTINGS)
            CameraSettingsFront = isPortrait ? CameraSettings.FlipPictureY : CameraSettings.FlipCameraX | CameraSettings.FlipCameraY | CameraSettings.FlipPictureX;
        if (CameraSettingsBack == DEFAULT_CAMERA_SETTINGS && isPortrait)
            CameraSettingsBack = CameraSettings.FlipCameraY;
    }

    /// <summary>Whether there is a camera.</summary>
    public virtual bool RefreshCameraCaptureAvailability()
    {
        int cameras = NumCamerasOnDevice;
        if (cameras == 0)
            StopCameraCapture();
        m_CameraButtons?.IsActive = cameras > 0;
        m_SwitchCameraButton?.IsActive = cameras > 1;
        return cameras > 0;
    }

    public virtual void TakePicture()
    {
        if (m_CameraFlash is null)
            FlashMidwayCallback();
        else
            m_CameraFlash.CameraFlashStart();
    }

    public virtual void FlashMidwayCallback()
    {
        if (m_PictureContainer is not null && m_CameraTexture?.TakePicture() is { } picture)
            m_PictureContainer.SetTexture(picture, isFromCamera: true, deletePreviousTexture: true);
    }

    public virtual void FlashCompletedCallback() => ShowConfirmationPopUp(true);

    public void ShowConfirmationPopUp(bool state) => m_ConfirmationPopUp?.ShowConfirmationPopUp(state);

    /// <summary>The photo is where it belongs already.</summary>
    public virtual void AcceptPicture()
    {
    }

    public virtual void RetryPicture() => ResetPictureContainer();

    public void ResetPictureContainer() => m_PictureContainer?.Renderer.SharedMaterial = m_PictureContainerDefaultMaterial;

    /// <inheritdoc cref="PictureContainer.GetTexture"/>
    public Texture? GetFinalPicture() => m_PictureContainer?.GetTexture();

    /// <summary>Ends with one of the two messages below.</summary>
    public void ChoosePictureFromDeviceLibrary() => m_PhotoPickerPlugin?.ChoosePhoto();

    /// <summary>The album's message. One that brings no photo is told to the player, and is a cancel otherwise.</summary>
    /// <param name="answer">Width and height, such as "640;480".</param>
    public virtual void ChoosePhotoSucceed(string answer)
    {
        HasPickedPhoto = false;
        try
        {
            if (answer.Split(';').Select(side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray() is not [> 0 and var width, > 0 and var height])
                throw new FormatException("The album has no photo to give.");
            m_PictureContainer?.SetTexture(m_PhotoPickerPlugin!.PhotoModuleBindTexture(width, height), isFromCamera: false, deletePreviousTexture: true);
            HasPickedPhoto = true;
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidOperationException)
        {
            Dekorvo.Log($"exception in ReceiveImage: {e.Message}");
            FailToLoadImagePopup();
            ChoosePhotoCancel();
        }
    }

    /// <summary>The album's message.</summary>
    public virtual void ChoosePhotoCancel()
    {
    }

    public void FailToLoadImagePopup()
    {
        var dialog = new DialogBuilder { IsLocalized = true, MessageText = FAIL_TO_LOAD_MESSAGE_KEY, TitleText = ERROR_MESSAGE_KEY, ConfirmButtonText = CONFIRM_BUTTON_MSG_KEY };
        dialog.Confirmed += () => FlowManager.Instance.TriggerAction(CLOSE_FLOW_ACTION);
        dialog.ShowDialog();
    }

    /// <summary>Cameras don't take turns between front and back: there may be three, or only back ones.</summary>
    private void FollowDevice()
    {
        if (m_CameraTexture?.WebCamTexture is not { } feed)
            return;
        m_CurrentCamera = feed.Camera.IsFrontFacing ? CameraType.Front : CameraType.Back;
        m_CameraTexture.ApplySettings(CurrentSettings);
    }

    private void OnVisibilityChanged()
    {
        if (Engine.Current is { HasFocus: true, IsPaused: false })
        {
            Webcams.TryAgain();
            ResumeCameraCapture();
        }
        else
            PauseCameraCapture();
    }

    private IEnumerator WaitToRefreshCameraCaptureAvailability()
    {
        yield return null;
        RefreshCameraCaptureAvailability();
    }
}
