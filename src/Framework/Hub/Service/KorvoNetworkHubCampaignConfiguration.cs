/*
 * Turns the hub's campaign document into a list of campaigns, each with the places it serves, its
 * app codes in display order and an index to the featured app. LoadFromJsonFile reads the flags
 * for installed apps, then builds each LocationEntry, which passes its codes through Filter.
 * KorvoNetworkHubAdService takes the first campaign that names a place and asks GetApp for the
 * featured code; SaveAppCyclePosition moves the index on. A new document replaces the whole list,
 * so an entry that a prepared hub still holds keeps its old apps.
 */
using System.Collections;
using System.Globalization;

namespace Framework;

/// <summary>Which of the maker's apps are offered at which places, and in which order.</summary>
public sealed class KorvoNetworkHubCampaignConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "KorvoNetworkHubCampaign";

    /// <summary>The pinned app stands fifth.</summary>
    private const int PINNED_INDEX = 4;

    /// <summary>
    /// Matters only while m_ShowInstalledApps is true; otherwise Filter has already taken the
    /// installed apps out and there is nothing to move back.
    /// </summary>
    private bool m_RePrioritizeInstalledApps;
    private bool m_ShowInstalledApps;

    public override string Key => CONFIG_FILENAME;

    /// <summary>The campaigns, in the order of their names; none before the first document.</summary>
    public new List<LocationEntry>? Locations { get; private set; }

    public static KorvoNetworkCreativesConfiguration.AppMetadata? GetAppMetadata(string? app) => KorvoNetworkCreativesConfiguration.GetAppMetadata(app);

    public LocationEntry? GetLocationByType(string type) => Locations?.Find(campaign => campaign.Type == type);

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        // A document without content leaves the flags and campaigns of the last one in force.
        if (!ContainsContent(jsonFile))
            return;
        var values = jsonFile.Values;
        // Both flags must be read before the campaigns are built, because the LocationEntry
        // constructor calls Filter, which uses them.
        m_RePrioritizeInstalledApps = values.GetValue(Keys.REPRIORITIZE_INSTALLED_APPS, Defaults.REPRIORITIZE_INSTALLED_APPS);
        m_ShowInstalledApps = values.GetValue(Keys.SHOW_INSTALLED_APPS, Defaults.SHOW_INSTALLED_APPS);
        var campaigns = values.Find<Hashtable>(Keys.CAMPAIGNS) ?? [];
        // A Hashtable has no dependable order, so the names are sorted. The order counts: when two
        // campaigns name the same place, the service takes the first. A name without a table gives
        // a campaign with no apps and no places.
        Locations = [.. campaigns.Keys.Cast<string>().Order(StringComparer.Ordinal).Where(KorvoNetworkDistributionUtility.IsAppAvailable)
            .Select(name => new LocationEntry(name, campaigns.Find<Hashtable>(name) ?? [], Filter))];
    }

    private List<string> Filter(IEnumerable<string> given)
    {
        // False sorts before true and OrderBy is stable, so installed apps go to the back and the
        // given order holds otherwise. With both flags on and only A installed, A, B, C becomes B,
        // C, A. Installation is checked only here, so the list stays as it is until the next
        // document.
        List<string> apps = [.. given.Where(app => KorvoNetworkDistributionUtility.IsAppAvailable(app) && (m_ShowInstalledApps || !AppFilter.IsAppInstalled(app)))
            .OrderBy(app => m_RePrioritizeInstalledApps && AppFilter.IsAppInstalled(app))];
        string pinned = KorvoNetworkInitializer.Settings.PinnedAppCode;
        // The pinned app is moved, never added: Remove fails when it wasn't given or was filtered
        // out. With three other apps it lands at index 3, the end, since Insert allows no index
        // beyond the count.
        if (apps.Remove(pinned))
            apps.Insert(Math.Min(PINNED_INDEX, apps.Count), pinned);
        return apps;
    }

    /// <summary>One campaign. Its posters and films feature one app after the other.</summary>
    public sealed class LocationEntry
    {
        public const string CAMPAIGN_INDEX_SAVE_KEY = "{0}_KORVO_NETWORK_CAMPAIGN_INDEX";

        /// <summary>
        /// NoCycle stays on the first app, ResumeCycle saves its index and goes on from it after a
        /// reload, and any other type starts at the first app with each new entry.
        /// </summary>
        private readonly KorvoNetworkHubCycle.eType m_CycleType;

        internal LocationEntry(string type, Hashtable table, Func<IEnumerable<string>, List<string>> filter)
        {
            Type = type;
            Locations = table.FindList<string>(Keys.LOCATIONS) ?? [];
            m_CycleType = KorvoNetworkHubCycle.CycleType(table.GetValue(Keys.CYCLE_TYPE, Defaults.CYCLE_TYPE));
            MaxNbIconToShow = table.GetValue(Keys.MAX_NB_ICON_TO_SHOW, Defaults.MAX_NB_ICON_TO_SHOW);
            SuppressExitGate = table.GetValue(Keys.SUPPRESS_EXIT_GATE_ON_SUCCESS, Defaults.SUPPRESS_EXIT_GATE_ON_SUCCESS);
            var given = table.GetList<string>(Keys.APPS);
            KorvoNetworkCreativesConfiguration.NameUnknown(given, table, Keys.APPS);
            // A campaign without the key offers nothing; one whose key yields no list falls back
            // to the default app, which must still pass the filter.
            var apps = filter(table.ContainsKey(Keys.APPS) ? given ?? [Defaults.APP] : []);
            // The limit comes after filtering and pinning, so hidden apps use up no place, while a
            // limit below five can cut off the pinned app. A negative limit leaves no apps.
            Apps = MaxNbIconToShow == 0 ? apps : [.. apps.Take(MaxNbIconToShow)];
            // The list may have become shorter since the index was saved. A saved 3 with three
            // apps is out of range, so AppIndex stays 0.
            if (m_CycleType == KorvoNetworkHubCycle.eType.ResumeCycle && SaveManager.Instance.Load(SaveKey, 0) is >= 0 and var saved && saved < Apps.Count)
                AppIndex = saved;
        }

        /// <summary>The campaign's name.</summary>
        public string Type { get; }

        /// <summary>App codes, without those that may not be offered.</summary>
        public IReadOnlyList<string> Apps { get; }

        /// <summary>The places that it serves.</summary>
        public IReadOnlyList<string> Locations { get; }

        /// <summary>0: all.</summary>
        public int MaxNbIconToShow { get; }

        /// <summary>Who has passed the gate isn't asked again while the same hub shows.</summary>
        public bool SuppressExitGate { get; }

        /// <summary>Of the featured app.</summary>
        public int AppIndex { get; private set; }

        /// <summary>
        /// Built from the campaign's name, so Type must be set before the saved index is loaded,
        /// and a renamed campaign starts from the first app.
        /// </summary>
        private string SaveKey => string.Format(CultureInfo.InvariantCulture, CAMPAIGN_INDEX_SAVE_KEY, Type);

        /// <summary>The featured one; none when there are none.</summary>
        public string? GetApp()
        {
            // The index can pass the end when the list is empty, as SaveAppCyclePosition still
            // counts up then; the result is null. Asking doesn't move on to the next app.
            if (AppIndex >= Apps.Count)
                AppIndex = 0;
            return Apps.ElementAtOrDefault(AppIndex);
        }

        /// <summary>Goes on to the next app.</summary>
        public void SaveAppCyclePosition()
        {
            // Three apps give 0, 1, 2, 0. For an empty list the divisor is int.MaxValue, as a
            // remainder by zero would throw.
            AppIndex = m_CycleType == KorvoNetworkHubCycle.eType.NoCycle ? 0 : (AppIndex + 1) % (Apps.Count > 0 ? Apps.Count : int.MaxValue);
            if (m_CycleType == KorvoNetworkHubCycle.eType.ResumeCycle)
                SaveManager.Instance.Save(SaveKey, AppIndex);
        }
    }

    /// <summary>
    /// The first three are read from the document itself, the others from each campaign's own
    /// table.
    /// </summary>
    public static class Keys
    {
        public const string REPRIORITIZE_INSTALLED_APPS = "ReprioritizeInstalledApps";
        public const string SHOW_INSTALLED_APPS = "ShowInstalledApps";
        public const string CAMPAIGNS = "Campaigns";
        public const string APPS = "Apps";
        public const string LOCATIONS = "Locations";
        public const string MAX_NB_ICON_TO_SHOW = "MaxNbIconToShow";
        public const string CYCLE_TYPE = "CycleType";
        public const string SUPPRESS_EXIT_GATE_ON_SUCCESS = "SuppressExitGateOnSuccess";
    }

    public static class Defaults
    {
        public const bool REPRIORITIZE_INSTALLED_APPS = true;
        public const bool SHOW_INSTALLED_APPS = false;
        public const string APP = "Default";
        public const int MAX_NB_ICON_TO_SHOW = 0;
        /// <summary>
        /// Taken from the enum member's name, so renaming the member also changes the text that
        /// CycleType is given.
        /// </summary>
        public const string CYCLE_TYPE = nameof(KorvoNetworkHubCycle.eType.ResumeCycle);
        public const bool SUPPRESS_EXIT_GATE_ON_SUCCESS = true;
    }
}
