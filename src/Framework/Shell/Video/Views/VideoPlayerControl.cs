/*
 * Wraps the fader, button and slider that lie over a video, so that the code which runs the
 * controls deals with plain events and sprites. Each wrapper listens to its inner control only
 * while it is enabled and raises its own event without the pointer or button details. Showing and
 * hiding goes through the fader in the base class, while the button also swaps its image between
 * an idle and a pressed sprite.
 */
namespace KorvoStudios.Videos.UI;

/// <summary>Something over a video that fades in and out.</summary>
public class VideoPlayerControl : Component
{
    [Authored] public GraphicFader? m_GraphicFader;

    public bool IsEnabled { set => SetEnabled(value); }

    public void SetEnabled(bool isEnabled)
    {
        if (isEnabled)
            m_GraphicFader?.FadeIn();
        else
            m_GraphicFader?.FadeOut();
    }
}

public sealed class VideoPlayerButton : VideoPlayerControl
{
    [Authored] public KUIButton? m_Button;
    [Authored] private Sprite? m_IdleSprite;
    [Authored] private Sprite? m_PressedSprite;

    public event Action? Released;

    public Sprite? IdleSprite { set => SetIdleSprite(value); }

    public Sprite? PressedSprite { set => SetPressedSprite(value); }

    private Image? Face => m_Button?.TargetGraphic as Image;

    /// <summary>
    /// An idle sprite that was not authored is taken from the button's image, so that Show has
    /// something to put back after a press.
    /// </summary>
    protected override void OnCreate() => m_IdleSprite ??= Face?.Sprite;

    protected override void OnEnable()
    {
        m_Button?.Released += OnReleased;
        m_Button?.StateShown += Show;
    }

    /// <summary>
    /// Mirrors OnEnable. A handler left behind would run twice per event once the control is
    /// enabled again.
    /// </summary>
    protected override void OnDisable()
    {
        m_Button?.Released -= OnReleased;
        m_Button?.StateShown -= Show;
    }

    /// <summary>None changes nothing.</summary>
    public void SetIdleSprite(Sprite? sprite)
    {
        m_IdleSprite = sprite ?? m_IdleSprite;
        // The face is painted at once, without waiting for the button's next change of state; a
        // pressed sprite is only stored until the next press.
        KUISlider.SetImage(Face, sprite);
    }

    /// <summary>None changes nothing.</summary>
    public void SetPressedSprite(Sprite? sprite) => m_PressedSprite = sprite ?? m_PressedSprite;

    /// <summary>
    /// Every state but Pressed gets the idle sprite.
    /// </summary>
    private void Show(ControlState state) => KUISlider.SetImage(Face, state == ControlState.Pressed ? m_PressedSprite : m_IdleSprite);

    private void OnReleased(IKUIButton button) => Released?.Invoke();
}

public sealed class VideoPlayerSlider : VideoPlayerControl
{
    public const string DEBUG_TAG = VideoPlayerViewFlow.DEBUG_TAG;

    [Authored] public KUISlider? m_Slider;

    public event Action? DragStarted;
    public event Action? DragEnded;
    public event Action<float>? ValueUpdated;

    public float Value
    {
        get => m_Slider?.Value ?? 0f;
        set => m_Slider?.Value = value;
    }

    public Sprite? HandleSprite { set => SetHandleSprite(value); }
    public Sprite? BackgroundSprite { set => SetBackgroundSprite(value); }
    public Sprite? FillSprite { set => SetFillSprite(value); }

    protected override void OnEnable()
    {
        m_Slider?.ValueUpdated += OnValueUpdated;
        m_Slider?.DragStarted += OnDragStarted;
        m_Slider?.DragEnded += OnDragEnded;
    }

    protected override void OnDisable()
    {
        m_Slider?.ValueUpdated -= OnValueUpdated;
        m_Slider?.DragStarted -= OnDragStarted;
        m_Slider?.DragEnded -= OnDragEnded;
    }

    public void SetHandleSprite(Sprite? sprite) => m_Slider?.SetHandleImage(sprite);

    public void SetBackgroundSprite(Sprite? sprite) => m_Slider?.SetBackgroundImage(sprite);

    public void SetFillSprite(Sprite? sprite) => m_Slider?.SetFillImage(sprite);

    /// <summary>
    /// Passes on whatever the slider reports; telling a drag from other changes is left to the
    /// listener, which has DragStarted and DragEnded for it.
    /// </summary>
    private void OnValueUpdated(float value) => ValueUpdated?.Invoke(value);

    private void OnDragStarted(PointerEvent pointer) => DragStarted?.Invoke();

    private void OnDragEnded(PointerEvent pointer) => DragEnded?.Invoke();
}
