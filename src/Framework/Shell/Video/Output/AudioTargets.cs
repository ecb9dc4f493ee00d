/*
 * Tells a video player which sound output to use and lets the chosen target follow playback. The
 * base ignores the playback events, and AudioSourceTarget turns them into calls on a sound source.
 * AudioManagerTarget changes only where that source comes from.
 */
namespace KorvoStudios.Videos.Output.Audio;

/// <summary>Where a video's sound goes.</summary>
public abstract class AudioTarget : Component
{
    [Authored] public float m_Volume = 1f;

    /// <summary>The player is to set itself up anew.</summary>
    public event Action<AudioTarget>? Modified;

    public float Volume => m_Volume;

    public abstract FilmSoundOutput OutputMode { get; }

    /// <summary>
    /// Empty rather than abstract, so that a target such as AudioDeviceTarget needs to give only
    /// its output mode.
    /// </summary>
    public virtual void OnPlaybackEnded() { }

    public virtual void OnPlaybackPaused() { }

    public virtual void OnPlaybackPositionModified(float ratio) { }

    public virtual void OnPlaybackResumed() { }

    public virtual void OnPlaybackStarted() { }

    public virtual void OnPlaybackStopped() { }

    /// <summary>
    /// Writing m_Volume raises nothing by itself; listeners learn of a change only through this
    /// call.
    /// </summary>
    public void NotifyModified() => Modified?.Invoke(this);
}

public sealed class AudioDeviceTarget : AudioTarget
{
    public override FilmSoundOutput OutputMode => FilmSoundOutput.Direct;
}

/// <summary>A source that carries the video's track, and keeps its own clip in step with the video.</summary>
public class AudioSourceTarget : AudioTarget
{
    [Authored] public SoundSource? m_AudioSource;

    public override FilmSoundOutput OutputMode => FilmSoundOutput.SoundSource;

    public SoundSource? AudioSource => GetAudioSource();

    /// <summary>
    /// Looked up anew at each event, so a source that no longer exists becomes null and the
    /// handlers skip it.
    /// </summary>
    public virtual SoundSource? GetAudioSource() => m_AudioSource.Exists() ? m_AudioSource : null;

    public override void OnPlaybackEnded() => AudioSource?.Stop();

    public override void OnPlaybackPaused() => AudioSource?.Pause();

    public override void OnPlaybackPositionModified(float ratio)
    {
        // The ratio is a share of the clip's own length: 0.25 of an 8 second clip is second 2, and
        // 1.5 is clamped to its end. Without a source or clip nothing happens.
        if (AudioSource is { Clip: { } clip } source)
            source.Position = clip.Seconds * System.Math.Clamp(ratio, 0f, 1f);
    }

    public override void OnPlaybackResumed() => AudioSource?.Unpause();

    public override void OnPlaybackStarted()
    {
        // A source that is already playing is left alone.
        if (AudioSource is { IsPlaying: false } source)
            source.Play();
    }

    public override void OnPlaybackStopped() => AudioSource?.Stop();
}

/// <summary>The audio manager's channel for videos.</summary>
public sealed class AudioManagerTarget : AudioSourceTarget
{
    public const string DEBUG_TAG = VideoPlayerViewFlow.DEBUG_TAG;

    /// <summary>
    /// The authored m_AudioSource is not used here. Without an audio manager the result is null and
    /// the events do nothing.
    /// </summary>
    public override SoundSource? GetAudioSource() => AudioManager.Instance?.VideoAudioSource;
}
