using System.Globalization;
using com.korvo.saving.cloud;
using Device = Korvo.Hardware.Device;

namespace Framework;

/// <summary>The kinds of device that the game tells apart.</summary>
public enum DeviceType
{
    Android = 0,
    Other = 45,
}

/// <summary>Facts about the device.</summary>
public sealed class HardwareManager : Singleton<HardwareManager>
{
    private const string ANDROID = "Android OS ";
    public const float TABLET_MIN_SIZE = 6f;
    private const int RESOLUTION_BASE_1X = 480;
    private const int RESOLUTION_BASE_2X = 1536;
    private const int LOW_END_MEGABYTES = 512;
    private const float RATIO_4_3 = 1.3333f;
    public const float RATIO_3_2 = 1.5f;
    public const float RATIO_IPHONE5 = 1.775f;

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
    public bool IsLowEndDevice => IsWorstOrEqualInMemoryThen(LOW_END_MEGABYTES);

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
    public string HardwareLocale => DeviceInfo.Language.Replace('-', '_');

    protected override void Initialize()
    {
        PersistentData.LoadData(() => UUID = PersistentData.PrivateId);
        Device.UpdateStatus();
    }

    /// <summary>Whether the device has no more memory than that.</summary>
    public bool IsWorstOrEqualInMemoryThen(int megabytes) => DeviceInfo.MemoryMegabytes <= megabytes;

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
    public string GetOSVersion()
    {
        string system = DeviceInfo.OperatingSystem;
        return system.StartsWith(ANDROID, StringComparison.Ordinal) ? system[ANDROID.Length..].Split(' ')[0] : system;
    }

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
}
