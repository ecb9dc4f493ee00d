namespace Korvo.Telemetry.Amplitude;

public static class AmplitudeExtension
{
    private static readonly EngineLocal<Dictionary<string, object?>> s_EventProperties = new(() => []);

    /// <summary>Always the same map, good until the next call: hand it straight to the client.</summary>
    public static Dictionary<string, object?> ToObjValue(this Dictionary<string, string> parameters)
    {
        var converted = s_EventProperties.Value;
        converted.Clear();
        foreach (var (key, value) in parameters)
            converted[key] = value;
        return converted;
    }
}
