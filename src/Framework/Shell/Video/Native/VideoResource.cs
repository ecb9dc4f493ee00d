namespace KorvoStudios.VideoResources;

/// <summary>One video for the <see cref="NativeMoviePlayer"/>: its files, the player's buttons, and what follows it. Its kind says where the files lie.</summary>
public abstract class VideoResource : SettingsAsset
{
    public const string VIEW_COUNT_SUFFIX = "_ViewCount";

    private string m_AudioFileName = "";

    public enum eScaleType { NONE, FIT_BEST, FIT_HEIGHT, FIT_WIDTH, FULLSCREEN }

    /// <param name="ScreenSize">Its width by its height is the shape of screen from which on the entry applies.</param>
    public readonly record struct AspectRatioScaleType(Vector2 ScreenSize, eScaleType ScaleType);

    public virtual AspectRatioScaleType[] AspectRatioScales { get; init; } = [];
    public virtual bool IsUsingAdjustableScaling { get; set; }
    public virtual eScaleType ScaleType { get; set; } = eScaleType.FIT_BEST;

    /// <summary>For the action that <see cref="NativeMoviePlayer.Stop"/> fires.</summary>
    public virtual SceneLoadMode LoadingMode { get; set; } = SceneLoadMode.Additive;

    public virtual bool AreNativeControlsAlwaysVisible { get; set; } = true;
    public virtual bool IsActionButtonAlwaysVisible { get; set; }
    public virtual bool IsSkipButtonAlwaysVisible { get; set; } = true;
    public virtual bool ShowActionButtonAtStart { get; set; }
    public virtual bool ShowNativeControlsAtStart { get; set; } = true;
    public virtual bool ShowSkipButtonAtStart { get; set; } = true;
    public virtual bool UseActionButton { get; set; }
    public virtual bool UseFullScreenTransparentSkipButton { get; set; }
    public virtual bool UseNativeControls { get; set; }
    public virtual bool UseSeparateAudioFile => m_AudioFileName.Length > 0;
    public virtual bool CanSkip => ViewCount >= ViewsBeforeSkipEnabled;
    public virtual bool UseSkipButton { get; set; } = true;
    public virtual float FadeInDuration { get; set; }
    public virtual float FadeOutDuration { get; set; }
    public virtual int ViewsBeforeSkipEnabled { get; set; } = 1;

    /// <summary>The video's, unless one was set. Both are without their endings.</summary>
    public virtual string AudioFileName
    {
        get => GetAudioFileName();
        set => m_AudioFileName = value;
    }

    public virtual string VideoFileName { get; set; } = "Intro";
    public virtual string OnSkipOrCompleteAction { get; set; } = FlowManager.FLOW_ACTION_CLOSE;

    /// <summary>How often it has played to its end, in all runs of the game.</summary>
    public virtual int ViewCount
    {
        get => GetViewCount();
        set => SetViewCount(value);
    }

    public virtual float SkipDelay { get; init; }

    public string ViewCountKey => VideoFileName + VIEW_COUNT_SUFFIX;
    public float Volume { get; set => field = System.Math.Clamp(value, 0f, 1f); } = 1f;
    public bool GLClearOnLoad { get; init; } = true;
    public Color ClearOnLoadColor { get; init; } = Color.White;
    public bool GLClearOnClose { get; init; } = true;
    public Color ClearOnCloseColor { get; init; } = Color.Clear;

    public string GetAudioFileName() => m_AudioFileName.Length > 0 ? m_AudioFileName : VideoFileName;

    public int GetViewCount() => Preferences.GetInt(ViewCountKey);

    public void SetViewCount(int value)
    {
        Preferences.SetInt(ViewCountKey, value);
        Preferences.Save();
    }
}

/// <summary>One on a server. The native player refuses it.</summary>
public abstract class HTTPVideoResource : VideoResource
{
    public string URL => GetURL();

    public abstract string GetURL();
}
