using System.Collections;

namespace KorvoStudios.Configurations.Filtering;

// everything in the game belongs to everybody, so these hold for all

/// <summary>For players with certain packs.</summary>
public sealed class PackUnlockedFilter : AnyAllFilter
{
    protected override AnyAllKeys AnyAllFilterKeys { get; } = new("AnyPack", "AllPacks");

    protected override bool IsAnyValid(ArrayList members) => members.Count > 0;

    protected override bool IsAllValid(ArrayList members) => members.Count > 0;
}

/// <summary>For players with certain products.</summary>
public sealed class ProductPurchasedFilter : AnyAllFilter
{
    protected override AnyAllKeys AnyAllFilterKeys { get; } = new("AnyProduct", "AllProducts");

    protected override bool IsAnyValid(ArrayList members) => members.Count > 0;

    protected override bool IsAllValid(ArrayList members) => members.Count > 0;
}

/// <summary>For players who have paid.</summary>
public sealed class PaidUserFilter : ConfigurationFilter
{
    protected override bool AreRequirementsMet(Hashtable entry) => true;
}
