/*
 * Holds two lists of item names, active and inactive, which start as copies of the defaults and
 * are both replaced whenever LoadFromJsonFile runs.
 */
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
        // A list that the file doesn't have becomes empty: neither the defaults nor the names of
        // an earlier load stay. So a file with INACTIVE alone clears the active names.
        m_ActiveItems = jsonFile.Values.FindList<string>(Keys.ACTIVE) ?? [];
        m_InactiveItems = jsonFile.Values.FindList<string>(Keys.INACTIVE) ?? [];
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
