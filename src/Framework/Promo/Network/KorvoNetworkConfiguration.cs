using System.Collections;
using System.Globalization;

namespace Framework;

/// <summary>Where the network's pictures and services are found, and which apps belong to it.</summary>
public sealed class KorvoNetworkConfiguration : FilterableConfiguration
{
    private static readonly EngineLocal<Dictionary<string, string>> s_PackageIdMap = new(() => []);

    public override string Key => "KorvoNetwork";

    /// <summary>App codes by package; empty before the first document.</summary>
    public static Dictionary<string, string> PackageIdMap => s_PackageIdMap.Value;

    /// <summary>Tells the App Store whose link a visitor has followed.</summary>
    public string ProviderToken { get; private set; } = "";

    /// <summary>The address of a picture or film, with "{0}" in the place of its name.</summary>
    public string BaseURI { get; private set; } = Defaults.BaseURI;

    /// <summary>After so many seconds away, coming back counts as a launch.</summary>
    public double ResumeLaunchInterval { get; private set; } = Defaults.RESUME_LAUNCH_INTERVAL;

    public string BaseAPIURL { get; private set; } = Defaults.BaseAPIURL;

    public string APIKey { get; private set; } = "";

    public string ProjectID => KorvoNetworkInitializer.Settings.ProjectID;

    /// <summary>How the campaign names in this app's store links begin.</summary>
    public string CampaignTokenPrefix => "KN_" + ProjectID;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;

        string baseURI = values.GetValue(Keys.BASE_URI, Defaults.BaseURI);
        CheckPictureAddress(baseURI);
        BaseURI = baseURI;
        ProviderToken = values.GetValue(Keys.PROVIDER_TOKEN, "");
        ResumeLaunchInterval = values.GetValue(Keys.RESUME_LAUNCH_INTERVAL, CultureInfo.InvariantCulture, Defaults.RESUME_LAUNCH_INTERVAL);
        BaseAPIURL = values.GetValue(Keys.BASE_API_URL, Defaults.BaseAPIURL);
        APIKey = values.GetValue(Keys.API_KEY, "");

        var known = s_PackageIdMap.Value = KorvoStudiosAndroidPackageIds.DEFAULT_PACKAGE_MAPPING;
        foreach (var (package, code) in values.GetValue(Keys.PACKAGE_ID_MAP, new Hashtable()).TextsByName())
        {
            if (package.Length > 0 && code.Length > 0)
                known[package] = code;
        }
    }

    /// <exception cref="InvalidDataException">It can't be filled with a name: every download would fail.</exception>
    private void CheckPictureAddress(string format)
    {
        string demand = $"\"{Keys.BASE_URI}\" must be an https address with \"{{0}}\" in the place of a picture's name.";
        try
        {
            string address = string.Format(CultureInfo.InvariantCulture, format, "icon.png");
            if (format != Defaults.BaseURI && (address == format || !WebRequest.IsAllowed(address)))
                Warn(demand);
        }
        catch (FormatException)
        {
            throw new InvalidDataException(demand);
        }
    }

    public static class Keys
    {
        public const string PROVIDER_TOKEN = "ProviderToken";
        public const string BASE_URI = "BaseURI";
        public const string RESUME_LAUNCH_INTERVAL = "ResumeLaunchInterval";
        public const string BASE_API_URL = "BaseAPIProdURL";
        public const string API_KEY = "ProdAPIKey";
        public const string PACKAGE_ID_MAP = "PackageIdMap";
    }

    public static class Defaults
    {
        public const double RESUME_LAUNCH_INTERVAL = 3600;

        public static string BaseURI => KorvoNetworkInitializer.Settings.ContentHost + "/prod/{0}";

        public static string BaseAPIURL => KorvoNetworkInitializer.Settings.ApiHost + "/live/v1/google-get-user-properties";
    }
}
