namespace Korvo.IAP.Localization;

/// <summary>The region of the player's app store. It never changes: another region is another record.</summary>
public sealed class StoreLocale(string countryCode, string currencyCode, StoreLocale.CurrencyStringFormatter? formatter = null)
{
    private readonly CurrencyStringFormatter m_CurrencyStringFormatter = formatter ?? DefaultCurrencyStringFormatter;

    public delegate string CurrencyStringFormatter(decimal amount);

    /// <summary>Two letters; "XX" while unknown.</summary>
    public string CountryCode => countryCode;

    /// <summary>Three letters; "XXX" while unknown.</summary>
    public string CurrencyCode => currencyCode;

    public static string DefaultCurrencyStringFormatter(decimal amount) => $"{amount:C}";

    public string FormatCurrencyString(decimal amount) => m_CurrencyStringFormatter(amount);
}
