namespace Framework;

/// <summary>Which button said what.</summary>
public sealed class UIButtonData
{
    private readonly ButtonComponent.ButtonState m_ButtonState;
    private readonly int m_ButtonId;

    /// <summary>From what an observer is given: the subject, and its argument.</summary>
    public UIButtonData(object? button, object? state)
        : this((button as UIButton)?.m_UIButtonID ?? 0, state is ButtonComponent.ButtonState s ? s : ButtonComponent.ButtonState.ButtonIdle)
    {
    }

    public UIButtonData(int id, ButtonComponent.ButtonState state)
    {
        m_ButtonId = id;
        m_ButtonState = state;
    }

    public ButtonComponent.ButtonState ButtonState => m_ButtonState;

    public int ButtonId => m_ButtonId;

    public bool IsButtonTriggered(int id) => m_ButtonState == ButtonComponent.ButtonState.ButtonFire && m_ButtonId == id;
}
