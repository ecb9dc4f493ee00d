namespace KorvoStudios.KorvoUI.Utilities;

public static class PlatformUtility
{
    /// <summary>Whose styles and choices apply.</summary>
    public static DevicePlatform GetTargetPlatform() => DeviceInfo.Platform;
}
