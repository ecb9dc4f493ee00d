namespace Vantor;

/// <summary>How a label sets its text. Change one value with "with".</summary>
public sealed record FontData
{
    /// <summary><see cref="Vantor.Font.Main"/> when none.</summary>
    public Font? Font { get; init; }

    public int Size { get; init; } = 30;

    public FontStyle FontStyle { get; init; }

    public TextAnchor Alignment { get; init; } = TextAnchor.MiddleCenter;

    public float LineSpacing { get; init; } = 1f;

    public bool IsRich { get; init; } = true;

    /// <summary>Long lines are broken at spaces; else they run out of the area.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>Lines that find no room are left out; else they run out of the area.</summary>
    public bool Truncates { get; init; }

    /// <summary>The largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> with which all of the text finds room is taken.</summary>
    public bool BestFit { get; init; }

    public int MinSize { get; init; } = 10;

    public int MaxSize { get; init; } = 40;
}
