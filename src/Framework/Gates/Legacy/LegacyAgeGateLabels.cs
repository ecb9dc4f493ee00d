namespace KorvoStudios.AgeGates.Legacy.UI;

/// <summary>Text meshes as the texts of a gate. It has three lines; what goes to the others is lost.</summary>
public sealed class LegacyAgeGateLabels : Component, IAgeGateLabels
{
    [Authored] public TextMesh? ChallengePromptText { get; set; }
    [Authored] public TextMesh? TitleText { get; set; }
    [Authored] public TextMesh? UserInputText { get; set; }

    public string ChallengePrompt { get => ChallengePromptText?.Text ?? ""; set => Show(ChallengePromptText, value); }
    public string Title { get => TitleText?.Text ?? ""; set => Show(TitleText, value); }
    public string UserInput { get => UserInputText?.Text ?? ""; set => Show(UserInputText, value); }
    public string TopTitle { get => ""; set { } }
    public string MiddleTitle { get => ""; set { } }
    public string BottomTitle { get => ""; set { } }

    private static void Show(TextMesh? mesh, string text)
    {
        mesh?.Owner.IsActive = text.Length > 0;
        mesh?.Text = text;
    }
}
