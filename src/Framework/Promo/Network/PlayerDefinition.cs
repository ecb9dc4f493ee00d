namespace Framework;

/// <summary>The groups of countries by which the maker sorts its campaigns.</summary>
public static class PlayerDefinition
{
    private const string REST_OF_THE_WORLD = "TROW";

    private static readonly (string Countries, string Tier)[] s_Tiers =
        [("US", "T1US"), ("AU,CA,GB", "T1EN"), ("DE,FR,IT", "T1EU"), ("CN,HK,MO,TW", "T1ZH"), ("All", REST_OF_THE_WORLD)];

    /// <summary>By the country of the player's store.</summary>
    public static string CountryTierByLocale() => CountryTier(StoreLocalization.Locale.CountryCode);

    internal static string CountryTier(string countryCode)
        => Array.Find(s_Tiers, tier => tier.Countries.Contains(countryCode, StringComparison.Ordinal)).Tier ?? REST_OF_THE_WORLD;
}

/// <summary>The same by what a player has spent.</summary>
public static class RevenueDefinition
{
    private static readonly (float Minimum, float Maximum, Type Tier)[] s_Categories =
        [(0f, 0f, Type.P00), (0.01f, 9.99f, Type.P01), (10f, 19.99f, Type.P10), (20f, 29.99f, Type.P20), (30f, float.MaxValue, Type.P30)];

    public enum Type { P00 = 0, P01 = 1, P10 = 2, P20 = 3, P30 = 4 }

    /// <summary>"P00" for a sum that lies in no range.</summary>
    public static string GetPlayerSpendingTier(float totalSpent)
        => Array.Find(s_Categories, category => category.Minimum <= totalSpent && totalSpent <= category.Maximum).Tier.ToString();
}
