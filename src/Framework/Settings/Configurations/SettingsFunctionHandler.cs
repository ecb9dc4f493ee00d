namespace KorvoStudios.Settings.Configurations;

/// <summary>What a game wants done when a row of the settings is used.</summary>
public class SettingsFunctionHandler(params Action[] actions)
{
    public event Action? Actions = (Action?)Delegate.Combine(actions);

    public static void TriggerFlowAction(string action, Dictionary<string, object?>? parameters) => DialogBuilder.TriggerFlowAction(action, parameters);

    public void InvokeActions() => Actions?.Invoke();
}

/// <summary>Deletes what a game has saved, once a parent has said yes.</summary>
public sealed class ResetHandler(params Action[] actions) : SettingsFunctionHandler(actions)
{
    public void ShowConfirmationPrompt()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true, MessageText = "RESET_ALL_CONFIRM_MSG", ConfirmButtonText = "CONFIRM_BUTTON_MSG", CancelButtonText = "CANCEL_BUTTON_MSG",
        };
        dialog.Cancelled += DialogPromptView.CloseView;
        dialog.Confirmed += DialogPromptView.CloseView;
        dialog.Confirmed += InvokeActions;
        dialog.ShowDialog();
    }
}
