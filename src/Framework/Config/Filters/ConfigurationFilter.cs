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
    private readonly Keys m_FilterKeys = new();

    protected virtual Keys FilterKeys => m_FilterKeys;

    public virtual void Process(FilterableConfiguration configuration, object data)
        => configuration.SetOverrides(GetOverrides(data as ArrayList ?? []));

    /// <summary>Where entries disagree, the later one counts.</summary>
    protected virtual Hashtable GetOverrides(ArrayList entries)
    {
        var overrides = new Hashtable();
        foreach (var entry in entries.OfType<Hashtable>())
        {
            var values = entry.Find<Hashtable>(FilterKeys.OVERRIDES) ?? [];
            DocumentReading.NoteOverrides(values);
            if (!AreRequirementsMet(entry))
                continue;
            foreach (DictionaryEntry value in values)
                if (value.Key is string { Length: > 0 })
                    overrides[value.Key] = value.Value;
        }
        return overrides;
    }

    /// <summary>Says first which conditions it expects: once one has failed, the others need not be read.</summary>
    protected abstract bool AreRequirementsMet(Hashtable entry);

    /// <summary>The names of an entry's members.</summary>
    public record Keys(string OVERRIDES = "Overrides");
}

/// <summary>Each entry has two lists: one member of the first must hold, and all of the second. An empty list asks nothing, but two of them are never met.</summary>
public abstract class AnyAllFilter : ConfigurationFilter
{
    protected override Keys FilterKeys => AnyAllFilterKeys;

    protected abstract AnyAllKeys AnyAllFilterKeys { get; }

    protected abstract bool IsAnyValid(ArrayList members);

    protected abstract bool IsAllValid(ArrayList members);

    protected override bool AreRequirementsMet(Hashtable entry)
    {
        var any = entry.Find<ArrayList>(AnyAllFilterKeys.ANY_KEY) ?? [];
        var all = entry.Find<ArrayList>(AnyAllFilterKeys.ALL_KEY) ?? [];
        return any.Count + all.Count > 0 && (any.Count == 0 || IsAnyValid(any)) && (all.Count == 0 || IsAllValid(all));
    }

    public sealed record AnyAllKeys(string ANY_KEY, string ALL_KEY) : Keys;
}
