namespace Game;

/// <summary>Fills a box: with several lines, which get smaller when they are given all at once and are too many, or with one.</summary>
public class MirelleBoundedText : BubbleText
{
    private const string ENGLISH_LOCALIZATION_KEY = "en";
    private const float OTHER_LANGUAGES_ARE_SMALLER_BY = 0.0025f;

    [Authored] public bool m_IsMultiline;
    [Authored] public float m_CharacterSizeMin = 0.02f;
    [Authored] public float m_MultilineCharacterSizeStep = 0.5f;

    private float m_LineHeight;
    private float? m_LineLength;

    /// <summary>The text with its line breaks. One that is shorter than a line stays as it is.</summary>
    public string ResolveMultilineTextSize(string text, float lineLength)
    {
        Initialize();
        m_LineLength = lineLength;
        return Calculator.GetTextWidth(text) < lineLength ? text : SplitWordsInLine(GetWords(text));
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
        m_LineHeight = Calculator.Height / mesh.CharacterSize;
        if (width < GetMaxWidth())
            ShowOnOneLine(mesh, text, GetMaxWidth());
        else if (m_IsMultiline)
            mesh.Text = ResolveMultilineTextSize(text, GetMaxWidth());
        else
            mesh.CharacterSize = Math.Min(mesh.CharacterSize, Math.Max(GetMaxWidth() / width * mesh.CharacterSize, m_CharacterSizeMin));
    }

    protected override int GetMaxLines() => Math.Max((int)(GetMaxHeight() / (m_LineHeight * m_TextMesh!.CharacterSize)), 1);

    protected override bool Shrink(TextMesh mesh) => Shrink(mesh, m_MultilineCharacterSizeStep, m_CharacterSizeMin);

    protected override float GetLineWidth(int line, int lineCount) => m_LineLength ?? GetMaxWidth();
}

/// <summary>The text of a square bubble.</summary>
public sealed class MirelleLocalizedText : MirelleBoundedText;
