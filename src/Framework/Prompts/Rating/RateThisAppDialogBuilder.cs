namespace KorvoStudios.RateThisApp;

/// <summary>The question, for stores that don't ask it themselves.</summary>
public sealed class RateThisAppDialogBuilder
{
    /// <summary>Who subscribes after <see cref="Show"/> is not told.</summary>
    public event Action? Closed;

    public bool UseAgeGate { get; set; } = true;

    public int MaxAgeGateAttempts { get; set; } = 2;

    public void Show()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true, IsInternetEnabled = true, TitleText = "RATE_APP_BTN", MessageText = "RATE_THIS_APP_MSG", ConfirmButtonText = "RATE_THIS_APP_YES",
        };
        dialog.Closed += Closed;
        dialog.Confirmed += UseAgeGate ? ShowAgeGate : Rate;
        dialog.ShowDialog();
    }

    private void ShowAgeGate()
    {
        var gate = new AgeGateBuilder { MaxAttempts = MaxAgeGateAttempts };
        gate.Succeeded += Rate;
        gate.Failed += CloseDialog;
        gate.ShowAgeGate();
    }

    private static void Rate()
    {
        if (RateThisAppManager.Current is not { } manager)
            return;
        manager.HandleRateItPressed();
        CloseDialog();
    }

    // after a gate the dialog has gone by itself, and "CLOSE" would hit the screen below
    private static void CloseDialog()
    {
        if (FlowManager.Current?.CurrentView is DialogPromptView)
            DialogBuilder.TriggerFlowAction(FlowActions.CLOSE, null);
    }

    private static class FlowActions
    {
        public const string CLOSE = FlowManager.FLOW_ACTION_CLOSE;
    }
}
