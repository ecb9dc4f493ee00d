namespace Vantor;

/// <summary>A component that stands on an object with an area.</summary>
[Requires(typeof(Rectangle))]
public abstract class InterfacePart : Component
{
    private Rectangle? m_Rectangle;

    public Rectangle Rectangle => m_Rectangle ??= Owner.GetOrAdd<Rectangle>();

    /// <summary>The area has another size. Not called before creation.</summary>
    protected internal virtual void OnSizeChanged() { }

    // added, removed or switched: what its object and those around it get may be another size
    private protected override void OnRunningChanged()
    {
        if (this is ILayoutElement or ILayoutController)
            InterfaceLayout.Mark();
    }

    /// <summary>Sets a value on which sizes depend.</summary>
    protected static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        InterfaceLayout.Mark();
    }
}
