namespace Game;

/// <summary>Opens the play: shows the tray and the menu, and greets the player. A screen may give it a save button of its own.</summary>
public sealed class DressUpEditMode : Observer
{
    public const string PHOTO_RESTRICTION_TEXT = "PHOTOS_RESTRICTION_TEXT_ANDROID";
    public const string PHOTO_RESTRICTION_TEXT_IOS = GenericFunctions.PHOTO_RESTRICTION_KEY;
    public const string PERMISSION_CALLBACK_METHOD_NAME = "PermissionRequestCallback";
    public const string IMAGE_NORMAL_FILENAME = GenericFunctions.IMAGE_NORMAL_FILENAME;
    public const int MAX_RANDOM_STRING_COUNT = GenericFunctions.MAX_RANDOM_STRING_COUNT;
    public const string SAVE_IMAGE_TO_DEVICE = nameof(SaveImageToDevice);
    public const string IMAGE_SAVED_POPUP = "InfoPopup_ImageSaved_Text_Line";

    private const string INTRO_VO_KEY = "dress_up_intro";

    /// <summary>Sees what is saved.</summary>
    [Authored] public Camera? m_PictureCamera;

    /// <summary>None: the picture is saved by the <see cref="StaticMenu"/>.</summary>
    [Authored] public UIButton? m_SaveToDevice;

    protected override void OnEnable()
    {
        NativeImageManager.Instance.ImageSaveResultCallback += OnImageSavedEvent;
        NativeImageManager.Instance.OnPhotosAuthorization += HandlePhotosAuthorization;
    }

    protected override void OnStart()
    {
        base.OnStart();
        AssetsSelector.Instance.Show();
        StaticMenu.Instance.Open();
        AudioManager.Instance?.PlayVOSFX(AudioLoader.Instance.GetRandomVO(INTRO_VO_KEY));
    }

    protected override void OnDisable()
    {
        NativeImageManager.Current?.ImageSaveResultCallback -= OnImageSavedEvent;
        NativeImageManager.Current?.OnPhotosAuthorization -= HandlePhotosAuthorization;
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (m_SaveToDevice?.IsFired(subject, args) == true)
            RequestPermission();
    }

    public void RequestPermission() => Permissions.Ask(Permissions.eMediaType.STORAGE, Owner, SaveImageToDevice);

    public void CheckForPermission() => RequestPermission();

    /// <summary>The device's answer.</summary>
    public void SaveImageToDevice(string status)
    {
        if (status == Permissions.PERMISSION_CALLBACK_GRANTED)
            GenericFunctions.SaveImage(m_PictureCamera);
    }

    private void OnImageSavedEvent(NativeImageManager.eImageSaveResult result)
    {
        if (result != NativeImageManager.eImageSaveResult.SUCCESS)
            return;
        Telemetry.MainMenuPhoto_Saved();

        // whose button it was says so: one message is enough
        if (m_SaveToDevice != null)
            GenericFunctions.ShowKorvoMessageBox(GenericFunctions.GetLocalizedText(IMAGE_SAVED_POPUP, ""));
    }

    public static void HandlePhotosAuthorization(Permissions.eStatusType status)
    {
        Telemetry.MainMenuPhoto_Photo_Access_Served();
        Telemetry.MainMenuPhoto_Photo_Access_Result(status.EnumToString());
    }
}
