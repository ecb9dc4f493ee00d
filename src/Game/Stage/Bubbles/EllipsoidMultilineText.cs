namespace Game;

/// <summary>Fills an oval: each line is as long as the oval is wide at its height.</summary>
public class EllipsoidMultilineText : BubbleText
{
    /// <summary>0 counts as one line.</summary>
    [Authored] public int m_MaxLines = 3;

    /// <summary>See <see cref="GetLengthWithoutMargins"/>.</summary>
    [Authored] public float m_MarginX_Percent;

    /// <inheritdoc cref="m_MarginX_Percent"/>
    [Authored] public float m_MarginY_Percent;

    private (Vector3 Scale, float MarginX, float MarginY) m_LastShape;

    private int MaxLines => Math.Max(m_MaxLines, 1);

    /// <param name="i">The line, from the top, counted from 0.</param>
    /// <param name="n">How many lines there are.</param>
    /// <returns>The line's width, and its height above the middle.</returns>
    public static (float Width, float Y) GetLineInfo(int i, int n, float maxWidth, float maxHeight, float marginX, float marginY)
    {
        if (n < 2 || i < 0 || i > n || 2 * i + 1 == n)
            return (GetLengthWithoutMargins(maxWidth, marginX, bothSides: true), 0f);
        float height = GetLengthWithoutMargins(maxHeight, marginY, bothSides: true);
        float y = height / 2f - (i + 0.5f) * height / n;
        return (GetLengthWithoutMargins(GetLineWidthForEllipse(y, maxWidth, maxHeight), marginX, bothSides: true), y);
    }

    /// <summary>How wide an oval is at a height above its middle. Below the oval that is no number.</summary>
    public static float GetLineWidthForEllipse(float y, float maxWidth, float maxHeight)
    {
        float a = maxWidth / 2f, b = maxHeight / 2f;
        return y > b || a <= 0f || b <= 0f ? 0f : 2f * MathF.Sqrt(a * a * (1f - y * y / (b * b)));
    }

    /// <param name="margin">On one side; 0.1 and 10 are both a tenth.</param>
    public static float GetLengthWithoutMargins(float length, float margin, bool bothSides)
    {
        if (margin <= 0f)
            return length;
        while (margin >= 1f)
            margin /= 100f;
        return length * (1f - Math.Min(bothSides ? 2f * margin : margin, 1f));
    }

    /// <summary>In the box as it is now.</summary>
    public float GetMaxLineWidth(int line, int lineCount)
        => GetLineInfo(line, lineCount, GetMaxWidth(), GetMaxHeight(), m_MarginX_Percent, m_MarginY_Percent).Width;

    /// <summary>How many lines these words fill. Beyond <see cref="m_MaxLines"/> it isn't counted.</summary>
    /// <param name="lineCount">The least that is wanted.</param>
    public int GetNumberOfLinesNeeded(string text, int lineCount)
    {
        Initialize();
        // a short text may be shown larger
        float shownSize = m_TextMesh!.CharacterSize;
        m_TextMesh.CharacterSize = GetStartSize();
        string[] words = text.Split(' ');
        while (!HaveRoom(words, lineCount) && lineCount < MaxLines)
            lineCount++;
        m_TextMesh.CharacterSize = shownSize;
        return Math.Min(lineCount, words.Length);
    }

    protected override void Fit(TextMesh mesh, string text)
    {
        m_LastShape = (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);
        float width = GetLineWidth(0);
        if (Calculator.GetTextWidth(text) < width)
            ShowOnOneLine(mesh, text, width);
        else
            mesh.Text = SplitWordsInLine(text);
    }

    protected override float GetLineWidth(int line) => GetMaxLineWidth(line, MaxLines);

    protected override bool HasLine(int line) => line < MaxLines;

    protected override bool HasShapeChanged() => m_LastShape != (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);

    private bool HaveRoom(string[] words, int lineCount)
    {
        string current = "";
        int line = 0;
        foreach (string word in words)
        {
            string candidate = current.Length == 0 ? word : current + " " + word;
            bool isTooLong = Calculator.GetTextWidth(candidate) > GetMaxLineWidth(line, lineCount);
            if (isTooLong && ++line >= lineCount)
                return false;
            current = isTooLong ? word : candidate;
        }
        return true;
    }
}

/// <summary>The text of a round bubble.</summary>
public sealed class EllipsoidLocalizedText : EllipsoidMultilineText;
