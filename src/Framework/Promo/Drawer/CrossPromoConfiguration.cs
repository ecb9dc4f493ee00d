using System.Collections;

namespace Framework;

/// <summary>Where the drawer appears, which apps it offers in which order, and how it looks.</summary>
public sealed partial class CrossPromoConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "KorvoNetworkDrawer";

    private const int PINNED_INDEX = 4;

    private OrderedDictionary<string, CrossPromoAppData> m_AppDetails = [];
    private JSONFile? m_LastRead;
    private int m_AppIndex;

    public enum eAdTextPosition { LEFT = 0, RIGHT = 1 }

    public override string Key => CONFIG_FILENAME;

    public bool Enabled { get; private set; } = Defaults.ENABLED;
    public bool SkipLandingPage { get; private set; }

    /// <summary>Off, a child's tap opens the store.</summary>
    public bool ShowAgeGate { get; private set; }
    public bool ShowAgeGateImage { get; private set; } = Defaults.SHOW_AGE_GATE_IMAGE;
    public float AgeGateMessageDisplayDelay { get; private set; } = Defaults.AGE_GATE_MESSAGE_DISPLAY_DELAY;

    /// <summary>One passed gate counts for the later taps too.</summary>
    public bool SuppressExitGate { get; private set; }

    /// <summary>Seconds after which a closed tray opens by itself; 0 for never.</summary>
    public float AutoOpenTime { get; private set; } = Defaults.AUTO_OPEN_TIME;
    public float CrossPromoSceneFadeInTime { get; private set; } = Defaults.FADE_IN_TIME;
    public float TrayPopUpTime { get; private set; } = Defaults.TRAY_POP_UP_TIME;
    public bool AutoScrollingEnabled { get; private set; }

    public int StandardImageResolution { get; private set; } = Defaults.STANDARD_IMAGE_RESOLUTION;

    /// <summary>On a screen of this shape the tray has the size of its template, times <see cref="TrayScaler"/>.</summary>
    public float TrayTargetAspectRatio { get; private set; } = Defaults.TRAY_TARGET_ASPECT_RATIO;
    public float TrayScaler { get; private set; } = Defaults.TRAY_SCALER;

    public string AdTextLocalizationKey { get; private set; } = Defaults.AD_TEXT_LOCALIZATION_KEY;

    /// <summary>For a key without a text.</summary>
    public string AdText { get; private set; } = Defaults.AD_TEXT;
    public eAdTextPosition AdTextPosition { get; private set; }

    /// <summary>Empty for none, as the next.</summary>
    public string MaskImagePath { get; private set; } = "";
    public string HighlightImagePath { get; private set; } = "";

    public string AppCampaignToken { get; private set; } = "";
    public string ProviderToken { get; private set; } = "";

    public bool HideTrayIfNoContent { get; private set; }
    public bool DisableAppButtonUntilLoaded { get; private set; }
    public bool DestroyCrossPromoOnDisable { get; private set; } = Defaults.DESTROY_ON_DISABLE;

    public bool ShowInstalledApps { get; private set; }

    /// <summary>Installed apps stand behind all others.</summary>
    public bool ReprioritizeInstalledApps { get; private set; } = Defaults.REPRIORITIZE_INSTALLED_APPS;

    /// <summary>0 for no limit.</summary>
    public int MaxNbIconToShow { get; private set; }
    public string CycleType { get; private set; } = Defaults.CYCLE_TYPE;

    public new Dictionary<string, CrossPromoLocation> Locations { get; private set; } = [];

    /// <summary>By their codes, in the drawer's order.</summary>
    public IReadOnlyDictionary<string, CrossPromoAppData> AppDetails => m_AppDetails;

    public List<string> TextureUris => GetRemoteTextureUris();

    public CrossPromoAppData? this[string appCode] => m_AppDetails.GetValueOrDefault(appCode);

    /// <summary>All icons that may be chosen, then mask and highlight.</summary>
    public List<string> GetRemoteTextureUris()
    {
        var uris = new List<string>();
        foreach (var app in m_AppDetails.Values)
            app.AppMetadata?.IconURIInfo.BuildAssetURI(uris);
        uris.AddRange(new[] { MaskImagePath, HighlightImagePath }.Where(path => path.Length > 0).Select(path => path.BuildAssetURI()));
        return uris;
    }

    /// <summary>With "ResumeCycle", the next start begins one app further on.</summary>
    public void SaveAppCycleSettings()
    {
        if (KorvoNetworkHubCycle.CycleType(CycleType) == KorvoNetworkHubCycle.eType.ResumeCycle)
            m_AppIndex = m_AppDetails.Count == 0 ? m_AppIndex + 1 : (m_AppIndex + 1) % m_AppDetails.Count;
        SaveManager.Instance.Save(Keys.APP_POSITION_SAVE_KEY, m_AppIndex);
    }

    /// <summary>Those that were there before keep what they have counted in this run.</summary>
    public static Dictionary<string, CrossPromoLocation> GetLocationEntries(Dictionary<string, CrossPromoLocation>? locations, Hashtable hashtable)
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        var entries = new Dictionary<string, CrossPromoLocation>();
        foreach (string name in hashtable.Keys)
        {
            if (hashtable.Find<Hashtable>(name) is not { } table)
                continue;
            var before = locations?.GetValueOrDefault(name);
            entries[name] = new CrossPromoLocation(table)
            {
                CurrentCountTrayStartedOpen = before?.CurrentCountTrayStartedOpen ?? 0,
                CurrentCountTrayWasAvailable = before?.CurrentCountTrayWasAvailable ?? 0,
            };
        }
        return entries;
    }

    /// <summary>Turns the list to the app whose turn it is to be first, then gives the pinned app its place.</summary>
    public void FilterAppsByCycleType() => FilterAppsByCycleType(advance: true);

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
            return;
        bool isNew = jsonFile != m_LastRead;
        m_LastRead = jsonFile;

        var values = jsonFile.Values;
        ReadValues(values);
        if (Enabled && !ShowAgeGate)
            Dekorvo.LogWarningOnce(CrossPromoController.DEKORVO_KEY, $"\"{Keys.SHOW_AGE_GATE}\" of \"{Key}\" is not true: a child's tap on an icon opens the store at once.");
        Locations = GetLocationEntries(Locations, values.GetValue(Keys.LOCATIONS, new Hashtable()));

        var named = values.GetList<string>(Keys.APP_DETAILS) ?? [];
        KorvoNetworkCreativesConfiguration.NameUnknown(named, values, Keys.APP_DETAILS);
        var apps = named.Distinct().Where(IsOffered);
        if (MaxNbIconToShow != 0)
            apps = apps.Take(MaxNbIconToShow);
        SetApps(ReprioritizeInstalledApps ? apps.OrderBy(AppFilter.IsAppInstalled) : apps);

        // every document is read twice, but is one turn
        FilterAppsByCycleType(advance: isNew);
    }

    private bool IsOffered(string app)
        => (ShowInstalledApps || !AppFilter.IsAppInstalled(app))
            && KorvoNetworkDistributionUtility.IsAppAvailable(app) && KorvoNetworkCreativesConfiguration.GetAppMetadata(app) != null;

    private void FilterAppsByCycleType(bool advance)
    {
        List<string> apps = [.. m_AppDetails.Keys];
        if (apps.Count == 0)
            return;
        var cycle = KorvoNetworkHubCycle.CycleType(CycleType);
        m_AppIndex = cycle switch
        {
            KorvoNetworkHubCycle.eType.SessionCycle => advance ? (m_AppIndex + 1) % apps.Count : m_AppIndex,
            KorvoNetworkHubCycle.eType.ResumeCycle => SaveManager.Instance.Load(Keys.APP_POSITION_SAVE_KEY, m_AppIndex),
            _ => 0,
        };
        if (m_AppIndex < 0 || m_AppIndex >= apps.Count)
            m_AppIndex = 0;
        apps = [.. apps[m_AppIndex..], .. apps[..m_AppIndex]];

        string pinned = KorvoNetworkInitializer.Settings.PinnedAppCode;
        if (apps.Remove(pinned))
            apps.Insert(Math.Min(PINNED_INDEX, apps.Count), pinned);
        SetApps(apps);
    }

    private void SetApps(IEnumerable<string> codes) => m_AppDetails = new(codes.Select(code => KeyValuePair.Create(code, new CrossPromoAppData(code))));
}
