namespace Vantor;

public enum TextAlignment { Left, Center, Right }

/// <summary>Bold thickens the letters of whatever font; their widths stay.</summary>
[Flags]
public enum FontStyle { Normal = 0, Bold = 1, Italic = 2 }

/// <summary>How a text is set. Lengths are in the units of Size, the height of the letters' square.</summary>
/// <param name="IsRich">Tags are obeyed: &lt;b&gt;, &lt;i&gt;, &lt;color=#rrggbb&gt;, &lt;size=30&gt;.</param>
/// <param name="LineSpacing">Times the height of a line.</param>
/// <param name="WrapWidth">Longest line; breaks are made at spaces, and inside a word only when it is longer than a line.</param>
public readonly record struct TextStyle(
    Font Font,
    float Size,
    FontStyle FontStyle = FontStyle.Normal,
    bool IsRich = false,
    TextAlignment Alignment = TextAlignment.Left,
    float LineSpacing = 1f,
    float WrapWidth = float.PositiveInfinity);

/// <summary>One line as laid out.</summary>
/// <param name="Start">Where it begins in the text, tags counted.</param>
/// <param name="Left">From the left edge of the whole text.</param>
/// <param name="Baseline">Down from the upper edge of the whole text.</param>
public readonly record struct TextLine(int Start, int End, float Left, float Width, float Baseline);

/// <summary>A rim around the letters, in a colour of its own; a clear one is none.</summary>
/// <param name="Width">By which share of their size it makes the letters thicker.</param>
public readonly record struct TextContour(Color Color, float Width = 0.17f);
