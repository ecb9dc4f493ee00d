using System.Globalization;

namespace Korvo.IAP.Localization.Interop;

/// <summary>The way to the store's billing service. Until it is initialized it knows nothing.</summary>
public static class AndroidLocalizationInterop
{
    public const string UNKNOWN_CURRENCY_CODE = StoreLocalization.UNKNOWN_CURRENCY_CODE;

    private static readonly EngineLocal<IStoreBilling> s_Device = new(() => new DesktopBilling());
    private static readonly EngineLocal<IStoreBilling?> s_Bound = new();
    private static readonly EngineEvent<Action<string?>> s_CountryCodeChanged = new();
    private static readonly EngineEvent<Action<string?>> s_CurrencyCodeChanged = new();

    /// <summary>A handler is held once.</summary>
    public static event Action<string?> CountryCodeChanged
    {
        add => s_CountryCodeChanged.AddOnce(value);
        remove => s_CountryCodeChanged.Remove(value);
    }

    /// <inheritdoc cref="CountryCodeChanged"/>
    public static event Action<string?> CurrencyCodeChanged
    {
        add => s_CurrencyCodeChanged.AddOnce(value);
        remove => s_CurrencyCodeChanged.Remove(value);
    }

    /// <summary>Who answers for the device. Tests put their own here.</summary>
    public static IStoreBilling Device
    {
        set => s_Device.Value = value;
    }

    public static void Initialize()
    {
        // only the store that is bound now is listened to
        s_Bound.Value?.Ready -= StoreInitialized;
        var billing = s_Bound.Value = s_Device.Value;
        billing.Ready += StoreInitialized;
    }

    public static string? GetCountryCode() => s_Bound.Value?.GetCountryCode();

    /// <summary>That of the first product with a price.</summary>
    public static string GetCurrencyCode()
    {
        try
        {
            return s_Bound.Value?.ProductCurrencyCodes.FirstOrDefault(code => !string.IsNullOrEmpty(code)) ?? UNKNOWN_CURRENCY_CODE;
        }
        catch (Exception e)
        {
            // the store is somebody else's program: whatever it throws, the region is just unknown
            Dekorvo.LogException(nameof(StoreLocalization), e);
            return UNKNOWN_CURRENCY_CODE;
        }
    }

    public static string FormatCurrencyString(double amount) => s_Bound.Value?.FormatCurrencyString(amount) ?? amount.ToString(CultureInfo.CurrentCulture);

    private static void StoreInitialized()
    {
        s_Bound.Value?.Ready -= StoreInitialized;
        s_CountryCodeChanged.Handlers?.Invoke(GetCountryCode());
        s_CurrencyCodeChanged.Handlers?.Invoke(GetCurrencyCode());
    }

    public static class MethodNames
    {
        public const string GET_COUNTRY_CODE = nameof(IStoreBilling.GetCountryCode);
        public const string FORMAT_CURRENCY_STRING = nameof(IStoreBilling.FormatCurrencyString);
    }
}
