namespace KorvoStudios.Core;

/// <summary>Names the folders that hold what is built for one platform only.</summary>
public static class PlatformDirectoryResolver
{
    public static string GetPlatformName(DevicePlatform platform) => platform.ToString();
}
