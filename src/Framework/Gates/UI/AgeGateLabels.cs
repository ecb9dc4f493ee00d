/*
 * Lets a gate's texts be read and written as plain strings, while Show keeps each label's object
 * active only as long as its text has characters. A label that is not set reads as "" and ignores
 * what is written to it.
 */
namespace KorvoStudios.AgeGates.UI;

public sealed class AgeGateLabels : Component, IAgeGateLabels
{
    [Authored] public KUIText? m_ChallengePromptText;
    [Authored] public KUIText? m_TitleText;
    [Authored] public KUIText? m_TopTitleText;
    [Authored] public KUIText? m_MiddleTitleText;
    [Authored] public KUIText? m_BottomTitleText;
    [Authored] public KUIText? m_UserInputText;

    /// <summary>
    /// Writing Value through this reference goes past Show, so the object's visibility does not
    /// follow the text.
    /// </summary>
    public KUIText? TitleText => m_TitleText;
    public KUIText? TopTitleText => m_TopTitleText;

    public string ChallengePrompt { get => m_ChallengePromptText?.Value ?? ""; set => Show(m_ChallengePromptText, value); }
    public string Title { get => m_TitleText?.Value ?? ""; set => Show(m_TitleText, value); }
    public string TopTitle { get => m_TopTitleText?.Value ?? ""; set => Show(m_TopTitleText, value); }
    public string MiddleTitle { get => m_MiddleTitleText?.Value ?? ""; set => Show(m_MiddleTitleText, value); }
    public string BottomTitle { get => m_BottomTitleText?.Value ?? ""; set => Show(m_BottomTitleText, value); }
    public string UserInput { get => m_UserInputText?.Value ?? ""; set => Show(m_UserInputText, value); }

    private static void Show(KUIText? label, string text)
    {
        label?.Owner.IsActive = text.Length > 0;
        label?.Value = text;
    }
}
