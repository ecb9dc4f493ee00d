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

    protected override void Fit(TextMesh mesh, string text, Vector3 box)
    {
        m_LastShape = (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);
        float width = GetLineWidth(0, box);
        if (Calculator.GetTextWidth(text) < width)
            ShowOnOneLine(mesh, text, width);
        else
            mesh.Text = SplitWordsInLine(text, box);
    }

    protected override float GetLineWidth(int line, Vector3 box)
        => GetLineInfo(line, MaxLines, box.X, box.Y, m_MarginX_Percent, m_MarginY_Percent).Width;

    protected override bool HasLine(int line, Vector3 box) => line < MaxLines;

    protected override bool HasShapeChanged() => m_LastShape != (Transform.LocalScale, m_MarginX_Percent, m_MarginY_Percent);
}

/// <summary>Greets in the player's language until something else is written.</summary>
public sealed class EllipsoidLocalizedText : EllipsoidMultilineText
{
    [Authored] public string m_DefaultText = "";
    [Authored] public string m_LocalizedKey = "";

    public override string InitialText => GetLocalizedText(m_LocalizedKey, m_DefaultText);

    protected override void OnStart()
    {
        base.OnStart();
        UpdateText(InitialText);
    }
}
