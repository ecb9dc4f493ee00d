namespace Framework;

/// <summary>The game's general settings, read by their names.</summary>
public sealed class ConfigurationManagerConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "Configurations";

    // The next document comes here before the base has compared it with the last one. In the base's own field, each would pass for new.
    private JSONFile? m_Document;

    public override string Key => CONFIG_FILENAME;

    protected override void LoadFromJsonFile(JSONFile jsonFile) => m_Document = jsonFile;

    /// <summary>The default for a missing value, and for one of another kind. A number is of every kind of number that can hold it.</summary>
    public T? GetValue<T>(string key, T? defaultValue)
    {
        object? value = m_Document?.Values[key];
        if (value is T same)
            return same;
        try
        {
            bool isNumber = value is double && Type.GetTypeCode(typeof(T)) is >= TypeCode.SByte and <= TypeCode.Decimal;
            return m_Document != null && (isNumber || typeof(T).IsEnum) ? m_Document.Values.GetValue(key, defaultValue) : defaultValue;
        }
        catch (OverflowException)
        {
            return defaultValue;
        }
    }

    /// <summary>Replaces the values, unannounced.</summary>
    public void FromJsonString(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return;
        m_Document = new JSONFile { FileKey = Key };
        m_Document.ParseFromString(json);
    }

    public string? ToJsonString() => m_Document?.ToJson();
}
