namespace Framework;

/// <summary>The microphone of a game that is built without one: it never listens, and says so to whoever asks.</summary>
public static class KorvoMicrophone
{
    public static string?[] devices => [null];

    public static SoundClip? Start(string? deviceName, bool loop, int lengthSeconds, int frequency) => Missing<SoundClip?>(null);

    public static void End(string? deviceName) => Missing(0);

    public static bool IsRecording(string? deviceName) => Missing(false);

    public static int GetPosition(string? deviceName) => Missing(-1);

    public static void GetDeviceCaps(string? deviceName, out int minFrequency, out int maxFrequency) => (minFrequency, maxFrequency) = Missing((0, 1));

    private static T Missing<T>(T answer)
    {
        Dekorvo.LogError("Missing REQUIRES_MICROPHONE define for KorvoMicrophone");
        return answer;
    }
}
