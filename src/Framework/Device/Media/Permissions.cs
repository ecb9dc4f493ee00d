namespace Framework;

/// <summary>
/// Whether the game may use a kind of media. Ask <see cref="GetDeviceStatus"/> first; what isn't granted is requested, and the
/// answer comes later as a message with the status's name.
/// </summary>
public static class Permissions
{
    public const string PERMISSION_CALLBACK_GRANTED = nameof(eStatusType.GRANTED);
    public const string PERMISSION_CALLBACK_DENIED = nameof(eStatusType.DENIED);
    public const string PERMISSION_CALLBACK_UNRESTRICTED = nameof(eStatusType.UNRESTRICTED);
    public const string KORVO_STATUS_SAVE_KEY_SUFFIX = "_KORVO_PERMISSION_STATUS";

    private static readonly Bounds IPAD_WINDOW_BOUNDS = new(new(0.55f, 0.2f, 0f), new(269.99f, 126.3f, 1f));
    private static readonly Bounds IPAD_BUTTON_BOUNDS = new(new(68.2f, -40.4f, 0f), new(135.4f, 44.6f, 1f));

    public enum eMediaType { CAMERA, MIC, CONTACTS, LOCATION, PHONE, SENSORS, SMS, STORAGE, PHOTO }

    public enum eStatusType { UNRESTRICTED = -1, UNKNOWN, GRANTED, DENIED, RESTRICTED }

    /// <summary>Who answers for the device. Tests put their own here.</summary>
    public static IDevicePermissions Device
    {
        set => PermissionsWorker_Android.Device = value;
    }

    /// <summary>Where the system's question stands on the screen, in the GUI camera's world.</summary>
    public static Bounds NativePopupBounds => IPAD_WINDOW_BOUNDS;

    /// <summary>Where its OK button stands.</summary>
    public static Bounds NativeOkButtonBounds => IPAD_BUTTON_BOUNDS;

    /// <summary>Unknown also when the player has refused: asking again is then up to the device.</summary>
    public static eStatusType GetDeviceStatus(eMediaType mediaType) => PermissionsWorker_Android.GetDeviceStatus(mediaType);

    public static void RequestPermission(eMediaType mediaType, string objectName, string methodName)
        => PermissionsWorker_Android.RequestPermission(mediaType, objectName, methodName);

    /// <summary>Gives the status's name to the asker's method: at once when it is known, else with the device's answer.</summary>
    public static void Ask(eMediaType mediaType, SceneObject asker, Action<string> answered)
    {
        var status = GetDeviceStatus(mediaType);
        if (status == eStatusType.UNKNOWN)
            RequestPermission(mediaType, asker.Name, answered.Method.Name);
        else
            answered(status.ToString());
    }

    /// <summary>Those without which the game can't be played.</summary>
    public static bool AreRequiredPermissionsGranted() => PermissionsWorker_Android.AreRequiredPermissionsGranted();

    /// <inheritdoc cref="PermissionsWorker_Android.GoToPrivacySettings"/>
    public static void GoToPrivacySettings() => PermissionsWorker_Android.GoToPrivacySettings();

    /// <summary>What the game itself has noted down, whatever the device says.</summary>
    public static eStatusType GetKorvoStatus(eMediaType mediaType)
        => (eStatusType)SaveManager.Instance.Load(mediaType + KORVO_STATUS_SAVE_KEY_SUFFIX, (int)eStatusType.UNKNOWN);

    public static void SetKorvoStatus(eMediaType mediaType, eStatusType status)
        => SaveManager.Instance.Save(mediaType + KORVO_STATUS_SAVE_KEY_SUFFIX, (int)status, allowICloud: true);
}
