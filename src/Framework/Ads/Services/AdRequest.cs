namespace Korvo.Advertisements.Services;

/// <summary>What is asked for.</summary>
public sealed class Advertisement(string location, float reward, string locationPrefix)
{
    public string Location => location;

    public string LocationPrefix => locationPrefix;

    public float RewardValue => reward;

    public bool IgnoreTimersValue { get; set; }
}

public sealed class AdRequest(Advertisement ad, AdRequest.eType type)
{
    public enum eType { NONE = 0, PRELOAD_AD = 1, PRELOAD_REWARD_AD = 2, SHOW_AD = 3, SHOW_REWARD_AD = 4 }

    public Advertisement Ad => ad;

    public eType Type => type;

    /// <summary>The screen on which it was asked for.</summary>
    public string ViewLocation { get; set; } = "";
}

public static class AdRequestQueue
{
    private static readonly EngineLocal<Queue<AdRequest>> s_Requests = new(() => []);

    public static void Add(AdRequest request) => s_Requests.Value.Enqueue(request);

    /// <summary>The oldest one, taken out; none when nobody waits.</summary>
    public static AdRequest? Get() => s_Requests.Value.TryDequeue(out var request) ? request : null;
}
