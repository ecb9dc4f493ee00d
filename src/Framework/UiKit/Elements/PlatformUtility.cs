namespace KorvoStudios.KorvoUI.Utilities;

public static class PlatformUtility
{
    /// <summary>Whose styles and choices apply. The editor on a Mac shows those of Android.</summary>
    public static DevicePlatform GetTargetPlatform() => DeviceInfo.Platform == DevicePlatform.MacEditor ? DevicePlatform.Android : DeviceInfo.Platform;
}
