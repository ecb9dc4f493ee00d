/*
 * Carries the delegates by which the opener of a video hears from its player, and passes actions
 * to the flow. VideoPlayerView adds the delegates to the player's events of the same names when it
 * is loaded, so they must be set before then.
 */
namespace KorvoStudios.Videos;

/// <summary>What whoever opens the video screen wants to hear of its <see cref="KorvoVideoPlayer"/>.</summary>
public sealed class VideoPlayerCallbacks
{
    /// <summary>
    /// The resource is null when the view got no video; the view then calls this itself, with
    /// UNKNOWN.
    /// </summary>
    public Action<VideoResource?, KorvoVideoPlayer.eErrorType>? ErrorReceived { get; set; }
    public Action<VideoResource?, long>? FrameReady { get; set; }
    public Action<VideoResource?>? FrameDropped { get; set; }
    public Action<VideoResource?>? PlaybackCompleted { get; set; }
    public Action<VideoResource?>? PlaybackLooped { get; set; }
    public Action<VideoResource?>? PlaybackSkipped { get; set; }
    public Action<VideoResource?>? PlaybackStarted { get; set; }
    public Action<VideoResource?>? PrepareCompleted { get; set; }
    public Action<VideoResource?>? SeekCompleted { get; set; }
}

public static class VideoPlayerViewFlow
{
    public const string DEBUG_TAG = "Videos";
    public const string PLAY_VIDEO = "PLAY_VIDEO";

    public static void TriggerAction(string? actionKey, Dictionary<string, object?>? parameters)
    {
        if (string.IsNullOrEmpty(actionKey))
            Dekorvo.LogWarningFormat(DEBUG_TAG, "[{0}] Flow action key is null or empty.", DEBUG_TAG);
        else
            FlowManager.Instance.TriggerAction(actionKey, parameters);
    }
}
