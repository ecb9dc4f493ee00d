/*
 * Passes the game's movie settings and play calls to a MoviePlayerController and keeps a copy of
 * the settings in one shared State. Getters answer from that copy and do not ask the player. Most
 * setters store the value and send it on at once, the on/off ones through Set; the scale type is
 * only stored, and Play sends it. Settings meant for a video therefore have to be made before Play
 * is called.
 */
using static Framework.NativeMoviePlayerWorker_Android.MoviePlayerVariables;

namespace Framework;

/// <summary>The bridge to the movie plug-in. It remembers every setting that it passes on.</summary>
public static class NativeMoviePlayerWorker_Android
{
    private static readonly EngineLocal<State> s_State = new(() => new());

    public enum MoviePlayerVariables
    {
        /// <summary>
        /// The position in this list is the number that Set sends to the player: SkipEnabled is 0,
        /// ActionEnabled 5, UseSkipButton 13. A name inserted or moved would make the later ones
        /// switch something else.
        /// </summary>
        SkipEnabled, SkipToggleEnabled, SkipVisible, SkipOnException, UseFullscreenTransparentSkipButton,
        ActionEnabled, ActionToggleEnabled, ActionVisible,
        NativeControlsEnabled, NativeControlsToggleEnabled, NativeControlsVisible,
        LoadFromDocuments, UseSeparateAudioFile, UseSkipButton,
    }

    // for the skip button, "always" and "at the start" are sent the other way round than for the two others
    public static bool CanSkip { get => Get(SkipEnabled); set => Set(SkipEnabled, value); }
    public static bool IsSkipButtonAlwaysVisible { get => Get(SkipToggleEnabled); set => Set(SkipToggleEnabled, value); }
    public static bool ShowSkipButtonAtStart { get => Get(SkipVisible); set => Set(SkipVisible, value); }
    public static bool UseFullScreenTransparentSkipButton { get => Get(UseFullscreenTransparentSkipButton); set => Set(UseFullscreenTransparentSkipButton, value); }
    public static bool UseActionButton { get => Get(ActionEnabled); set => Set(ActionEnabled, value); }
    public static bool ShowActionButtonAtStart { get => Get(ActionToggleEnabled); set => Set(ActionToggleEnabled, value); }
    public static bool IsActionButtonAlwaysVisible { get => Get(ActionVisible); set => Set(ActionVisible, value); }
    public static bool UseNativeControls { get => Get(NativeControlsEnabled); set => Set(NativeControlsEnabled, value); }
    public static bool ShowNativeControlsAtStart { get => Get(NativeControlsToggleEnabled); set => Set(NativeControlsToggleEnabled, value); }
    public static bool AreNativeControlsAlwaysVisible { get => Get(NativeControlsVisible); set => Set(NativeControlsVisible, value); }
    public static bool LoadFromDocumentsDirectory { get => Get(LoadFromDocuments); set => Set(LoadFromDocuments, value); }
    /// <summary>
    /// The enum's name is written out because the property of the same name hides the statically
    /// imported member. The same goes for UseSkipButton.
    /// </summary>
    public static bool UseSeparateAudioFile { get => Get(MoviePlayerVariables.UseSeparateAudioFile); set => Set(MoviePlayerVariables.UseSeparateAudioFile, value); }
    public static bool UseSkipButton { get => Get(MoviePlayerVariables.UseSkipButton); set => Set(MoviePlayerVariables.UseSkipButton, value); }

    public static bool ShowWatermark { get => s_State.Value.ShowWatermark; set => SetShowWatermark(value); }

    /// <summary>For the next video.</summary>
    public static NativeMoviePlayer.eScaleType ScaleType { get => s_State.Value.ScaleType; set => SetScaleType(value); }

    /// <summary>
    /// The inner assignment stores the value, and its result is sent on. There is no clamping here,
    /// so the caller keeps the range.
    /// </summary>
    public static float Volume { get => s_State.Value.Volume; set => MoviePlayer.SetVolume(s_State.Value.Volume = value); }

