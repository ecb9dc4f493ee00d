namespace KorvoStudios.Telemetry;

/// <summary>The one door through which the game reports what is used.</summary>
public static class KorvoTelemetry
{
    public static void LogEvent(string eventName, Dictionary<string, string>? parameters)
    {
    }

    public static TelemetryContext? GetCurrentContext() => null;

    public static void StartContext(TelemetryContext context)
    {
    }

    public static void EndContext()
    {
    }

    public static void StartTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
    }

    public static void EndTimedEvent(string eventName, Dictionary<string, string>? parameters)
    {
    }
}
