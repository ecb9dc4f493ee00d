using System.Collections;

namespace Framework;

/// <summary>What may be shown of each of the maker's other apps. One is loaded, and all read it through the class.</summary>
public sealed class KorvoNetworkCreativesConfiguration : FilterableConfiguration
{
    private const string KEY = "KorvoNetworkCreatives";

    private static readonly EngineLocal<string?> s_HubUIAssetPath = new();
    private static readonly EngineLocal<Dictionary<string, AppMetadata>> s_Apps = new(() => []);

    /// <summary>All that the document names, also those that can't be read.</summary>
    private static readonly EngineLocal<HashSet<string>> s_AppNames = new(() => []);
    private static readonly EngineLocal<OrderedDictionary<string, Tier>> s_Tiers = new(() => []);

    public override string Key => KEY;

    /// <summary>How the addresses of the hub's own pictures begin.</summary>
    public static string HubUIAssetPath => s_HubUIAssetPath.Value ?? KorvoNetworkInitializer.Settings.ContentHost + "/KorvoNetworkHub/";

    /// <summary>None for an app that the document doesn't know. The next document makes new ones.</summary>
    public static AppMetadata? GetAppMetadata(string? appName) => appName == null ? null : s_Apps.Value.GetValueOrDefault(appName);

    public static IReadOnlyCollection<AppMetadata> AppNames() => s_Apps.Value.Values;

    /// <summary>False for all before the document is read.</summary>
    internal static bool IsUnknown(string app) => s_AppNames.Value.Count > 0 && !s_AppNames.Value.Contains(app);

    /// <summary>Names in the log those of another document's apps that this one doesn't know.</summary>
    internal static void NameUnknown(IEnumerable<string>? apps, Hashtable table, string key)
    {
        foreach (string app in (apps ?? []).Where(IsUnknown))
            DocumentReading.Note(table, key, path => $"\"{app}\" of \"{path}\" is no app that \"{KEY}\" knows.");
    }

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;
        s_HubUIAssetPath.Value = values.GetValue<string>(Keys.HUB_UI_ASSET_PATH);

