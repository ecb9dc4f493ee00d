/*
 * Turns the start, end or skipping of a film into an event, if the film is one of the two in
 * VideoNames. Each public handler lets Choose pick the event name for the file, and
 * LogTelemetryEvent drops the call when there is none. A skipped film is reported under the same
 * "Completed" event as one watched to its end; only the "result" parameter tells them apart.
 */
namespace KorvoStudios.Videos.Views.Telemetry;

/// <summary>Whether the opening films are watched. Other films report nothing.</summary>
public static class VideoPlayerViewTelemetry
{
    public const string DEBUG_TAG = "Videos";

    public static void OnPlaybackStarted(string fileName)
        => LogTelemetryEvent(Choose(fileName, EventNames.KORVO_STARTED, EventNames.GAME_STARTED), null);

    public static void OnPlaybackCompleted(string fileName)
        => LogTelemetryEvent(Choose(fileName, EventNames.KORVO_COMPLETED, EventNames.GAME_COMPLETED), ResultParameterValues.NOT_SKIPPED);

    public static void OnPlaybackSkipped(string fileName)
        => LogTelemetryEvent(Choose(fileName, EventNames.KORVO_COMPLETED, EventNames.GAME_COMPLETED), ResultParameterValues.SKIPPED);

    private static string? Choose(string fileName, string splash, string intro)
    {
        // The whole name must match, apart from case: "intro" is recognized, "Intro.mp4" is not.
        if (fileName.Equals(VideoNames.KORVO_SPLASH_SCREEN, StringComparison.OrdinalIgnoreCase))
            return splash;
        return fileName.Equals(VideoNames.INTRO, StringComparison.OrdinalIgnoreCase) ? intro : null;
    }

    internal static void LogTelemetryEvent(string? eventName, string? result)
    {
        // A start has no result and is sent without parameters.
        if (eventName != null)
            KorvoTelemetry.LogEvent(eventName, result == null ? null : new() { ["result"] = result });
    }

    public static class EventNames
    {
        public const string KORVO_STARTED = "Intro.Korvo_Started";
        public const string KORVO_COMPLETED = "Intro.Korvo_Completed";
        public const string GAME_STARTED = "Intro.Game_Started";
        public const string GAME_COMPLETED = "Intro.Game_Completed";
    }

    public static class ResultParameterValues
    {
        public const string NOT_SKIPPED = "not skipped";
        public const string SKIPPED = "skipped";
    }

    public static class VideoNames
    {
        public const string KORVO_SPLASH_SCREEN = "KorvoSplashScreen";
        public const string INTRO = "Intro";
    }
}
