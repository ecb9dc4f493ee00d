/*
 * Adds press, release, select and deselect events and a style to the base toggle. The handlers
 * that raise these events run the base handler first and then go through InvokeIfInteractable, so
 * a toggle that can't be used stays silent. SetStyle runs on creation and stores the style and the
 * active mask, which subclasses read to decide what to paint. OnValueChanged is their hook for a
 * flip of the toggle.
 */
using eStyleMask = KorvoStudios.KorvoUI.Styles.KUIStyleResource.eStyleMask;

namespace KorvoStudios.KorvoUI;

/// <summary>A toggle with the events of a kit button.</summary>
public class KUIToggle : Toggle, IKUIButton, IKUIElement, IKUIStylable
{
    [Authored] public KUIStyleResource? m_Style;
    [Authored] public eStyleMask m_DefaultStyleMask = eStyleMask.Default;
    [Authored] public PlatformStyleMaskDictionary m_PlatformSpecificStyleMasks = [];

    protected eStyleMask m_ActiveStyleMask = eStyleMask.Default;

    private bool m_IsPointerInside;

    public event Action<IKUIButton>? Deselected;
    public event Action<IKUIButton>? Pressed;
    public event Action<IKUIButton>? Released;
    public event Action<IKUIButton>? Selected;

    /// <summary>Comes after <see cref="Released"/> for a finger, before it for a key.</summary>
    public event Action<bool>? ValueChanged;

    public KUIStyleResource? Style { set => SetStyle(value); }

    protected override void OnCreate() => SetStyle(m_Style);

    protected override void OnEnable()
    {
        base.OnEnable();
        // Listened to only while enabled, so a change made while disabled reaches neither
        // ValueChanged nor the overrides of OnValueChanged.
        Changed += OnValueChanged;
    }

    protected override void OnDisable()
    {
        Changed -= OnValueChanged;
        base.OnDisable();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        InvokeIfInteractable(Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        // A press that slides off the toggle or becomes a drag raises Pressed without Released.
        if (m_IsPointerInside && !pointer.IsDragging)
            InvokeIfInteractable(Released);
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        m_IsPointerInside = true;
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        m_IsPointerInside = false;
    }

    public override void OnSelect()
    {
        base.OnSelect();
        InvokeIfInteractable(Selected);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        InvokeIfInteractable(Deselected);
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        // A key raises Released alone, with no Pressed before it.
        InvokeIfInteractable(Released);
    }

    public virtual void SetStyle(KUIStyleResource? style)
    {
        m_Style = style;
        // Worked out even when the style is null; overrides must call this method before they read
        // the mask.
        m_ActiveStyleMask = m_PlatformSpecificStyleMasks.For(m_DefaultStyleMask);
    }

    public void InvokeIfInteractable(Action<IKUIButton>? callbacks)
    {
        if (IsInteractable())
            callbacks?.Invoke(this);
    }

    protected virtual void OnValueChanged(bool isOn) => ValueChanged?.Invoke(isOn);
}
