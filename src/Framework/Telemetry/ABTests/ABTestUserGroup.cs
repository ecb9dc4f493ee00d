using System.Collections;

namespace Korvo.ABTest;

/// <summary>A test, the player's variant of it, and the configurations that it changes. The device keeps one group only.</summary>
public sealed class ABTestUserGroup
{
    private const string NAME_SAVE_KEY = "ABTestUserGroupName";
    private const string VARIANT_SAVE_KEY = "ABTestUserGroupVariant";
    private const string CONFIGS_SAVE_KEY = "ABTestUserGroupConfigs";

    private static readonly string[] s_SaveKeys = [NAME_SAVE_KEY, VARIANT_SAVE_KEY, CONFIGS_SAVE_KEY];

    public ABTestUserGroup() => RegisterKeys();

    public static bool HasExistingData => s_SaveKeys.All(SaveManager.Instance.ContainsEncryptedKey);

    public string Name { get; set; } = "";

    public string Variant { get; set; } = "";

    public List<string> ConfigsAffected { get; set; } = [];

    /// <summary>Only such a group counts.</summary>
    internal bool IsComplete => Name.Length > 0 && Variant.Length > 0 && ConfigsAffected.Count > 0;

    internal string ConfigsText => string.Join(',', ConfigsAffected);

    public void Load()
    {
        Name = Saved(NAME_SAVE_KEY);
        Variant = Saved(VARIANT_SAVE_KEY);
        ConfigsAffected = [.. Saved(CONFIGS_SAVE_KEY).Split(',')];
    }

    /// <summary>On the disk at once: after a crash the server would otherwise choose anew.</summary>
    public void Save()
    {
        // every answer names the group again
        if ((Name, Variant, ConfigsText) == (Saved(NAME_SAVE_KEY), Saved(VARIANT_SAVE_KEY), Saved(CONFIGS_SAVE_KEY)))
            return;
        RegisterKeys();
        var store = SaveManager.Instance;
        store.Save(NAME_SAVE_KEY, Name);
        store.Save(VARIANT_SAVE_KEY, Variant);
        store.Save(CONFIGS_SAVE_KEY, ConfigsText);
        store.Save();
    }

    public void ClearSavedData()
    {
        Array.ForEach(s_SaveKeys, SaveManager.Instance.Remove);
        Load();
    }

    internal static ABTestUserGroup FromHashtable(Hashtable table) => new()
    {
        Name = ReadText(table, Keys.NAME),
        Variant = ReadText(table, Keys.VARIANT),
        ConfigsAffected = [.. (table[Keys.CONFIGS] as ArrayList ?? []).OfType<string>()],
    };

    internal Hashtable ToHashtable() => new() { [Keys.NAME] = Name, [Keys.VARIANT] = Variant, [Keys.CONFIGS] = new ArrayList(ConfigsAffected) };

    /// <summary>A number may stand there, but of a list only the name of its class would reach the statistics.</summary>
    private static string ReadText(Hashtable table, string key) => table[key] is ICollection ? "" : table[key].ToInvariantText();

    private static void RegisterKeys() => Array.ForEach(s_SaveKeys, SaveManager.Instance.AddEncryptedKey);

    private static string Saved(string key) => SaveManager.Instance.Load(key, "") ?? "";

    public static class Keys
    {
        public const string NAME = "Name";
        public const string VARIANT = "Variant";
        public const string CONFIGS = "Configs";
    }
}
