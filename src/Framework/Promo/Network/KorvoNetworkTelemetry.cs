/*
 * Sends the events for installation, launch and search-ad attribution, and sets the device's
 * properties, from the profile that KorvoNetworkService holds. KorvoNetworkUser calls LogInstall
 * first and Launch after a delay; the first settles s_IsFirstInstall, which the second reads. What
 * may happen only once is guarded by keys in SaveManager, not by the profile. The Describe methods
 * build the parameters, and SetConnectionStatus adds the state of the network where an event needs
 * it.
 */
using System.Collections;
using System.Globalization;

namespace Framework;

/// <summary>Tells the network of installations and launches. Without a profile there is nothing to tell.</summary>
public static class KorvoNetworkTelemetry
{
    public const string FIRST_LAUNCH_DATE_KEY = "KorvoNetworkFirstLaunchDate";
    public const string LOGGED_IDENTIFY_SOURCE_KEY = "LoggedIdentifySource";
    public const string ATTRIBUTION_TOKEN_SENT_KEY = "AttributionTokenSent";
    public const string STORE_EXPOSED_KEY = "TOTAL_NB_STORE_EXPOSED";

    private const string UNKNOWN = "Unknown";

    public static readonly IReadOnlyDictionary<string, string> AUDIO_OUTPUTS
        = new Dictionary<string, string> { ["Speakers"] = "Device", ["Speaker"] = "Device" };

    /// <summary>
    /// Becomes true only when LogInstall finds a newly made private name. DescribeInstallation can
    /// lower it again, so read it after that call.
    /// </summary>
    private static readonly EngineLocal<bool> s_IsFirstInstall = new();

    private static KorvoNetworkTracking? Record => KorvoNetworkService.User?.UserTelemetry;

    /// <summary>On the first launch of an installation only.</summary>
    public static void LogInstall()
    {
        if (Record is not { } record || !SaveManager.Instance.IsFirstLaunch)
            return;
        // LoadProfile sets KorvoIDCreated when the private name was made in this run. If the name
        // is older but the count is only 1, the step below raises it to 2, so that the reported
        // count agrees with "Reinstall".
        s_IsFirstInstall.Value = record.KorvoIDCreated;

        // a name that was there already proves an earlier installation, even where the record knows of none
        if (!record.KorvoIDCreated && record.TotalNbInstall <= 1)
            record.TotalNbInstall++;
        record.InitialInstallDate = KorvoNetworkUser.Today;
        // Must come before the event's name is chosen: a new private name beside a count of 2
        // starts as a first install, and this call lowers the flag, which makes it "Reinstall".
        var parameters = DescribeInstallation(record);
        SetConnectionStatus(ref parameters);
        KorvoTelemetry.LogEvent(s_IsFirstInstall.Value ? "FirstInstall" : "Reinstall", parameters);
    }

    public static void Launch()
    {
        if (SaveManager.Current is not { } store || Record is not { } record)
            return;
        // LoadTelemetryData counts an installation only while its marker is missing, so a profile
        // newly begun beside an existing marker arrives here with 0.
        if (record.TotalNbInstall == 0)
            record.TotalNbInstall = 1;
        bool isFirstLaunch = store.IsFirstLaunch;
        var parameters = DescribeLaunch(record);
        // On a first launch exactly one of these two is "true"; on later launches both are
        // "false".
        parameters["launch_from_first_install"] = Word(isFirstLaunch && s_IsFirstInstall.Value);
        parameters["launch_from_reinstall"] = Word(isFirstLaunch && !s_IsFirstInstall.Value);
        SetConnectionStatus(ref parameters);
        SetHardwareInfoProperties();
        KorvoTelemetry.LogEvent("Launch", parameters);
    }

    /// <summary>The day on which this was first asked.</summary>
    public static string InitialLaunchDate()
    {
        // The first call writes the date and later ones only read it, so the answer stays the same
        // for as long as the key is kept.
        var store = SaveManager.Instance;
        if (!store.ContainsKey(FIRST_LAUNCH_DATE_KEY))
            store.Save(FIRST_LAUNCH_DATE_KEY, KorvoNetworkUser.Today);
        return store.Load(FIRST_LAUNCH_DATE_KEY, "") ?? "";
    }

