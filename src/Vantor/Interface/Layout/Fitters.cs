namespace Vantor;

/// <summary>Makes its object as large as its content would like to be.</summary>
public sealed class ContentFitter : InterfacePart, ILayoutController
{
    [Authored] public bool FitsWidth { get; set => Change(ref field, value); }

    [Authored] public bool FitsHeight { get; set => Change(ref field, value); }

    public void SetLayoutHorizontal()
    {
        if (FitsWidth)
            Rectangle.Width = LayoutSizes.Of(Rectangle, LayoutAxis.Horizontal).Preferred;
    }

    public void SetLayoutVertical()
    {
        if (FitsHeight)
            Rectangle.Height = LayoutSizes.Of(Rectangle, LayoutAxis.Vertical).Preferred;
    }
}

/// <summary>Sets its object's height by its width.</summary>
public sealed class AspectFitter : InterfacePart, ILayoutController
{
    /// <summary>Width by height.</summary>
    [Authored] public float Aspect { get; set => Change(ref field, value); } = 1f;

    public void SetLayoutVertical() => Rectangle.Height = Rectangle.Width / Aspect;
}
