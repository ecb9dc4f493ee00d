namespace Vantor;

/// <summary>Margins inside an area.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }
}

/// <summary>Divides its area among the active children.</summary>
public abstract class LayoutGroup : InterfacePart, ILayoutElement, ILayoutController
{
    private LayoutSizes m_Width;
    private LayoutSizes m_Height;

    [Authored] public Padding Padding { get; set => Change(ref field, value); }

    [Authored] public TextAnchor ChildAlignment { get; set => Change(ref field, value); }

    public float MinWidth => m_Width.Min;
    public float PreferredWidth => m_Width.Preferred;
    public float FlexibleWidth => m_Width.Flexible;
    public float MinHeight => m_Height.Min;
    public float PreferredHeight => m_Height.Preferred;
    public float FlexibleHeight => m_Height.Flexible;

    /// <summary>Those that take part in the layout, in order.</summary>
    protected List<Rectangle> Children { get; } = [];

    public virtual void CalculateLayoutInputHorizontal()
    {
        Children.Clear();
        foreach (var child in Transform.Children)
        {
            if (child.Owner.IsActive && child.Owner.Get<Rectangle>() is { } area && child.Owner.Get<LayoutElement>() is not { IsIgnored: true, Enabled: true })
                Children.Add(area);
        }
    }

    public abstract void CalculateLayoutInputVertical();

    public abstract void SetLayoutHorizontal();

    public abstract void SetLayoutVertical();

    /// <summary>What the group itself tells its parent.</summary>
    protected void SetLayoutInput(float min, float preferred, float flexible, LayoutAxis axis)
    {
        if (axis == LayoutAxis.Horizontal)
            m_Width = new(min, preferred, flexible);
        else
            m_Height = new(min, preferred, flexible);
    }

    /// <param name="start">From the left or the upper edge of the group.</param>
    protected static void SetChild(Rectangle child, LayoutAxis axis, float start, float size) => child.SetAlong(axis, start, size);

    /// <summary>Which part of spare room lies before the children: 0, a half or 1.</summary>
    protected float SpareBefore(LayoutAxis axis)
        => axis == LayoutAxis.Horizontal ? (int)ChildAlignment % 3 * 0.5f : (int)ChildAlignment / 3 * 0.5f;

    protected float PaddingAlong(LayoutAxis axis) => axis == LayoutAxis.Horizontal ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;
}
