using KorvoStudios.Videos.Output.Audio;
using KorvoStudios.Videos.Output.Video;
using KorvoStudios.Videos.Utilities;
using KorvoStudios.Videos.Views;

namespace KorvoStudios.Videos;

/// <summary>
/// Plays a resource through the engine's film player into its two targets, in the player's language, and counts each viewing to the end.
/// It logs nothing: errors are its listeners' matter.
/// </summary>
public sealed class KorvoVideoPlayer : Component
{
    [Authored] public AudioTarget? m_AudioTarget;
    [Authored] public VideoTarget? m_VideoTarget;
    [Authored] public FilmPlayer? m_Player;
    [Authored] public bool m_ReleaseVideoTextureOnDestroy;

    private VideoResource? m_Resource;

    public enum eErrorType { NONE, UNKNOWN }

    public event Action<VideoResource?, eErrorType>? ErrorReceived;
    public event Action<VideoResource?, long>? FrameReady;
    public event Action<VideoResource?>? FrameDropped;
    public event Action<VideoResource?>? PlaybackCompleted;
    public event Action<VideoResource?>? PlaybackLooped;
    public event Action<VideoResource?>? PlaybackSkipped;
    public event Action<VideoResource?>? PlaybackStarted;
    public event Action<VideoResource?>? PrepareCompleted;
    public event Action<VideoResource?>? SeekCompleted;

    public bool VideoPlaying => m_Player is { IsPlaying: true };
    public bool IsPrepared => m_Player is { IsPrepared: true };
    public bool IsPaused => m_Player is { IsPaused: true };
    public long Frame => m_Player?.Frame ?? -1;

    /// <summary>What the last <see cref="ErrorReceived"/> was about, for the log.</summary>
    public string LastError { get; private set; } = "";

    /// <summary>0 to 1. It goes by the clip's length, so a video from an address is always at 0.</summary>
    public float NormalizedTime
    {
        get => GetNormalizedTime();
        set => SetNormalizedTime(value);
    }

    // not every clip knows its length before the player has opened it
    private double Duration => m_Player is { Source: FilmSource.Clip } ? m_Player.Seconds : 0;

    protected override void OnEnable()
    {
        m_AudioTarget?.Modified += OnAudioTargetModified;
        m_VideoTarget?.Modified += OnVideoTargetModified;
        if (m_Player is null)
            return;
        m_Player.Prepared += OnPrepared;
        m_Player.Started += OnStarted;
        m_Player.FrameReady += OnFrameReady;
        m_Player.FrameDropped += OnFrameDropped;
        m_Player.LoopPointReached += OnLoopPointReached;
        m_Player.SeekCompleted += OnSeekCompleted;
        m_Player.ClockResynced += OnClockResynced;
        m_Player.ErrorReceived += OnErrorReceived;
    }

    protected override void OnDisable()
    {
        m_AudioTarget?.Modified -= OnAudioTargetModified;
        m_VideoTarget?.Modified -= OnVideoTargetModified;
        if (m_Player is null)
            return;
        m_Player.Prepared -= OnPrepared;
        m_Player.Started -= OnStarted;
        m_Player.FrameReady -= OnFrameReady;
        m_Player.FrameDropped -= OnFrameDropped;
        m_Player.LoopPointReached -= OnLoopPointReached;
        m_Player.SeekCompleted -= OnSeekCompleted;
        m_Player.ClockResynced -= OnClockResynced;
        m_Player.ErrorReceived -= OnErrorReceived;
    }

    protected override void OnDestroy()
    {
        if (m_ReleaseVideoTextureOnDestroy && m_Player?.TargetTexture is { } texture && texture.Exists())
            texture.Release();
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (!hasFocus && VideoPlaying)
            Pause();
        else if (hasFocus && IsPaused)
            Resume();
    }

    /// <summary>Opens the screen that plays one video over everything else.</summary>
    public static void TriggerVideoView(VideoResource? resource, VideoPlayerCallbacks? callbacks)
        => VideoPlayerViewFlow.TriggerAction(VideoPlayerViewFlow.PLAY_VIDEO, new()
        {
            [VideoPlayerView.FlowParameterKeys.CALLBACKS] = callbacks,
            [VideoPlayerView.FlowParameterKeys.RESOURCE] = resource,
        });

    public static ushort GetLocalizedAudioTrackIndex(VideoResource? resource, ushort defaultIndex)
        => resource is null ? defaultIndex
            : LocalizationUtility.GetFallbackLanguageIdentifiers().Select(resource.GetAudioLanguageIndex)
                .FirstOrDefault(index => index != VideoResource.ErrorCodes.INDEX_NOT_FOUND, defaultIndex);

    public static eErrorType ErrorMessageToType(string? message) => string.IsNullOrEmpty(message) ? eErrorType.NONE : eErrorType.UNKNOWN;

    public static double GetDuration(FilmClip? clip) => clip?.Seconds ?? 0;

    public static void SafeInvoke<T>(Action<T>? callback, T argument) => callback?.Invoke(argument);

    public static void ConfigurePlayer(FilmPlayer? player, VideoResource? resource)
    {
        if (player is null || resource is null)
            return;
        player.Source = resource.Source;
        if (resource.Source == FilmSource.Clip)
            player.Clip = resource.Clip;
        else
            player.Url = resource.Url;
        player.Aspect = resource.AspectRatio;
        player.ControlledTrackCount = resource.ControlledAudioTrackCount;
        player.IsLooping = resource.IsLooping;
        if (player.CanSetSpeed)
            player.Speed = resource.PlaybackSpeed;

        // the first frame gives the target its size
        player.SendsFrameEvents = true;
        if (player.CanSetSkipsOnDrop)
            player.SkipsOnDrop = resource.SkipOnDrop;
        if (player.CanSetPosition)
            player.Position = resource.StartTime;
        if (player.CanSetClock)
            player.Clock = resource.TimeSource;
        player.WaitsForFirstFrame = resource.WaitForFirstFrame;
    }

