/*
 * Turns the device's search advertisement attributes into user properties of the telemetry, and
 * tells listeners when the player came by such an advertisement. Initialize waits for the server's
 * answer to the telemetry configuration, then SetDefaultProperties fills the properties with
 * "Unknown" once per save. AdAttributionDetailsJson checks and unwraps the JSON and passes it to
 * Report, which sends the properties, sets the static flag and raises Result. The attributes and
 * the defaults depend on the configuration's switch; the token and the tracking limit are passed
 * on without it.
 */
using System.Collections;

namespace Framework;

/// <summary>Hears from the device whether the player found the game by an advertisement in the store's search.</summary>
public sealed class SearchAdAttributionDetailsListener : SingletonComponent<SearchAdAttributionDetailsListener>
{
    public const string DEFAULT_PROPERTIES_SET_KEY = "DefaultUserPropertiesSet";

    private const string TAG = "SearchAds";
    private const string ATTRIBUTION = "iad-attribution";
    private const string ATTRIBUTES_VERSION = "iad-attributes-version";

    private static readonly string[] s_DefaultKeys =
    [
        "iad-adgroup-id", "iad-adgroup-name", ATTRIBUTES_VERSION, ATTRIBUTION, "iad-campaign-id", "iad-campaign-name", "iad-click-date",
        "iad-conversion-date", "iad-creative-id", "iad-creative-name", "iad-keyword", "iad-lineitem-id", "iad-lineitem-name", "iad-org-name",
        "iad-country-or-region", "iad-conversion-type",
    ];

    private static readonly EngineLocal<bool> s_UserClickOnSearchAd = new();

    /// <summary>
    /// The very object that was subscribed to, so that Clear takes the handler off the same one
    /// even if KorvoTelemetry.Configuration returns another by then.
    /// </summary>
    private DynamicConfiguration? m_AwaitedConfiguration;

    /// <summary>With the attributes, and whether the player came that way.</summary>
    public event Action<Hashtable, bool>? Result;

    public static bool UserClickOnSearchAd => s_UserClickOnSearchAd.Value;

    private static bool IsWanted => KorvoTelemetry.Configuration.IsSearchAdAttributesEnabled;

    protected override void Initialize()
    {
        base.Initialize();
        m_AwaitedConfiguration = KorvoTelemetry.Configuration;
        m_AwaitedConfiguration.ServerResponseReceived += SetDefaultProperties;
        // The answer may have come before the subscription, and the event alone would then be
        // missed. The handler unsubscribes itself first, so this direct call doesn't lead to a
        // second run.
        if (m_AwaitedConfiguration.DidReceiveServerResponse)
            SetDefaultProperties(m_AwaitedConfiguration);
    }

    protected override void Clear()
    {
        base.Clear();
        m_AwaitedConfiguration?.ServerResponseReceived -= SetDefaultProperties;
    }

    public void AttributionTokenReceived(string token) => KorvoNetworkTelemetry.PostAttributionTokenEvent(token);

    /// <param name="attributionJson">An object with one member: the attributes, under the version of their form.</param>
    public void AdAttributionDetailsJson(string attributionJson)
    {
        // Each branch rules out what the next one can't bear: Single would throw on any count but
        // one. For example, {"v3": {"iad-keyword": "shoes"}} gives version "v3" and a table with
        // one attribute.
        if (string.IsNullOrEmpty(attributionJson) || !IsWanted)
            Log.Info(TAG, "Attribution Details were null!");
        else if (KorvoJson.jsonDecode(attributionJson) is not Hashtable versions)
            Log.Info(TAG, "Could not decode attributionJason data");
        else if (versions.Count != 1)
            Log.Info(TAG, "Unknown Search Ad Attribution Data format: " + attributionJson);
        else if (versions.Cast<DictionaryEntry>().Single() is { Key: string version, Value: Hashtable attributes })
            Report(version, attributes);
        else
            Log.Info(TAG, "Attribution Data is null!");
    }

    public void UserLimitedAdTracking(string adTrackingLimited)
    {
        KorvoTelemetry.SetUserProperty("iad-adtracking-limited", adTrackingLimited);
        KorvoTelemetry.UpdateUserProperties();
        Log.Info(TAG, "SearchAdAttributionDetailsListener: User has limited ad tracking.");
    }

    private void Report(string version, Hashtable attributes)
    {
        // ToList copies the keys first, since a Hashtable must not change while it is enumerated.
        // An empty "iad-keyword" is dropped here, so it isn't sent in place of "Unknown".
        foreach (object key in attributes.Keys.Cast<object>().Where(key => attributes[key] is null or "").ToList())
            attributes.Remove(key);
        KorvoTelemetry.SetUserProperties(attributes);
        KorvoTelemetry.SetUserProperty(ATTRIBUTES_VERSION, version);
        KorvoTelemetry.UpdateUserProperties();
        // By now the attributes are sent, whatever they say. A missing or false "iad-attribution"
        // only ends the way to the flag and the event.
        if (!attributes.TryGetValue(ATTRIBUTION, out bool isFromSearchAd) || !isFromSearchAd)
            return;
        // Set before the event, so that a listener that reads UserClickOnSearchAd already finds it
        // true.
        s_UserClickOnSearchAd.Value = true;
        Result?.Invoke(attributes, true);
    }

    private void SetDefaultProperties(DynamicConfiguration configuration)
    {
        // Comes before the checks, so one answer of the server uses up the subscription even if
        // nothing is set.
        configuration.ServerResponseReceived -= SetDefaultProperties;
        var store = SaveManager.Instance;
        if (!IsWanted || store.Load(KorvoNetworkTelemetry.ATTRIBUTION_TOKEN_SENT_KEY, false) || store.Load(DEFAULT_PROPERTIES_SET_KEY, false))
            return;
        KorvoTelemetry.SetUserProperties(s_DefaultKeys.ToDictionary(key => key, _ => "Unknown"));
        // Saved only on this path: while the switch is off, no mark is left and a later start can
        // still set the defaults.
        store.Save(DEFAULT_PROPERTIES_SET_KEY, true);
    }
}
