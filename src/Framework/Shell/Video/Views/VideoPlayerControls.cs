/*
 * Decides which controls over a video are seen, and turns their buttons into skip, pause and
 * resume events. Show fades in the controls that are in use and starts the hide timer; Show with a
 * delay gets there through a second timer. Both timers advance only in OnUpdate, so they stand
 * still while the component is disabled. The Is...Enabled flags and AutoHideDelay are read when
 * the controls are shown, so they have to be set before Show.
 */
namespace KorvoStudios.Videos.UI;

/// <summary>
/// The controls over a video. A tap anywhere shows those that are in use, for a while; when they are there already, or there are none,
/// it skips, if the full-screen button is in use.
/// </summary>
public sealed class VideoPlayerControls : Component
{
    [Authored] public VideoPlayerButton? m_FullscreenButton;
    [Authored] public VideoPlayerButton? m_SkipButton;
    [Authored] public VideoPlayerButton? m_PauseButton;
    [Authored] public VideoPlayerSlider? m_VideoSlider;
    [Authored] private Sprite? m_PauseButtonIdleSprite;
    [Authored] private Sprite? m_PauseButtonPressedSprite;
    [Authored] private Sprite? m_PlayButtonIdleSprite;
    [Authored] private Sprite? m_PlayButtonPressedSprite;

    private readonly Timer m_HideDelayTimer = new();
    private readonly Timer m_ShowDelayTimer = new();
    /// <summary>
    /// What SetVisible was last told, not whether a control can be seen: it is true after Show even
    /// when none is in use.
    /// </summary>
    private bool m_AreControlsVisible;

    /// <summary>By the pause button; other pauses don't change its look.</summary>
    private bool m_IsPaused;

    public event Action? SkipAction;
    public event Action? PauseAction;
    public event Action? ResumeAction;

    [Authored] public bool IsFullscreenButtonEnabled { get; set; }
    [Authored] public bool IsSkipButtonEnabled { get; set; }
    [Authored] public bool IsPauseButtonEnabled { get; set; }
    [Authored] public bool IsVideoSliderEnabled { get; set; }

    /// <summary>Seconds; 0: they stay.</summary>
    [Authored] public float AutoHideDelay { get; set; } = 3f;

    public VideoPlayerSlider? VideoSlider => m_VideoSlider;

    // no sprite leaves the look as it is
    public Sprite? SkipButtonIdleSprite { set => SetSkipButtonIdleSprite(value); }
    public Sprite? SkipButtonPressedSprite { set => SetSkipButtonPressedSprite(value); }
    public Sprite? PauseButtonIdleSprite { set => SetPauseButtonIdleSprite(value); }
    public Sprite? PauseButtonPressedSprite { set => SetPauseButtonPressedSprite(value); }
    /// <summary>
    /// Only stored: the button takes the play look in OnPauseButtonReleased, when it is pressed to
    /// pause.
    /// </summary>
    public Sprite? PlayButtonIdleSprite { set => m_PlayButtonIdleSprite = value ?? m_PlayButtonIdleSprite; }
    public Sprite? PlayButtonPressedSprite { set => m_PlayButtonPressedSprite = value ?? m_PlayButtonPressedSprite; }
    public Sprite? SliderHandledSprite { set => SetSliderHandleSprite(value); }
    public Sprite? SliderBackgroundSprite { set => SetSliderBackgroundSprite(value); }
    public Sprite? SliderFillSprite { set => SetSliderFillSprite(value); }

    public float SliderRatio { set => SetSliderRatio(value); }

    protected override void OnEnable()
    {
        RegisterButtonAction(m_FullscreenButton, OnFullscreenButtonReleased);
        RegisterButtonAction(m_SkipButton, OnSkipButtonReleased);
        RegisterButtonAction(m_PauseButton, OnPauseButtonReleased);
    }

    protected override void OnUpdate()
    {
        UpdateHideDelayTimer();
        UpdateShowDelayTimer();
    }

    protected override void OnDisable()
    {
        UnregisterButtonAction(m_FullscreenButton, OnFullscreenButtonReleased);
        UnregisterButtonAction(m_SkipButton, OnSkipButtonReleased);
        UnregisterButtonAction(m_PauseButton, OnPauseButtonReleased);
    }

    public static void RegisterButtonAction(VideoPlayerButton? button, Action action) => button?.Released += action;

    public static void UnregisterButtonAction(VideoPlayerButton? button, Action action) => button?.Released -= action;

    public static void SetButtonActive(VideoPlayerButton? button, bool isActive) => button?.Owner.IsActive = isActive;

    public void Show()
    {
        SetVisible(true);
        // Without a delay the hide timer is not started, and the controls stay until Hide is
        // called.
        if (AutoHideDelay <= 0f)
            return;
        m_HideDelayTimer.m_OnDone = Hide;
        m_HideDelayTimer.Start(AutoHideDelay);
    }