    public static void ConfigureAudioOutput(FilmPlayer? player, AudioTarget? target, VideoResource? resource)
    {
        if (player is null || target is null)
            return;
        player.SoundOutput = target.OutputMode;
        ushort track = GetLocalizedAudioTrackIndex(resource, 0);
        float volume = (resource?.AudioTracks.ElementAtOrDefault(track)?.Volume ?? 1f) * target.Volume;
        if (target is AudioSourceTarget sourceTarget)
        {
            var source = sourceTarget.GetAudioSource();
            if (source is not null)
                (source.Clip, source.Loop, source.Volume, source.Mute) = (resource?.AudioClip, player.IsLooping, volume, AudioManager.Instance is { IsMusicMuted: true });
            player.SetTrackSource(track, source);
        }
        else if (target is AudioDeviceTarget)
            player.SetDirectVolume(track, volume);
    }

    public static void ConfigureVideoOutput(FilmPlayer? player, VideoTarget? target)
    {
        if (player is null || target is null)
            return;
        player.RenderMode = target.RenderMode;
        if (target is CameraVideoTarget camera)
            (player.TargetCamera, player.TargetCameraAlpha) = (camera.TargetCamera, camera.TargetCameraAlpha);
        else if (target is RenderTextureVideoTarget texture)
            player.TargetTexture = texture.TargetTexture;
        else if (target is RendererVideoTarget renderer)
            (player.TargetRenderer, player.TargetProperty) = (renderer.TargetMaterialRenderer, renderer.TargetMaterialProperty);
    }

    public void Prepare(VideoResource? resource)
    {
        // a film that is still open would not say again that it is ready
        if (resource is not null && IsPrepared)
            Stop();
        Configure(resource)?.Prepare();
    }

    public void Play(VideoResource? resource) => Configure(resource)?.Play();

    public void Pause()
    {
        m_Player?.Pause();
        m_AudioTarget?.OnPlaybackPaused();
    }

    public void Resume()
    {
        m_Player?.Play();
        m_AudioTarget?.OnPlaybackResumed();
    }

    public void Stop()
    {
        m_Player?.Stop();
        m_AudioTarget?.OnPlaybackStopped();
    }

    public void Skip()
    {
        Stop();
        SafeInvoke(PlaybackSkipped, m_Resource);
    }

    public float GetNormalizedTime() => Duration > 0 ? (float)System.Math.Clamp(m_Player!.Position / Duration, 0, 1) : 0f;

    public void SetNormalizedTime(float ratio)
    {
        if (m_Player is { CanSetPosition: true })
            m_Player.Position = Duration * System.Math.Clamp(ratio, 0f, 1f);
    }

    public void ResizeVideoTarget(FilmPlayer? player, VideoTarget? target)
    {
        if (m_Resource is not null && player?.Texture is { } texture)
            target?.Resize(texture.Size, m_Resource.AspectRatio);
    }

    /// <summary>Answers the player when there is something for it to do.</summary>
    private FilmPlayer? Configure(VideoResource? resource)
    {
        m_Resource = resource;
        if (m_Player is null || resource is null)
            return null;

        // the same video once more is a new viewing, with a start of its own
        if (VideoPlaying || IsPaused)
            Stop();
        ConfigurePlayer(m_Player, resource);
        ConfigureAudioOutput(m_Player, m_AudioTarget, resource);
        ConfigureVideoOutput(m_Player, m_VideoTarget);
        return m_Player;
    }

    private void OnPrepared() => SafeInvoke(PrepareCompleted, m_Resource);

    private void OnStarted()
    {
        m_AudioTarget?.OnPlaybackStarted();
        SafeInvoke(PlaybackStarted, m_Resource);
    }

    private void OnFrameReady(long frame)
    {
        if (m_Player?.Texture is not null)
        {
            m_Player.SendsFrameEvents = m_Resource is { SendFrameReadyEvents: true };
            ResizeVideoTarget(m_Player, m_VideoTarget);
        }
        FrameReady?.Invoke(m_Resource, frame);
    }

    private void OnFrameDropped() => SafeInvoke(FrameDropped, m_Resource);

    private void OnLoopPointReached()
    {
        m_Resource?.ViewCount += 1;
        if (m_Player is { IsLooping: true })
        {
            SafeInvoke(PlaybackLooped, m_Resource);
            return;
        }
        m_AudioTarget?.OnPlaybackEnded();
        SafeInvoke(PlaybackCompleted, m_Resource);
    }

    private void OnSeekCompleted()
    {
        m_AudioTarget?.OnPlaybackPositionModified(NormalizedTime);
        SafeInvoke(SeekCompleted, m_Resource);
    }

    private void OnClockResynced(double seconds) => OnSeekCompleted();

    private void OnErrorReceived(string message)
    {
        LastError = message;
        ErrorReceived?.Invoke(m_Resource, ErrorMessageToType(message));
    }

    private void OnAudioTargetModified(AudioTarget target) => ConfigureAudioOutput(m_Player, target, m_Resource);

    private void OnVideoTargetModified(VideoTarget target) => ConfigureVideoOutput(m_Player, target);
}
