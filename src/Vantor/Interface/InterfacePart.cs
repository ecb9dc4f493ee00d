namespace Vantor;

/// <summary>A component that stands on an object with an area.</summary>
[Requires(typeof(Rectangle))]
public abstract class InterfacePart : Component
{
    private Rectangle? m_Rectangle;

    public Rectangle Rectangle => m_Rectangle ??= Owner.GetOrAdd<Rectangle>();

    /// <summary>The area has another size. Not called before creation.</summary>
    protected internal virtual void OnSizeChanged() { }
}
