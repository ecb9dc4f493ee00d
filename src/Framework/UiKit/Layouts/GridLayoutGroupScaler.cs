/*
 * Fits the square cells of a fixed-column grid to the parent's width and scales the spacing along
 * with them. Creation fetches the grid, enabling records its cell size and spacing, a size change
 * recomputes both, and disabling writes the recorded values back. The recorded values are also the
 * base for scaling the spacing, so they have to be taken before the first resize.
 */
namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Makes the cells of a grid as large as its columns find room in the parent's width.</summary>
public sealed class GridLayoutGroupScaler : InterfacePart
{
    [Authored] public Rectangle? m_ParentRectTransform;
    [Authored] public Vector2 m_InitialCellSize;
    [Authored] public Vector2 m_InitialSpacing;

    private GridLayout? m_LayoutGroup;

    protected override void OnCreate() => m_LayoutGroup = Get<GridLayout>();

    protected override void OnEnable() => BackupInitialValues();

    protected override void OnDisable() => RestoreInitialValues();

    protected override void OnSizeChanged() => UpdateCellSize();

    public void BackupInitialValues()
    {
        if (m_LayoutGroup is null)
            return;
        // Zero means not yet recorded, so authored values, or those kept from an earlier enabling,
        // win over the grid's current ones.
        if (m_InitialCellSize == Vector2.Zero)
            m_InitialCellSize = m_LayoutGroup.CellSize;
        if (m_InitialSpacing == Vector2.Zero)
            m_InitialSpacing = m_LayoutGroup.Spacing;
    }

    public void RestoreInitialValues()
    {
        if (m_LayoutGroup is null)
            return;
        m_LayoutGroup.CellSize = m_InitialCellSize;
        m_LayoutGroup.Spacing = m_InitialSpacing;
    }

    public void UpdateCellSize()
    {
        if (m_LayoutGroup is not { Constraint: GridConstraint.FixedColumnCount, ConstraintCount: >= 1 and var columns } group || m_ParentRectTransform is null)
            return;
        float side = m_ParentRectTransform.Width / columns - group.Spacing.X * columns * 0.5f;
        group.CellSize = new(side);
        // A recorded cell 100 wide and a new side of 190 turn a spacing of 10 into 19. Without a
        // recorded width there is nothing to divide by, and the spacing stays.
        if (m_InitialCellSize.X > 0f)
            group.Spacing = m_InitialSpacing * (side / m_InitialCellSize.X);
    }
}
