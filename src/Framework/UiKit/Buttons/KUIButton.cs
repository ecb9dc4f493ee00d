/*
 * Turns pointer, selection and submit callbacks into the kit's button events and colour fades.
 * Each handler runs the base class first, raises its event through InvokeIfInteractable and fades
 * background and label through SetColors. Enter and select set m_IsPointerInside, exit and
 * deselect clear it, and pointer down and up consult it. Released can come from OnPointerUp,
 * OnPointerClick or OnSubmit, and a flag keeps one press from raising it in both of the first two.
 */
using eStyleMask = KorvoStudios.KorvoUI.Styles.KUIStyleResource.eStyleMask;

namespace KorvoStudios.KorvoUI;

/// <summary>
/// A push button with a label. Its background and its label take colours of their own in each state, as far as the style mask
/// of the platform allows.
/// </summary>
public class KUIButton : Button, IKUIButton, IKUIElement
{
    [Authored] public eStyleMask m_DefaultStyleMask;
    [Authored] public PlatformStyleMaskDictionary m_PlatformSpecificStyleMasks = [];
    [Authored] public KUIText? m_Text;
    [Authored] public bool m_IsTextStyled = true;
    [Authored] private ColorBlock m_TextColors = ColorBlock.Default;

    private eStyleMask m_ActiveStyleMask;
    private bool m_IsStyleMaskInitialized;
    private bool m_IsPointerInside;
    /// <summary>
    /// Set when OnPointerUp has raised Released; the OnPointerClick that follows clears it and
    /// returns, so listeners don't hear one press twice.
    /// </summary>
    private bool m_DidPointerUpHandleReleasedAction;
    private Vector2 m_PointerDownPosition;
    private Action<IKUIButton>? m_Released;

    public event Action<IKUIButton>? Deselected;
    public event Action<IKUIButton>? Pressed;
    public event Action<IKUIButton>? Selected;

    /// <summary>A listener is held once.</summary>
    public event Action<IKUIButton>? Released
    {
        add => Callbacks.AddOnce(ref m_Released, value);
        remove => m_Released -= value;
    }

    /// <summary>Chosen on the first look, for good.</summary>
    public eStyleMask ActiveStyleMask
    {
        get
        {
            SetActiveStyleMask();
            return m_ActiveStyleMask;
        }
    }

    public KUIText? Text => m_Text;

    public override bool Interactable
    {
        get => base.Interactable;
        set => SetInteractable(value);
    }

    /// <summary>Seen from the next change of state on.</summary>
    public ColorBlock BackgroundColors
    {
        get => Colors;
        set => Colors = value;
    }

    /// <summary>Tints over a white label; the normal ones show at once.</summary>
    public ColorBlock ForegroundColors
    {
        get => m_TextColors;
        set => SetForegroundColors(value);
    }

    /// <summary>Always false: no button of the kit opens one by itself.</summary>
    public bool IsWebViewOpen() => false;

    public void SetForegroundColors(ColorBlock colors)
    {
        m_TextColors = colors;
        SetColors(ControlState.Normal);
    }

    public void SetInteractable(bool isInteractable)
    {
        if (base.Interactable == isInteractable)
            return;
        // Must come before SetColors, which returns early while base.Interactable is false; in the
        // other order a button that is switched on would not fade to its normal colours.
        base.Interactable = isInteractable;
        SetColors(isInteractable ? ControlState.Normal : ControlState.Disabled);
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        m_IsPointerInside = true;
        SetColors(ControlState.Highlighted);
        InvokeIfInteractable(Selected);
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        // From here on a pointer up can't raise Released in OnPointerUp, so sliding off the button
        // before letting go cancels that path.
        m_IsPointerInside = false;
        SetColors(ControlState.Normal);
        InvokeIfInteractable(Deselected);
        KUIEventSystem.SetSelected(null);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        // Selection counts as being inside, so a pointer down raises Pressed even if no
        // OnPointerEnter came before it.
        m_IsPointerInside = true;
        InvokeIfInteractable(Selected);
        SetColors(ControlState.Highlighted);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        m_IsPointerInside = false;
        InvokeIfInteractable(Deselected);
        SetColors(ControlState.Normal);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        m_PointerDownPosition = pointer.Position;
        if (m_IsPointerInside)
            InvokeIfInteractable(Pressed);
        SetColors(ControlState.Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        // The finger must still be inside and have moved less than the threshold. With a threshold
        // of 10, going from (100, 100) to (106, 108) is a distance of exactly 10, which is not
        // below it, so nothing is released here and the flag stays as it was.
        if (m_IsPointerInside && IsBelowDragThreshold(m_PointerDownPosition, pointer.Position))
        {
            m_DidPointerUpHandleReleasedAction = true;
            InvokeIfInteractable(m_Released);
            KUIEventSystem.SetSelected(null);
        }
        SetColors(ControlState.Normal);
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        if (m_DidPointerUpHandleReleasedAction)
        {
            m_DidPointerUpHandleReleasedAction = false;
            return;
        }
        InvokeIfInteractable(m_Released);
        KUIEventSystem.SetSelected(null);
    }

    /// <summary>
    /// Raises Released directly, with no Pressed before it and no drag check.
    /// </summary>
    public override void OnSubmit()
    {
        base.OnSubmit();
        m_IsPointerInside = true;
        InvokeIfInteractable(m_Released);
        SetColors(ControlState.Pressed);
    }

    /// <summary>
    /// Takes the delegate an event holds at the moment of the call; null means that it has no
    /// listeners.
    /// </summary>
    public void InvokeIfInteractable(Action<IKUIButton>? callbacks)
    {
        if (IsInteractable())
            callbacks?.Invoke(this);
    }

    protected override void DoStateTransition(ControlState state, bool instant)
    {
        // The base transition goes first, so the kit's own fades are started last.
        base.DoStateTransition(state, instant);
        SetColors(state);
    }

    /// <summary>
    /// Also false when the current event system is not a KUIEventSystem, which leaves the release
    /// to OnPointerClick.
    /// </summary>
    private static bool IsBelowDragThreshold(Vector2 down, Vector2 up)
        => EventSystem.Current is KUIEventSystem events && Vector2.Distance(down, up) < events.PixelDragThreshold;

    private void SetActiveStyleMask()
    {
        if (m_IsStyleMaskInitialized)
            return;
        // Looked up once: changes to either mask field after this no longer reach the button.
        m_ActiveStyleMask = m_PlatformSpecificStyleMasks.For(m_DefaultStyleMask);
        m_IsStyleMaskInitialized = true;
    }

    /// <summary>
    /// The style mask decides only about the background; the label depends on m_IsTextStyled alone.
    /// Both fades take their time from the background's Colors, so FadeSeconds in m_TextColors has
    /// no effect here.
    /// </summary>
    private void SetColors(ControlState state)
    {
        if (!base.Interactable)
            return;
        if (TargetGraphic is { } background && KUIStyleResource.ShouldStyleBackground(ActiveStyleMask))
            background.CrossFade(Colors[state], Colors.FadeSeconds);
        if (m_Text.Exists() && m_IsTextStyled)
        {
            m_Text.Color = Color.White;
            m_Text.CrossFade(m_TextColors[state], Colors.FadeSeconds);
        }
    }
}
