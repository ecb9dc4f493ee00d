/*
 * Runs the screen on which one video plays. OnViewLoaded takes the callbacks and the resource from
 * the flow's parameters, and Play sets up controls and background before it starts the player. The
 * controls' events act on the player, whose own events for the end, a skip or an error lead to
 * Close. Close marks the view as over and closes it at once if the flow is idle; otherwise
 * OnLateUpdate asks the flow when the view has its turn. Once m_IsOver is set, Skip and Resume do
 * nothing.
 */
using KorvoStudios.Videos.UI;
using KorvoStudios.Videos.Views.Telemetry;
using eUIControlFlags = KorvoStudios.Videos.VideoResources.VideoResource.eUIControlFlags;

namespace KorvoStudios.Videos.Views;

/// <summary>
/// The screen of "PLAY_VIDEO": one video with its controls. It goes when the video has ended, was skipped or has failed, unless the
/// caller's callbacks have led elsewhere by then. The back key always skips.
/// </summary>
public class VideoPlayerView : View
{
    [Authored] public KorvoVideoPlayer? m_Player;
    [Authored] public VideoResource? m_Resource;
    [Authored] public VideoPlayerControls? m_Controls;
    [Authored] public Camera? m_Camera;

    /// <summary>Takes the background colour too, for a camera that clears nothing.</summary>
    [Authored] public SpriteRenderer? m_Ground;
    [Authored] public bool m_PlayOnViewLoaded = true;

    private VideoPlayerCallbacks? m_Callbacks;
    private bool m_IsDraggingSlider;
    /// <summary>
    /// Where the drag will leave the video; it is written to the player only when the drag ends.
    /// </summary>
    private float m_PlaybackRatio;
    private bool m_WasPausedOnDragStart;
    /// <summary>
    /// Set by Play and handled in OnLateUpdate, so that the failure is not reported while the view
    /// is still being loaded.
    /// </summary>
    private bool m_IsResourceMissing;
    private bool m_IsOver;
    private bool m_HasAskedToClose;

    protected override void OnEnable()
    {
        m_Controls?.SkipAction += Skip;
        m_Controls?.PauseAction += Pause;
        m_Controls?.ResumeAction += Resume;
        m_Controls?.VideoSlider?.DragStarted += OnSliderDragStarted;
        m_Controls?.VideoSlider?.ValueUpdated += OnSliderValueUpdated;
        m_Controls?.VideoSlider?.DragEnded += OnSliderDragEnded;
        m_Player?.PlaybackStarted += OnPlaybackStarted;
        m_Player?.PlaybackCompleted += OnPlaybackCompleted;
        m_Player?.PlaybackSkipped += OnPlaybackSkipped;
        m_Player?.ErrorReceived += OnErrorReceived;
        FlowManager.Instance.OnBackButtonPressed += Skip;
        DisableScreenTimeout(true);
    }

    protected override void OnUpdate()
    {
        // During a drag the slider belongs to the finger; writing the player's time would pull the
        // handle back.
        if (m_Player is not null && !m_IsDraggingSlider)
            m_Controls?.SliderRatio = m_Player.NormalizedTime;
    }