    /// <summary>
    /// Adds both entries or replaces them. Whatever is neither a carrier nor a local network counts
    /// as offline.
    /// </summary>
    public static void SetConnectionStatus(ref Dictionary<string, string> eventProperties)
        => (eventProperties["connection_status"], eventProperties["connection_type"]) = Network.Kind switch
        {
            NetworkKind.Carrier => ("online", "cellular"),
            NetworkKind.Local => ("online", "wifi"),
            _ => ("offline", "No Connection"),
        };

    public static void SetHardwareInfoProperties()
    {
        long total = (long)Utils.ConvertBytesToMegabytes(Utils.GetTotalDeviceSpace());
        long free = (long)Utils.ConvertBytesToMegabytes(Utils.GetAvailableFreeSpace());
        var (battery, level) = (DeviceInfo.BatteryState, DeviceInfo.BatteryLevel);

        Set("RAM", Known(DeviceInfo.MemoryMegabytes));
        Set("ARCHITECTURE", Utils.GetAndroidDeviceArchitecture() is { Length: > 0 } architecture ? architecture : UNKNOWN);
        Set("TOTAL_STORAGE", Known(total));
        Set("CURRENT_STORAGE", free.ToInvariantText());
        // The test keeps a total of 0 from being divided by. Percent cuts and does not round: 2000
        // free of 3000 gives "66%".
        Set("REMAINING_STORAGE", total > 0 ? Percent((float)free / total) : UNKNOWN);
        // The format "c" writes a minus but no plus: one hour ahead gives "UTC01:00:00", five
        // hours behind "UTC-05:00:00".
        Set("TIMEZONE", "UTC" + Time.Zone.GetUtcOffset(ValidatedTime.LocalTime).ToString("c", CultureInfo.InvariantCulture));
        // A device that still says Charging at a level of 1 is reported as Full.
        Set("BATTERY_STATE", (battery == BatteryState.Charging && level == 1f ? BatteryState.Full : battery).ToString());
        // The level -1 has to be caught before Percent, which would turn it into "-100%".
        Set("BATTERY_LEVEL", level == -1f ? "NoBattery" : Percent(level));
        Set("ASPECTRATIO", KorvoNetworkHardwareSettings.GetAspectRatio());
        Set("VOLUME_SOURCE", GetAudioOutputEntry());
        Set("VOLUME_LEVEL", Percent(Utils.GetDeviceVolume()));

        static void Set(string suffix, string value) => KorvoTelemetry.SetUserProperty("DEVICE_" + suffix, value);
        static string Known(long amount) => amount > 0 ? amount.ToInvariantText() : UNKNOWN;
        static string Percent(float share) => ((int)(share * 100f)).ToInvariantText() + "%";
    }

    /// <summary>Takes over the count that earlier versions kept by itself.</summary>
    public static void SetStoreExposed()
    {
        // Removing the key makes this a single transfer; if it stayed, each start would set the
        // profile's count back to the old one. The profile itself is saved later, by
        // InitializeUserTelemetry.
        var store = SaveManager.Instance;
        if (Record is not { } record || !store.ContainsKey(STORE_EXPOSED_KEY))
            return;
        record.StoreExposed = store.Load(STORE_EXPOSED_KEY, 0);
        store.Remove(STORE_EXPOSED_KEY);
    }

    /// <summary>Once in an installation's life.</summary>
    public static void LogIdentifySource()
    {
        if (Record is not { } record || SaveManager.Instance.Load(LOGGED_IDENTIFY_SOURCE_KEY, false))
            return;
        KorvoTelemetry.LogEvent("IdentifySource", DescribeSearchAd(record));
        SaveManager.Instance.Save(LOGGED_IDENTIFY_SOURCE_KEY, true);
    }

