using System.Collections;
using Alpha2 = Korvo.Localization.Locales.RegionCodes.ISO31662.Alpha2;

namespace Framework;

/// <summary>In which countries the apps of a brand may not be offered.</summary>
public sealed class KorvoNetworkDistributionConfiguration : FilterableConfiguration
{
    private Dictionary<string, string?>? m_AppBrands;
    private Dictionary<string, HashSet<string>>? m_BlockedCountries;

    /// <summary>The server has no document that counts. Where it couldn't be reached, it will be asked again.</summary>
    public event Action<DynamicConfiguration>? OnDataServerError;

    public override string Key => "KorvoNetworkDistribution";

    /// <summary>What isn't forbidden is allowed.</summary>
    public bool IsAppAvailable(string appCode, string countryCode)
        => m_AppBrands?.GetValueOrDefault(appCode) is not { Length: > 0 } brand || m_BlockedCountries?.GetValueOrDefault(brand)?.Contains(countryCode) != true;

    /// <summary>A line that can't be read must not lift the other bars. One that bars nobody is named in the log.</summary>
    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (jsonFile.Values.GetValue<Hashtable>(Keys.APP_BRANDS) is { } brands)
            m_AppBrands = brands.ToDictionary<string, string?>(brand => brand as string);
        if (jsonFile.Values.GetValue<Hashtable>(Keys.BRAND_BLOCKED) is { } blocked)
            m_BlockedCountries = blocked.Keys.Cast<string>().ToDictionary(brand => brand, brand => blocked.FindTextOrList(brand).ToHashSet());
        NameIdleEntries();
    }

    protected override void OnServerResponseError(DataServerRequest request)
    {
        base.OnServerResponseError(request);
        if (request.ErrorType is not (DataServerClient.eRequestError.INVALID or DataServerClient.eRequestError.VERIFICATION_ERROR))
            return;

        // the game ships no such document, so nobody has read the kept one yet: what it bars stays barred
        LoadFromJsonString(request.CachedText);
        OnDataServerError?.Invoke(this);
    }

    private void NameIdleEntries()
    {
        // the apps' own document comes first, unless it could not be read
        var apps = KorvoNetworkCreativesConfiguration.AppNames();
        foreach (var app in apps.Where(app => m_AppBrands?.ContainsKey(app.Name) != true && m_BlockedCountries?.ContainsKey(app.Brand ?? "") == true))
            Warn($"\"{app.Name}\" is not barred with its brand \"{app.Brand}\": it has no line in \"{Keys.APP_BRANDS}\".");
        foreach (var (app, brand) in m_AppBrands ?? [])
        {
            if (string.IsNullOrEmpty(brand))
                Warn($"\"{app}\" of \"{Keys.APP_BRANDS}\" has no brand: it must be a text. The app can't be barred.");
            if (KorvoNetworkCreativesConfiguration.IsUnknown(app))
                Warn($"\"{app}\" of \"{Keys.APP_BRANDS}\" is no app that \"KorvoNetworkCreatives\" knows.");
        }
        foreach (var (brand, countries) in m_BlockedCountries ?? [])
        {
            if (m_AppBrands?.ContainsValue(brand) != true)
                Warn($"\"{brand}\" of \"{Keys.BRAND_BLOCKED}\" bars no app: \"{Keys.APP_BRANDS}\" gives that brand to none.");
            foreach (string country in countries.Where(country => country != CountryCodes.UNKNOWN && !Enum.GetNames<Alpha2>().Contains(country)))
                Warn($"\"{country}\", where \"{brand}\" is barred, is no country code such as \"DE\".");
        }
    }

    public static class Keys
    {
        public const string APP_BRANDS = "APP_BRANDS";
        public const string BRAND_BLOCKED = "BRAND_BLOCKED";
    }
}

public static class KorvoNetworkDistributionUtility
{
    private static readonly EngineLocal<KorvoNetworkDistributionConfiguration?> s_Configuration = new();

    /// <summary>Only the first call counts. Its callback hears of every answer of the data server, of a refusal too.</summary>
    public static void LoadConfiguration(Action<DynamicConfiguration> callback)
    {
        if (s_Configuration.Value != null)
            return;
        var configuration = s_Configuration.Value = DynamicConfiguration.Create<KorvoNetworkDistributionConfiguration>();
        configuration.ServerResponseReceived += callback;
        configuration.OnDataServerError += callback;
        configuration.Load();
    }

    /// <summary>In the player's country.</summary>
    public static bool IsAppAvailable(string appCode) => s_Configuration.Value?.IsAppAvailable(appCode, DataServerClient.ClientCountryCode) ?? true;
}