    // All callbacks have run by now. The flow has to close the view: one that goes by itself stays on its stack.
    protected override void OnLateUpdate()
    {
        if (!IsItsTurn)
            return;
        if (m_IsResourceMissing)
        {
            // Cleared first, so the error is reported once. The flow is asked to close in a later
            // frame at the earliest, after the callback has had its say.
            m_IsResourceMissing = false;
            Fail("There is no video to play: pass one as RESOURCE.");
            m_Callbacks?.ErrorReceived?.Invoke(null, KorvoVideoPlayer.eErrorType.UNKNOWN);
        }
        else if (m_IsOver && !m_HasAskedToClose)
        {
            // This method runs every frame, and without the flag each one would ask the flow again
            // until the view is gone.
            m_HasAskedToClose = true;
            FlowManager.Instance.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);
        }
    }

    protected override void OnDisable()
    {
        m_Controls?.SkipAction -= Skip;
        m_Controls?.PauseAction -= Pause;
        m_Controls?.ResumeAction -= Resume;
        m_Controls?.VideoSlider?.DragStarted -= OnSliderDragStarted;
        m_Controls?.VideoSlider?.ValueUpdated -= OnSliderValueUpdated;
        m_Controls?.VideoSlider?.DragEnded -= OnSliderDragEnded;
        m_Player?.PlaybackStarted -= OnPlaybackStarted;
        m_Player?.PlaybackCompleted -= OnPlaybackCompleted;
        m_Player?.PlaybackSkipped -= OnPlaybackSkipped;
        m_Player?.ErrorReceived -= OnErrorReceived;
        // Current may be null here, and then there is no handler to take off.
        FlowManager.Current?.OnBackButtonPressed -= Skip;
        DisableScreenTimeout(false);
    }

    // When the view is closed from outside, the video's separate sound would play on. Its source belongs to the audio manager.
    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!m_IsOver)
            m_Player?.Stop();
    }

    public static void ConfigureControls(VideoPlayerControls? controls, VideoResource? resource)
    {
        if (controls is null || resource is null)
            return;
        var mask = resource.UIControlsMask;
        controls.AutoHideDelay = resource.UIControlsHideDelay;
        // Both ways to skip by touch wait for enough viewings: with ViewsBeforeSkipEnabled at 1
        // and a ViewCount of 0 they are off, and after one full viewing they are on.
        controls.IsFullscreenButtonEnabled = resource.IsSkippable && IsFlagSet(mask, eUIControlFlags.FullscreenButton);
        controls.IsPauseButtonEnabled = IsFlagSet(mask, eUIControlFlags.PauseButton);
        controls.IsSkipButtonEnabled = resource.IsSkippable && IsFlagSet(mask, eUIControlFlags.SkipButton);
        controls.IsVideoSliderEnabled = IsFlagSet(mask, eUIControlFlags.Slider);
        (controls.SkipButtonIdleSprite, controls.SkipButtonPressedSprite) = (resource.SkipButtonSprite, resource.SkipButtonSpriteOnPress);
        (controls.PauseButtonIdleSprite, controls.PauseButtonPressedSprite) = (resource.PauseButtonSprite, resource.PauseButtonSpriteOnPress);
        (controls.PlayButtonIdleSprite, controls.PlayButtonPressedSprite) = (resource.PlayButtonSprite, resource.PlayButtonSpriteOnPress);
        (controls.SliderHandledSprite, controls.SliderBackgroundSprite, controls.SliderFillSprite) = (resource.SliderHandleSprite, resource.SliderBackgroundSprite, resource.SliderFillSprite);
        // Has to come last: a delay of 0 shows the controls at once, by the flags and the hide
        // delay set above.
        if (resource.IsUIVisibleOnPlaybackStart)
            controls.Show(resource.UIControlsShowDelay);
    }

    /// <summary>
    /// With a mask of 3 (full-screen and skip), SkipButton gives 3 &amp; 2 = 2 and is set, while
    /// PauseButton gives 3 &amp; 4 = 0 and is not. None counts as set in any mask.
    /// </summary>
    public static bool IsFlagSet(eUIControlFlags mask, eUIControlFlags flag) => (mask & flag) == flag;

    public static Camera? GetCamera(Camera? camera) => camera ?? KUICanvas.GetCamera();

    public static void DisableScreenTimeout(bool isDisabled) => Screen.NeverSleeps = isDisabled;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        m_Callbacks = GetParameter(FlowParameterKeys.CALLBACKS) as VideoPlayerCallbacks;
        // Callbacks that were left null need no check, since adding null to a delegate changes
        // nothing.
        if (m_Callbacks is not null && m_Player is not null)
        {
            m_Player.ErrorReceived += m_Callbacks.ErrorReceived;
            m_Player.FrameReady += m_Callbacks.FrameReady;
            m_Player.FrameDropped += m_Callbacks.FrameDropped;
            m_Player.PlaybackCompleted += m_Callbacks.PlaybackCompleted;
            m_Player.PlaybackLooped += m_Callbacks.PlaybackLooped;
            m_Player.PlaybackSkipped += m_Callbacks.PlaybackSkipped;
            m_Player.PlaybackStarted += m_Callbacks.PlaybackStarted;
            m_Player.PrepareCompleted += m_Callbacks.PrepareCompleted;
            m_Player.SeekCompleted += m_Callbacks.SeekCompleted;
        }
        // A RESOURCE that is passed replaces the authored one even when it is null or of another
        // type, which then counts as a missing video. Only without the key does the authored one
        // play.
        if (parameters is not null && parameters.TryGetValue(FlowParameterKeys.RESOURCE, out var resource))
            m_Resource = resource as VideoResource;
        if (m_PlayOnViewLoaded)
            Play(m_Resource);
    }

    public void Play(VideoResource? resource)
    {
        m_IsResourceMissing = resource is null;
        if (resource is not null)
        {
            ConfigureControls(m_Controls, resource);
            SetBackgroundColor(resource.BackgroundColor);
        }
        m_Player?.Play(resource);
    }

    /// <summary>
    /// Doesn't close the view itself; that follows from the player's PlaybackSkipped.
    /// </summary>
    public void Skip()
    {
        if (!m_IsOver)
            m_Player?.Skip();
    }

    public void Pause() => m_Player?.Pause();

    public void Resume()
    {
        if (!m_IsOver)
            m_Player?.Resume();
    }

    /// <summary>
    /// Can be reached more than once, for instance from an event raised by Stop. The flag is
    /// therefore set before the player is touched, and later calls return at once. It also drops a
    /// missing-video report that is still waiting.
    /// </summary>
    public virtual void Close()
    {
        if (m_IsOver)
            return;
        (m_IsOver, m_IsResourceMissing) = (true, false);
        // A paused video has to be stopped too; one that has run to its end is left alone.
        if (m_Player is { VideoPlaying: true } or { IsPaused: true })
            m_Player.Stop();

        // a flow that is busy may be counting the views that close
        if (FlowManager.Current is { CurrentView: not null, IsBusy: false })
            CloseView(null);
    }

    public void SetBackgroundColor(Color color)
    {
        // The authored camera is preferred, and the canvas's camera stands in for it.
        GetCamera(m_Camera)?.ClearColor = color;
        m_Ground?.Color = color;
    }

    private void OnPlaybackStarted(VideoResource? resource)
    {
        if (resource is not null)
            VideoPlayerViewTelemetry.OnPlaybackStarted(resource.Name);
    }

    private void OnPlaybackCompleted(VideoResource? resource)
    {
        if (resource is not null)
            VideoPlayerViewTelemetry.OnPlaybackCompleted(resource.Name);
        Close();
    }

    private void OnPlaybackSkipped(VideoResource? resource)
    {
        if (resource is not null)
            VideoPlayerViewTelemetry.OnPlaybackSkipped(resource.Name);
        Close();
    }

    private void OnErrorReceived(VideoResource? resource, KorvoVideoPlayer.eErrorType error) => Fail(m_Player!.LastError);

    private void Fail(string reason)
    {
        Dekorvo.LogError(VideoPlayerViewFlow.DEBUG_TAG, reason);
        // Stopped without asking for its state, because a player that failed may be neither
        // playing nor paused, and Close would pass it over.
        m_Player?.Stop();
        Close();
    }

    private void OnSliderDragStarted()
    {
        m_IsDraggingSlider = true;
        m_Controls?.PauseHideDelayTimer();
        if (m_Player is null)
            return;
        (m_PlaybackRatio, m_WasPausedOnDragStart) = (m_Player.NormalizedTime, m_Player.IsPaused);
        // A video that the user had already paused is left so, and OnSliderDragEnded then doesn't
        // resume it.
        if (!m_WasPausedOnDragStart)
            Pause();
    }

    private void OnSliderValueUpdated(float value)
    {
        // Changes outside a drag are ignored, so the slider following the video is not taken for a
        // wish to seek.
        if (m_IsDraggingSlider)
            m_PlaybackRatio = value;
    }

    private void OnSliderDragEnded()
    {
        m_IsDraggingSlider = false;
        m_Controls?.ResumeHideDelayTimer();
        // Dragging from 0.2 to 0.7 seeks once, to 0.7, on release. If the handle was never moved,
        // the ratio stored at the start puts the video back where it was.
        m_Player?.NormalizedTime = m_PlaybackRatio;
        if (!m_WasPausedOnDragStart)
            Resume();
    }

    public static class FlowParameterKeys
    {
        public const string CALLBACKS = "CALLBACKS";
        public const string RESOURCE = "RESOURCE";
    }
}
