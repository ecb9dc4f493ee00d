using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>What several screens need: the picture of the stage for the album, message boxes, and traces of earlier versions.</summary>
public static class GenericFunctions
{
    /// <summary>The key of the photo screen in the flow.</summary>
    public const string PHOTO_FUN_SCENE = "PHOTO_FUN";

    public const string CLOSE_ACTION = FlowManager.FLOW_ACTION_CLOSE;
    public const string PHOTO_RESTRICTION_KEY = "PHOTOS_RESTRICTION_TEXT";
    public const string IMAGE_NORMAL_FILENAME = "MirelleLanvey_DressUp";
    public const int MAX_RANDOM_STRING_COUNT = 10;

    // "G" twice and no "J": albums are full of names made from it
    private const string ALL_LETTERS_AND_NUMBERS = "ABCDEFGHIGKLMNOPQRSTUVWXYZ0123456789";
    private const string CONFIRM_BUTTON_KEY = "CONFIRM_BUTTON_MSG";
    private const string NO_INTERNET_KEY = "NO_INTERNET_POPUP_MSG";
    private const string SAVE_FAILED_KEY = "InfoPopup_ImageNotSaved_Text_Line";
    private const float UNLOAD_DELAY = 1f;

    /// <summary>Pictures are kept, and looked at on other screens.</summary>
    private const int PIXELS_PER_UNIT = 2;

    private static readonly EngineLocal<bool> s_IsUnloadDue = new();

    /// <summary>Puts what the camera sees into the player's album, without the part that the tray covers.</summary>
    public static void SaveImage(Camera? pictureCamera)
    {
        // one at a time, or a double click would keep the same picture twice
        if (!pictureCamera.Exists() || NativeImageManager.Instance.IsSaving)
            return;
        // a cursor would be in the picture
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_EndTextBubbleEditing);
        var picture = pictureCamera.Record(GetAreaToRender(pictureCamera), PIXELS_PER_UNIT);

        // she may have left the screen by the time the disk refuses
        NativeImageManager.Instance.ImageSaveResultCallback -= TellFailure;
        NativeImageManager.Instance.ImageSaveResultCallback += TellFailure;
        NativeImageManager.Instance.SaveImageToLibrary(picture, $"{IMAGE_NORMAL_FILENAME}_{GetRandomString(MAX_RANDOM_STRING_COUNT)}");

        // one that waits for its permission is still needed
        if (NativeImageManager.Instance.ImageToSave != picture)
            picture.Destroy();
    }

    /// <summary>In pixels of the camera's picture, from the lower left.</summary>
    public static Rect GetAreaToRender(Camera camera)
    {
        float height = camera.Viewport.Height * camera.PixelHeight;
        float tray = height / (2f * camera.OrthographicSize) * GameConstants.TRAY_HEIGHT;
        return new(0f, (camera.PixelHeight - height) / 2f + tray, camera.PixelWidth, height - tray);
    }

    /// <summary>What the camera sees at that size, cut to the given area. Without a camera the destination stays as it is.</summary>
    /// <param name="format">Of a new texture.</param>
    /// <param name="targetFormat">In which the camera draws.</param>
    /// <param name="destination">Gets the area at its lower left. None: a new texture.</param>
    /// <param name="respectAspect">The camera takes the aspect of the size, and keeps it.</param>
    [return: NotNullIfNotNull(nameof(camera))]
    public static Texture? RenderToTexture(Camera? camera, int width, int height, Rect area, TextureFormat format = TextureFormat.RGB24,
        TextureFormat targetFormat = TextureFormat.ARGB32, Texture? destination = null, bool respectAspect = true)
    {
        if (camera is null)
            return destination;
        if (respectAspect)
            camera.Aspect = (float)width / height;
        var whole = ImageManager.RenderToTexture(camera, width, height)!;
        whole.ReduceTo(targetFormat);
        var picture = destination ?? new Texture(width, (int)area.Height);
        picture.CopyFrom(whole, (int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        if (destination is null)
            picture.ReduceTo(format);
        whole.DestroyNow();
        return picture;
    }

    public static string GetRandomString(int length)
        => string.Create(length, 0, (letters, _) =>
        {
            foreach (ref char letter in letters)
                letter = ALL_LETTERS_AND_NUMBERS[Dice.Range(0, ALL_LETTERS_AND_NUMBERS.Length)];
        });

    /// <summary>A message with one button, which closes it unless something else is given. It waits its turn.</summary>
    public static void ShowKorvoMessageBox(string message, Action? onConfirm = null, Action? onClose = null)
    {
        var dialog = new DialogBuilder { MessageText = message, ConfirmButtonText = GetLocalizedText(CONFIRM_BUTTON_KEY, null) };
        dialog.Confirmed += onConfirm ?? TriggerCloseFlowAction;
        dialog.Closed += onClose;
        dialog.ShowDialogInTurn();
    }

    /// <summary>She must not go home in the belief that her picture is kept.</summary>
    public static void ShowSaveFailedPopup() => ShowKorvoMessageBox(GetLocalizedText(SAVE_FAILED_KEY, ""));

    public static void ShowNoInternetPopup() => ShowKorvoMessageBox(GetLocalizedText(NO_INTERNET_KEY, ""));

    public static void ShowPhotoLibraryRestrictedPopup() => ShowKorvoMessageBox(GetLocalizedText(PHOTO_RESTRICTION_KEY, ""));

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetLocalizedText(string key, string? defaultValue) => LocalizedTextUtility.GetLocalizedText(key, defaultValue);

    public static void TriggerCloseFlowAction()
    {
        FlowManager.Current?.TriggerAction(CLOSE_ACTION);
    }

    /// <summary>The device is no longer busy: touches work again.</summary>
    public static void DismissLoadingScreen() => Utils.ShowSpinner(false);

    /// <summary>A little later, once for all who have asked until then: it takes longer than all steps of a frame.</summary>
    public static void UnloadResources()
    {
        if (s_IsUnloadDue.Value)
            return;
        s_IsUnloadDue.Value = true;
        DelayCall.BySeconds(UNLOAD_DELAY, () =>
        {
            s_IsUnloadDue.Value = false;
            Resources.UnloadUnused();
        });
    }

    /// <summary>The values were saved by an earlier generation of the game.</summary>
    public static bool IsNewBundleDetected()
        => SaveManager.Instance.Load(SaveManager.SAVE_APP_BUNDLE_MAJOR_VERSION, 1) < GameConstants.APP_BUNDLE_MAJOR_VERSION;

    public static void UpdateSavedBundleInfo()
    {
        SaveManager.Instance.Save(SaveManager.SAVE_APP_BUNDLE_MAJOR_VERSION, GameConstants.APP_BUNDLE_MAJOR_VERSION);
        SaveManager.Instance.Save(SaveManager.SAVE_APP_BUNDLE_MINOR_VERSION, GameConstants.APP_BUNDLE_MINOR_VERSION);
    }

    private static void TellFailure(NativeImageManager.eImageSaveResult result)
    {
        if (result != NativeImageManager.eImageSaveResult.SUCCESS)
            ShowSaveFailedPopup();
    }
}
