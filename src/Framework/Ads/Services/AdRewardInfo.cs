/*
 * Holds one reward as plain data: currency and advertisement are fixed at construction, while the
 * amount starts from the constructor, zero by default, and can be changed afterwards.
 */
namespace Korvo.Advertisements.Services;

/// <summary>What a player gets for watching.</summary>
public sealed class AdRewardInfo(string currencyType = "", float amount = AdRewardInfo.DEFAULT_REWARD_VALUE, string advertisementID = "")
{
    public const float DEFAULT_REWARD_VALUE = 0f;

    public enum eRewardResult { NONE = 0, REWARD_SUCCESS = 1, REWARD_FAILED = 2 }

    public string CurrencyType => currencyType;

    public float Amount { get; set; } = amount;

    public string AdvertisementID => advertisementID;
}
