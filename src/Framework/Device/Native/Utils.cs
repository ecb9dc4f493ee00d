using System.Globalization;

namespace Framework;

/// <summary>What the device can tell and do for the game.</summary>
public static partial class Utils
{
    private const string DEBUG_TAG = "NativeUtilities";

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

    public static int GetAndroidAPILevel() => DeviceInfo.ApiLevel;

    public static string GetNativeSystemVersion() => DeviceInfo.OperatingSystem;

    public static bool DeviceHasMicrophone() => DeviceInfo.HasMicrophone;

    /// <summary>0 without a sound device.</summary>
    public static float GetDeviceVolume() => AudioOutput.Gain;

    public static bool IsDeviceVolumeOff() => GetDeviceVolume() == 0f;

    /// <summary>"Headphones" or "Speaker", never the device's name; empty without one.</summary>
    public static string GetDeviceAudioOutput() => AudioOutput.Route;

    public static eCameraAvailability GetDeviceCameraAvailability()
        => Webcams.All.Aggregate(eCameraAvailability.NONE, (found, camera) => found | (camera.IsFrontFacing ? eCameraAvailability.FRONT : eCameraAvailability.BACK));

    public static bool IsPrimaryCameraAvailable() => Webcams.All.Count > 0;

    /// <summary>One of the maker's own, for trying things out.</summary>
    public static bool IsInternalDevice() => Korvo.Hardware.Device.IsInternal;

    /// <summary>Two capitals; empty when the system names no country.</summary>
    public static string GetUserCountry() => DeviceInfo.Country;

    /// <summary>As if the player had pressed the back key.</summary>
    public static void TriggerAndroidBackButton()
    {
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
    }
}

public enum eCameraAvailability { NONE, FRONT, BACK, BOTH, UNSPECIFIED_LOCATION }
