/*
 * Paints the background and text of a toggle in the colours of its control state. The input
 * handlers let the base class act first and then pass the wanted state to SetColors, where being
 * on overrides it. SetStyle picks the two colour blocks, and the active mask from KUIToggle
 * decides both which blocks it takes from the style and which parts SetColors paints.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>A toggle that looks like a button; while it is on, it looks pressed.</summary>
public class KUIToggleButton : KUIToggle
{
    [Authored] public KUIText? m_Text;
    [Authored] public ColorBlock m_BackgroundColors = ColorBlock.Default;
    [Authored] public ColorBlock m_TextColors = ColorBlock.Default;

    public string Text
    {
        get => m_Text?.Text ?? "";
        // KUIText.SetValue also treats null and zero-width spaces, which writing its Text directly
        // would skip. Without m_Text the value is dropped.
        set => m_Text?.SetValue(value);
    }

    public Font? Font
    {
        get => GetFont(m_Text);
        set => SetFont(m_Text, value);
    }

    public FontStyle FontStyle
    {
        get => m_Text?.FontStyle ?? FontStyle.Normal;
        set => m_Text?.SetStyle(value);
    }

    public static Font? GetFont(Label? text) => text?.Font;

    public static void SetFont(Label? text, Font? font)
    {
        if (text is not null)
            text.Font = font;
    }

    protected override void OnCreate()
    {
        // Taken before the base call, since SetStyle may replace them there; with no style these
        // colours of the control stay in use.
        m_BackgroundColors = Colors;
        // last, for a button in a closed section has its style before it is created
        base.OnCreate();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SetColors(ControlState.Normal);
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        SetColors(ControlState.Highlighted);
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        SetColors(ControlState.Normal);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        SetColors(ControlState.Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        SetColors(ControlState.Normal);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        SetColors(ControlState.Highlighted);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        SetColors(ControlState.Normal, immediately: true);
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        SetColors(ControlState.Pressed);
    }

    public override void SetStyle(KUIStyleResource? style)
    {
        base.SetStyle(style);
        if (style is null)
            return;
        // The default block is only a filler, since SetColors leaves the background alone when the
        // mask doesn't cover it.
        m_BackgroundColors = KUIStyleResource.ShouldStyleBackground(m_ActiveStyleMask) ? style.ToggleButtonColors : ColorBlock.Default;
        if (KUIStyleResource.ShouldStyleText(m_ActiveStyleMask))
            m_TextColors = style.ToggleButtonTextColors;
        SetColors(ControlState.Normal);
    }

    protected override void OnValueChanged(bool isOn)
    {
        base.OnValueChanged(isOn);
        // Normal serves both ways, as SetColors turns it into Pressed when the toggle is now on.
        SetColors(ControlState.Normal);
    }

    protected override void DoStateTransition(ControlState state, bool instant)
    {
        base.DoStateTransition(state, instant);
        // A disabled button is painted as Normal, or as Pressed while on, so the Disabled colour
        // of neither block is used.
        SetColors(state == ControlState.Disabled ? ControlState.Normal : state);
    }

    private void SetColors(ControlState state, bool immediately = false)
    {
        // For example, when the pointer leaves a button that is on, Normal is asked for and
        // Pressed is shown; hovering and selection change the look only while it is off.
        if (IsOn)
            state = ControlState.Pressed;
        if (TargetGraphic is { } background && KUIStyleResource.ShouldStyleBackground(m_ActiveStyleMask))
            background.CrossFade(m_BackgroundColors[state], immediately ? 0f : m_BackgroundColors.FadeSeconds);
        if (m_Text.Exists() && KUIStyleResource.ShouldStyleText(m_ActiveStyleMask))
        {
            m_Text.Color = Color.White;
            m_Text.CrossFade(m_TextColors[state], immediately ? 0f : m_TextColors.FadeSeconds);
        }
    }
}
