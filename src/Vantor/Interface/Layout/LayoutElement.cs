namespace Vantor;

/// <summary>Sets lengths of its object for layouts by hand; -1: not set.</summary>
public class LayoutElement : InterfacePart, ILayoutElement
{
    [Authored] public float MinWidth { get; set => Change(ref field, value); } = -1f;
    [Authored] public float MinHeight { get; set => Change(ref field, value); } = -1f;
    [Authored] public float PreferredWidth { get; set => Change(ref field, value); } = -1f;
    [Authored] public float PreferredHeight { get; set => Change(ref field, value); } = -1f;
    [Authored] public float FlexibleWidth { get; set => Change(ref field, value); } = -1f;
    [Authored] public float FlexibleHeight { get; set => Change(ref field, value); } = -1f;

    /// <summary>The parent's layout group leaves the object where it is.</summary>
    [Authored] public bool IsIgnored { get; set => Change(ref field, value); }

    public int LayoutPriority => 1;
}
