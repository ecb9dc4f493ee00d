/*
 * Gathers key-value pairs and lists of shown and tapped apps in one shared state, from which each
 * report takes the keys it names. Callers fill the state first and then call an Open, Tap or Close
 * method. These go through Log, which works out the counts and lists afresh, fills gaps with
 * "Unknown" and sends the event. The Close methods also empty the state afterwards, except for the
 * interstitial count, which runs on.
 */
namespace Framework;

/// <summary>Collects what happens in the hub, and reports it when the hub opens, is tapped and closes. Closing forgets it.</summary>
public static class UserActivity
{
    public const string OPEN_REASON = "open_reason";
    public const string ICON_BUTTON_TAPPED = "icon_button_tapped";
    public const string ENTRY_POINT = "entry_point";
    public const string ENTRY_POINT_DETAILS = "entry_point_details";
    public const string NB_ICONS_DISPLAYED = "nb_icons_displayed";
    public const string HUB_TYPE = "hub_type";
    public const string CLOSE_REASON = "close_reason";
    public const string TOTAL_DURATION = "total_duration";
    public const string NB_DOWNLOAD_TAPPED = "nb_download_tapped";
    public const string LIST_GAMES_DISPLAYED = "list_games_displayed";
    public const string LIST_CREATIVES_DISPLAYED = "list_creatives_displayed";
    public const string LIST_DOWNLOAD_TAPPED = "list_download_tapped";
    public const string LIST_CREATIVES_TAPPED = "list_creatives_tapped";
    public const string NB_ICONS_TAPPED_OWNED = "nb_icons_tapped_owned";
    public const string CONNECTION_STATUS = "connection_status";
    public const string CONNECTION_TYPE = "connection_type";
    public const string APP_NAME = "app_name";

    /// <summary>Spelled as those who read the reports know it.</summary>
    public const string APP_POSITION = "app_postion";
    public const string VIDEO_SKIPPED_AFTER = "video_skipped_after";
    public const string CROSS_PROMO_TYPE = "cross_promo_type";
    public const string BUTTON_ANIMATION = "button_animation";
    public const string CAMPAIGN_NAME = "campaign_name";
    public const string EARLY_CONCEPT_RESPONSE = "early_concept_response";
    public const string CREATIVE_FORMAT = "creative_format";
    public const string POSITION_NUMBER_SESSION = "position_number_session";
    public const string POSITION_GAME_TAPPED = "position_game_tapped";
    public const string LOADED_FROM_CACHE = "loaded_from_cache";
    public const string RESPONSE_TIME = "response_time";
    public const string DOWNLOAD_TIME = "download_time";
    public const string KB_SIZE = "KB_size";
    public const string KB_SPEED = "KB_speed";
    public const string SERVING_INFO = "serving_info";
    public const string UNKNOWN = "Unknown";
    public const string NO_TAP = "NoTap";
    public const string AUTOMATIC = "Automatic";

    private static readonly string[] s_Opening = [OPEN_REASON, ICON_BUTTON_TAPPED, NB_ICONS_DISPLAYED, ENTRY_POINT, ENTRY_POINT_DETAILS, HUB_TYPE];
    private static readonly string[] s_Lists = [LIST_GAMES_DISPLAYED, LIST_CREATIVES_DISPLAYED, LIST_DOWNLOAD_TAPPED, LIST_CREATIVES_TAPPED, NB_ICONS_TAPPED_OWNED];
    /// <summary>
    /// Static fields are initialized in the order they are written, so s_Lists must stay above this
    /// one. Keys added here must not also be passed to Close by its callers, because Log builds a
    /// dictionary that rejects duplicates.
    /// </summary>
    private static readonly string[] s_Closing =
        [.. s_Lists, ENTRY_POINT, ENTRY_POINT_DETAILS, HUB_TYPE, CLOSE_REASON, TOTAL_DURATION, NB_DOWNLOAD_TAPPED, CAMPAIGN_NAME, CONNECTION_STATUS, CONNECTION_TYPE];

    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>Their codes, between commas.</summary>
    public static string ListOfInstalledApps => KorvoNetworkService.User?.UserTelemetry.ListOfInstalledApps ?? "";

    private static Dictionary<string, string> Values => s_State.Value.HubTelemetry;

