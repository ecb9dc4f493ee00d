namespace Game;

/// <summary>Fills an oval: each line is as long as the oval is wide at its height.</summary>
public class EllipsoidMultilineText : BubbleText
{
    private const float SMALLEST_SIZE = 0.7f;
    private const float SIZE_STEP = 0.05f;

    /// <summary>0 counts as one line.</summary>
    [Authored] public int m_MaxLines = 3;

    /// <summary>See <see cref="GetLengthWithoutMargins"/>.</summary>
    [Authored] public float m_MarginX_Percent;

    /// <inheritdoc cref="m_MarginX_Percent"/>
    [Authored] public float m_MarginY_Percent;

    private (Vector3 Scale, float MarginX, float MarginY) m_LastShape;
    private Vector3[] m_Vertices = [];

    /// <summary>The ends of the lines in the world, down the right side and up the left, as <see cref="UpdateBoundingMeshVertices"/> found them.</summary>
    public IReadOnlyList<Vector3> Vertices => m_Vertices;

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

    /// <summary>Of its widest line.</summary>
    public float GetCurrentLineWidth(string text)
    {
        Initialize();
        return Calculator.GetTextWidth(text);
    }

    /// <summary>The text with its line breaks. One that fits one line stays as it is.</summary>
    public string ResolveMultilineText(string text) => FitsOneLine(text) ? text : SplitWordsInLine(GetWords(text));

    /// <summary>Gives the letters a material of their own in the text's colour. False without a font.</summary>
    public bool LoadFontMaterial()
    {
        Initialize();
        if (!m_TextMesh!.Font.Exists())
            return false;
        m_TextMesh.Material.Color = m_TextColor;
        return true;
    }

    public void UpdateBoundingMeshVertices()
    {
        var middle = Transform.Position;
        m_Vertices = new Vector3[2 * MaxLines];
        for (int i = 0; i < MaxLines; i++)
        {
            var (width, y) = GetLineInfo(i, MaxLines, GetMaxWidth(), GetMaxHeight(), m_MarginX_Percent, m_MarginY_Percent);
            m_Vertices[i] = new(middle.X + width / 2f, middle.Y + y, 0f);
            m_Vertices[^(i + 1)] = new(middle.X - width / 2f, middle.Y + y, 0f);
        }
    }

    /// <summary>For tools, which draw the <see cref="Vertices"/>; the game shows nothing.</summary>
    public void DisplayBoundingMesh() => UpdateBoundingMeshVertices();

    /// <summary>How many lines these words fill. Beyond <see cref="m_MaxLines"/> it isn't counted.</summary>
    /// <param name="lineCount">The least that is wanted.</param>
    public int GetNumberOfLinesNeeded(string text, int lineCount)
    {
        Initialize();
        // a short text may be shown larger
        float shownSize = m_TextMesh!.CharacterSize;
        m_TextMesh.CharacterSize = GetStartSize();
        string[] words = GetWords(text);
        m_CurrentLines = lineCount;
        while (m_CurrentLines < MaxLines && !Split(words, breaksWords: false, out _))
            m_CurrentLines++;
        m_TextMesh.CharacterSize = shownSize;
        return Math.Min(m_CurrentLines, words.Length);
    }

    protected override void Fit(TextMesh mesh, string text)
    {
        m_LastShape = (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);
        if (FitsOneLine(text))
            ShowOnOneLine(mesh, text, GetMaxLineWidth(0, 1));
        else
            mesh.Text = ResolveMultilineText(text);
    }

    // smaller letters leave room for more
    protected override int GetMaxLines() => (int)(MaxLines * GetStartSize() / m_TextMesh!.CharacterSize + 0.01f);

    protected override bool Shrink(TextMesh mesh) => Shrink(mesh, SIZE_STEP, SMALLEST_SIZE);

    protected override float GetLineWidth(int line, int lineCount) => GetMaxLineWidth(line, lineCount);

    protected override bool HasShapeChanged() => m_LastShape != (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);

    // a single line stands in the middle, where the oval is widest
    private bool FitsOneLine(string text) => GetCurrentLineWidth(text) < GetMaxLineWidth(0, 1);
}

/// <summary>The text of a round bubble.</summary>
public sealed class EllipsoidLocalizedText : EllipsoidMultilineText;
