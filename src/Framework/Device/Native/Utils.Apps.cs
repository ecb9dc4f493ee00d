namespace Framework;

/// <summary>Other apps, their stores, and the system's own screens.</summary>
public static partial class Utils
{
    private const string YOUTUBE_PACKAGE = "com.google.android.youtube";

    /// <summary>Their packages between commas.</summary>
    public static string GetInstalledApps() => string.Join(',', DeviceInfo.InstalledPackages);

    /// <param name="urlScheme">On this platform its package.</param>
    public static bool IsAppInstalled(string? urlScheme) => !string.IsNullOrEmpty(urlScheme) && DeviceInfo.InstalledPackages.Contains(urlScheme);

    public static bool IsYouTubeAppOnDevice() => IsAppInstalled(YOUTUBE_PACKAGE);

    /// <summary>In the browser; nothing for an empty address. Whoever asks is told when no browser could open it.</summary>
    /// <param name="opened">Called a moment later, when one has.</param>
    public static void OpenUrl(string? url, Action? opened = null)
    {
        if (!string.IsNullOrEmpty(url))
            Browser.Open(url, isOpened => (isOpened ? opened : NativeWebViewManager.ShowNoBrowserPopup)?.Invoke());
    }

    /// <summary>A product's page in the store.</summary>
    public static void OpenGoogleStore(string? url) => OpenUrl(url);

    /// <summary>The same for a product that must have a name; nothing happens without the internet.</summary>
    /// <param name="appendGameNameToCT">For other platforms' stores.</param>
    public static void OpenStore(string? appId, string? url, bool appendGameNameToCT = false)
    {
        if (KorvoInternetReachability.Instance.IsInternetReachable && !string.IsNullOrEmpty(appId))
            OpenUrl(url);
    }

    /// <summary>All that a desktop keeps of the game lies in its data folder, so that is shown.</summary>
    public static void OpenSettings() => Browser.OpenDataFolder();

    public static void HideSystemUI() => Screen.FillMonitor();

    public static void RequestReview() => Log.Info(DEBUG_TAG, "RequestReview is only supported on iOS");

    public static void SetApplicationIconBadgeNumber(int number) => Log.Info(DEBUG_TAG, "SetApplicationBadgeNumber is only supported on iOS");

    // these five are for other platforms; games call them without asking where they run

    public static void OpenAmazonStore(string? url) { }

    public static void CloseStore() { }

    public static void ShowCustomPopup(eCustomPopupAlignment alignment, string? message, SceneObject? popupDelegate) { }

    public static void DisableIdleTimer(bool isDisabled) { }

    public static void SendLogsToConsole(string tag, string message) { }
}

public enum eCustomPopupAlignment { BOTTOM_LEFT, BOTTOM_CENTER, BOTTOM_RIGHT }
