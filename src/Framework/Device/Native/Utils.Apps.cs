namespace Framework;

public static partial class Utils
{
    /// <summary>Packages between commas. A desktop has none.</summary>
    public static string GetInstalledApps() => "";

    public static float GetDeviceVolume() => 0f;

    public static string GetDeviceAudioOutput() => "";

    public static void OpenAmazonStore(string? url)
    {
    }
}
