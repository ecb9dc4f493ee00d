using System.Globalization;
using Device = Korvo.Hardware.Device;

namespace Framework;

/// <summary>Facts about the device.</summary>
public sealed class HardwareManager : Singleton<HardwareManager>
{
    public const float TABLET_MIN_SIZE = 6f;
    public const int RESOLUTION_BASE_1X = 480;
    public const int RESOLUTION_BASE_2X = 1536;
    public const string DEFAULT_LOCALE = "en_US";
    public const string DEFAULT_LANGUAGE = "EN";
    public const float RATIO_4_3 = 1.3333f;
    public const float RATIO_3_2 = 1.5f;
    public const float RATIO_IPHONE5 = 1.775f;
    public const float RATIO_16_9 = 1.7777f;

    private const string ANDROID = "Android OS ";

    /// <summary>Ask <see cref="Singleton{T}.Instance"/> instead.</summary>
    public HardwareManager()
    {
        if (!IsInstanceNull)
            Dekorvo.LogError("Cannot have two instances of the HardwareManager singleton.");
    }

    /// <summary>Parts of the model texts of devices with dense screens.</summary>
    public enum RetinaDevices { iPod4, iPhone4, iPhone4s, iPhone5, iPod5, iPad3, iPad4 }

    public enum eScreenResolutionType
    {
        REZ_1X,
        REZ_2X,
        REZ_4X,
    }

    /// <summary>By which the game's own servers tell installations apart; empty until the saved values are there.</summary>
    public string UUID { get; private set; } = "";

    public DeviceType HardwareDeviceType => DeviceInfo.Platform == DevicePlatform.Android ? DeviceType.Android : DeviceType.Other;

    /// <summary>Gets fewer things on the stage, and lighter work.</summary>
    public bool IsLowEndDevice => IsWorstOrEqualtInMemoryThen(DeviceType.iPhone4S);

    public bool IsInternalDevice => Device.IsInternal;

    public bool IsPortrait => Screen.Width < Screen.Height;

    /// <summary>Long side by short side.</summary>
    public float ScreenRatio => (float)Math.Max(Screen.Width, Screen.Height) / Math.Min(Screen.Width, Screen.Height);

    public eScreenResolutionType ScreenResolutionType => Math.Max(Screen.Width, Screen.Height) switch
    {
        <= RESOLUTION_BASE_1X => eScreenResolutionType.REZ_1X,
        <= RESOLUTION_BASE_2X => eScreenResolutionType.REZ_2X,
        _ => eScreenResolutionType.REZ_4X,
    };

    /// <summary>The device's language and country, such as "pt_BR" or "zh_Hant_TW", whatever language the game is played in.</summary>
    public string HardwareLocale { get; private set; } = Normalize(DeviceInfo.PlatformLocale);

    public string HardwareLanguage => DEFAULT_LANGUAGE;

    protected override void Initialize()
    {
        PersistentData.LoadData(() => UUID = PersistentData.PrivateId);
        Device.UpdateStatus();
    }

    /// <summary>Whether the device has no more memory than that.</summary>
    public bool IsWorstOrEqualInMemoryThen(int megabytes) => HardwareDeviceType.MemoryMegabytes() <= megabytes;

    /// <summary>Whether it has no more than a device of that class.</summary>
    public bool IsWorstOrEqualtInMemoryThen(DeviceType deviceType) => IsWorstOrEqualInMemoryThen(deviceType.MemoryMegabytes());

    /// <summary>What its class is built with. Whether one is plugged in, <see cref="Utils.IsPrimaryCameraAvailable"/> knows.</summary>
    public bool DeviceHasCamera() => HardwareDeviceType.HasCamera();

    public bool IsRetinaDevice() => Enum.GetNames<RetinaDevices>().Any(GetDeviceModel().Contains);

    /// <summary>Goes over to the locale that is stored among the preferences.</summary>
    public void UpdateHardwareLocale() => HardwareLocale = Preferences.GetText("hardwareLocale", DEFAULT_LOCALE);

    public bool IsRunning1xResolution() => ScreenResolutionType == eScreenResolutionType.REZ_1X;

    public bool IsRunning2xResolution() => ScreenResolutionType == eScreenResolutionType.REZ_2X;

    public bool IsRunning4xResolution() => ScreenResolutionType == eScreenResolutionType.REZ_4X;

    public bool IsWideScreen() => ScreenRatio >= RATIO_3_2;

    public bool IsRatioEquivalentToiPhone() => ScreenRatio is RATIO_3_2 or >= RATIO_IPHONE5;

    public bool IsRatioEquivalentToiPhone5() => ScreenRatio >= RATIO_IPHONE5;

    public bool IsRatioEquivalentToiPad() => ScreenRatio is >= RATIO_4_3 and < RATIO_3_2;

    /// <summary>The diagonal in inches.</summary>
    public float GetDeviceScreenSize() => new Vector2(Screen.Width, Screen.Height).Length() / Screen.DotsPerInch;

    public bool IsTablet() => GetDeviceScreenSize() > TABLET_MIN_SIZE;

    public string GetDeviceModel() => DeviceInfo.Model;

    /// <summary>Such as "8.1.0"; a system that isn't Android gives its whole description.</summary>
    public string GetOSVersion() => OSVersionOf(DeviceInfo.OperatingSystem);

    /// <summary>The major version; 0 on other systems.</summary>
    public float iOSVersion() => iOSVersionOf(DeviceInfo.OperatingSystem);

    /// <summary>What a report of a fault should say about the device.</summary>
    public Dictionary<string, string> GetDeviceInfo() => new()
    {
        ["Model"] = GetDeviceModel(),
        ["Operating System"] = DeviceInfo.OperatingSystem,
        ["Processor Count"] = DeviceInfo.ProcessorCount.ToString(CultureInfo.InvariantCulture),
        ["Processor Type"] = DeviceInfo.ProcessorType,
        ["Approximate Memory (MB)"] = DeviceInfo.MemoryMegabytes.ToString(CultureInfo.InvariantCulture),
        ["Country Code"] = NativeLocale.GetCountryCode(),
    };

    internal static string OSVersionOf(string system) => system.Contains(ANDROID) ? system.Replace(ANDROID, "").Split(' ')[0] : system;

    internal static float iOSVersionOf(string system)
        => float.TryParse(system.Replace(system.Contains("iOS") ? "iOS " : "iPhone OS ", "").Split('.')[0], CultureInfo.InvariantCulture, out float major) ? major : 0f;

    /// <summary>The platform still calls Indonesian "in", and puts the script last: "zh_CN_#Hans".</summary>
    internal static string Normalize(string locale)
    {
        string[] parts = locale.Replace("#", "").Split('_');
        if (parts[0] == "in")
            parts[0] = "id";
        if (parts is [_, var region, var script] && script.ToUpperInvariant() is "HANS" or "HANT")
            (parts[1], parts[2]) = (script, region);
        return string.Join('_', parts);
    }
}
