namespace KorvoStudios.Telemetry.Services.Properties;

/// <summary>What every report says about the game itself.</summary>
public static class DefaultStaticUserProperties
{
    public static Dictionary<string, string> Create() => new()
    {
        [Keys.APP_VERSION] = DeviceInfo.Version,
        [Keys.BUILD_NUMBER] = Utils.GetApplicationRevision(),
    };

    public static class Keys
    {
        public const string APP_VERSION = "APP_VERSION";
        public const string BUILD_NUMBER = "BUILD_NUMBER";
    }
}
