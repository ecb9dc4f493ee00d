namespace Game;

/// <summary>Slides over the tray when she wants another photo: back, a new one from the camera, or one from the album.</summary>
public sealed class RecaptureMenu : UIMenu, IMessageHandler
{
    [Authored] public SceneObject? cameraTextureContainerObj;
    [Authored] public PhotoModule? m_CameraFun;

    /// <summary>Shown by <see cref="OpenImagePicker"/>.</summary>
    [Authored] public Transform? WhiteBackground;

    [Authored] public SceneObject? m_cameraButton;

    private RecaptureMenuStates m_CurrentState;
    private RecaptureMenuStates m_NextState;

    public enum RecaptureMenuStates { INVALID, IMAGE_PICKER_IMAGE_LOADED }

    public static class ButtonIDs
    {
        public const int BACK_BUTTON = 0;
        public const int CAMERA_BUTTON = 1;

        /// <summary>The screen opens the album for it.</summary>
        public const int IMAGE_PICKER_BUTTON = 2;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (CameraDetection.Cameras == 0)
            DisableCameraUIButtons();
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_ShowRecaptureMenu);
    }

    protected override void OnUpdate()
    {
        if (m_NextState == RecaptureMenuStates.IMAGE_PICKER_IMAGE_LOADED && m_NextState != m_CurrentState)
            (m_CurrentState, m_NextState) = (m_NextState, RecaptureMenuStates.INVALID);

        // she plays on with her picture, and the bin would come up behind the cloth
        if (TransformableController.IsAnyHeld)
            Close();

        // cameras come and go
        if (!IsClosed)
            m_cameraButton?.IsActive = CameraDetection.Cameras > 0;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        (cameraTextureContainerObj, m_CameraFun) = (null, null);
    }

    public void HandleMessage(int msg, object? param) => Open();

    public override void OnNotify(ISubject subject, object? args)
    {
        if (!IsOpened || args is not ButtonComponent.ButtonState.ButtonFire || subject is not UIButton { m_UIButtonID: ButtonIDs.BACK_BUTTON or ButtonIDs.CAMERA_BUTTON } button)
            return;
        Close();
        if (button.m_UIButtonID == ButtonIDs.CAMERA_BUTTON)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecaptureModeCamera);
    }

    /// <summary>The loading screen shows in every state but the invalid one.</summary>
    public void SetRecaptureMenuState(RecaptureMenuStates menuState)
    {
        m_NextState = menuState;
        if (menuState != RecaptureMenuStates.INVALID)
        {
            MirelleLanveyLoadingScreen.Instance.Show();
            return;
        }
        MirelleLanveyLoadingScreen.Instance.Hide();
        m_CurrentState = menuState;
    }

    /// <summary>For pickers that answer before their photo is loaded.</summary>
    public void HandleImagePickerSucceeded(string filePath)
    {
        Close();
        SetRecaptureMenuState(RecaptureMenuStates.IMAGE_PICKER_IMAGE_LOADED);
    }

    public void ImagePickerCancel()
    {
        SetRecaptureMenuState(RecaptureMenuStates.INVALID);
        Close();
    }

    public void OpenImagePicker()
    {
        if (m_CameraFun is null)
            return;
        WhiteBackground?.Owner.SetActiveRecursivelyPre4(true);
        m_CameraFun.ChoosePictureFromDeviceLibrary();
    }

    public void DisableCameraUIButtons() => m_cameraButton?.IsActive = false;

    protected override void OnOpenBegin()
    {
        base.OnOpenBegin();
        AssetsSelector.Instance.SetActive(false);
    }

    protected override void OnCloseComplete(SceneObject animated)
    {
        AssetsSelector.Instance.SetActive(true);
        base.OnCloseComplete(animated);
    }
}
