namespace Framework;

/// <summary>An event that is put together before it is logged.</summary>
public sealed class TelemetryEvent(string eventName, bool isUniqueEvent = false)
{
    public string EventName => eventName;

    /// <summary>Takes the place of all others in a context.</summary>
    public bool IsUniqueEvent => isUniqueEvent;

    public Dictionary<string, string> GetParameters { get; } = [];

    public void AddParameter(string key, string value) => GetParameters[key] = value;

    public void RemoveParameter(string key) => GetParameters.Remove(key);

    public void ClearParameters() => GetParameters.Clear();
}
