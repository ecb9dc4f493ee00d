namespace Vantor;

/// <summary>Sets lengths of its object for layouts by hand; -1: not set.</summary>
public class LayoutElement : InterfacePart, ILayoutElement
{
    [Authored] private float m_MinWidth = -1f;
    [Authored] private float m_MinHeight = -1f;
    [Authored] private float m_PreferredWidth = -1f;
    [Authored] private float m_PreferredHeight = -1f;
    [Authored] private float m_FlexibleWidth = -1f;
    [Authored] private float m_FlexibleHeight = -1f;
    [Authored] private bool m_IsIgnored;

    public float MinWidth { get => m_MinWidth; set => Change(ref m_MinWidth, value); }
    public float MinHeight { get => m_MinHeight; set => Change(ref m_MinHeight, value); }
    public float PreferredWidth { get => m_PreferredWidth; set => Change(ref m_PreferredWidth, value); }
    public float PreferredHeight { get => m_PreferredHeight; set => Change(ref m_PreferredHeight, value); }
    public float FlexibleWidth { get => m_FlexibleWidth; set => Change(ref m_FlexibleWidth, value); }
    public float FlexibleHeight { get => m_FlexibleHeight; set => Change(ref m_FlexibleHeight, value); }

    /// <summary>The parent's layout group leaves the object where it is.</summary>
    public bool IsIgnored { get => m_IsIgnored; set => Change(ref m_IsIgnored, value); }

    public int LayoutPriority => 1;

    public void CalculateLayoutInputHorizontal() { }

    public void CalculateLayoutInputVertical() { }

    private static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        InterfaceLayout.Mark();
    }
}
