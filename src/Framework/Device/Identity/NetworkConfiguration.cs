namespace Korvo.Hardware;

/// <summary>How the maker's own network is known.</summary>
public sealed class NetworkConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "LocalNetwork";

    public override string Key => CONFIG_FILENAME;

    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; } = Defaults.ENABLED;

    /// <summary>Files of which each proves the network.</summary>
    public IReadOnlyList<string> HostUrls { get; private set; } = Defaults.HostUrls;

    /// <summary>The hosts' RSA key (DER) in capital hexadecimal digits.</summary>
    public string PublicKey { get; private set; } = Defaults.PUBLIC_KEY;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        Enabled = jsonFile.Values.GetValue(Keys.ENABLED, Defaults.ENABLED);
        PublicKey = jsonFile.Values.GetValue(Keys.PUBLIC_KEY, Defaults.PUBLIC_KEY);
        if (jsonFile.Values.FindList<string>(Keys.HOST_URLS) is { } hosts)
            HostUrls = hosts;
    }

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string HOST_URLS = "HostUrls";
        public const string PUBLIC_KEY = "PublicKey";
    }

    /// <summary>They lead nowhere and let nobody pass until there is such a network.</summary>
    public static class Defaults
    {
        public const bool ENABLED = true;
        public const string PUBLIC_KEY = "";
        public static readonly IReadOnlyList<string> HostUrls = ["https://devices.invalid/internaldevice.json"];
    }
}
