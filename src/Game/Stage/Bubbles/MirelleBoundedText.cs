namespace Game;

/// <summary>Fills a box: with several lines, which get smaller when they are given all at once and are too many, or with one.</summary>
public class MirelleBoundedText : BubbleText
{
    private const string ENGLISH_LOCALIZATION_KEY = "en";
    private const float OTHER_LANGUAGES_ARE_SMALLER_BY = 0.0025f;

    [Authored] public bool m_IsMultiline;
    [Authored] public float m_CharacterSizeMin = 0.02f;
    [Authored] public float m_MultilineCharacterSizeStep = 0.5f;

    // 0 until a text was short enough for one line
    private float m_LineHeight;
    private float? m_LineLength;

    /// <summary>The text with its line breaks. One that is shorter than a line stays as it is.</summary>
    public string ResolveMultilineTextSize(string text, float lineLength)
    {
        Initialize();
        m_LineLength = lineLength;
        return Calculator.GetTextWidth(text) < lineLength ? text : SplitWordsInLine(text.Split(' '));
    }

    protected override float GetStartSize()
        => CoreServices.Get<ILocalizationService>()?.Locale?.ID is null or ENGLISH_LOCALIZATION_KEY
            ? m_DefaultCharacterSize : m_DefaultCharacterSize - OTHER_LANGUAGES_ARE_SMALLER_BY;

    /// <summary>What is shown in place of a text.</summary>
    protected virtual string ParseAndReplaceText(string text) => text;

    protected override void Fit(TextMesh mesh, string text)
    {
        mesh.Text = text = ParseAndReplaceText(text);
        float width = Calculator.Width;
        if (width < GetMaxWidth())
        {
            if (text.Length > 0)
                m_LineHeight = Calculator.Height;
            ShowOnOneLine(mesh, text, GetMaxWidth());
        }
        else if (m_IsMultiline)
            FitLines(mesh, text);
        else
            mesh.CharacterSize = Math.Min(mesh.CharacterSize, Math.Max(GetMaxWidth() / width * mesh.CharacterSize, m_CharacterSizeMin));
    }

    protected override float GetLineWidth(int line) => m_LineLength ?? GetMaxWidth();

    protected override bool HasLine(int line) => GetMaxHeight() >= (line + 1) * m_LineHeight;

    private void FitLines(TextMesh mesh, string text)
    {
        mesh.Text = ResolveMultilineTextSize(text, GetMaxWidth());
        while (GetMaxHeight() < Calculator.Height && mesh.CharacterSize > m_CharacterSizeMin && m_MultilineCharacterSizeStep > 0f)
        {
            mesh.CharacterSize = Math.Max(mesh.CharacterSize - m_MultilineCharacterSizeStep, m_CharacterSizeMin);
            mesh.Text = ResolveMultilineTextSize(text, GetMaxWidth());
        }
    }
}

/// <summary>The text of a square bubble.</summary>
public sealed class MirelleLocalizedText : MirelleBoundedText;
