using System.Globalization;

namespace Framework;

/// <summary>What the device can tell and do for the game.</summary>
public static partial class Utils
{
    private const string TAG = "NativeUtilities";

    /// <summary>Counts the builds, those of one version too.</summary>
    public static string GetVersionCode() => DeviceInfo.Build.ToString(CultureInfo.InvariantCulture);

    /// <inheritdoc cref="GetVersionCode"/>
    public static string GetApplicationRevision() => GetVersionCode();

    public static string GetNativeApplicationVersion() => DeviceInfo.Version;

    public static string GetNativeApplicationShortVersion() => GetNativeApplicationVersion();

    /// <summary>Version and build, such as "1.0 12".</summary>
    public static string GetVersionLabelString() => $"{GetNativeApplicationVersion()} {GetVersionCode()}";

    public static string GetNativeApplicationName() => Engine.Current.Options.Title;

    public static string GetDeviceName() => DeviceInfo.Name;

    public static string GetAndroidDeviceArchitecture() => DeviceInfo.ProcessorType;

    /// <summary>Milliseconds since the device was started.</summary>
    public static long GetDeviceUptime() => DeviceInfo.UptimeMilliseconds;

    public static bool DeviceHasMicrophone() => DeviceInfo.HasMicrophone;

    /// <summary>One of the maker's own, for trying things out.</summary>
    public static bool IsInternalDevice() => Korvo.Hardware.Device.IsInternal;

    /// <summary>Two capitals; empty when the system names no country.</summary>
    public static string GetUserCountry() => DeviceInfo.Country;

    /// <summary>In the browser; nothing for an empty address.</summary>
    public static void OpenUrl(string? url)
    {
        if (!string.IsNullOrEmpty(url))
            Browser.Open(url);
    }

    /// <summary>A product's page in the store.</summary>
    public static void OpenGoogleStore(string? url) => OpenUrl(url);

    /// <summary>The same for a product that must have a name; nothing happens without the internet.</summary>
    public static void OpenStore(string? appId, string? url)
    {
        if (KorvoInternetReachability.Instance.IsInternetReachable && !string.IsNullOrEmpty(appId))
            OpenUrl(url);
    }

    /// <summary>As if the player had pressed the back key.</summary>
    public static void TriggerAndroidBackButton()
    {
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
    }
}
