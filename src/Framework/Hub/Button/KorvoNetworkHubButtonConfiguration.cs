using System.Collections;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonConfig;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>Which apps the hub button shows, how it moves, and where in the game it appears.</summary>
public sealed class KorvoNetworkHubButtonConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "KorvoNetworkHubButton";
    public const string LOCATION_MAIN_MENU = "MainMenu";
    public const string LOCATION_INGAME = "InGame";

    public override string Key => CONFIG_FILENAME;

    public KorvoNetworkHubCycle.eType CycleType { get; private set; }

    /// <summary>0: all.</summary>
    public int MaxNbIconToShow { get; private set; }

    /// <summary>Between the hub that the button opens and the store.</summary>
    public bool ShowExitGate { get; private set; } = true;

    /// <summary>Between the button and the hub.</summary>
    public bool UseButtonAgeGate { get; private set; }

    /// <summary>In pixels.</summary>
    public int StandardImageResolution { get; private set; } = Defaults.STANDARD_IMAGE_RESOLUTION;
    public int FetchFromServerInHours { get; private set; } = Defaults.FETCH_FROM_SERVER_IN_HOURS;

    /// <summary>By the name of a place, the table of its <see cref="LocationEntry"/>.</summary>
    public new Hashtable Locations { get; private set; } = Defaults.Locations;

    /// <summary>The addresses of all pictures that the button needs.</summary>
    public List<string> TextureUris { get; private set; } = [];

    /// <summary>Apps that the player has already come last.</summary>
    public bool ReprioritizeInstalledApps { get; private set; } = true;

    /// <summary>With so many other apps they don't come at all.</summary>
    public int IconCountToReprioritizeInstalledApps { get; private set; } = Defaults.ICON_COUNT_TO_REPRIORITIZE_INSTALLED_APPS;

    /// <summary>The name of the picture that the icons are cut out with.</summary>
    public string Mask { get; private set; } = "";

    /// <summary>The name of the picture that lies over them.</summary>
    public string Outline { get; private set; } = "";

    /// <summary>Their codes, in the order in which they are shown.</summary>
    public List<string> Apps { get; private set; } = [];

    /// <summary>Come in no order, each once before any comes again.</summary>
    public List<ButtonType> SimpleAnimations { get; private set; } = [new(Defaults.SIMPLE_ANIMATION, false)];

    /// <summary>Come in turn.</summary>
    public List<ButtonType> ComplexAnimations { get; private set; } = [new(Defaults.COMPLEX_ANIMATION, false)];

    /// <summary>The name of one of the app's icons, by their weights; empty when it has none.</summary>
    public static string ExpandIconName(string appCode)
        => KorvoNetworkCreativesConfiguration.GetAppMetadata(appCode) is { } app ? app.SetWeightSelectedURI(app.IconURIInfo) ?? "" : "";

    /// <summary>Each app's icons, each time followed by mask and outline.</summary>
    public static List<string> GetRemoteTextureUris(IEnumerable<string> apps, string? maskPath, string? outlinePath)
    {
        ArgumentNullException.ThrowIfNull(apps);
        var uris = new List<string>();
        foreach (string app in apps)
        {
            KorvoNetworkCreativesConfiguration.GetAppMetadata(app)?.IconURIInfo.BuildAssetURI(uris);
            uris.AddRange(new[] { maskPath, outlinePath }.Where(path => !string.IsNullOrEmpty(path)).Select(path => path.BuildAssetURI()));
        }
        return uris;
    }

    public static List<LocationEntry> GetLocationEntries(Hashtable hashtable)
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        return [.. hashtable.Keys.Cast<string>().Select(hashtable.Find<Hashtable>).OfType<Hashtable>().Select(LocationEntry.FromHashtable)];
    }

    /// <summary>None for a place that the document doesn't name.</summary>
    public LocationEntry? FindLocation(string location) => Locations[location] is Hashtable table ? LocationEntry.FromHashtable(table) : null;

    public override void ApplyOverrides(JSONFile? document, Hashtable? overrides)
    {
        base.ApplyOverrides(document, overrides);
        if (Locations.Count == 0)
            KorvoNetworkHubButtonManager.Instance.RemoveKorvoNetworkHubButton(clearCache: true);
    }

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;

        // a place that can't be read refuses the document here, and not in the screen that asks for its button
        var locations = values.GetValue(Keys.LOCATIONS, Defaults.Locations);
        GetLocationEntries(locations);

        ShowExitGate = values.GetValue(Keys.SHOW_EXIT_GATE, true);
        UseButtonAgeGate = values.GetValue(Keys.USE_BUTTON_AGE_GATE, false);
        StandardImageResolution = values.GetValue(Keys.STANDARD_IMAGE_RESOLUTION, Defaults.STANDARD_IMAGE_RESOLUTION);
        FetchFromServerInHours = Math.Max(1, values.GetValue(Keys.FETCH_FROM_SERVER_IN_HOURS, Defaults.FETCH_FROM_SERVER_IN_HOURS));
        ReprioritizeInstalledApps = values.GetValue(Keys.REPRIORITIZE_INSTALLED_APPS, true);
        IconCountToReprioritizeInstalledApps = values.GetValue(Keys.ICON_COUNT_TO_REPRIORITIZE_INSTALLED_APPS, Defaults.ICON_COUNT_TO_REPRIORITIZE_INSTALLED_APPS);
        MaxNbIconToShow = values.GetValue(Keys.MAX_NB_ICON_TO_SHOW, 0);
        CycleType = KorvoNetworkHubCycle.CycleType(values.GetValue(Keys.CYCLE_TYPE, ""));
        Mask = values.GetValue(Keys.MASK, "");
        Outline = values.GetValue(Keys.OUTLINE, "");
        var apps = values.GetValue<ArrayList>(Keys.APPS)?.ToInvariantTexts();
        KorvoNetworkCreativesConfiguration.NameUnknown(apps, values, Keys.APPS);
        Apps = apps != null ? ChooseApps(apps) : Apps;
        SimpleAnimations = ReadAnimations(Keys.SIMPLE_ANIMATIONS) ?? SimpleAnimations;
        ComplexAnimations = ReadAnimations(Keys.COMPLEX_ANIMATIONS) ?? ComplexAnimations;
        Locations = locations;
        TextureUris = GetRemoteTextureUris(Apps, Mask, Outline);

        List<ButtonType>? ReadAnimations(string key) => values.GetValue<ArrayList>(key)?.ToInvariantTexts().ConvertAll(name => new ButtonType(name, false));
    }

    private List<string> ChooseApps(List<string> apps)
    {
        if (ReprioritizeInstalledApps)
        {
            string installed = UserActivity.ListOfInstalledApps;
            var byInstalled = apps.ToLookup(app => installed.Contains(app.Split('_')[0], StringComparison.Ordinal));
            apps = [.. byInstalled[false]];
            if (apps.Count < IconCountToReprioritizeInstalledApps)
                apps.AddRange(byInstalled[true]);
        }
        return [.. apps.Where(KorvoNetworkDistributionUtility.IsAppAvailable).Take(MaxNbIconToShow == 0 ? apps.Count : MaxNbIconToShow)];
    }

    public static class Keys
    {
        public const string CYCLE_TYPE = "CycleType";
        public const string MAX_NB_ICON_TO_SHOW = "MaxNbIconToShow";
        public const string SHOW_EXIT_GATE = "ShowExitGate";
        public const string USE_BUTTON_AGE_GATE = "UseButtonAgeGate";
        public const string STANDARD_IMAGE_RESOLUTION = "StandardImageResolution";
        public const string FETCH_FROM_SERVER_IN_HOURS = "FetchFromServerInHours";
        public const string LOCATIONS = "Locations";
        public const string REPRIORITIZE_INSTALLED_APPS = "ReprioritizeInstalledApps";
        public const string ICON_COUNT_TO_REPRIORITIZE_INSTALLED_APPS = "IconCountToReprioritizeInstalledApps";
        public const string MASK = "Mask";
        public const string OUTLINE = "Outline";
        public const string APPS = "Apps";
        public const string SIMPLE_ANIMATIONS = "SimpleAnimations";
        public const string COMPLEX_ANIMATIONS = "ComplexAnimations";
    }

    public static class Defaults
    {
        public const int STANDARD_IMAGE_RESOLUTION = 128;
        public const int FETCH_FROM_SERVER_IN_HOURS = 24;
        public const int ICON_COUNT_TO_REPRIORITIZE_INSTALLED_APPS = 5;
        public const string SIMPLE_ANIMATION = "Icon_Sparkle";
        public const string COMPLEX_ANIMATION = "Blurb_Wave";

        /// <summary>Both known, and neither with a button.</summary>
        public static Hashtable Locations => new() { [LOCATION_MAIN_MENU] = new Hashtable(), [LOCATION_INGAME] = new Hashtable() };
    }
}
