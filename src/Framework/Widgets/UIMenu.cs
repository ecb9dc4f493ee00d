namespace Framework;

/// <summary>
/// A menu that slides between an opened and a closed place. One of them is where it stands at first, the other is
/// authored. A slide stands still while its object is switched off, and goes on afterwards.
/// </summary>
public class UIMenu : SubjectObserver
{
    [Authored] public InitialPositions initialPosition;
    [Authored] public float animationTime = 0.5f;
    [Authored] public bool isAnimated = true;
    [Authored] public Vector3 openedPosition;
    [Authored] public Vector3 closedPosition;
    [Authored] public InterpolationAnimation.EaseInOutType easeType;

    /// <summary>What slides. None: the menu's own object.</summary>
    [Authored] public SceneObject? menuObjectToAnimate;
    [Authored] protected bool isActive = true;

    protected States state;
    private InterpolationAnimation? m_Slide;

    public enum InitialPositions
    {
        Opened,
        Closed,
    }

    public enum States
    {
        Opened,
        Closed,
        IsOpening,
        IsClosing,
    }

    public bool IsActive => isActive;

    public bool IsOpened => state == States.Opened;

    public bool IsClosed => state == States.Closed;

    public bool IsOpening => state == States.IsOpening;

    public bool IsClosing => state == States.IsClosing;

    public bool IsAnimating => IsOpening || IsClosing;

    protected override void OnCreate()
    {
        menuObjectToAnimate ??= Owner;
        if (initialPosition == InitialPositions.Closed)
        {
            closedPosition = menuObjectToAnimate.Transform.LocalPosition;
            state = States.Closed;
        }
        else
        {
            openedPosition = menuObjectToAnimate.Transform.LocalPosition;
            state = States.Opened;
        }
    }

    /// <summary>While closing it turns round at once.</summary>
    public void Open()
    {
        if (!isActive || !(IsClosed || IsClosing))
            return;
        state = States.IsOpening;
        OnOpenBegin();
        Slide(openedPosition, OnOpenComplete);
    }

    public void Close()
    {
        if (!isActive || !IsOpened)
            return;
        state = States.IsClosing;
        OnCloseBegin();
        Slide(closedPosition, OnCloseComplete);
    }

    /// <summary>An inactive menu ignores requests to open and close.</summary>
    public virtual void SetActive(bool isMenuActive) => isActive = isMenuActive;

    protected virtual void OnOpenBegin()
    {
    }

    protected virtual void OnCloseBegin()
    {
    }

    protected virtual void OnOpenComplete(SceneObject animated) => state = States.Opened;

    protected virtual void OnCloseComplete(SceneObject animated) => state = States.Closed;

    private void Slide(Vector3 position, InterpolationAnimation.InterpolationCompleteDelegate completed)
    {
        Touches.AwaitPause();

        // the slide that is under way would go on pulling towards the other place
        if (m_Slide.Exists())
            m_Slide.StopAnimation(callCompleteDelegate: false);
        m_Slide = InterpolationAnimation.InterpolateObject(menuObjectToAnimate!, position, Transform.LocalEulerAngles, Transform.LocalScale,
            isAnimated ? animationTime : 0f, easeType, completed);
        m_Slide.StartAnimation();
    }
}
