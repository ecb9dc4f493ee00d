namespace KorvoStudios.Telemetry.Services.Properties;

/// <summary>What is known about the player's device and settings: texts, and functions that give the text of the moment.</summary>
public sealed class UserProperties
{
    public const string NULL_VALUE = "null";

    private readonly Dictionary<string, Func<string>> m_DynamicProperties = [];
    private readonly Dictionary<string, string> m_StaticProperties = [];

    /// <summary>As they are now. Under one key, a text counts more than a function.</summary>
    public Dictionary<string, string> GetUserProperties()
    {
        var properties = m_DynamicProperties.ToDictionary(entry => entry.Key, entry => entry.Value());
        foreach (var (key, value) in m_StaticProperties)
            properties[key] = value;
        return properties;
    }

    public string? Get(string key) => m_StaticProperties.GetValueOrDefault(key) ?? m_DynamicProperties.GetValueOrDefault(key)?.Invoke();

    public void Set(string key, Func<string>? value)
    {
        if (key.Length > 0)
            m_DynamicProperties[key] = value ?? (() => NULL_VALUE);
    }

    public void Set(string key, string? value)
    {
        if (key.Length > 0)
            m_StaticProperties[key] = value ?? NULL_VALUE;
    }

    public void Remove(string key)
    {
        m_DynamicProperties.Remove(key);
        m_StaticProperties.Remove(key);
    }
}
