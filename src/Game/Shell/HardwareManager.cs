using com.korvo.saving.cloud;
using Device = Korvo.Hardware.Device;

namespace Game;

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
    private const float TABLET_MIN_SIZE = 6f;
    private const int RESOLUTION_BASE_1X = 480;
    private const int RESOLUTION_BASE_2X = 1536;
    private const int LOW_END_MEGABYTES = 512;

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
    public bool IsLowEndDevice => DeviceInfo.MemoryMegabytes <= LOW_END_MEGABYTES;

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

    protected override void Initialize()
    {
        PersistentData.LoadData(() => UUID = PersistentData.PrivateId);
        Device.UpdateStatus();
    }

    public bool IsRunning2xResolution() => ScreenResolutionType == eScreenResolutionType.REZ_2X;

    public bool IsRunning4xResolution() => ScreenResolutionType == eScreenResolutionType.REZ_4X;

    public bool IsRatioEquivalentToiPhone() => ScreenRatio is 1.5f or >= 1.775f;

    public bool IsRatioEquivalentToiPhone5() => ScreenRatio >= 1.775f;

    public bool IsRatioEquivalentToiPad() => ScreenRatio is >= 1.3333f and < 1.5f;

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
}