    /// <summary>Every token is posted, until the server has taken one.</summary>
    public static void PostAttributionTokenEvent(string token)
    {
        var settings = KorvoNetworkInitializer.Settings;
        if (Record is not { } record || settings.ApiHost.Length == 0 || SaveManager.Instance.Load(ATTRIBUTION_TOKEN_SENT_KEY, false))
            return;
        var report = new Hashtable(DescribeSearchAd(record)) { ["token"] = token, ["is_dev"] = IsInternalDevice().ToString() };
        string stage = record.ProjectID == settings.DevelopmentProjectCode ? "dev" : "live";
        // Both values become part of an address and are therefore escaped; a missing one is sent
        // as empty text.
        string query = $"id={Uri.EscapeDataString(record.KorvoID ?? "")}&app={Uri.EscapeDataString(record.ProjectID ?? "")}";
        var request = KorvoNetworkAPI.PostJson($"{settings.ApiHost}/{stage}/v1/ios-search-ads-attribution?{query}", KorvoJson.jsonEncode(report) ?? "");
        // The flag is saved only after a reply of 200 without an error. After any other outcome it
        // stays unset, and the next call posts its token again.
        request.Completed += () =>
        {
            if (request is { Error: null, Status: 200 })
                SaveManager.Instance.Save(ATTRIBUTION_TOKEN_SENT_KEY, true);
        };
        request.Send();
    }

    public static bool IsInternalDevice() => Device.IsInternal;

    public static bool GetIsLandscape() => !KorvoNetworkHardwareSettings.IsPortrait;

    public static string GetAudioOutputEntry() => NameAudioOutput(Utils.GetDeviceAudioOutput());

    /// <summary>
    /// Tries the exact names in the table first ("Speaker" gives "Device"), then a known word
    /// inside the name ("BluetoothA2DP" gives "Bluetooth"), and at last returns the name as it is.
    /// Where both words occur, Bluetooth wins because it is looked for first.
    /// </summary>
    internal static string NameAudioOutput(string? output)
    {
        if (string.IsNullOrEmpty(output))
            return UNKNOWN;
        return AUDIO_OUTPUTS.GetValueOrDefault(output)
            ?? Array.Find(["Bluetooth", "Headphone"], kind => output.Contains(kind, StringComparison.Ordinal)) ?? output;
    }

    /// <summary>
    /// Shared by Launch and ResumeLaunch, which add their own entries to the new dictionary.
    /// Through InitialLaunchDate it may also write to the store.
    /// </summary>
    internal static Dictionary<string, string> DescribeLaunch(KorvoNetworkTracking record) => new()
    {
        ["projectID"] = record.ProjectID ?? "",
        ["korvoID"] = record.KorvoID ?? "",
        ["initial_launch_date"] = InitialLaunchDate(),
        ["total_nb_install"] = record.TotalNbInstall.ToInvariantText(),
        ["total_nb_launch"] = record.TotalNbLaunch.ToInvariantText(),
    };

    private static Dictionary<string, string> DescribeInstallation(KorvoNetworkTracking record)
    {
        // More than a description: a second installation or launch in the record lowers the shared
        // flag, and LogInstall relies on this when it picks its event name.
        if (record.TotalNbInstall > 1 || record.TotalNbLaunch > 1)
            s_IsFirstInstall.Value = false;
        return new()
        {
            ["projectID"] = record.ProjectID ?? "",
            ["korvoID"] = record.KorvoID ?? "",
            ["icloud_enabled"] = record.iCloudEnabled.ToString(),
            ["total_nb_install"] = record.TotalNbInstall.ToInvariantText(),
            ["reinstall"] = Word(!s_IsFirstInstall.Value),
            ["install_date"] = record.InitialInstallDate ?? "",
        };
    }

    private static Dictionary<string, string> DescribeSearchAd(KorvoNetworkTracking record)
        => new(DescribeInstallation(record)) { ["type"] = "UA", ["source"] = "SearchAds" };

    /// <summary>
    /// Lower case, unlike bool.ToString(), which gives "True" and is used for icloud_enabled and
    /// is_dev.
    /// </summary>
    private static string Word(bool value) => value ? "true" : "false";
}
