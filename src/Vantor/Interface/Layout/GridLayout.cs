/*
 * Puts children into cells of one fixed size, whatever sizes they ask for themselves. The
 * horizontal input call collects the children, and the later steps read that list. The column
 * count is worked out anew from the current width each time, so the width must be set before the
 * height is asked.
 */
namespace Vantor;

public enum GridConstraint
{
    /// <summary>As many columns as fit.</summary>
    Flexible,

    FixedColumnCount,
    FixedRowCount,
}

/// <summary>Children in cells of one size, row by row from the upper left.</summary>
public class GridLayout : LayoutGroup
{
    [Authored] public Vector2 CellSize { get; set => Change(ref field, value); } = new(100f);

    [Authored] public Vector2 Spacing { get; set => Change(ref field, value); }

    [Authored] public GridConstraint Constraint { get; set => Change(ref field, value); }

    /// <summary>Of the columns or rows that <see cref="Constraint"/> fixes.</summary>
    [Authored] public int ConstraintCount { get; set => Change(ref field, value); } = 2;

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        float least = LengthOf(FixedColumns ?? 1, LayoutAxis.Horizontal);
        // Without fixed columns, one column is the least and a roughly square grid is preferred:
        // 10 children ask for 4 columns.
        SetLayoutInput(least, FixedColumns is null ? LengthOf((int)MathF.Ceiling(MathF.Sqrt(Children.Count)), LayoutAxis.Horizontal) : least, -1f, LayoutAxis.Horizontal);
    }

    public override void CalculateLayoutInputVertical()
    {
        int columns = Columns;
        float height = LengthOf((Children.Count + columns - 1) / columns, LayoutAxis.Vertical);
        SetLayoutInput(height, height, -1f, LayoutAxis.Vertical);
    }

    public override void SetLayoutHorizontal() => Set(LayoutAxis.Horizontal);

    public override void SetLayoutVertical() => Set(LayoutAxis.Vertical);

    /// <summary>
    /// A row count becomes columns by rounding up: 7 children in 3 rows need (7 + 2) / 3 = 3. At
    /// least 1, since callers divide by it.
    /// </summary>
    private int? FixedColumns => Constraint switch
    {
        GridConstraint.FixedColumnCount => Math.Max(1, ConstraintCount),
        GridConstraint.FixedRowCount => Math.Max(1, (Children.Count + ConstraintCount - 1) / Math.Max(1, ConstraintCount)),
        _ => null,
    };

    /// <summary>
    /// n cells have n - 1 gaps, so one gap is added to the room: 320 with cells of 100 and gaps of
    /// 10 gives 330 / 110 = 3. The 0.001 keeps rounding from losing a column that just fits.
    /// </summary>
    private int Columns => FixedColumns
        ?? Math.Max(1, (int)MathF.Floor((Rectangle.Width - PaddingAlong(LayoutAxis.Horizontal) + Spacing.X + 0.001f) / (CellSize.X + Spacing.X)));

    private void Set(LayoutAxis axis)
    {
        bool isWide = axis == LayoutAxis.Horizontal;
        int columns = Columns, rows = (Children.Count + columns - 1) / columns;
        // Only filled columns count, so 2 children in 5 columns are aligned as 2 cells.
        float used = LengthOf(isWide ? Math.Min(columns, Children.Count) : rows, axis);
        float start = (isWide ? Padding.Left : Padding.Top) + ((isWide ? Rectangle.Width : Rectangle.Height) - used) * SpareBefore(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            int cell = isWide ? i % columns : i / columns;
            SetChild(Children[i], axis, start + cell * (CellSize + Spacing)[(int)axis], CellSize[(int)axis]);
        }
    }

    private float LengthOf(int cells, LayoutAxis axis)
        => PaddingAlong(axis) + cells * CellSize[(int)axis] + Math.Max(0, cells - 1) * Spacing[(int)axis];
}
