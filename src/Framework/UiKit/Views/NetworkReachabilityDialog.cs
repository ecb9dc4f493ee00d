namespace KorvoStudios.KorvoUI.Views.Dialogs;

/// <summary>Asks for the internet before something that needs it, and tells the player when there is none.</summary>
public static class NetworkReachabilityDialog
{
    public static bool IsNetworkReachable => KorvoInternetReachability.Instance.IsInternetReachable;

    /// <summary>Runs one of the two; the second once the player has closed the message.</summary>
    public static bool EvaluateConnectivity(Action? reachable, Action? unreachable)
    {
        if (!IsNetworkReachable)
        {
            ShowNetworkUnreachable(unreachable);
            return false;
        }
        reachable?.Invoke();
        return true;
    }

    public static void ShowNetworkUnreachable(Action? closed)
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            ConfirmButtonText = LocalizationKeys.DIALOG_CONFIRM_BUTTON,
            MessageText = LocalizationKeys.NETWORK_UNREACHABLE_DIALOG_MESSAGE,
            TitleText = LocalizationKeys.NETWORK_UNREACHABLE_DIALOG_TITLE,
        };
        dialog.Confirmed += TriggerCloseFlowAction;
        dialog.Closed += closed;
        dialog.ShowDialog();
    }

    private static void TriggerCloseFlowAction() => DialogBuilder.TriggerFlowAction(FlowActions.CLOSE, null);

    private static class FlowActions
    {
        public const string CLOSE = "CLOSE";
    }

    private static class LocalizationKeys
    {
        public const string DIALOG_CONFIRM_BUTTON = "CONFIRM_BUTTON_MSG";
        public const string NETWORK_UNREACHABLE_DIALOG_MESSAGE = "NO_INTERNET2_POPUP_MSG_2";
        public const string NETWORK_UNREACHABLE_DIALOG_TITLE = "NO_INTERNET2_POPUP_MSG";
    }
}
