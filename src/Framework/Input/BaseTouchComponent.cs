namespace Framework;

/// <summary>Joins one scene object to the touch manager and speaks to it in its own words.</summary>
public abstract class BaseTouchComponent : ITouchHandler
{
    protected readonly SceneObject m_Owner;
    protected readonly TouchHandler m_TouchHandler;

    protected BaseTouchComponent(Component owner, bool swallowsTouches)
    {
        m_Owner = owner.Owner;
        m_TouchHandler = new TouchHandler { m_delegate = this, m_swallowsTouches = swallowsTouches };
    }

    public virtual SceneObject? Owner => m_Owner;

    public TouchHandler getTouchHandler() => m_TouchHandler;

    public void RegisterTouchComponent() => RegisterTouchComponent(TouchHandler.DEFAULT_PRIORITY);

    /// <summary>Does nothing while there is no touch manager: it must be made before the first widget.</summary>
    public void RegisterTouchComponent(TouchHandler.Priority priority)
    {
        m_TouchHandler.m_Priority = priority;
        TouchManager.Current?.AddTouchHandler(m_TouchHandler);
    }

    public void RegisterTouchComponent(TouchHandler.Priority priority, bool swallowsTouches, bool handlesMultipleTouches)
    {
        (m_TouchHandler.m_swallowsTouches, m_TouchHandler.m_HandleMultipleTouch) = (swallowsTouches, handlesMultipleTouches);
        RegisterTouchComponent(priority);
    }

    public void UnregisterTouchComponent()
    {
        TouchManager.Current?.RemoveTouchHandler(m_TouchHandler);
    }

    public abstract bool FingerBegin(TouchEvent touch);

    public virtual void FingerMove(TouchEvent touch)
    {
    }

    public virtual void FingerEnd(TouchEvent touch)
    {
    }

    public virtual void FingerCancel(TouchEvent touch)
    {
    }

    /// <summary>The owner seen as what its touch component needs it to be.</summary>
    protected static T Require<T>(Component owner, string component) where T : class
        => owner as T ?? throw new InvalidOperationException($"The scene object must implement {typeof(T).Name} to use a {component}: {owner.GetType().Name} on '{owner.Name}'.");
}
