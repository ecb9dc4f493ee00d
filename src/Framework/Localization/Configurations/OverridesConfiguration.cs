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

    /// <summary>The texts of a JSON object; other values are left out.</summary>
    internal static Dictionary<string, string> ReadTexts(object? table)
        => (table as Hashtable ?? []).Cast<DictionaryEntry>().Where(entry => entry.Value is string)
            .ToDictionary(entry => (string)entry.Key, entry => (string)entry.Value!);

    protected override void LoadFromJsonFile(JSONFile? json)
    {
        ArgumentNullException.ThrowIfNull(json);
        m_Content = json.Values.Cast<DictionaryEntry>().Where(entry => entry.Value is Hashtable)
            .ToDictionary(entry => (string)entry.Key, entry => ReadTexts(entry.Value));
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
