/*
 * Keeps the player's profile: the constructor reads the saved text or begins a new record, and
 * SaveTelemetry writes that one record back whole. KorvoNetworkService drives a start in a fixed
 * order: it sets KorvoNetworkID, then calls InitializeUserTelemetry, BuildUserProperties and
 * LogInitEvents. The ID must come first, since LoadTelemetryData copies it into the record.
 * Search-ad results and displayed advertisements come in through callbacks, whose handlers save
 * what they have changed.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;
using Korvo.Advertisements.Services;

namespace Framework;

public interface IKorvoNetworkUser
{
    string KorvoNetworkID { get; }
}

/// <summary>The player's record in the maker's network. Every start loads it, brings it up to date and saves it.</summary>
public sealed class KorvoNetworkUser : IKorvoNetworkUser
{
    public const string SAVE_KEY = "KorvoNetwork";

    /// <summary>Stays behind when a record is carried to another installation, which is how that is noticed.</summary>
    public const string FIRST_INSTALL_KEY = "KorvoNetworkFirstInstall";

    private const string DATE_FORMAT = "yyyy-MM-dd";
    private const string UNKNOWN = "Unknown";
    private const string TOTAL_ADS_SEEN = "total_ads_seen";
    private const float LAUNCH_DELAY_SECONDS = 2f;

    public KorvoNetworkUser()
    {
        SaveManager.Instance.AddCloudKey(SAVE_KEY, useEncryption: false);
        string saved = "";
        // The text is used straight after this call, so the callback must have run by then; a text
        // that is still empty leads to a new profile.
        PersistentData.LoadString(SAVE_KEY, text => saved = text);
        UserTelemetry = Read(saved)
            ?? new KorvoNetworkTracking { KorvoID = UNKNOWN, ProjectID = UNKNOWN, ListOfInstalledApps = UNKNOWN, RewardedAdsEligible = true };
    }

    public string KorvoNetworkID { get; set; } = "";

    public KorvoNetworkTracking UserTelemetry { get; }

    public string PlayerTierByLocale => PlayerDefinition.CountryTierByLocale();

    public string PlayerSpendingTier => RevenueDefinition.GetPlayerSpendingTier(UserTelemetry.TotalRevenue);

    /// <summary>As the network writes dates.</summary>
    internal static string Today => Timestamp.GetDateTime().ToString(DATE_FORMAT, CultureInfo.InvariantCulture);

    public void InitializeUserTelemetry(string projectID)
    {
        UserTelemetry.ProjectID = projectID;
        SearchAdAttributionDetailsListener.Instance.Result += OnSearchAdResultReceived;
        AdvertisementHelper.AdvertisementsReady += () => AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdSeenByUser);
        // Comes before SaveTelemetry, so that the count taken over is written in the same start
        // that removes its old key.
        KorvoNetworkTelemetry.SetStoreExposed();
        LoadTelemetryData();
        SaveTelemetry();
    }

    /// <summary>Counts this launch, and the installation when it is a new one.</summary>
    public void LoadTelemetryData()
    {
        var store = SaveManager.Instance;
        var record = UserTelemetry;
        // The marker lies in the store, the count in the profile. A profile with a count of 1 that
        // arrives without the marker goes to 2; later starts find the marker and leave the count
        // alone.
        if (!store.ContainsKey(FIRST_INSTALL_KEY))
        {
            store.Save(FIRST_INSTALL_KEY, true);
            record.TotalNbInstall++;
        }
        if (IsUnknown(record.InitialInstallDate))
            record.InitialInstallDate = Today;
        // LogInstall rewrites InitialInstallDate with each installation, so it can stand for the
        // very first one only while the count is below 2. Otherwise the true day is not known, and
        // counting begins today.
        if (IsUnknown(record.FirstTimeInstallDate))
            record.FirstTimeInstallDate = record.TotalNbInstall < 2 ? record.InitialInstallDate : Today;
        if (store.IsFirstLaunch && record.TotalNbInstall > 1)
            record.ReInstallDate = Today;
        // A date that is missing or unreadable gives null, and then the number from the saved
        // profile stays.
        record.NbDaysSinceInitialInstall = DaysSince(record.FirstTimeInstallDate) ?? record.NbDaysSinceInitialInstall;
        record.NbDaysSinceReInstall = DaysSince(record.ReInstallDate) ?? record.NbDaysSinceReInstall;
        record.TotalNbLaunch++;
        record.iCloudEnabled = store.iCloudEnabled;
        record.KorvoID = KorvoNetworkID;
    }

    public void SaveTelemetry() => PersistentData.SaveString(SAVE_KEY, JsonConvert.Serialize(UserTelemetry));

    public void BuildUserProperties()
    {
        var record = UserTelemetry;
        SetUserProperty("list_app_current", record.ListOfInstalledApps ?? "");
        // Splitting an empty text would still give one piece and report one app, hence the test.
        // "A,B,C" gives 3.
        if (!string.IsNullOrEmpty(record.ListOfInstalledApps))
            SetUserProperty("nb_app_current", record.ListOfInstalledApps.Split(',').Length.ToInvariantText());
        if (!string.IsNullOrEmpty(record.ProjectID))
            SetUserProperty("project_name", record.ProjectID);
        if (!string.IsNullOrEmpty(record.KorvoID))
            SetUserProperty("korvo_id", record.KorvoID);
        SetUserProperty("APP_TOTAL_CONSUMABLE_REVENUE", record.TotalConsumableRevenue.ToString(CultureInfo.InvariantCulture));
        SetUserProperty("APP_TOTAL_NONSUB_REVENUE", record.TotalNonSubRevenue.ToString(CultureInfo.InvariantCulture));
        SetUserProperty("APP_TOTAL_NONSUB_PURCHASE", record.TotalNonSubPurchaseCount.ToString(CultureInfo.InvariantCulture));
        SetUserProperty("APP_TOTAL_ENTITLEMENT_REVENUE", record.TotalEntitlementRevenue.ToString(CultureInfo.InvariantCulture));
        SetUserProperty("NB_DAYS_SINCE_INITIAL_INSTALL", record.NbDaysSinceInitialInstall.ToInvariantText());
        SetUserProperty("NB_DAYS_SINCE_REINSTALL", record.NbDaysSinceReInstall.ToInvariantText());
        SetUserProperty(TOTAL_ADS_SEEN, record.TotalAdsSeen.ToInvariantText());
        SetUserProperty("app_orientation", KorvoNetworkTelemetry.GetIsLandscape() ? "Landscape" : "Portrait");
        SaveTelemetry();
    }

    public void SetUserProperty(string key, string value) => KorvoTelemetry.SetUserProperty(key, value);

    /// <summary>The launch waits a moment, until the device has said whether it is online.</summary>
    public void LogInitEvents()
    {
        // LogInstall goes first because it settles whether this is a first install, which the
        // launch event reports.
        KorvoNetworkTelemetry.LogInstall();
        DelayCall.BySeconds(LAUNCH_DELAY_SECONDS, LogLaunch);
    }

    public void OnSearchAdResultReceived(Hashtable attributionData, bool userClickedSearchAd)
    {
        // Only the first result counts: the handler takes itself off before it logs, so later
        // results change nothing.
        SearchAdAttributionDetailsListener.Instance.Result -= OnSearchAdResultReceived;
        UserTelemetry.SearchAdDataAvailable = userClickedSearchAd;
        KorvoNetworkTelemetry.LogIdentifySource();
        SaveTelemetry();
    }

    public void OnAdSeenByUser(AdStatusListener adService)
    {
        // Counts an advertisement only when it is on display and the hub's trigger is AUTOMATIC;
        // every other call leaves the profile as it is.
        if (adService.Status != AdStatusListener.eAdvertisementServiceStatus.AD_DISPLAYED || KorvoNetworkHubWrapper.HubTrigger != eHubTrigger.AUTOMATIC)
            return;
        // The count is raised before it is reported, so a saved 4 goes out as "5".
        SetUserProperty(TOTAL_ADS_SEEN, (++UserTelemetry.TotalAdsSeen).ToInvariantText());
        SaveTelemetry();
    }

    private static void LogLaunch()
    {
        KorvoNetworkTelemetry.Launch();
        // Init adds a handler at each call, so it should run once in a start. Pauses before this
        // moment are not heard.
        ResumeLaunch.Init();
    }

    /// <summary>
    /// Null tells the constructor to begin a new profile, both for an empty text and for one that
    /// cannot be parsed. The next save then overwrites the unreadable text.
    /// </summary>
    private static KorvoNetworkTracking? Read(string saved)
    {
        try
        {
            return saved.Length == 0 ? null : JsonConvert.Deserialize<KorvoNetworkTracking>(saved);
        }
        catch (JsonException)
        {
            // without the reader's own words: they may quote the text, and that holds the private name
            Dekorvo.LogWarning(SAVE_KEY, "The saved profile cannot be read; a new one takes its place.");
            return null;
        }
    }

    /// <summary>
    /// A new profile leaves its dates null, and the word "Unknown" in any casing is treated the
    /// same.
    /// </summary>
    private static bool IsUnknown(string? date) => string.IsNullOrEmpty(date) || date.Equals(UNKNOWN, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Gives whole days, or null for a text that is no date. The saved dates have no time of day
    /// and so count from midnight: one written at 23:00 is 1 day old an hour later.
    /// </summary>
    private static int? DaysSince(string? date)
        => DateTime.TryParse(date, CultureInfo.InvariantCulture, out var then) ? (Timestamp.GetDateTime() - then).Days : null;
}
