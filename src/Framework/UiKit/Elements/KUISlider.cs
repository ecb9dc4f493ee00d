/*
 * Extends the engine's slider with drag events, a relayed value event and setters for its three
 * pictures. The drag overrides run the base handling first, so listeners hear of a drag after the
 * slider has processed it. Changed is passed on as ValueUpdated only while the slider is enabled,
 * because OnEnable and OnDisable add and remove the same handler.
 */
namespace KorvoStudios.KorvoUI;

public sealed class KUISlider : Slider
{
    [Authored] public Image? m_Background;
    [Authored] public Image? m_Handle;
    [Authored] public Image? m_Fill;

    public event Action<PointerEvent>? DragStarted;

    public event Action<PointerEvent>? DragEnded;

    public event Action<float>? ValueUpdated;

    /// <summary>
    /// A missing sprite leaves the present picture in place instead of clearing it.
    /// </summary>
    public static void SetImage(Image? image, Sprite? sprite)
    {
        if (image.Exists() && sprite.Exists())
            image.Sprite = sprite;
    }

    public void SetHandleImage(Sprite? sprite) => SetImage(m_Handle, sprite);

    public void SetBackgroundImage(Sprite? sprite) => SetImage(m_Background, sprite);

    public void SetFillImage(Sprite? sprite) => SetImage(m_Fill, sprite);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        DragStarted?.Invoke(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        DragEnded?.Invoke(pointer);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Changed += OnChanged;
    }

    protected override void OnDisable()
    {
        Changed -= OnChanged;
        base.OnDisable();
    }

    private void OnChanged(float value) => ValueUpdated?.Invoke(value);
}

public sealed class KUISliderHandle : KUIImage;
