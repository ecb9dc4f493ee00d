using System.Collections;

namespace KorvoStudios.SaveManagerModule;

/// <summary>Values that the configuration forces, whatever is stored under their keys.</summary>
public sealed class SaveManagerConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "SaveManager";

    private readonly Dictionary<string, object?> m_SaveManagerOverrides = [];

    public override string Key => CONFIG_FILENAME;

    public Dictionary<string, object?> Overrides => m_SaveManagerOverrides;

    /// <summary>Keys that a later document leaves out stay forced.</summary>
    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        if (jsonFile.Values.Find<Hashtable>(Keys.SAVE_MANAGER_OVERRIDES) is not { } overrides)
            return;
        foreach (DictionaryEntry entry in overrides)
            if (entry.Key is string { Length: > 0 } key)
                m_SaveManagerOverrides[key] = entry.Value;
    }

    /// <summary>The value can't become what the game keeps under that key.</summary>
    public void NameInvalid(string key) => Warn($"Override {key} is invalid!");

    private static class Keys
    {
        public const string SAVE_MANAGER_OVERRIDES = "SaveManagerOverrides";
    }
}
