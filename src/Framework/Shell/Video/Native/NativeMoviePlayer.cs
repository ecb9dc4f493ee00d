using KorvoStudios.Videos.Views.Telemetry;
using VideoResource = KorvoStudios.VideoResources.VideoResource;

namespace Framework;

/// <summary>Has a video played by the device's own player, on a screen of the flow.</summary>
public sealed class NativeMoviePlayer : SubjectObserver
{
    public const string MODULE_KEY = nameof(NativeMoviePlayer);
    public const string STREAMING_ASSETS_PATH = "Assets/StreamingAssets/" + MODULE_KEY;
    public const string FLOW_ACTION_PLAY_MOVIE_ACTION_KEY = "PLAY_MOVIE";

    private static readonly EngineInstance<NativeMoviePlayer> m_Instance = new();
    private static readonly EngineLocal<VideoResource?> m_Resource = new();
    private static readonly EngineLocal<string> m_DevKey = new(() => "");
    private static readonly EngineLocal<bool> s_LastMovieSkipped = new();

    public enum eScaleType { NONE, FIT_BEST, FIT_HEIGHT, FIT_WIDTH, FULLSCREEN }

    public static bool IsInstanceNull => m_Instance.Current is null;

    public static NativeMoviePlayer Instance => m_Instance.Current ??= new SceneObject(MODULE_KEY).Add<NativeMoviePlayer>();

    public static string DevKey { get => m_DevKey.Value; set => m_DevKey.Value = value; }

    public static bool LastMovieSkipped { get => s_LastMovieSkipped.Value; set => s_LastMovieSkipped.Value = value; }

    public static bool IsPlaying => FlowManager.Current?.CurrentView is NativeMoviePlayerView;

    public static float Volume { set => NativeMoviePlayerWorker_Android.Volume = value; }

    /// <param name="observer">Hears <see cref="NativeMoviePlayerView.ON_MOVIE_PLAYER_CLOSED"/>.</param>
    public static void Play(VideoResource resource, Action<string>? observer)
    {
        m_Resource.Value = resource;
        FlowManager.Instance.TriggerAction(FLOW_ACTION_PLAY_MOVIE_ACTION_KEY, new()
        {
            [NativeMoviePlayerView.VIDEO_RESOURCE_PARAMETER_KEY] = resource,
            [NativeMoviePlayerView.CALLBACK_KEY] = observer,
        });
        NativeMoviePlayerTelemetry.OnPlaybackStarted(resource.VideoFileName);
    }

    /// <summary>Fires the video's action; the plug-in stops when its screen is gone.</summary>
    public static void Stop(bool triggerFlow)
    {
        if (triggerFlow && m_Resource.Value is { OnSkipOrCompleteAction.Length: > 0 } resource)
            FlowManager.Instance.TriggerAction(resource.OnSkipOrCompleteAction, loadingMode: resource.LoadingMode);
    }

    public static void SetScaleType(eScaleType scaleType) => NativeMoviePlayerWorker_Android.SetScaleType(scaleType);

    public static void Pause() => NativeMoviePlayerWorker_Android.Pause();

    public static void Resume() => NativeMoviePlayerWorker_Android.Resume();

    public static void Resize() => NativeMoviePlayerWorker_Android.Resize();
}

/// <summary>The same events as for the engine's player, but only for names that are spelled exactly so.</summary>
public static class NativeMoviePlayerTelemetry
{
    public static void OnPlaybackStarted(string fileName) => Report(fileName, VideoPlayerViewTelemetry.OnPlaybackStarted);

    public static void OnPlaybackCompleted(string fileName) => Report(fileName, VideoPlayerViewTelemetry.OnPlaybackCompleted);

    public static void OnPlaybackSkipped(string fileName) => Report(fileName, VideoPlayerViewTelemetry.OnPlaybackSkipped);

    public static void LogTelemetryEvent(string eventName, string? result) => VideoPlayerViewTelemetry.LogTelemetryEvent(eventName, result);

    private static void Report(string fileName, Action<string> report)
    {
        if (fileName is VideoPlayerViewTelemetry.VideoNames.KORVO_SPLASH_SCREEN or VideoPlayerViewTelemetry.VideoNames.INTRO)
            report(fileName);
    }
}
