using Keys = KorvoStudios.KorvoUI.Views.Dialogs.DialogPromptView.FlowParameterKeys;

namespace KorvoStudios.KorvoUI.Views.Dialogs;

/// <summary>A message box in the making. Fill it, then show it; whoever subscribes later is told as well.</summary>
public sealed class DialogBuilder
{
    private static readonly EngineLocal<HashSet<(string? Title, string? Message)>> s_Waiting = new(() => []);

    private readonly Dictionary<string, Action> m_DynamicButtons = [];
    private readonly List<Rectangle> m_DynamicContent = [];

    public static class FlowActionKeys
    {
        public const string CLOSE = "CLOSE";
    }

    /// <summary>The confirm button was pressed. The dialog stays until somebody fires "CLOSE".</summary>
    public event Action? Confirmed;

    /// <inheritdoc cref="Confirmed"/>
    public event Action? Cancelled;

    public event Action? Opened;

    public event Action? Closed;

    /// <summary>None: the game's usual one.</summary>
    public KUIStyleResource? Style { get; set; }

    public string? TitleText { get; set; }
    public string? MessageText { get; set; }
    public string? ScrollMessageText { get; set; }

    /// <summary>A button shows when it has a text or somebody listens to it.</summary>
    public string? ConfirmButtonText { get; set; }

    /// <inheritdoc cref="ConfirmButtonText"/>
    public string? CancelButtonText { get; set; }

    /// <summary>The texts are keys of the string tables.</summary>
    public bool IsLocalized { get; set; }

    public bool IsBackgroundButtonEnabled { get; set; } = true;
    public bool IsOverlayEnabled { get; set; } = true;
    public bool IsCloseButtonActive { get; set; } = true;

    /// <summary>Says so when the internet goes while the dialog is open.</summary>
    public bool IsInternetEnabled { get; set; }

    /// <summary>Negative: the standard size.</summary>
    public int TextSizeOverride { get; set; } = -1;

    /// <summary>The action that opens the dialog.</summary>
    public string FlowAction { get; set; } = "GO_TO_DIALOG_PROMPT";

    /// <summary>Sent along, in place of the dialog's own of the same key.</summary>
    public Dictionary<string, object?> FlowParameters { get; } = [];

    /// <summary>One more answer. Of one text the first callback stays.</summary>
    public void AddButton(string? text, Action? callback)
    {
        if (!string.IsNullOrEmpty(text) && callback is not null)
            m_DynamicButtons.TryAdd(text, callback);
    }

    /// <summary>Shown below the message.</summary>
    public void AddContent(Rectangle? content)
    {
        if (content is not null)
            m_DynamicContent.Add(content);
    }

    /// <summary>The answer to a tap: it comes over any view, and is dropped during a change of screens.</summary>
    public void ShowDialog()
    {
        // under the hub nobody would see it, and it would keep all touches from the hub's own gate and question
        if (FlowManager.Current?.Cover is not null)
            ShowDialogInTurn();
        else
            TriggerFlowAction(FlowAction, CreateFlowParameters());
    }

    /// <summary>
    /// News that may come at any time: it waits for the end of a change of screens, and for whatever is in front to go. The same
    /// news waits once, however many taps have brought it.
    /// </summary>
    public void ShowDialogInTurn()
    {
        var news = (TitleText, MessageText);
        if (FlowManager.Current is not { } flow || !s_Waiting.Value.Add(news))
            return;
        flow.WhenScreenIsInFront(() =>
        {
            s_Waiting.Value.Remove(news);
            ShowDialog();
        });
    }

    public Dictionary<string, object?> CreateFlowParameters()
    {
        var parameters = new Dictionary<string, object?>
        {
            [KUIView.FlowParameterKeys.STYLE] = Style,
            [Keys.DYNAMIC_BUTTONS] = m_DynamicButtons,
            [Keys.DYNAMIC_CONTENT] = m_DynamicContent,
            [Keys.IS_BACKGROUND_BUTTON_ENABLED] = IsBackgroundButtonEnabled,
            [Keys.IS_OVERLAY_ENABLED] = IsOverlayEnabled,
            [Keys.IS_LOCALIZED] = IsLocalized,
            [Keys.IS_CLOSE_BUTTON_ACTIVE] = IsCloseButtonActive,
            [Keys.IS_INTERNET_ENABLED] = IsInternetEnabled,
            [Keys.IS_CONFIRM_BUTTON_ENABLED] = Confirmed is not null || !string.IsNullOrEmpty(ConfirmButtonText),
            [Keys.IS_CANCEL_BUTTON_ENABLED] = Cancelled is not null || !string.IsNullOrEmpty(CancelButtonText),
            [Keys.Actions.CANCELLED_ACTION] = () => Cancelled?.Invoke(),
            [Keys.Actions.CLOSED_ACTION] = () => Closed?.Invoke(),
            [Keys.Actions.CONFIRMED_ACTION] = () => Confirmed?.Invoke(),
            [Keys.Actions.OPENED_ACTION] = () => Opened?.Invoke(),
            [Keys.Text.NO_BUTTON] = CancelButtonText,
            [Keys.Text.YES_BUTTON] = ConfirmButtonText,
            [Keys.Text.MESSAGE] = MessageText,
            [Keys.Text.SCROLLABLE_MESSAGE] = ScrollMessageText,
            [Keys.Text.TITLE] = TitleText,
            [Keys.Text.TEXT_SIZE_OVERRIDE] = TextSizeOverride,
        };
        foreach (var (key, value) in FlowParameters)
            parameters[key] = value;
        return parameters;
    }

    public static bool TriggerFlowAction(string action, Dictionary<string, object?>? parameters)
        => action.Length > 0 && FlowManager.Current?.TriggerAction(action, parameters) == true;
}
