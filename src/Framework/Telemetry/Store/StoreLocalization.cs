using Korvo.IAP.Localization.Interop;

namespace Korvo.IAP.Localization;

/// <summary>Keeps the region of the app store. A game that sells nothing never starts it, so every reader copes with the unknown codes.</summary>
public static class StoreLocalization
{
    public const string UNKNOWN_COUNTRY_CODE = "XX";
    public const string UNKNOWN_CURRENCY_CODE = "XXX";

    private static readonly EngineLocal<StoreLocale> s_Locale = new(() => new StoreLocale(UNKNOWN_COUNTRY_CODE, UNKNOWN_CURRENCY_CODE));
    private static readonly EngineEvent<Action<StoreLocale>> s_LocaleChanged = new();

    /// <summary>A handler is held once.</summary>
    public static event Action<StoreLocale> LocaleChanged
    {
        add => s_LocaleChanged.AddOnce(value);
        remove => s_LocaleChanged.Remove(value);
    }

    public static StoreLocale Locale => s_Locale.Value;

    public static void Initialize()
    {
        AndroidLocalizationInterop.CountryCodeChanged += RefreshCountryCode;
        AndroidLocalizationInterop.CurrencyCodeChanged += RefreshCurrencyCode;
        AndroidLocalizationInterop.Initialize();
    }

    /// <summary>Asks the store now.</summary>
    public static void Refresh() => UpdateLocalizationInformation(
        Tidy(AndroidLocalizationInterop.GetCountryCode(), UNKNOWN_COUNTRY_CODE),
        Tidy(AndroidLocalizationInterop.GetCurrencyCode(), UNKNOWN_CURRENCY_CODE));

    public static void RefreshCountryCode(string? code)
    {
        if (!string.IsNullOrEmpty(code))
            UpdateLocalizationInformation(code, Locale.CurrencyCode);
    }

    public static void RefreshCurrencyCode(string? code)
    {
        if (!string.IsNullOrEmpty(code))
            UpdateLocalizationInformation(Locale.CountryCode, code);
    }

    public static string GetLocalizedText(string key, string defaultText)
        => CoreServices.Get<ILocalizationService>()?.GetText(key, defaultText) ?? defaultText;

    private static string Tidy(string? code, string unknown) => string.IsNullOrEmpty(code) ? unknown : code.ToUpperInvariant();

    private static void UpdateLocalizationInformation(string countryCode, string currencyCode)
    {
        if (countryCode == Locale.CountryCode && currencyCode == Locale.CurrencyCode)
            return;
        s_Locale.Value = new StoreLocale(countryCode, currencyCode, amount => AndroidLocalizationInterop.FormatCurrencyString((double)amount));
        s_LocaleChanged.Handlers?.Invoke(Locale);
    }
}
