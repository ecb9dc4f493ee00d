namespace Game;

/// <summary>The game's store of values by key. They outlive the program.</summary>
public sealed class SaveManager : SingletonComponent<SaveManager>
{
    /// <summary>A switch is kept as 1 or 0.</summary>
    public bool Load(string key, bool defaultValue) => Load(key, defaultValue ? 1 : 0) > 0;

    public int Load(string key, int defaultValue) => Preferences.GetInt(key, defaultValue);

    public float Load(string key, float defaultValue) => Preferences.GetFloat(key, defaultValue);

    public string Load(string key, string defaultValue) => Preferences.GetText(key, defaultValue);

    public void Save(string key, bool value) => Save(key, value ? 1 : 0);

    public void Save(string key, int value) => Preferences.SetInt(key, value);

    public void Save(string key, float value) => Preferences.SetFloat(key, value);

    public void Save(string key, string value) => Preferences.SetText(key, value);

    public bool ContainsKey(string key) => Preferences.Has(key);

    public void Remove(string key) => Preferences.Delete(key);
}
