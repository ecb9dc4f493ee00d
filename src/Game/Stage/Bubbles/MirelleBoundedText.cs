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

    protected override float GetStartSize()
        => CoreServices.Get<ILocalizationService>()?.Locale?.ID is null or ENGLISH_LOCALIZATION_KEY
            ? m_DefaultCharacterSize : m_DefaultCharacterSize - OTHER_LANGUAGES_ARE_SMALLER_BY;

    protected override void Fit(TextMesh mesh, string text, Vector3 box)
    {
        mesh.Text = text;
        float width = Calculator.Width;
        if (width < box.X)
        {
            if (text.Length > 0)
                m_LineHeight = Calculator.Height;
            ShowOnOneLine(mesh, text, box.X);
        }
        else if (m_IsMultiline)
            FitLines(mesh, text, box);
        else
            mesh.CharacterSize = Math.Min(mesh.CharacterSize, Math.Max(box.X / width * mesh.CharacterSize, m_CharacterSizeMin));
    }

    protected override float GetLineWidth(int line, Vector3 box) => box.X;

    protected override bool HasLine(int line, Vector3 box) => box.Y >= (line + 1) * m_LineHeight;

    private void FitLines(TextMesh mesh, string text, Vector3 box)
    {
        mesh.Text = SplitWordsInLine(text, box);
        while (box.Y < Calculator.Height && mesh.CharacterSize > m_CharacterSizeMin && m_MultilineCharacterSizeStep > 0f)
        {
            mesh.CharacterSize = Math.Max(mesh.CharacterSize - m_MultilineCharacterSizeStep, m_CharacterSizeMin);
            mesh.Text = SplitWordsInLine(text, box);
        }
    }
}

/// <inheritdoc cref="EllipsoidLocalizedText"/>
public sealed class MirelleLocalizedText : MirelleBoundedText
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