    /// <summary>
    /// Replaces an earlier value of the same key. Values for the counts and lists that Log works
    /// out itself are overwritten there, so setting them here has no effect on a report.
    /// </summary>
    public static void AddToHubTelemery(string key, string value) => Values[key] = value;

    public static string? GetValueForKey(string key) => Values.GetValueOrDefault(key);

    /// <param name="clear">Forgets those that were shown before.</param>
    public static void CreativesDisplayed(string creativeName, string? assetName, bool clear)
    {
        if (clear)
            s_State.Value.CreativesDisplayed.Clear();
        // An app shown twice counts once: it keeps its first place in the list and takes the newer
        // picture.
        s_State.Value.CreativesDisplayed[creativeName] = assetName ?? "";
    }

    /// <summary>Only the last one is kept.</summary>
    public static void CreativesTapped(string iconName, string? assetName) => s_State.Value.CreativeTapped = (iconName, assetName ?? "");

    public static void PromptStore(string campaignToken) => s_State.Value.CampaignTokens.Add(campaignToken);

    public static void AddHubButtonAppTappedPosition(string position) => s_State.Value.HubButtonAppsTappedPosition.Add(position);

    public static string GetCurrentSessionInterstitialCount() => s_State.Value.SessionInterstitialCount.ToInvariantText();

    /// <param name="request">None: it lay on the disk.</param>
    public static void SetCDNAnalytics(CachedDownloadRequest? request)
    {
        // Without a request the figures are "0", the source is "Local" and the cache flag is
        // "True". A request that names no server is also reported as "Local".
        Values[KB_SIZE] = (request?.KBsDownloaded ?? 0).ToInvariantText();
        Values[KB_SPEED] = (request?.DataTransferSpeed ?? 0).ToInvariantText();
        Values[DOWNLOAD_TIME] = (request?.DownloadTime ?? 0).ToInvariantText();
        Values[RESPONSE_TIME] = (request?.ResponseTime ?? 0).ToInvariantText();
        Values[SERVING_INFO] = request?.SeverInfo ?? "Local";
        Values[LOADED_FROM_CACHE] = (request?.LoadedFromCache ?? true).ToString();
    }

    public static void OpenHub() => Log(nameof(OpenHub), removesFormats: false, [.. s_Opening, BUTTON_ANIMATION]);

    public static void OpenInterstitial()
    {
        // Counted before logging, so the first interstitial has position 1. The position itself is
        // sent by CloseInterstitial, as the opening keys do not contain it.
        s_State.Value.SessionInterstitialCount++;
        Log(nameof(OpenInterstitial), removesFormats: false, s_Opening);
    }

    public static void TapCTAKNHub() => Log(nameof(TapCTAKNHub), removesFormats: false,
        [.. s_Lists, OPEN_REASON, ICON_BUTTON_TAPPED, ENTRY_POINT, HUB_TYPE, APP_NAME, APP_POSITION, NB_ICONS_DISPLAYED, BUTTON_ANIMATION]);

    /// <summary>
    /// Formats are removed here so that CREATIVE_FORMAT, which RemoveFormat sets on the way, has a
    /// value when the keys are read.
    /// </summary>
    public static void CloseInterstitial() => Close(nameof(CloseInterstitial), removesFormats: true,
        [CREATIVE_FORMAT, POSITION_NUMBER_SESSION, LOADED_FROM_CACHE, RESPONSE_TIME, DOWNLOAD_TIME, KB_SIZE, KB_SPEED, SERVING_INFO]);

    public static void CloseHub()
    {
        Close(nameof(CloseHub), removesFormats: false, [ICON_BUTTON_TAPPED, BUTTON_ANIMATION, NB_ICONS_DISPLAYED, POSITION_GAME_TAPPED]);
        // Close leaves these positions alone, so they outlast an interstitial that closes in
        // between; they are cleared only after the hub's own report has used them.
        s_State.Value.HubButtonAppsTappedPosition.Clear();
    }

