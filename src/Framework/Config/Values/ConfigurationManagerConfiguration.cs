namespace Framework;

/// <summary>The game's general settings, read by their names.</summary>
public sealed class ConfigurationManagerConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "Configurations";

    // not the base's document: that is compared with the next one, which stands here before the comparison
    private JSONFile? m_Document;

    public override string Key => CONFIG_FILENAME;

    protected override void LoadFromJsonFile(JSONFile jsonFile) => m_Document = jsonFile;

    public T? GetValue<T>(string key, T? defaultValue) => m_Document == null ? defaultValue : m_Document.Values.GetValue(key, defaultValue);

    /// <summary>Replaces the values, if there are any yet.</summary>
    public void FromJsonString(string json) => m_Document?.ParseFromString(json);

    public string? ToJsonString() => m_Document?.ToJson();
}