    /// <summary>Seconds.</summary>
    public static float SkipDelay { get => s_State.Value.SkipDelay; set => MoviePlayer.SetDelayValue((int)((s_State.Value.SkipDelay = value) * 1000f)); }

    // the plug-in tells none of these
    public static float Alpha { get => 0f; set { } }
    /// <summary>
    /// Zero means unknown here, not an empty video. PlaybackTime divided by Duration would be 0 by
    /// 0, which is NaN.
    /// </summary>
    public static float Duration => 0f;
    public static float PlaybackTime => 0f;
    public static Vector2 Resolution => Vector2.Zero;

    internal static MoviePlayerController MoviePlayer
    {
        // The first use creates a desktop player if none was assigned. Assigning another one later
        // does not send it the stored switches; it gets only what is set from then on, and what
        // the play methods send.
        get => s_State.Value.MoviePlayer ??= new DesktopMoviePlayer();
        set => s_State.Value.MoviePlayer = value;
    }

    /// <summary>
    /// Receiver, scale and volume go out before PlayFromAsset, so they are in place when playback
    /// begins. They are sent for every video, which also brings a newly assigned player up to date
    /// on these three.
    /// </summary>
    public static void Play(string videoPath, string? audioPath, string receiverName)
    {
        MoviePlayer.SetVantorObjectName(receiverName);
        MoviePlayer.SetScale((int)ScaleType);
        MoviePlayer.SetVolume(Volume);
        MoviePlayer.PlayFromAsset(videoPath, audioPath);
    }

    /// <summary>
    /// Here the volume follows the start of playback, and the stored scale type is not sent.
    /// </summary>
    public static void PlayURL(string address, string receiverName)
    {
        MoviePlayer.SetVantorObjectName(receiverName);
        MoviePlayer.PlayURL(address);
        MoviePlayer.SetVolume(Volume);
    }

    public static bool AssetExists(string path) => MoviePlayer.AssetExists(path);

    /// <summary>
    /// Has no effect on a video that is already playing, since nothing is sent before the next
    /// Play.
    /// </summary>
    public static void SetScaleType(NativeMoviePlayer.eScaleType scaleType) => s_State.Value.ScaleType = scaleType;

    public static void SetShowWatermark(bool isShown)
    {
        s_State.Value.ShowWatermark = isShown;
        Dekorvo.Log("NativeMoviePlayerWorker_Android: SetShowWatermark is not implmented!");
    }

    // the plug-in sees to these by itself
    public static void Close() { }
    public static void Pause() { }
    public static void Resume() { }
    public static void Resize() { }

    /// <summary>
    /// A switch that was neither set nor given a start value reads as false.
    /// </summary>
    private static bool Get(MoviePlayerVariables variable) => s_State.Value.Variables.GetValueOrDefault(variable);

    /// <summary>
    /// The value is stored while the arguments are evaluated, so it is remembered before the player
    /// gets it.
    /// </summary>
    private static void Set(MoviePlayerVariables variable, bool value) => MoviePlayer.SetBooleanVariable((int)variable, s_State.Value.Variables[variable] = value);

    private sealed class State
    {
        /// <summary>
        /// These start values are only what the getters answer before anything is set. They are not
        /// sent to the player by themselves.
        /// </summary>
        public readonly Dictionary<MoviePlayerVariables, bool> Variables = new()
        {
            [SkipEnabled] = true, [MoviePlayerVariables.UseSkipButton] = true, [MoviePlayerVariables.UseSeparateAudioFile] = true,
        };

        public bool ShowWatermark;
        /// <summary>
        /// Kept in seconds but sent as whole milliseconds, with the fraction cut off: 1.5 is sent
        /// as 1500.
        /// </summary>
        public float SkipDelay;
        public float Volume = 1f;
        public NativeMoviePlayer.eScaleType ScaleType;
        public MoviePlayerController? MoviePlayer;
    }
}
