/*
 * Keeps replacement texts in one dictionary per locale, which a load swaps out whole.
 * LocalizationConfiguration starts the load, listens for updates and looks texts up by a locale's
 * ID.
 */
using System.Collections;
using System.Collections.ObjectModel;

namespace Korvo.Localization.Configurations;

/// <summary>Texts that replace those of the string tables, a table a locale.</summary>
public sealed class OverridesConfiguration : FilterableConfiguration
{
    private Dictionary<string, Dictionary<string, string>> m_Content = [];

    public override string Key => "LocalizationOverrides";

    public Dictionary<string, string>? Get(string localeID)
    {
        ArgumentNullException.ThrowIfNull(localeID);
        return m_Content.GetValueOrDefault(localeID);
    }

    protected override void LoadFromJsonFile(JSONFile? json)
    {
        ArgumentNullException.ThrowIfNull(json);
        // A name that isn't among s_CommonMembers counts as a locale identifier, and lookups heed
        // letter case: an entry "pt-br" isn't found for "pt-BR". Where no table is found an empty
        // one is stored, so Get returns null only for a locale that isn't listed.
        m_Content = json.Values.Keys.Cast<string>().Except(s_CommonMembers)
            .ToDictionary(locale => locale, locale => json.Values.Find<Hashtable>(locale)?.TextsByName() ?? []);
    }

    /// <summary>The one entry of a new document.</summary>
    public static class Keys
    {
        public const string DEFAULT_ENTRY = "en";
    }

    public static class Defaults
    {
        public static readonly IReadOnlyDictionary<string, string> DEFAULT_ENTRY = ReadOnlyDictionary<string, string>.Empty;
    }
}
