namespace Framework;

/// <summary>
/// The profile as it is saved: the members' names are the saved text's. None has a starting value here, since what a saved
/// text leaves out counts as nothing, false or 0.
/// </summary>
public sealed class KorvoNetworkTracking
{
    public string? KorvoID { get; set; }
    public string? ProjectID { get; set; }

    /// <summary>In this run.</summary>
    public bool KorvoIDCreated { get; set; }
    public int TotalNbInstall { get; set; }
    public int TotalNbLaunch { get; set; }
    public bool iCloudEnabled { get; set; }
    public bool ReInstall { get; set; }
    public string? FirstTimeInstallDate { get; set; }

    /// <summary>Of this installation, whatever the name says.</summary>
    public string? InitialInstallDate { get; set; }
    public string? ReInstallDate { get; set; }

    /// <summary>The player came by an advertisement in the store's search.</summary>
    public bool SearchAdDataAvailable { get; set; }

    /// <summary>How often the hub has come unasked.</summary>
    public int TotalAdsSeen { get; set; }

    /// <summary>App codes between commas.</summary>
    public string? ListOfInstalledApps { get; set; }
    public float TotalEntitlementRevenue { get => field.TruncateToTwoDecimals(); set; }
    public float TotalNonSubRevenue { get => field.TruncateToTwoDecimals(); set; }
    public float TotalNonSubPurchaseCount { get => field.TruncateToTwoDecimals(); set; }
    public int EntitlementPurchaseCount { get; set; }
    public float TotalConsumableRevenue { get => field.TruncateToTwoDecimals(); set; }
    public float ConsumablePurchaseCount { get => field.TruncateToTwoDecimals(); set; }
    public float TotalSubRevenue { get => field.TruncateToTwoDecimals(); set; }
    public float TotalRevenue { get; set; }
    public int StoreExposed { get; set; }

    /// <summary>Since <see cref="FirstTimeInstallDate"/>.</summary>
    public int NbDaysSinceInitialInstall { get; set; }
    public int NbDaysSinceReInstall { get; set; }
    public int TotalRewardedAdsCached { get; set; }
    public int TotalRewardedAdsViewed { get; set; }
    public int TotalRewardedAdButtonTaps { get; set; }
    public int TotalCurrencyFromRewardedAds { get; set; }
    public bool RewardedAdsEligible { get; set; }
}
