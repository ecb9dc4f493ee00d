/*
 * Shows the toggle's value by the place of an indicator and the colour of a background.
 * PutIndicator jumps to the final look, on creation and on enabling; SlideIndicator starts a tween
 * whose steps ShowBetween turns into place and colour. Both stop the switch's running tweens
 * first, so that only one of them drives the look. When the value changes, m_IsInitialized chooses
 * between the two: the slide if it is set, else the jump.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>A switch whose knob slides between two places while the track changes its colour.</summary>
public sealed class KUIToggleSwitch : KUIToggle
{
    [Authored] public KUIImage? m_Background;
    [Authored] public KUIImage? m_Foreground;
    [Authored] public Rectangle? m_OffPositionAnchor;
    [Authored] public Rectangle? m_OnPositionAnchor;
    [Authored] public Rectangle? m_StateIndicator;
    [Authored] public Ease m_EaseType = Ease.QuadIn;
    [Authored] public float m_AnimationDuration;
    [Authored] public Color m_BackgroundColorActive = Color.White;
    [Authored] public Color m_BackgroundColorInactive = Color.White;

    private bool m_IsInitialized;
    private bool m_WasOnInAwake;

    public bool ShouldStyleBackground => KUIStyleResource.ShouldStyleBackground(m_ActiveStyleMask);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_WasOnInAwake = IsOn;
        // With none allowed, the switch can be turned off even when it is the only one on in its
        // group.
        if (Get<ToggleGroup>() is { } group)
            group.AllowsNone = true;
        PutIndicator();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // it may have been switched while it was hidden
        PutIndicator();
    }

    /// <summary>
    /// Created off and on by now gives false, so the next change jumps; with the same value as at
    /// creation, the next change slides.
    /// </summary>
    protected override void OnStart() => m_IsInitialized = IsOn == m_WasOnInAwake;

    public override void SetStyle(KUIStyleResource? style)
    {
        base.SetStyle(style);
        if (style is null || !ShouldStyleBackground)
            return;
        // The style has no on and off entries for the track: its Normal colour stands for on and
        // its Disabled colour for off.
        m_BackgroundColorActive = style.ToggleSwitchColors.Normal;
        m_BackgroundColorInactive = style.ToggleSwitchColors.Disabled;
        if (m_Foreground is not null)
            m_Foreground.Color = style.NeutralColor;
        UpdateBackgroundColor();
    }

    protected override void OnValueChanged(bool isOn)
    {
        base.OnValueChanged(isOn);
        if (m_IsInitialized)
            SlideIndicator(isOn);
        else
            PutIndicator();
        // Set after the choice above, so a first change before OnStart still jumps.
        m_IsInitialized = true;
    }

    /// <summary>For a control whose highlight must stand out on a bright track.</summary>
    public void DarkenHighlightedStates() => Colors = Colors with { Highlighted = m_BackgroundColorInactive.Darken(0.5f) };

    private Color GetTargetBackgroundColor() => IsOn ? m_BackgroundColorActive : m_BackgroundColorInactive;

    private void UpdateBackgroundColor()
    {
        if (m_Background is not null && ShouldStyleBackground)
            m_Background.Color = GetTargetBackgroundColor();
    }

    private void PutIndicator()
    {
        // A slide still running would otherwise go on moving the knob after the jump.
        Tweens.StopAll(this);
        if (m_StateIndicator is null)
            return;
        m_StateIndicator.Transform.Position = (IsOn ? m_OnPositionAnchor : m_OffPositionAnchor)?.Transform.Position ?? Vector3.Zero;
        UpdateBackgroundColor();
    }

    private void SlideIndicator(bool isOn)
    {
        Tweens.StopAll(this);
        // Turning on runs from 0 to 1 and turning off from 1 to 0, the scale ShowBetween expects.
        // The owner is what lets StopAll find this tween.
        Tweens.Start(isOn ? 0f : 1f, isOn ? 1f : 0f, m_AnimationDuration, ShowBetween, m_EaseType, owner: this);
    }

    private void ShowBetween(float part)
    {
        // A part of 0 is fully off and 1 fully on; 0.25 gives a quarter of the way from the
        // inactive to the active colour. The track fades even when an anchor is missing and the
        // knob stays put.
        if (m_Background is not null && ShouldStyleBackground)
            m_Background.Color = Color.Lerp(m_BackgroundColorInactive, m_BackgroundColorActive, part);
        if (m_StateIndicator is not null && m_OffPositionAnchor is not null && m_OnPositionAnchor is not null)
            m_StateIndicator.Transform.Position = Vector3.Lerp(m_OffPositionAnchor.Transform.Position, m_OnPositionAnchor.Transform.Position, part);
    }
}
