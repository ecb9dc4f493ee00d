namespace Framework;

/// <summary>A message that comes down into view, waits for its button, and goes up again before the flow goes on.</summary>
public class MessageBoxPopup : Observer
{
    private const float POPUP_DIFF_POSITION = 511f;

    [Authored] public SceneObject? m_Container;
    [Authored] public float m_PopupMovingDuration = 4f;
    [Authored] public SoundClip? m_OpenSFX;
    [Authored] public SoundClip? m_CloseSFX;
    [Authored] public UIButton? m_OKButton;
    [Authored] public float m_PopupDiffPosition = POPUP_DIFF_POSITION;

    private Vector3 m_ContainerStartPosition;
    private eStates m_CurrentState;
    private InterpolationAnimation? m_Movement;
    private string m_CompletionAction = "CLOSE";

    public enum eStates
    {
        MovingDown,
        MovingUp,
    }

    protected override void OnStart()
    {
        // within its screen: the flow brings that in front of the overlay only after this
        m_ContainerStartPosition = m_Container!.Transform.LocalPosition;
        AudioManager.Instance?.PlayUISFX(m_OpenSFX, playOneShot: true);
        Move(m_ContainerStartPosition - new Vector3(0f, m_PopupDiffPosition, 0f));
        base.OnStart();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        // it is on its way already, and a child taps on
        if (m_CurrentState != eStates.MovingUp && IsButtonFired(subject, m_OKButton, args))
            Hide("CLOSE");
    }

    public static bool IsButtonFired(ISubject subject, UIButton? button, object? args) => button is not null && button.IsFired(subject, args);

    /// <summary>Fires that action once the message is out of sight.</summary>
    public void Hide(string completionAction)
    {
        m_CompletionAction = completionAction;
        m_CurrentState = eStates.MovingUp;
        Move(m_ContainerStartPosition);
        AudioManager.Instance?.PlayUISFX(m_CloseSFX, playOneShot: true);
    }

    private void Move(Vector3 target)
    {
        m_Movement?.StopAnimation(callCompleteDelegate: false);
        m_Movement = InterpolationAnimation.InterpolateObject(m_Container!, target, Vector3.Zero, Vector3.One, m_PopupMovingDuration,
            InterpolationAnimation.EaseInOutType.Quad, OnMoved);
        m_Movement._IsLocal = true;
        m_Movement.StartAnimation();
    }

    private void OnMoved(SceneObject container)
    {
        if (m_CurrentState == eStates.MovingUp)
            FlowManager.Instance.TriggerAction(m_CompletionAction);
    }
}
