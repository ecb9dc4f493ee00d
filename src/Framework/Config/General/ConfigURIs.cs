using System.Collections;

namespace Framework;

/// <summary>Addresses of which one is picked by chance, each as often as its weight says.</summary>
public sealed class ConfigURIs
{
    public const string URI_KEY = "URI";
    public const string WEIGHT_KEY = "Weight";

    private const int DEFAULT_WEIGHT = 100;

    public CreativeInfo[] Creatives { get; set; } = [];

    /// <summary>The one that was picked last.</summary>
    public string? WeightSelectedURI { get; set; }

    public static ConfigURIs FromArrayList(ArrayList? list)
        => new() { Creatives = [.. (list ?? []).Cast<object?>().Select(entry => FromHashtable(entry as Hashtable))] };

    public static CreativeInfo FromHashtable(Hashtable? table)
        => new() { URI = table?.Find<string>(URI_KEY), Weight = table?.GetValue(WEIGHT_KEY, DEFAULT_WEIGHT) ?? DEFAULT_WEIGHT };

    /// <summary>None when nothing has any weight.</summary>
    public CreativeInfo? GetRandomWeightedIndex() => Pick(Dice.Value);

    public void CalculateWeightedCreative()
    {
        if (GetRandomWeightedIndex() is { } creative)
            WeightSelectedURI = creative.URI;
    }

    /// <param name="chance">0 to 1.</param>
    internal CreativeInfo? Pick(float chance)
    {
        // weights are added up, not their shares: those may fall short of 1
        double mark = chance * Creatives.Sum(creative => (double)creative.Weight);
        double total = 0;
        foreach (var creative in Creatives)
        {
            total += creative.Weight;
            if (creative.Weight > 0f && mark <= total)
                return creative;
        }
        return null;
    }

    public sealed class CreativeInfo
    {
        public string? URI { get; set; }
        public float Weight { get; set; }
    }
}
