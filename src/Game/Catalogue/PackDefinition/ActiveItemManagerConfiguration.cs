using System.Collections;

namespace KorvoStudios.PackDefinitionModule;

/// <summary>Items that are switched on or off by name.</summary>
public sealed class ActiveItemManagerConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "ActiveItems";

    private List<string> m_ActiveItems = [.. Defaults.ACTIVE];
    private List<string> m_InactiveItems = [.. Defaults.INACTIVE];

    public ActiveItemManagerConfiguration() => UseVersionedResources = true;

    public override string Key => CONFIG_FILENAME;

    public IReadOnlyList<string> ActiveItems => m_ActiveItems;

    public IReadOnlyList<string> InactiveItems => m_InactiveItems;

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        m_ActiveItems = ReadNames(jsonFile, Keys.ACTIVE);
        m_InactiveItems = ReadNames(jsonFile, Keys.INACTIVE);
    }

    private static List<string> ReadNames(JSONFile document, string key)
    {
        var names = new List<string>();
        if (document.GetObjectValue(key, null) is not ArrayList values)
            return names;
        foreach (object? value in values)
        {
            if (value is string name)
                names.Add(name);
            else
                PackDefinitionConfiguration.LogWarning($"'{value}' in '{key}' is no item's name and is left out.");
        }
        return names;
    }

    public static class Keys
    {
        public const string ACTIVE = "ACTIVE";
        public const string INACTIVE = "INACTIVE";
    }

    public static class Defaults
    {
        public static readonly IReadOnlyList<string> ACTIVE = [];
        public static readonly IReadOnlyList<string> INACTIVE = [];
    }
}
