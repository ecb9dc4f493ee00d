namespace Game;

/// <summary>Facts about the device.</summary>
public sealed class HardwareManager : Singleton<HardwareManager>
{
    private const string ANDROID = "Android OS ";
    private const float TABLET_INCHES = 6f;

    /// <summary>Such as "8.1.0"; a system that isn't Android gives its whole description.</summary>
    public string GetOSVersion()
    {
        string system = DeviceInfo.OperatingSystem;
        return system.StartsWith(ANDROID, StringComparison.Ordinal) ? system[ANDROID.Length..].Split(' ')[0] : system;
    }

    /// <summary>The screen's diagonal in inches.</summary>
    public float GetDeviceScreenSize() => new Vector2(Screen.Width, Screen.Height).Length() / Screen.DotsPerInch;

    public bool IsTablet() => GetDeviceScreenSize() > TABLET_INCHES;
}
