namespace Vantor;

public enum LayoutAxis
{
    Horizontal,
    Vertical,
}

/// <summary>
/// Says how large its object would like to be. A negative length means: no opinion. Of several elements on one object
/// the one with the higher priority decides, at equal priority the larger length.
/// </summary>
public interface ILayoutElement
{
    float MinWidth => 0f;
    float PreferredWidth { get; }

    /// <summary>Its share of the room that is left over.</summary>
    float FlexibleWidth => -1f;

    float MinHeight => 0f;
    float PreferredHeight { get; }

    /// <inheritdoc cref="FlexibleWidth"/>
    float FlexibleHeight => -1f;

    int LayoutPriority => 0;

    /// <summary>The widths are about to be read; those of the children are known.</summary>
    void CalculateLayoutInputHorizontal() { }

    /// <summary>The heights are about to be read; all widths are set.</summary>
    void CalculateLayoutInputVertical() { }
}

/// <summary>Sets the size of its own object or the places of its children. Parents are asked before their children.</summary>
public interface ILayoutController
{
    void SetLayoutHorizontal() { }

    void SetLayoutVertical() { }
}

/// <summary>Wants to hear of the next layout pass: once, then it has to register again.</summary>
public interface ICanvasElement
{
    void Rebuild();

    /// <summary>All areas have their sizes and places.</summary>
    void LayoutComplete();

    /// <summary>Everything is ready to be drawn.</summary>
    void GraphicUpdateComplete();
}
