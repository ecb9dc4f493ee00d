/*
 * Divides the parent's width, less the spacing, between two columns and gives both the height of
 * the left column's picture. Creation fixes the picture's ratio, the vertical input pass computes
 * the sizes and reports the height to the LayoutElement, and the two placing passes write the
 * sizes to the columns before the base row runs. When some listed children are hidden,
 * UpdateTransformSizes computes sizes of its own and may change m_WidthRatio, which later
 * calculations then use.
 */
namespace KorvoStudios.KorvoUI.Layouts;

/// <summary>Two columns. The left one is as high as its picture wants; when one side is empty, the other gets all of the width.</summary>
public sealed class SplitLayoutGroup : RowLayout
{
    [Authored] public Image? m_Image;

    /// <summary>Whose width is split.</summary>
    [Authored] public Rectangle? m_ParentRectTransform;

    [Authored] public Rectangle? m_LeftTransform;
    [Authored] public Rectangle? m_RightTransform;
    [Authored] public List<Rectangle> m_LeftChildren = [];
    [Authored] public List<Rectangle> m_RightChildren = [];

    /// <summary>The left column's share.</summary>
    [Authored] public float m_WidthRatio = 0.75f;

    /// <summary>Height by width while there is no picture.</summary>
    [Authored] public float m_DefaultInverseRatio;

    private LayoutElement? m_LayoutElement;
    private Vector2 m_ImageSize;
    private Vector2 m_RemainderSize;
    private float m_ImageAspectRatio;

    /// <summary>
    /// The base row has to leave the sizes alone, because UpdateTransformSizes sets them.
    /// </summary>
    public SplitLayoutGroup() => SetsWidth = SetsHeight = false;

    /// <summary>
    /// A sprite 200 wide and 100 high gives 0.5, so a width times the result is the height that
    /// keeps the picture's shape.
    /// </summary>
    public static float GetNativeImageInverseAspectRatio(Image? image, float defaultRatio)
        => image?.Sprite is { } sprite ? sprite.Size.Y / sprite.Size.X : defaultRatio;

    public static int GetActiveChildrenCount(List<Rectangle> children) => children.Count(static c => c.Exists() && c.Owner.IsActiveInHierarchy);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_ImageAspectRatio = GetNativeImageInverseAspectRatio(m_Image, m_DefaultInverseRatio);
        m_LayoutElement = Get<LayoutElement>();
    }

    protected override void OnSizeChanged() => RecalculateContainerSize();

    public override void CalculateLayoutInputVertical()
    {
        // Comes first, because the height reported next is read from m_ImageSize.
        RecalculateContainerSize();
        SetContainerPreferredHeight(m_ImageSize.Y);
        base.CalculateLayoutInputVertical();
    }

    // the columns have their sizes before the row places them
    public override void SetLayoutHorizontal()
    {
        RecalculateContainerSize();
        UpdateTransformSizes();
        base.SetLayoutHorizontal();
    }

    public override void SetLayoutVertical()
    {
        UpdateTransformSizes();
        base.SetLayoutVertical();
    }

    public void RecalculateContainerSize()
    {
        if (m_ParentRectTransform is null)
            return;
        // With a parent 420 wide, a spacing of 20 and a ratio of 0.75, the left column gets 300
        // and the right one 100. A picture ratio of 0.5 makes both 150 high.
        float room = m_ParentRectTransform.Width - Spacing, width = room * m_WidthRatio;
        m_ImageSize = new(width, width * m_ImageAspectRatio);
        m_RemainderSize = new(room - width, m_ImageSize.Y);
    }

    public void SetContainerPreferredHeight(float height)
    {
        if (m_LayoutElement is not null)
            m_LayoutElement.PreferredHeight = height;
    }

    public void UpdateTransformSizes()
    {
        int left = GetActiveChildrenCount(m_LeftChildren), right = GetActiveChildrenCount(m_RightChildren);
        // With no listed child hidden, the stored sizes are used as they are, so
        // RecalculateContainerSize must have run before.
        if (left == m_LeftChildren.Count && right == m_RightChildren.Count)
        {
            SetSizes(m_ImageSize, m_RemainderSize);
            return;
        }
        // with all hidden there is nothing to share, and the ratio stays for those that come back
        var filled = left == 0 ? m_RightChildren : m_LeftChildren;
        // Just one side shows something here, so its list has at least one entry and the count
        // can't be zero when it divides.
        if ((left == 0) != (right == 0))
            m_WidthRatio = 1f / filled.Count * (left + right) / filled.Count;

        float width = m_ParentRectTransform?.Width ?? 0f, room = width - Spacing;
        float height = room * m_WidthRatio * m_ImageAspectRatio;
        // A side that shows nothing gets no width, and the other gets the parent's whole width,
        // spacing included, because there is no gap to keep. With both showing, the ratio splits
        // the room.
        float leftWidth = left == 0 ? 0f : right == 0 ? width : room * m_WidthRatio;
        float rightWidth = right == 0 ? 0f : left == 0 ? width : room - leftWidth;
        SetSizes(new(leftWidth, height), new(rightWidth, height));
    }

    private void SetSizes(Vector2 left, Vector2 right)
    {
        m_LeftTransform.SetSize(left);
        m_RightTransform.SetSize(right);
    }
}