        // the tiers first: they choose the apps' films
        foreach (var (name, table) in Tables(values, Keys.TIERS))
            s_Tiers.Value[name] = new Tier(table);
        s_Apps.Value = Tables(values, Keys.CREATIVES).Select(app => ReadApp(app.Name, app.Table)).OfType<AppMetadata>().ToDictionary(app => app.Name);
        s_AppNames.Value = [.. values.GetValue(Keys.CREATIVES, new Hashtable()).Keys.Cast<string>()];
    }

    /// <summary>One that can't be read is left out, and takes no other with it.</summary>
    private AppMetadata? ReadApp(string name, Hashtable table)
    {
        try
        {
            return new AppMetadata(name, table);
        }
        catch (InvalidDataException e)
        {
            DocumentReading.BreakOff(table);
            Warn($"The app \"{name}\" is left out: {e.Message}");
            return null;
        }
    }

    /// <summary>By their names, since a table has no order.</summary>
    private static IEnumerable<(string Name, Hashtable Table)> Tables(Hashtable values, string key)
    {
        var all = values.GetValue(key, new Hashtable());
        foreach (string name in all.Keys.Cast<string>().Order(StringComparer.Ordinal))
        {
            if (all.Find<Hashtable>(name) is { } table)
                yield return (name, table);
        }
    }

    /// <summary>Countries that get their films in one size.</summary>
    public sealed class Tier(Hashtable table)
    {
        /// <summary>As it stands in the films' names.</summary>
        public string Resolution { get; } = table.GetValue(Keys.RESOLUTION, "");

        public List<string> Countries { get; } = table.GetList<string>(Keys.COUNTRIES) ?? [];

        /// <summary>Renames the films for the player's country. Their size is the last word before the ending.</summary>
        public static void ApplyQualityTier(ref ConfigURIs uris)
        {
            string country = DataServerClient.ClientCountryCode;
            if (s_Tiers.Value.Values.FirstOrDefault(tier => tier.Countries.Contains(country)) is not { Resolution.Length: > 0 } own)
                return;
            foreach (var film in uris.Creatives)
            {
                if (film.URI?.Split('_', '.') is [.., { Length: > 0 } size, _])
                    film.URI = film.URI.Replace(size, own.Resolution, StringComparison.Ordinal);
            }
        }
    }

    /// <summary>One app. Each kind of picture is a weighted list of names, or none.</summary>
    public sealed class AppMetadata(string name, Hashtable table)
    {
        /// <summary>The app's code.</summary>
        public string Name => name;

        public ConfigURIs? IconURIInfo { get; } = ReadList(table, Keys.ICON_URI);
        public ConfigURIs? VideoURIInfo { get; } = ReadFilms(table);
        public ConfigURIs? ImageURIInfo { get; } = ReadList(table, Keys.IMAGE_URI);
        public ConfigURIs? BannerURIInfo { get; } = ReadList(table, Keys.BANNER_URI);
        public ConfigURIs? LogoURIInfo { get; } = ReadList(table, Keys.LOGO_URI);
        public ConfigURIs? ScreenshotURIInfo { get; } = ReadList(table, Keys.SCREENSHOT_URI);

        public string? Brand { get; } = table.GetValue<string>(Keys.BRAND);

        /// <summary>By which the store knows it.</summary>
        public string? StoreKey { get; } = table.GetValue<string>(Keys.STORE_KEY);
        public string? EndCardText { get; } = table.GetValue<string>(Keys.END_CARD_TEXT);

        /// <summary>It is only an idea yet: a tap asks whether the player would like it.</summary>
        public bool CheckUserInterest { get; } = table.GetValue(Keys.CHECK_USER_INTEREST, false);
        public bool HideKorvoBranding { get; } = table.GetValue(Keys.HIDE_KORVO_BRANDING, false);
        public string AppNameLine1 { get; } = table.GetValue(Keys.APP_NAME_LINE_1, "");
        public string AppNameLine2 { get; } = table.GetValue(Keys.APP_NAME_LINE_2, "");

        /// <summary>What the gate calls it; empty when the document names it in neither way.</summary>
        public string Title => string.IsNullOrWhiteSpace(EndCardText) ? $"{AppNameLine1} {AppNameLine2}".Trim() : EndCardText;

        /// <summary>Opened in the place of its store page.</summary>
        public string Url { get; } = table.GetValue(Keys.URL, "");

        /// <summary>The one last chosen by <see cref="SetWeightSelectedURI"/>, none before that; the others likewise.</summary>
        public string? IconURI => IconURIInfo?.WeightSelectedURI;
        public string? VideoURI => VideoURIInfo?.WeightSelectedURI;
        public string? ImageURI => ImageURIInfo?.WeightSelectedURI;
        public string? BannerURI => BannerURIInfo?.WeightSelectedURI;
        public string? LogoURI => LogoURIInfo?.WeightSelectedURI;
        public string? ScreenshotURI => ScreenshotURIInfo?.WeightSelectedURI;

        /// <summary>Chooses anew from one of its lists.</summary>
        public string? SetWeightSelectedURI(ConfigURIs? configURI)
        {
            configURI?.CalculateWeightedCreative();
            return configURI?.WeightSelectedURI;
        }

        private static ConfigURIs? ReadList(Hashtable table, string key)
            => table.GetList<Hashtable>(key) is { } list ? ConfigURIs.FromArrayList(new ArrayList(list)) : null;

        private static ConfigURIs? ReadFilms(Hashtable table)
        {
            var films = ReadList(table, Keys.VIDEO_URI);
            if (films != null)
                Tier.ApplyQualityTier(ref films);
            return films;
        }
    }

    public static class Keys
    {
        public const string HUB_UI_ASSET_PATH = "HubUIAssetPath";
        public const string TIERS = "Tiers";
        public const string RESOLUTION = "Resolution";
        public const string COUNTRIES = "Countries";
        public const string CREATIVES = "Creatives";
        public const string BRAND = "Brand";
        public const string VIDEO_URI = "VideoURI";
        public const string ICON_URI = "IconURI";
        public const string IMAGE_URI = "ImageURI";
        public const string BANNER_URI = "BannerURI";
        public const string LOGO_URI = "LogoURI";
        public const string SCREENSHOT_URI = "ScreenshotURI";
        public const string CHECK_USER_INTEREST = "CheckUserInterest";
        public const string STORE_KEY = "StoreKey";
        public const string END_CARD_TEXT = "EndCardText";
        public const string HIDE_KORVO_BRANDING = "HideKorvoBranding";
        public const string APP_NAME_LINE_1 = "AppNameLine1";
        public const string APP_NAME_LINE_2 = "AppNameLine2";
        public const string URL = "Url";
    }
}
