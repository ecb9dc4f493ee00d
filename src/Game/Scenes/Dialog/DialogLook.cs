namespace Game;

/// <summary>
/// Lets a dialog say at a glance what it is. A question is answered with "Yes", and its harmless answer is green; a message has a
/// green "OK". Below a title the message is smaller. Once all this is settled, the arrow keys get their ways.
/// </summary>
public sealed class DialogLook : ViewComponent
{
    private const int SIZE_BELOW_TITLE = 34;
    private const string OK_KEY = "CONFIRM_BUTTON_MSG";
    private const string YES_KEY = "YES_BUTTON_MSG";
    private const string EXIT_QUESTION_KEY = "QUIT_CONFIRMATION_MESSAGE";

    [Authored] public DialogNavigationLayout? m_Navigation;

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        if (CurrentView is not DialogPromptView { m_ConfirmButton: { Text: { } confirmText } confirm, m_CancelButton: { } cancel, m_Message: { } message } dialog)
            return;
        bool isQuestion = cancel.Owner.IsActiveInHierarchy;
        if (isQuestion && confirmText.LocalizationKey == OK_KEY)
            confirmText.LocalizationKey = YES_KEY;

        // who can't read yet must find the way back into the game: stop, or play on
        bool isExit = message.LocalizationKey == EXIT_QUESTION_KEY;
        foreach (var added in dialog.m_ButtonsContainer!.GetAllInChildren<KUIButton>().Except([confirm, cancel]))
            added.SetAnswerLook("Kit/button-plain", null);
        confirm.SetAnswerLook(isQuestion ? "Kit/button-no" : "Kit/button-yes", isExit ? "Kit/picture-cross" : "Kit/picture-check");
        cancel.SetAnswerLook("Kit/button-yes", isExit ? "Kit/picture-play" : null);

        if (dialog.m_TitleContainer is { Owner.IsActive: true })
            message.FontData = message.FontData with { MaxSize = Math.Min(message.FontData.MaxSize, SIZE_BELOW_TITLE) };
        if (m_Navigation is null)
            return;
        var layout = m_Navigation.Owner.GetOrAdd<CanvasElementEvents>();
        m_Navigation.Initialize(layout);
        layout.ForceRebuild();
    }
}
