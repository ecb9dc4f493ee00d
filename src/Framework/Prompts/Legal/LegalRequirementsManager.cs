/*
 * Decides whether the notice is due and remembers which one was confirmed. LegalView asks
 * ShouldShowPopup, and on confirmation calls SaveLastShown, whose two saved values
 * ShouldShowCurrentPopup compares at the next start.
 */
namespace Korvo.LegalRequirements.Popup;

/// <summary>The notice is confirmed once for each version of the game and each message.</summary>
public static class LegalRequirementsManager
{
    public static class SaveKeys
    {
        public const string LAST_SHOWN_APP_VERSION = "LastShownAppVersion";
        public const string LAST_SHOWN_CONFIG_KEY = "LastShownConfigKey";
    }

    private static string MessageKey => LegalRequirementsInitializer.Configuration?.MessageKey ?? "";

    /// <summary>
    /// The order matters: a forced notice is decided by the device alone, without looking at
    /// Enabled, the text or the saved values. With both switches on, a player's device therefore
    /// gets no notice.
    /// </summary>
    public static bool ShouldShowPopup() => LegalRequirementsInitializer.Configuration switch
    {
        { InternalForceShow: true } => IsInternalDevice(),
        { Enabled: true } => HasLocalizedString(MessageKey) && ShouldShowCurrentPopup(),
        _ => false,
    };

    /// <summary>
    /// One difference is enough. After version "2.0" was confirmed with message "A", message "B"
    /// shows the notice again, and so does version "2.1". Nothing saved counts as different too.
    /// </summary>
    public static bool ShouldShowCurrentPopup()
        => SaveManager.Instance.Load(SaveKeys.LAST_SHOWN_APP_VERSION, "") != DeviceInfo.Version
            || SaveManager.Instance.Load(SaveKeys.LAST_SHOWN_CONFIG_KEY, "") != MessageKey;

    /// <param name="messageKey">Of the notice that was read: the document may hold another by now.</param>
    public static void SaveLastShown(string messageKey)
    {
        SaveManager.Instance.Save(SaveKeys.LAST_SHOWN_APP_VERSION, DeviceInfo.Version);
        SaveManager.Instance.Save(SaveKeys.LAST_SHOWN_CONFIG_KEY, messageKey);
    }

    /// <summary>
    /// A text equal to its key counts as missing, so the player doesn't see a bare key.
    /// </summary>
    public static bool HasLocalizedString(string? key) => !string.IsNullOrEmpty(key) && GetLocalizedText(key, null) is { Length: > 0 } text && text != key;

    public static string? GetLocalizedText(string key, string? defaultValue) => LocalizedTextUtility.GetLocalizedText(key, defaultValue);

    public static bool IsInternalDevice() => Device.IsInternal;

    /// <inheritdoc cref="DynamicConfiguration.IsDeviceAuthenticated"/>
    public static bool IsDeviceAuthenticated() => DynamicConfiguration.IsDeviceAuthenticated();
}
