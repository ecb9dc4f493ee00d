using Korvo.UIComponents.Effects;

namespace Game;

/// <summary>
/// Lets a kit button look pressed: another picture, and what lies on it goes down with it. Released, it springs back; disabled, it
/// is pale.
/// </summary>
[Requires(typeof(CanvasGroup))]
public sealed class KitButtonFace : Component
{
    private const float PALE = 0.45f;

    [Authored] public KUIImage? m_Image;
    [Authored] public Sprite? m_Up;
    [Authored] public Sprite? m_Down;

    /// <summary>Icon and words.</summary>
    [Authored] public Transform? m_Content;

    [Authored] public Vector3 m_ContentDownOffset = new(0f, -8f, 0f);

    private Control? m_Control;
    private Vector3 m_ContentPlace;
    private bool m_IsDown;
    private float m_SpringSecondsLeft;

    protected override void OnCreate() => m_Control = Get<Control>();

    protected override void OnEnable()
    {
        if (m_Control is null)
            return;
        m_Control.StateShown += Show;
        if (m_Control is IKUIButton button)
            button.Released += Spring;
        Show(m_Control.State);
    }

    protected override void OnUpdate()
    {
        if (m_SpringSecondsLeft <= 0f)
            return;
        m_SpringSecondsLeft = Math.Max(0f, m_SpringSecondsLeft - Time.UnscaledDelta);
        Transform.LocalScale = ButtonSpring.ScaleAt(m_SpringSecondsLeft);
    }

    protected override void OnDisable()
    {
        if (m_Control is null)
            return;
        m_Control.StateShown -= Show;
        if (m_Control is IKUIButton button)
            button.Released -= Spring;
        m_SpringSecondsLeft = 0f;
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>Goes over to the pictures "…-up" and "…-down".</summary>
    public void SetPicture(string picture)
    {
        (m_Up, m_Down) = (InterfaceArt.Find(picture + "-up"), InterfaceArt.Find(picture + "-down"));
        ShowPicture();
    }

    private void Show(ControlState state)
    {
        Get<CanvasGroup>()!.Alpha = state == ControlState.Disabled ? PALE : 1f;
        if (m_IsDown == (state == ControlState.Pressed))
            return;
        m_IsDown = !m_IsDown;
        ShowPicture();
        if (m_Content is null)
            return;
        if (m_IsDown)
            m_ContentPlace = m_Content.LocalPosition;
        m_Content.LocalPosition = m_IsDown ? m_ContentPlace + m_ContentDownOffset : m_ContentPlace;
    }

    private void ShowPicture()
    {
        if (m_Image is not null)
            m_Image.Sprite = m_IsDown ? m_Down : m_Up;
    }

    private void Spring(IKUIButton button) => m_SpringSecondsLeft = ButtonSpring.SECONDS;
}
