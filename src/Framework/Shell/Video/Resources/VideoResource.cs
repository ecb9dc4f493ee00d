using KorvoStudios.Videos.Utilities;

namespace KorvoStudios.Videos.VideoResources;

/// <summary>One video for a <see cref="KorvoVideoPlayer"/>: where it comes from, how it plays, its controls, and when it may be skipped.</summary>
public class VideoResource : SettingsAsset
{
    public const string VIEW_COUNT_KEY_FORMAT = "{0}_ViewCount";

    /// <summary>For tools that edit resources.</summary>
    public int m_ClipInstanceId;

    [ConditionalHideAttribute(nameof(Source), (int)FilmSource.Clip, hideInInspector: true, inverse: false)]
    private FilmClip? m_Clip;

    [Flags]
    public enum eUIControlFlags { None = 0, FullscreenButton = 1, SkipButton = 2, PauseButton = 4, Slider = 8 }

    public VideoAudioTrackData?[] AudioTracks { get; private set; } = [];

    /// <summary>A sound that is played beside the video, where its sound goes to a source.</summary>
    public SoundClip? AudioClip { get; set; }

    public ushort ControlledAudioTrackCount { get; private set; } = 1;
    public FilmAspect AspectRatio { get; set; } = FilmAspect.FitInside;
    public bool GLClearOnLoad { get; init; } = true;
    public Color ClearOnLoadColor { get; init; } = Color.White;
    public bool GLClearOnClose { get; init; } = true;
    public Color ClearOnCloseColor { get; init; } = Color.Clear;
    public bool IsLooping { get; set; }

    /// <summary>Every frame is reported, not only the first.</summary>
    public bool SendFrameReadyEvents { get; init; }

    public bool SkipOnDrop { get; set; }
    public bool WaitForFirstFrame { get; init; } = true;
    public FilmSource Source { get; set; }

    public FilmClip? Clip
    {
        get => GetVideoClip();
        set => SetClip(value);
    }

    public string Url { get; set; } = "";
    public float PlaybackSpeed { get; init; } = 1f;
    public double StartTime { get; init; }
    public FilmClock TimeSource { get; init; }
    public Color BackgroundColor { get; set; } = Color.Clear;
    public bool IsUIVisibleOnPlaybackStart { get; set; }

    // none: the control keeps the look that its scene has given it
    public Sprite? SkipButtonSprite { get; set; }
    public Sprite? SkipButtonSpriteOnPress { get; set; }
    public Sprite? PauseButtonSprite { get; set; }
    public Sprite? PauseButtonSpriteOnPress { get; set; }
    public Sprite? PlayButtonSprite { get; set; }
    public Sprite? PlayButtonSpriteOnPress { get; set; }
    public Sprite? SliderHandleSprite { get; set; }
    public Sprite? SliderBackgroundSprite { get; set; }
    public Sprite? SliderFillSprite { get; set; }

    public eUIControlFlags UIControlsMask { get; set; } = eUIControlFlags.FullscreenButton | eUIControlFlags.SkipButton;
    public float UIControlsHideDelay { get; init; } = 3f;
    public float UIControlsShowDelay { get; init; } = 3f;
    public int ViewsBeforeSkipEnabled { get; set; } = 1;

    /// <summary>The clip's, where there is one: resources of the same clip share their count of viewings.</summary>
    public new string Name
    {
        get => GetName();
        set => SetName(value);
    }

    public string ViewCountKey => string.Format(VIEW_COUNT_KEY_FORMAT, Name);

    /// <summary>How often it has played to its end, in all runs of the game.</summary>
    public int ViewCount
    {
        get => GetViewCount(0);
        set => SetViewCount(value);
    }

    public bool IsSkippable => ViewCount >= ViewsBeforeSkipEnabled;

    public static VideoAudioTrackData[] GetAudioTracksData(FilmClip? clip) =>
    [
        .. (clip?.Tracks ?? []).Select((track, index) => new VideoAudioTrackData
        {
            Name = $"Track {index} ({track.Channels} ch, {track.Frequency} Hz) [{track.Language}]",
            Language = track.Language,
            SampleRate = (uint)track.Frequency,
            ChannelCount = (ushort)track.Channels,
        }),
    ];

    /// <summary>The last track in that language, else <see cref="ErrorCodes.INDEX_NOT_FOUND"/>.</summary>
    public static ushort GetAudioLanguageIndex(FilmClip? clip, string? languageCode)
    {
        for (int i = (clip?.Tracks.Count ?? 0) - 1; i >= 0 && !string.IsNullOrEmpty(languageCode); i--)
        {
            if (languageCode.Equals(clip!.Tracks[i].Language, StringComparison.OrdinalIgnoreCase))
                return (ushort)i;
        }
        return ErrorCodes.INDEX_NOT_FOUND;
    }

    public ushort GetAudioLanguageIndex(string? languageCode) => GetAudioLanguageIndex(m_Clip, languageCode);

    public virtual FilmClip? GetVideoClip() => m_Clip;

    public void SetClip(FilmClip? clip)
    {
        m_Clip = clip;
        UpdateAudioTracksData();
    }

    /// <summary>Volumes that were set for the tracks are lost.</summary>
    public void UpdateAudioTracksData()
    {
        AudioTracks = GetAudioTracksData(m_Clip);
        ControlledAudioTrackCount = (ushort)AudioTracks.Length;
    }

    public string GetName() => m_Clip?.Name ?? base.Name;

    public void SetName(string name)
    {
        base.Name = name;
        m_Clip?.Name = name;
    }

    public int GetViewCount(int defaultValue) => Preferences.GetInt(ViewCountKey, defaultValue);

    public void SetViewCount(int value)
    {
        Preferences.SetInt(ViewCountKey, value);
        Preferences.Save();
    }

    public static class ErrorCodes
    {
        public const ushort INDEX_NOT_FOUND = ushort.MaxValue;
    }
}

public sealed class VideoAudioTrackData
{
    public string Name { get; set; } = "";
    public bool IsEnabled { get; set; } = true;
    public bool IsMuted { get; set; }

    /// <summary>The only one of these that the player looks at.</summary>
    public float Volume { get; set; } = 1f;

    public string Language { get; set; } = "";
    public uint SampleRate { get; set; }
    public ushort ChannelCount { get; set; }

    public override string ToString() => FormattableString.Invariant(
        $"{nameof(VideoAudioTrackData)} (ChannelCount=\"{ChannelCount}\", IsEnabled=\"{IsEnabled}\", IsMuted=\"{IsMuted}\", Language=\"{Language}\", Name=\"{Name}\", SampleRate=\"{SampleRate}\", Volume=\"{Volume}\")");
}
