/*
 * Arranges children in rows that wrap at the width of the rectangle, using one method, SetLayout,
 * for measuring and for placing. It walks the children, gathers a row in m_RowList and, when the
 * next child does not fit, passes the row to LayoutRow unless it is only measuring. The width must
 * be final before CalculateLayoutInputVertical, since the row breaks and so the height depend on
 * it; that height is kept in m_LayoutHeight for middle alignment. Both placing passes repeat the
 * same row breaks and write one axis each.
 */
namespace KorvoStudios.KorvoUI.Layouts;

/// <summary>Children in rows, like words in a paragraph.</summary>
public sealed class FlowLayoutGroup : LayoutGroup
{
    [Authored] private Vector2 m_Spacing;
    [Authored] private bool m_ExpandHorizontalSpacing;
    [Authored] private bool m_ChildForceExpandWidth;
    [Authored] private bool m_ChildForceExpandHeight;

    private readonly List<Rectangle> m_RowList = [];
    private float m_LayoutHeight;

    public Vector2 Spacing { get => m_Spacing; set => Change(ref m_Spacing, value); }

    /// <summary>Wider gaps spread each row over the full width.</summary>
    public bool ExpandsHorizontalSpacing { get => m_ExpandHorizontalSpacing; set => Change(ref m_ExpandHorizontalSpacing, value); }

    /// <summary>The children of a row fill its width.</summary>
    public bool ChildForceExpandWidth { get => m_ChildForceExpandWidth; set => Change(ref m_ChildForceExpandWidth, value); }

    /// <summary>The children of a row are all as high as the row.</summary>
    public bool ChildForceExpandHeight { get => m_ChildForceExpandHeight; set => Change(ref m_ChildForceExpandHeight, value); }

    private bool IsLowerAligned => ChildAlignment >= TextAnchor.LowerLeft;

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        SetLayoutInput(GetMaxMinChildWidth() + PaddingAlong(LayoutAxis.Horizontal), -1f, -1f, LayoutAxis.Horizontal);
    }

    public override void CalculateLayoutInputVertical() => m_LayoutHeight = SetLayout(Rectangle.Width, LayoutAxis.Vertical, isInput: true);

    public override void SetLayoutHorizontal() => SetLayout(Rectangle.Width, LayoutAxis.Horizontal, isInput: false);

    public override void SetLayoutVertical() => SetLayout(Rectangle.Width, LayoutAxis.Vertical, isInput: false);

    private float GetMaxMinChildWidth()
    {
        float width = 0f;
        foreach (var child in Children)
            width = System.Math.Max(width, LayoutSizes.Of(child, LayoutAxis.Horizontal).Min);
        return width;
    }

    /// <summary>Lays the rows out, or only measures them. Lower aligned ones are filled from the last child and stacked from the bottom.</summary>
    private float SetLayout(float width, LayoutAxis axis, bool isInput)
    {
        float room = width - PaddingAlong(LayoutAxis.Horizontal);
        float y = IsLowerAligned ? Padding.Bottom : Padding.Top, rowWidth = 0f, rowHeight = 0f;
        for (int i = 0; i < Children.Count; i++)
        {
            var child = Children[IsLowerAligned ? Children.Count - 1 - i : i];
            // A child wider than the room is cut to it, so it fits an empty row and no empty row
            // is laid out before it.
            float childWidth = System.Math.Min(LayoutSizes.Of(child, LayoutAxis.Horizontal).Preferred, room);
            // Room 100, gap 10 and widths 40, 40, 30: the row grows to 50, then 100, and 130
            // exceeds the room, so the first two leave as a row of 90 once the trailing gap is
            // taken off.
            if (rowWidth + childWidth > room)
            {
                if (!isInput)
                    LayoutRow(rowWidth - m_Spacing.X, rowHeight, room, CalculateRowVerticalOffset(y, rowHeight), axis);
                m_RowList.Clear();
                y += rowHeight + m_Spacing.Y;
                (rowWidth, rowHeight) = (0f, 0f);
            }
            m_RowList.Add(child);
            rowHeight = System.Math.Max(rowHeight, LayoutSizes.Of(child, LayoutAxis.Vertical).Preferred);
            rowWidth += childWidth + (i < Children.Count - 1 ? m_Spacing.X : 0f);
        }
        if (!isInput)
            LayoutRow(rowWidth, rowHeight, room, CalculateRowVerticalOffset(y, rowHeight), axis);
        m_RowList.Clear();
        y += rowHeight + (IsLowerAligned ? Padding.Top : Padding.Bottom);
        if (isInput)
            SetLayoutInput(y, y, -1f, LayoutAxis.Vertical);
        return y;
    }

    private void LayoutRow(float width, float height, float room, float y, LayoutAxis axis)
    {
        int count = m_RowList.Count;
        float x = Padding.Left, extraWidth = 0f, extraGap = 0f;
        // A row of 90 in a room of 100 has 10 to spare: two children become 5 wider each, or their
        // single gap grows by 10, or the alignment decides how much of it goes before the row. A
        // lone child has no gap to widen, and is aligned instead.
        if (m_ChildForceExpandWidth)
            extraWidth = (room - width) / count;
        else if (m_ExpandHorizontalSpacing && count > 1)
            extraGap = (room - width) / (count - 1);
        else
            x += (room - width) * SpareBefore(LayoutAxis.Horizontal);

        for (int i = 0; i < count; i++)
        {
            // Lower aligned rows were gathered backwards, so reading them backwards again puts the
            // children in their normal order from the left.
            var child = m_RowList[IsLowerAligned ? count - 1 - i : i];
            float childWidth = System.Math.Min(LayoutSizes.Of(child, LayoutAxis.Horizontal).Preferred + extraWidth, room);
            float childHeight = m_ChildForceExpandHeight ? height : LayoutSizes.Of(child, LayoutAxis.Vertical).Preferred;
            if (axis == LayoutAxis.Horizontal)
                SetChild(child, axis, x, childWidth);
            else
                SetChild(child, axis, y + (height - childHeight) * SpareBefore(LayoutAxis.Vertical), childHeight);
            x += childWidth + m_Spacing.X + extraGap;
        }
    }

    /// <summary>
    /// Turns the running y into a distance from the top. Lower aligned, y counts from the bottom:
    /// height 200, y 10 and a row of 30 give 160.
    /// </summary>
    private float CalculateRowVerticalOffset(float y, float rowHeight)
        => IsLowerAligned ? Rectangle.Height - y - rowHeight
            : ChildAlignment >= TextAnchor.MiddleLeft ? (Rectangle.Height - m_LayoutHeight) * 0.5f + y
            : y;
}
