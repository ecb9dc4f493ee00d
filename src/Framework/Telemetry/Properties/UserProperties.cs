namespace KorvoStudios.Telemetry.Services.Properties;

/// <summary>What is known about the player's device and settings: texts, and functions that give the text of the moment.</summary>
public sealed class UserProperties
{
    public const string NULL_VALUE = "null";

    private readonly Dictionary<string, Func<string>> m_DynamicProperties = [];
    private readonly Dictionary<string, string> m_StaticProperties = [];

    /// <inheritdoc cref="GetUserProperties"/>
    public Dictionary<string, string> KeyValuePairs => GetUserProperties();

    /// <summary>As they are now. Under one key, a text counts more than a function.</summary>
    public Dictionary<string, string> GetUserProperties()
    {
        // over a copy: a function may wake a module that sets properties of its own
        var properties = m_DynamicProperties.ToArray().ToDictionary(entry => entry.Key, entry => entry.Value());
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

    public void ClearDynamic() => m_DynamicProperties.Clear();

    public void ClearStatic() => m_StaticProperties.Clear();

    public void ClearAll()
    {
        ClearDynamic();
        ClearStatic();
    }

    /// <summary>In the place of all others.</summary>
    public void LoadDefaults()
    {
        ClearAll();
        m_DynamicProperties.AddRange(DefaultDynamicUserProperties.Create(), overwriteExisting: true);
        m_StaticProperties.AddRange(DefaultStaticUserProperties.Create(), overwriteExisting: true);
    }

    public override string ToString()
        => $"{nameof(UserProperties)} {{m_Properties=\"{string.Join(", ", KeyValuePairs.Select(pair => $"{pair.Key}: '{pair.Value}'"))}\"}}";
}
