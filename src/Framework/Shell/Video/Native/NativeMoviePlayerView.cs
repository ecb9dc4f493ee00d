/*
 * Plays one video through the plug-in and leaves the screen when it is over. OnViewLoaded checks
 * the parameters and calls PlayVideoResource, which copies the resource's settings to the worker
 * before it starts playback. An answer from the plug-in does not leave at once: End or
 * OnActionFired stores the outcome in m_IsLeavingSkipped, and OnLateUpdate turns it into the flow
 * action. Meanwhile OnUpdate advances the fade, watches the orientation and replays the video
 * shortly after a pause. Once m_SkippedOrCompleted is set, a due replay and a second ending are
 * ignored.
 */
using KorvoStudios.VideoResources;
using VideoResource = KorvoStudios.VideoResources.VideoResource;
using Worker = Framework.NativeMoviePlayerWorker_Android;

namespace Framework;

/// <summary>The screen of "PLAY_MOVIE": it hands the video to the plug-in, and turns the plug-in's answer into the video's flow action.</summary>
public sealed class NativeMoviePlayerView : View
{
    public const string VIDEO_RESOURCE_PARAMETER_KEY = "VIDEO_RESOURCE";
    public const string CALLBACK_KEY = "OBSERVER_KEY";
    public const string FLOW_SKIPPED_PARAMETER_KEY = "SKIPPED";
    public const string ON_MOVIE_PLAYER_CLOSED = "ON_MOVIE_PLAYER_CLOSED";

    private const float RESTART_SECONDS = 1f;

    private static readonly EngineLocal<Action?> m_OnActionButtonFire = new();

    /// <summary>For a device without the plug-in; switched off when a video comes.</summary>
    [Authored] public Transform? m_EditorControls;

    private VideoResource? m_VideoResource;
    /// <summary>
    /// A screen that starts in landscape differs from this value, so its first OnUpdate calls
    /// Resize.
    /// </summary>
    private ScreenOrientation m_PreviousDeviceOrientation = ScreenOrientation.Portrait;
    private eFadeType m_FadeType;
    private float m_CurrentFadeRatio;
    private float m_FadeDuration;
    private bool m_RestartMovie;
    private float m_RestartTimer;
    private bool m_SkippedOrCompleted;
    /// <summary>
    /// Null while no exit is waiting, false after a full viewing, true after a skip or the action
    /// button.
    /// </summary>
    private bool? m_IsLeavingSkipped;
    private Action<string>? m_MovieActionCallback;

    public enum eFadeType { NONE, IN, OUT }

    /// <summary>Takes the place of what the action button does otherwise, until the screen closes.</summary>
    public static Action? OnActionButtonFire { get => m_OnActionButtonFire.Value; set => m_OnActionButtonFire.Value = value; }

    protected override void OnUpdate()
    {
        if (m_FadeType != eFadeType.NONE)
        {
            // The ratio climbs from 0 to 1 for both directions: with a duration of 2 seconds and a
            // frame of 0.5 it grows by 0.25. A duration of zero jumps to 1 and avoids the
            // division.
            m_CurrentFadeRatio = m_FadeDuration > 0f ? Math.Min(m_CurrentFadeRatio + Time.Delta / m_FadeDuration, 1f) : 1f;
            Worker.Alpha = m_FadeType == eFadeType.IN ? m_CurrentFadeRatio : 1f - m_CurrentFadeRatio;
            if (m_CurrentFadeRatio >= 1f)
                m_FadeType = eFadeType.NONE;
        }

        var orientation = HardwareManager.Instance.IsPortrait ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft;
        if (orientation != m_PreviousDeviceOrientation)
        {
            m_PreviousDeviceOrientation = orientation;
            NativeMoviePlayer.Resize();
        }

        // The timer runs down only while a replay is due, because the first test short-circuits
        // the subtraction.
        if (!m_RestartMovie || (m_RestartTimer -= Time.Delta) > 0f)
            return;
        m_RestartMovie = false;
        if (!m_SkippedOrCompleted && m_VideoResource is not null)
            PlayVideoResource(m_VideoResource, fadeIn: false);
    }

