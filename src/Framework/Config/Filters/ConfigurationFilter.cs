using System.Collections;

namespace KorvoStudios.Configurations.Filtering;

public interface IFilter
{
    /// <summary>Gives the configuration those values of the data that hold here and now.</summary>
    void Process(FilterableConfiguration configuration, object data);
}

/// <summary>A list of entries, each with conditions and with the values that hold when they are met.</summary>
public abstract class ConfigurationFilter : IFilter
{
    private const string OVERRIDES = "Overrides";

    // a document names its filters; it must never be able to name any other class
    private static readonly Dictionary<string, Func<IFilter>> s_Filters = new()
    {
        [nameof(DateTimeFilter)] = () => new DateTimeFilter(),
        [nameof(InternalDeviceFilter)] = () => new InternalDeviceFilter(),
        [nameof(OSVersionFilter)] = () => new OSVersionFilter(),
        [nameof(PackUnlockedFilter)] = () => new PackUnlockedFilter(),
        [nameof(PaidUserFilter)] = () => new PaidUserFilter(),
        [nameof(ProductPurchasedFilter)] = () => new ProductPurchasedFilter(),
        [nameof(RegionFilter)] = () => new RegionFilter(),
        [nameof(SaveManagerFilter)] = () => new SaveManagerFilter(),
    };

    /// <summary>None for an unknown name.</summary>
    public static IFilter? Create(string name) => s_Filters.GetValueOrDefault(name)?.Invoke();

    public virtual void Process(FilterableConfiguration configuration, object data)
        => configuration.SetOverrides(GetOverrides(data as ArrayList ?? []));

    /// <summary>Where entries disagree, the later one counts.</summary>
    protected virtual Hashtable GetOverrides(ArrayList entries)
    {
        var overrides = new Hashtable();
        foreach (var entry in entries.OfType<Hashtable>())
            if (entry[OVERRIDES] is Hashtable values && AreRequirementsMet(entry))
                foreach (DictionaryEntry value in values)
                    if (value.Key is string { Length: > 0 })
                        overrides[value.Key] = value.Value;
        return overrides;
    }

    protected abstract bool AreRequirementsMet(Hashtable entry);
}

/// <summary>Entries with two lists: of one, any member must hold, of the other all. An empty list asks nothing, two of them are never met.</summary>
public abstract class AnyAllFilter(string anyKey, string allKey) : ConfigurationFilter
{
    protected abstract bool IsAnyValid(ArrayList members);

    protected abstract bool IsAllValid(ArrayList members);

    protected override bool AreRequirementsMet(Hashtable entry)
    {
        var any = entry[anyKey] as ArrayList ?? [];
        var all = entry[allKey] as ArrayList ?? [];
        return any.Count + all.Count > 0 && (any.Count == 0 || IsAnyValid(any)) && (all.Count == 0 || IsAllValid(all));
    }
}
