namespace Korvo.IAP.Localization.Interop;

/// <summary>A Canadian store that is ready at once, for developers who want to see a region.</summary>
public static class EditorLocalizationInterop
{
    public const string COUNTRY_CODE = "CA";
    public const string CURRENCY_CODE = "CAD";

    private static readonly EngineEvent<Action<string?>> s_CountryCodeChanged = new();
    private static readonly EngineEvent<Action<string?>> s_CurrencyCodeChanged = new();

    public static event Action<string?> CountryCodeChanged
    {
        add => s_CountryCodeChanged.AddOnce(value);
        remove => s_CountryCodeChanged.Remove(value);
    }

    public static event Action<string?> CurrencyCodeChanged
    {
        add => s_CurrencyCodeChanged.AddOnce(value);
        remove => s_CurrencyCodeChanged.Remove(value);
    }

    public static void Initialize()
    {
        s_CountryCodeChanged.Handlers?.Invoke(COUNTRY_CODE);
        s_CurrencyCodeChanged.Handlers?.Invoke(CURRENCY_CODE);
    }

    public static string GetCountryCode() => COUNTRY_CODE;

    public static string GetCurrencyCode() => CURRENCY_CODE;

    public static string FormatCurrencyString(double amount) => $"{amount:C}";
}
