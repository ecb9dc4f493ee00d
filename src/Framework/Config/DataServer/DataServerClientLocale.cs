namespace Framework;

/// <summary>Where the player is, as the data server last saw it. It is remembered from run to run.</summary>
public sealed class DataServerClientLocale
{
    private string m_CountryCode = "";
    private string m_RegionCode = "";

    /// <summary>"XX" while unknown.</summary>
    public string CountryCode
    {
        get => m_CountryCode = Recall(m_CountryCode, SaveManagerKeys.LAST_KNOWN_COUNTRY_CODE);
        set => m_CountryCode = Remember(m_CountryCode, value, SaveManagerKeys.LAST_KNOWN_COUNTRY_CODE);
    }

    /// <inheritdoc cref="CountryCode"/>
    public string RegionCode
    {
        get => m_RegionCode = Recall(m_RegionCode, SaveManagerKeys.LAST_KNOWN_REGION_CODE);
        set => m_RegionCode = Remember(m_RegionCode, value, SaveManagerKeys.LAST_KNOWN_REGION_CODE);
    }

    public bool IsGdprComplianceRequired(IEnumerable<string>? codes) => codes?.Any(IsGdprComplianceRequired) == true;

    public bool IsGdprComplianceRequired(string? code) => code != null && CountryCodes.GDPR.Contains(code);

    public static bool IsUnknownCountryCode(string? code) => code == CountryCodes.UNKNOWN;

    private static string Recall(string code, string key)
    {
        if (code.Length > 0 && code != CountryCodes.UNKNOWN)
            return code;

        // The store asks for its own document while it comes up, and with that for the country. It must not be made here.
        string? saved = SaveManager.Current?.Load(key, "");
        return string.IsNullOrEmpty(saved) ? CountryCodes.UNKNOWN : saved;
    }

    private static string Remember(string before, string? code, string key)
    {
        if (string.IsNullOrEmpty(code))
            code = CountryCodes.UNKNOWN;
        if (code != before)
            SaveManager.Current?.Save(key, code);
        return code;
    }

    public static class SaveManagerKeys
    {
        public const string LAST_KNOWN_COUNTRY_CODE = "LastKnownCountryCode";
        public const string LAST_KNOWN_REGION_CODE = "LastKnownRegionCode";
    }
}

public static class CountryCodes
{
    public const string UNKNOWN = "XX";
    public const string WILDCARD = "*";

    /// <summary>Where the European Union's law on personal data holds, or one like it.</summary>
    public static readonly IReadOnlyList<string> GDPR =
    [
        "AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV", "MT", "NL",
        "PL", "PT", "RO", "SE", "SI", "SK", "GF", "GP", "ME", "MF", "MQ", "RE", "YT", "AX", "GI", "AI", "AW", "BL", "BM", "CW", "FK", "GL",
        "GS", "IO", "KY", "MS", "NC", "PF", "PM", "PN", "SH", "SX", "TC", "TF", "VG", "WF", "AD", "LI", "MC", "SM", "VA", "GG", "JE",
    ];
}
