/*
 * Maps a device platform to a folder name. Editor and player of one desktop system share a name,
 * so both lead to the same folder.
 */
namespace KorvoStudios.Core;

/// <summary>Names the folders that hold what is built for one platform only.</summary>
public static class PlatformDirectoryResolver
{
    public static readonly IReadOnlyDictionary<DevicePlatform, string> RUNTIME_PLATFORM_MAP = new Dictionary<DevicePlatform, string>
    {
        [DevicePlatform.Android] = "Android",
        [DevicePlatform.IOS] = "iOS",
        [DevicePlatform.MacEditor] = "OSX",
        [DevicePlatform.MacPlayer] = "OSX",
        [DevicePlatform.TvOS] = "tvOS",
        [DevicePlatform.WindowsEditor] = "Windows",
        [DevicePlatform.WindowsPlayer] = "Windows",
    };

    /// <summary>
    /// A platform outside the map gets its enum member's own name, so the call doesn't fail for it.
    /// </summary>
    public static string GetPlatformName(DevicePlatform platform) => RUNTIME_PLATFORM_MAP.GetValueOrDefault(platform, platform.ToString());
}
