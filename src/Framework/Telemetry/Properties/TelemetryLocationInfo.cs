namespace KorvoStudios.Telemetry;

/// <summary>The player's region as the device's settings and her store name it. Nobody is located.</summary>
public static class TelemetryLocationInfo
{
    public const string UNKNOWN_COUNTRY_CODE = StoreLocalization.UNKNOWN_COUNTRY_CODE;
    public const string UNKNOWN_CURRENCY_CODE = StoreLocalization.UNKNOWN_CURRENCY_CODE;

    private static readonly EngineEvent<Action> s_InfoChanged = new();

    /// <summary>The store has named its region. A handler is held once.</summary>
    public static event Action InfoChanged
    {
        add => s_InfoChanged.AddOnce(value);
        remove => s_InfoChanged.Remove(value);
    }

    public static string DeviceLocation => GetNativeCountryCode();

    /// <summary>A currency, such as "CAD": the last that a store has named.</summary>
    public static string StoreLocation => GetStoreLocation();

    public static void Initialize()
    {
        StoreLocalization.LocaleChanged += OnStoreLocaleChanged;
        OnStoreLocaleChanged(StoreLocalization.Locale);
    }

    public static string GetNativeCountryCode() => CoreServices.Get<ILocalizationService>()?.SystemLocale?.Region.GetTag() ?? Locations.UNKNOWN;

    public static string GetStoreLocation()
        => SaveManager.Instance.Load(Keys.STORE_LOCATION_PRE_PURCHASE, "") is { Length: > 0 } saved ? saved : StoreLocalization.Locale.CurrencyCode;

    private static void OnStoreLocaleChanged(StoreLocale locale)
    {
        if (locale.CurrencyCode is "" or UNKNOWN_CURRENCY_CODE)
            return;
        SaveManager.Instance.Save(Keys.STORE_LOCATION_PRE_PURCHASE, locale.CurrencyCode);
        SaveManager.Instance.Save();
        s_InfoChanged.Handlers?.Invoke();
    }

    public static class Keys
    {
        public const string STORE_LOCATION_PRE_PURCHASE = "TelemetryLocationInfo_StoreLocation_PrePurchase";
    }

    public static class Locations
    {
        public const string EDITOR = "Editor";
        public const string UNKNOWN = "Unknown";
    }
}
