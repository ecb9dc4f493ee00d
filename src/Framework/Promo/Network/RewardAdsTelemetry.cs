/*
 * Logs each step of a rewarded advertisement, from caching and the button to closing, and keeps
 * the running totals in the profile. The methods that know the entry point go through LogOffer,
 * which stores the offer so that CloseRewardedAd can describe it again. The totals go through
 * Update, which changes the record, sets the user property and saves.
 */
using static Korvo.Advertisements.Services.AdRewardInfo;

namespace Framework;

/// <summary>What becomes of advertisements that promise a reward: the events, and the counts in the player's profile.</summary>
public static class RewardAdsTelemetry
{
    /// <summary>
    /// Holds only the latest offer: a new button shown or tapped replaces it, and closing does not
    /// clear it.
    /// </summary>
    private static readonly EngineLocal<Offer> s_LastOffer = new(() => new Offer("Unknown", "Unknown", 0));

    public enum eSkipResult { Unknown = 0, Skipped = 1, NotSkipped = 2, NotSkippable = 3 }

    /// <summary>
    /// Here and below the event's name comes from nameof, so renaming a method renames its event.
    /// </summary>
    public static void CacheRewardedAd(string adResult, string adType)
        => KorvoTelemetry.LogEvent(nameof(CacheRewardedAd), new() { ["result"] = adResult, ["type"] = adType });

    public static void ShowRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogOffer(nameof(ShowRewardedAdButton), new(entryPoint, entryPointDetails, currencyValueRewarded));

    public static void TapRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
    {
        // The event goes out even without a profile; only the count below is then left out.
        LogOffer(nameof(TapRewardedAdButton), new(entryPoint, entryPointDetails, currencyValueRewarded));
        Update("AD_REWARDED_TOTAL_TAPS", record => ++record.TotalRewardedAdButtonTaps);
    }

    public static void TapRewardedAdCTA(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogOffer(nameof(TapRewardedAdCTA), new(entryPoint, entryPointDetails, currencyValueRewarded));

    /// <param name="rewardResult">A reward that was not earned means that the player has skipped.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="isSkippable">The player could have.</param>
    public static void CloseRewardedAd(eRewardResult rewardResult, double duration, bool isSkippable)
    {
        // The caller names no entry point, so the latest offer supplies it, or "Unknown" and 0 if
        // there was none.
        var parameters = s_LastOffer.Value.Describe();
        // A failed reward is Skipped whatever isSkippable says. A success is NotSkippable or
        // NotSkipped by that flag, and any other result is NotSkipped. The enum names are sent as
        // text, so renaming them changes the reports.
        parameters["skippable_result"] = (rewardResult switch
        {
            eRewardResult.REWARD_SUCCESS when !isSkippable => eSkipResult.NotSkippable,
            eRewardResult.REWARD_FAILED => eSkipResult.Skipped,
            _ => eSkipResult.NotSkipped,
        }).ToString();
        parameters["total_duration"] = duration.Truncate().ToInvariantText();
        parameters["exit_reason"] = "ReturnGame";
        KorvoTelemetry.LogEvent(nameof(CloseRewardedAd), parameters);
    }

    public static void UpdateTotalRewardedAdsCached() => Update("AD_REWARDED_TOTAL_CACHE", record => ++record.TotalRewardedAdsCached);

    public static void UpdateTotalRewardedAdsViewed() => Update("AD_REWARDED_TOTAL_VIEWS", record => ++record.TotalRewardedAdsViewed);

    public static void UpdateTotalCurrencyFromRewardedAds(int currencyValue)
        => Update("AD_REWARDED_TOTAL_CURRENCY", record => record.TotalCurrencyFromRewardedAds += currencyValue);

    public static void UpdateRewardedAdsEligibility(bool eligible) => Update("AD_REWARDED_ELIGIBLE", record => record.RewardedAdsEligible = eligible);

    private static void LogOffer(string eventName, Offer offer)
    {
        s_LastOffer.Value = offer;
        KorvoTelemetry.LogEvent(eventName, offer.Describe());
    }

    /// <summary>Changes the profile, and reports under that name the value that the change answers with.</summary>
    private static void Update(string property, Func<KorvoNetworkTracking, object> change)
    {
        if (KorvoNetworkService.User is not { } user)
            return;
        // The change must answer with the new value, hence the ++ in front: a count of 4 is stored
        // and reported as 5. It has run by the time the profile is saved below.
        user.SetUserProperty(property, change(user.UserTelemetry).ToInvariantText());
        user.SaveTelemetry();
    }

    private readonly record struct Offer(string EntryPoint, string EntryPointDetails, int CurrencyValue)
    {
        /// <summary>
        /// Builds a new dictionary at each call, so CloseRewardedAd can add entries without
        /// touching the stored offer.
        /// </summary>
        public Dictionary<string, string> Describe() => new()
        {
            ["entry_point"] = EntryPoint,
            ["entry_point_details"] = EntryPointDetails,
            ["currency_given_qty"] = CurrencyValue.ToInvariantText(),
            ["type"] = "ThirdParty",
        };
    }
}