    /// <summary>
    /// With a delay of 3 and an AutoHideDelay of 3, the controls come after three seconds and go
    /// after three more. Zero or less shows them at once.
    /// </summary>
    public void Show(float delay)
    {
        if (delay <= 0f)
        {
            Show();
            return;
        }
        // This picks the overload without parameters, which in turn starts the hide timer.
        m_ShowDelayTimer.m_OnDone = Show;
        m_ShowDelayTimer.Start(delay);
    }

    public void Hide() => SetVisible(false);

    /// <summary>
    /// The full-screen button is left out, because it has nothing to fade in: it only catches taps.
    /// </summary>
    public bool ShouldShowControls() => IsSkipButtonEnabled || IsPauseButtonEnabled || IsVideoSliderEnabled;

    public void SetSkipButtonVisible(bool isVisible) => m_SkipButton?.SetEnabled(isVisible);

    public void SetPauseButtonVisible(bool isVisible) => m_PauseButton?.SetEnabled(isVisible);

    public void SetVideoSliderVisible(bool isVisible) => m_VideoSlider?.SetEnabled(isVisible);

    public void SetFullscreenButtonActive(bool isActive) => SetButtonActive(m_FullscreenButton, isActive);

    /// <summary>
    /// Used while the slider is dragged, so that the controls don't fade out under the finger.
    /// </summary>
    public void PauseHideDelayTimer() => m_HideDelayTimer.Pause();

    public void ResumeHideDelayTimer() => m_HideDelayTimer.Resume();

    public void UpdateHideDelayTimer() => m_HideDelayTimer.Update();

    public void UpdateShowDelayTimer() => m_ShowDelayTimer.Update();

    public void SetSkipButtonIdleSprite(Sprite? sprite) => m_SkipButton?.SetIdleSprite(sprite);

    public void SetSkipButtonPressedSprite(Sprite? sprite) => m_SkipButton?.SetPressedSprite(sprite);

    public void SetPauseButtonIdleSprite(Sprite? sprite)
    {
        m_PauseButtonIdleSprite = sprite ?? m_PauseButtonIdleSprite;
        // The button is repainted straight away as well as the sprite being stored, since the
        // pause look is the one it starts with.
        m_PauseButton?.SetIdleSprite(sprite);
    }

    public void SetPauseButtonPressedSprite(Sprite? sprite)
    {
        m_PauseButtonPressedSprite = sprite ?? m_PauseButtonPressedSprite;
        m_PauseButton?.SetPressedSprite(sprite);
    }

    public void SetSliderHandleSprite(Sprite? sprite) => m_VideoSlider?.SetHandleSprite(sprite);

    public void SetSliderBackgroundSprite(Sprite? sprite) => m_VideoSlider?.SetBackgroundSprite(sprite);

    public void SetSliderFillSprite(Sprite? sprite) => m_VideoSlider?.SetFillSprite(sprite);

    public void SetSliderRatio(float ratio) => m_VideoSlider?.Value = ratio;

    /// <summary>
    /// A control that is not in use is faded out even when the others are shown, so a flag that was
    /// cleared takes effect at the next call.
    /// </summary>
    private void SetVisible(bool isVisible)
    {
        m_AreControlsVisible = isVisible;
        SetSkipButtonVisible(isVisible && IsSkipButtonEnabled);
        SetPauseButtonVisible(isVisible && IsPauseButtonEnabled);
        SetVideoSliderVisible(isVisible && IsVideoSliderEnabled);
    }

    private void OnFullscreenButtonReleased()
    {
        // With skip and full-screen in use, the first tap shows the skip button and a second one,
        // while it is there, skips. With no control in use and the full-screen button off, as for
        // a video that can't be skipped yet, a tap does nothing.
        if (!m_AreControlsVisible && ShouldShowControls())
        {
            // A delayed Show that is still waiting would otherwise fire later and start the hide
            // delay anew.
            m_ShowDelayTimer.Stop();
            Show();
        }
        else if (IsFullscreenButtonEnabled)
            SkipAction?.Invoke();
    }

    private void OnSkipButtonReleased() => SkipAction?.Invoke();

    private void OnPauseButtonReleased()
    {
        // The look is that of the next press: a press that pauses brings the play sprites, one
        // that resumes brings the pause sprites. The button can't be null, as only its own event
        // leads here.
        m_PauseButton!.SetIdleSprite(m_IsPaused ? m_PauseButtonIdleSprite : m_PlayButtonIdleSprite);
        m_PauseButton.SetPressedSprite(m_IsPaused ? m_PauseButtonPressedSprite : m_PlayButtonPressedSprite);
        (m_IsPaused ? ResumeAction : PauseAction)?.Invoke();
        // Flipped last, because the sprites and the event above are chosen by the state before the
        // press.
        m_IsPaused = !m_IsPaused;
    }
}
