namespace Framework;

/// <summary>
/// What happens on the title page and in its drawer. Both collect values here; the events take what they need of them and
/// leave out what nobody has collected. The page's last event empties all.
/// </summary>
public static class DrawerUserActivity
{
    public const string EntryPoint = "entry_point";
    public const string NbIconsTapped = "nb_icons_tapped";
    public const string ListIconsTapped = "list_icons_tapped";
    public const string ListIconsTappedDetails = "list_icons_tapped_details";
    public const string CampaignName = "campaign_name";
    public const string NbIconsTappedOwned = "nb_icons_tapped_owned";
    public const string Duration = "duration";
    public const string CloseReason = "close_reason";
    public const string DrawerDisplayed = "drawer_displayed";
    public const string ConnectionStatus = "connection_status";
    public const string ConnectionType = "connection_type";
    public const string AppName = "app_name";
    public const string AppNameDetails = "app_name_details";
    public const string NbIconsDisplayed = "nb_icons_displayed";
    public const string ListIconsDisplayed = "list_icons_displayed";
    public const string AppPosition = "app_position";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string ListAppsOwned = "list_apps_owned";
    public const string NbAppsOwned = "nb_apps_owned";
    public const string EarlyConceptResponse = "early_concept_response";
    public const string PositionGameTapped = "position_game_tapped";

    private const string NO_TAP = "NoTap";
    private const string NO_APPS = "NoApps";

    private static readonly EngineLocal<Visit> s_Visit = new(() => new Visit());

    private static Dictionary<string, string> Collected => s_Visit.Value.Collected;

    private static string InstalledApps => KorvoNetworkService.User?.UserTelemetry.ListOfInstalledApps ?? "";

    private static string[] OwnedApps => InstalledApps.Split(',', StringSplitOptions.RemoveEmptyEntries);

    public static void AddTelemetry(string key, string value) => Collected[key] = value;

    /// <summary>Only the last one is reported.</summary>
    public static void IconTapped(string icon, string fileName) => s_Visit.Value.Tapped = (icon, fileName);

    public static void PromptStore(string campaignToken) => s_Visit.Value.CampaignTokens.Add(campaignToken);

    public static void AddDrawerAppTappedPosition(string position) => s_Visit.Value.TappedPositions.Add(position);

    public static void OpenKNDrawer()
    {
        if (!Collected.ContainsKey(ListIconsDisplayed))
            CollectNoIcons();
        CollectOwnedApps();
        Log("OpenKNDrawer", EntryPoint, ListIconsDisplayed, NbIconsDisplayed, NbAppsOwned, ListAppsOwned);
    }

    /// <summary>A store page opens.</summary>
    public static void OpenKNPromptDrawer()
    {
        bool isInstalled = Collected.GetValueOrDefault(AppName) is { Length: > 0 } app && InstalledApps.Contains(app, StringComparison.Ordinal);
        AddTelemetry(AppCurrentlyInstalled, isInstalled ? "true" : "false");
        Log("OpenKNPromptDrawer", EntryPoint, AppName, AppNameDetails, AppPosition, ListIconsDisplayed, NbIconsDisplayed, AppCurrentlyInstalled);
    }

    public static void CloseKNLandingPage()
    {
        var visit = s_Visit.Value;
        AddTelemetry(PositionGameTapped, Join(visit.TappedPositions, NO_TAP));
        AddTelemetry(NbIconsTapped, visit.Tapped is null ? "0" : "1");
        AddTelemetry(ListIconsTapped, visit.Tapped?.Icon ?? NO_TAP);
        AddTelemetry(ListIconsTappedDetails, visit.Tapped?.FileName ?? NO_TAP);
        AddTelemetry(CampaignName, Join(visit.CampaignTokens, NO_TAP));
        AddTelemetry(NbIconsTappedOwned, OwnedApps.Count(app => app == visit.Tapped?.Icon).ToInvariantText());
        CollectOwnedApps();
        AddConnectionInfo();
        Collected.TryAdd(CloseReason, "Play");
        Collected.TryAdd(EarlyConceptResponse, "N/A");
        Collected.TryAdd(Duration, "0");
        Collected.TryAdd(DrawerDisplayed, "false");
        if (!Collected.ContainsKey(ListIconsDisplayed) || Collected[DrawerDisplayed] == "false")
            CollectNoIcons();

        Log("CloseLandingPage", EntryPoint, NbIconsTapped, ListIconsDisplayed, NbIconsDisplayed, ListAppsOwned, NbAppsOwned, ListIconsTapped,
            ListIconsTappedDetails, CampaignName, NbIconsTappedOwned, Duration, DrawerDisplayed, CloseReason, EarlyConceptResponse,
            PositionGameTapped, ConnectionStatus, ConnectionType);
        s_Visit.Value = new Visit();
    }

    private static void CollectNoIcons() => (Collected[ListIconsDisplayed], Collected[NbIconsDisplayed]) = (NO_APPS, "0");

    private static void CollectOwnedApps() => (Collected[ListAppsOwned], Collected[NbAppsOwned]) = (Join(OwnedApps, NO_APPS), OwnedApps.Length.ToInvariantText());

    private static void AddConnectionInfo() => (Collected[ConnectionStatus], Collected[ConnectionType]) = Network.Kind switch
    {
        NetworkKind.Carrier => ("online", "cellular"),
        NetworkKind.Local => ("online", "wifi"),
        _ => ("offline", "No Connection"),
    };

    private static string Join(IReadOnlyCollection<string> texts, string none) => texts.Count == 0 ? none : string.Join(',', texts);

    private static void Log(string eventName, params string[] keys)
        => KorvoTelemetry.LogEvent(eventName, keys.Where(Collected.ContainsKey).ToDictionary(key => key, key => Collected[key]));

    private sealed class Visit
    {
        public readonly Dictionary<string, string> Collected = [];
        public readonly List<string> CampaignTokens = [];
        public readonly List<string> TappedPositions = [];
        public (string Icon, string FileName)? Tapped;
    }
}