    /// <summary>"RAN_poster_wide.png" is "RAN_poster" in the format "wide.png". A name of fewer than four words is none.</summary>
    internal static string? RemoveFormat(string assetName)
    {
        // Both separators split alike, so the example becomes RAN, poster, wide and png.
        List<string> parts = [.. assetName.Split('_', '.')];
        if (parts is not [_, _, .., var format, var extension])
            return null;
        // With an empty last or last but one part, as in "a_b_c.", nothing is removed or noted;
        // the parts are only joined again, here to "a_b_c_".
        if (format.Length > 0 && extension.Length > 0)
        {
            parts.Remove(extension);
            parts.Remove(format);
            // A side effect that Log relies on: the format goes into the shared values, where a
            // later call replaces it.
            Values[CREATIVE_FORMAT] = $"{format}.{extension}";
        }
        return string.Join('_', parts);
    }

    private static void Close(string eventName, bool removesFormats, string[] keys)
    {
        var state = s_State.Value;
        // Applies only if no reason was added before; one set through AddToHubTelemery stays.
        Values.TryAdd(CLOSE_REASON, "Play");
        Log(eventName, removesFormats, [.. s_Closing, .. keys]);
        // Clearing must follow Log, which reads all of this. Values such as the entry point and
        // hub type are gone too, so they have to be added again before the next opening.
        Values.Clear();
        state.CreativesDisplayed.Clear();
        state.CampaignTokens.Clear();
        state.CreativeTapped = null;
    }

    private static void Log(string eventName, bool removesFormats, string[] keys)
    {
        var state = s_State.Value;
        var tapped = state.CreativeTapped;
        // Worked out anew for each event, whether or not its keys ask for them, so the values
        // match the state at this moment.
        Values[NB_ICONS_DISPLAYED] = state.CreativesDisplayed.Count.ToInvariantText();
        Values[LIST_GAMES_DISPLAYED] = Join(state.CreativesDisplayed.Keys, UNKNOWN);
        // Join runs through the names at once, so RemoveFormat has set CREATIVE_FORMAT before the
        // keys are read below. With several pictures the last one that has a format decides.
        Values[LIST_CREATIVES_DISPLAYED] = Join(state.CreativesDisplayed.Values.Select(Shorten), UNKNOWN);
        Values[LIST_DOWNLOAD_TAPPED] = tapped?.App ?? NO_TAP;
        // Comes after the displayed pictures, so the format of a tapped picture wins over theirs.
        // Without a tap the pattern does not match, and the empty list gives "NoTap".
        Values[LIST_CREATIVES_TAPPED] = Join(tapped is var (_, asset) ? [Shorten(asset)] : [], NO_TAP);
        // Tells whether the tapped app is installed already: "1" if its code is listed once, "0"
        // if it is not listed or nothing was tapped.
        Values[NB_ICONS_TAPPED_OWNED] = ListOfInstalledApps.Split(',').Count(app => app == tapped?.App).ToInvariantText();
        Values[CAMPAIGN_NAME] = Join(state.CampaignTokens, NO_TAP);
        Values[POSITION_GAME_TAPPED] = Join(state.HubButtonAppsTappedPosition, NO_TAP);
        Values[POSITION_NUMBER_SESSION] = GetCurrentSessionInterstitialCount();
        // Only the requested keys are sent, in a new dictionary, so clearing the values later does
        // not touch the event. A key without a value is sent as "Unknown".
        KorvoTelemetry.LogEvent(eventName, keys.ToDictionary(key => key, key => Values.GetValueOrDefault(key, UNKNOWN)));

        string? Shorten(string assetName) => removesFormats ? RemoveFormat(assetName) : assetName;
    }

    /// <summary>
    /// Nulls are counted before they are dropped: a single name that RemoveFormat rejects gives an
    /// empty text, while whenNone stands only for a list without entries.
    /// </summary>
    private static string Join(IEnumerable<string?> names, string whenNone)
        => names.ToList() is { Count: > 0 } all ? string.Join(',', all.OfType<string>()) : whenNone;

    private sealed class State
    {
        public readonly Dictionary<string, string> HubTelemetry = [];

        /// <summary>Pictures' names by app.</summary>
        public readonly OrderedDictionary<string, string> CreativesDisplayed = [];
        public readonly List<string> CampaignTokens = [];
        public readonly List<string> HubButtonAppsTappedPosition = [];
        public (string App, string Asset)? CreativeTapped;
        public int SessionInterstitialCount;
    }
}