    // a movie that ends under a popup goes when that has closed: before, its action would be the popup's
    protected override void OnLateUpdate()
    {
        if (m_IsLeavingSkipped is not { } isSkipped || m_VideoResource is not { } resource || !IsItsTurn)
            return;
        // Cleared before the action is triggered, so that one ending fires it once even if this
        // view lives on for more frames.
        m_IsLeavingSkipped = null;
        FlowManager.Instance.TriggerAction(resource.OnSkipOrCompleteAction, new() { [FLOW_SKIPPED_PARAMETER_KEY] = isSkipped });
    }

    protected override void OnPause(bool isPaused)
    {
        // Each return from a pause starts the full wait again. OnUpdate does the replay, and drops
        // it if the video has ended by then.
        if (!isPaused)
            (m_RestartMovie, m_RestartTimer) = (true, RESTART_SECONDS);
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (hasFocus)
            NativeMoviePlayer.Resume();
        else
            NativeMoviePlayer.Pause();
    }

    /// <summary>That of the widest entry that is no wider than the screen, else the video's own.</summary>
    public static VideoResource.eScaleType ChooseScaleType(VideoResource resource, float screenRatio)
        => resource.AspectRatioScales.Select(entry => (Ratio: entry.ScreenSize.X / entry.ScreenSize.Y, entry.ScaleType))
            .Where(entry => resource.IsUsingAdjustableScaling && entry.Ratio <= screenRatio)
            .OrderBy(entry => entry.Ratio).Select(entry => entry.ScaleType).LastOrDefault(resource.ScaleType);

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // Taken before the checks, so that OnViewClosed can still tell the caller when a bad
        // parameter closes the screen. A value of another type becomes null and nobody is told.
        m_MovieActionCallback = GetParameter(CALLBACK_KEY) as Action<string>;
        // A null dictionary counts as a missing key, since null is not equal to true. A key that
        // holds null or another type gets the second error.
        if (parameters?.ContainsKey(VIDEO_RESOURCE_PARAMETER_KEY) != true)
            Fail("You must pass a VideoResource using VIDEO_RESOURCE_PARAMETER_KEY!");
        else if (GetParameter(VIDEO_RESOURCE_PARAMETER_KEY) is not VideoResource resource)
            Fail("VideoResource is invalid.");
        else
        {
            m_EditorControls?.Owner.IsActive = false;
            NativeMoviePlayer.Volume = resource.Volume;
            PlayVideoResource(resource, fadeIn: true);
        }
    }

    public void PlayVideoResource(VideoResource resource, bool fadeIn)
    {
        m_VideoResource = resource;
        Worker.AreNativeControlsAlwaysVisible = resource.AreNativeControlsAlwaysVisible;
        Worker.IsActionButtonAlwaysVisible = resource.IsActionButtonAlwaysVisible;
        Worker.IsSkipButtonAlwaysVisible = resource.IsSkipButtonAlwaysVisible;
        Worker.LoadFromDocumentsDirectory = resource is AppDataVideoResource;
        Worker.ShowActionButtonAtStart = resource.ShowActionButtonAtStart;
        Worker.ShowNativeControlsAtStart = resource.ShowNativeControlsAtStart;
        Worker.ShowSkipButtonAtStart = resource.ShowSkipButtonAtStart;
        Worker.UseActionButton = resource.UseActionButton;
        Worker.UseFullScreenTransparentSkipButton = resource.UseFullScreenTransparentSkipButton;
        Worker.UseNativeControls = resource.UseNativeControls;
        Worker.UseSeparateAudioFile = resource.UseSeparateAudioFile;
        Worker.UseSkipButton = resource.UseSkipButton;
        // Unless a resource overrides it, this is true once ViewCount reaches
        // ViewsBeforeSkipEnabled. With that at 1, the video can be skipped only after it has once
        // played to its end.
        Worker.CanSkip = resource.CanSkip;
        Worker.SkipDelay = resource.SkipDelay;
        // With adjustable scaling, entries of 4 by 3 and 16 by 9 and a screen ratio of 1.6, the 4
        // by 3 entry wins; at 1.2 neither fits and the resource's own type is used. The cast goes
        // by number, so the two enums must keep matching values.
        NativeMoviePlayer.SetScaleType((NativeMoviePlayer.eScaleType)ChooseScaleType(resource, HardwareManager.Instance.ScreenRatio));

        if (resource is not LocalVideoResource local)
        {
            Fail("Unsupported VideoResource type.");
            return;
        }
        // Muted music asks for another track. If that path is null or empty, the ordinary audio
        // path is used after all.
        string? muted = AudioManager.Instance is { IsMusicMuted: true } ? local.GetMutedAudioPath() : null;
        Worker.Play(local.VideoFilePath, string.IsNullOrEmpty(muted) ? local.AudioFilePath : muted, Name);
        NativeMoviePlayer.Resize();
        // A replay passes false and so does not fade again, and a fade that is still running is
        // not started over.
        if (fadeIn && resource.FadeInDuration > 0f && m_FadeType == eFadeType.NONE)
            (m_FadeType, m_FadeDuration, m_CurrentFadeRatio) = (eFadeType.IN, resource.FadeInDuration, 0f);
    }

    // the plug-in's three answers
    public void OnMovieCompleted() => End(nameof(OnMovieCompleted), isSkipped: false);

    public void OnMovieSkipped() => End(nameof(OnMovieSkipped), isSkipped: true);

    /// <summary>
    /// A handler replaces the exit, and the screen stays unless the handler closes it. Without one
    /// the view leaves as skipped but does not go through End, so view count, LastMovieSkipped and
    /// telemetry stay as they are.
    /// </summary>
    public void OnActionFired()
    {
        if (OnActionButtonFire is { } fire)
            fire();
        else if (!m_SkippedOrCompleted)
            m_IsLeavingSkipped = true;
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        // Set here too, so that an answer that comes after closing is not counted as an ending.
        m_SkippedOrCompleted = true;
        var callback = m_MovieActionCallback;
        // The field is emptied before the call, so the callback cannot run twice.
        // OnActionButtonFire is static and outlives this view, hence its reset below.
        m_MovieActionCallback = null;
        callback?.Invoke(ON_MOVIE_PLAYER_CLOSED);
        OnActionButtonFire = null;
    }

    /// <summary>
    /// Asks the flow to close but does not throw, so a caller must itself stop working on the
    /// video.
    /// </summary>
    private static void Fail(string error)
    {
        Dekorvo.LogError(error);
        FlowManager.Instance.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);
    }

    /// <summary>
    /// The first ending wins. It only records the outcome, and OnLateUpdate does the leaving.
    /// </summary>
    private void End(string answer, bool isSkipped)
    {
        if (m_VideoResource is not { } resource)
        {
            Dekorvo.LogError($"Reached {answer}() but m_VideoResource is null. This should never happen!");
            return;
        }
        if (m_SkippedOrCompleted)
            return;
        // A skip does not count as a viewing, so it brings the video no nearer to being skippable.
        if (!isSkipped)
            resource.ViewCount++;
        (m_SkippedOrCompleted, NativeMoviePlayer.LastMovieSkipped, m_IsLeavingSkipped) = (true, isSkipped, isSkipped);
        if (isSkipped)
            NativeMoviePlayerTelemetry.OnPlaybackSkipped(resource.VideoFileName);
        else
            NativeMoviePlayerTelemetry.OnPlaybackCompleted(resource.VideoFileName);
    }
}
