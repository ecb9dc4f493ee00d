/*
 * Lines up children along one axis and fits each into the room across it. For each axis, AddUp
 * reports the children's combined sizes as the group's own, and Set reads those totals back to
 * divide the actual room. AddUp must therefore run before Set, and the horizontal input call
 * before everything else, since it collects the children. Both take sizes from SizesOf, so totals
 * and shares agree.
 */
namespace Vantor;

/// <summary>Children beside each other.</summary>
public class RowLayout() : LineLayout(LayoutAxis.Horizontal);

/// <summary>Children below each other.</summary>
public class ColumnLayout() : LineLayout(LayoutAxis.Vertical);

/// <summary>
/// Children one after the other. They get what they prefer; too little room is shared by what they can do without,
/// spare room by how flexible they are.
/// </summary>
public abstract class LineLayout(LayoutAxis line) : LayoutGroup
{
    [Authored] public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Off: the children keep their widths.</summary>
    [Authored] public bool SetsWidth { get; set => Change(ref field, value); } = true;

    /// <summary>Off: the children keep their heights.</summary>
    [Authored] public bool SetsHeight { get; set => Change(ref field, value); } = true;

    /// <summary>All children share spare width, whether flexible or not.</summary>
    [Authored] public bool FillsWidth { get; set => Change(ref field, value); }

    /// <summary>All children share spare height, whether flexible or not.</summary>
    [Authored] public bool FillsHeight { get; set => Change(ref field, value); }

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        AddUp(LayoutAxis.Horizontal);
    }

    public override void CalculateLayoutInputVertical() => AddUp(LayoutAxis.Vertical);

    public override void SetLayoutHorizontal() => Set(LayoutAxis.Horizontal);

    public override void SetLayoutVertical() => Set(LayoutAxis.Vertical);

    private void AddUp(LayoutAxis axis)
    {
        float padding = PaddingAlong(axis), min = 0f, preferred = 0f, flexible = 0f;
        foreach (var child in Children)
        {
            var sizes = SizesOf(child, axis);
            if (axis == line)
                (min, preferred, flexible) = (min + sizes.Min + Spacing, preferred + sizes.Preferred + Spacing, flexible + sizes.Flexible);
            else
                (min, preferred, flexible) = (Math.Max(min, sizes.Min), Math.Max(preferred, sizes.Preferred), Math.Max(flexible, sizes.Flexible));
        }
        // Each child added a gap, one more than there are between them: three children of 50 with
        // gaps of 10 make 180 - 10 = 170. Without children only the padding is left.
        float spare = axis == line && Children.Count > 0 ? Spacing : 0f;
        SetLayoutInput(min - spare + padding, preferred - spare + padding, flexible, axis);
    }

    private void Set(LayoutAxis axis)
    {
        float start = axis == LayoutAxis.Horizontal ? Padding.Left : Padding.Top;
        float room = (axis == LayoutAxis.Horizontal ? Rectangle.Width : Rectangle.Height) - PaddingAlong(axis);
        bool setsSize = axis == LayoutAxis.Horizontal ? SetsWidth : SetsHeight;
        if (axis != line)
        {
            foreach (var child in Children)
            {
                var sizes = SizesOf(child, axis);
                // With min 50 and preferred 120, room of 200 gives 120, or 200 if the child is
                // flexible; room of 30 gives 50. The inner Max keeps the upper limit from falling
                // below the lower, on which Clamp would throw.
                float size = setsSize ? Math.Clamp(room, sizes.Min, sizes.Flexible > 0f ? Math.Max(room, sizes.Min) : sizes.Preferred) : sizes.Preferred;
                SetChild(child, axis, start + (room - size) * SpareBefore(axis), size);
            }
            return;
        }

        float min = (axis == LayoutAxis.Horizontal ? MinWidth : MinHeight) - PaddingAlong(axis);
        float preferred = (axis == LayoutAxis.Horizontal ? PreferredWidth : PreferredHeight) - PaddingAlong(axis);
        float flexible = axis == LayoutAxis.Horizontal ? FlexibleWidth : FlexibleHeight;
        // How far children get from min to preferred: totals of 100 and 300 in room of 200 give
        // 0.5, so a child with 40 and 100 gets 70. Equal totals skip the division by zero.
        float part = preferred > min ? Math.Clamp((room - min) / (preferred - min), 0f, 1f) : 1f;
        float spare = Math.Max(0f, room - preferred);
        // Flexible children use up the spare room; only without them is some left to shift the
        // whole line by the alignment.
        if (flexible == 0f)
            start += spare * SpareBefore(axis);
        foreach (var child in Children)
        {
            var sizes = SizesOf(child, axis);
            // Spare room of 90 with flexible 1 and 2 gives 30 and 60.
            float extra = flexible > 0f ? spare * sizes.Flexible / flexible : 0f;
            float size = sizes.Min + (sizes.Preferred - sizes.Min) * part;
            // a child that keeps its size stands in the middle of its share
            SetChild(child, axis, setsSize ? start : start + extra * SpareBefore(axis), setsSize ? size + extra : size);
            start += size + extra + Spacing;
        }
    }

    /// <summary>
    /// A length the group doesn't set is the child's current one, as both min and preferred, so it
    /// neither shrinks nor grows. Filling still gives it a share of spare room along the line,
    /// which stays empty around it.
    /// </summary>
    private LayoutSizes SizesOf(Rectangle child, LayoutAxis axis)
    {
        bool isWide = axis == LayoutAxis.Horizontal;
        float own = isWide ? child.Width : child.Height;
        var sizes = (isWide ? SetsWidth : SetsHeight) ? LayoutSizes.Of(child, axis) : new LayoutSizes(own, own, 0f);
        return (isWide ? FillsWidth : FillsHeight) ? sizes with { Flexible = Math.Max(1f, sizes.Flexible) } : sizes;
    }
}
