namespace Framework;

public interface ITappable
{
    /// <summary>True claims the finger.</summary>
    bool OnTapped(TouchEvent touch);
}

/// <summary>Tells its owner of each touch that comes down on it.</summary>
public sealed class TappableComponent : BaseTouchComponent
{
    private readonly ITappable m_TappableObj;

    public TappableComponent(Component owner) : base(owner, swallowsTouches: true)
        => m_TappableObj = Require<ITappable>(owner, "tappable component");

    public override bool FingerBegin(TouchEvent touch) => m_TappableObj.OnTapped(touch);
}
