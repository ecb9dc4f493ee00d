namespace KorvoStudios.KorvoUI.Views.Dialogs;

/// <summary>A message box in the making. Fill it, then show it; whoever subscribes later is told as well.</summary>
public sealed class DialogBuilder
{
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

    public void ShowDialog() => TriggerFlowAction(FlowAction, CreateFlowParameters());

    public Dictionary<string, object?> CreateFlowParameters()
    {
        var parameters = new Dictionary<string, object?>
        {
            ["STYLE"] = Style,
            ["DYNAMIC_BUTTONS"] = m_DynamicButtons,
            ["DYNAMIC_CONTENT"] = m_DynamicContent,
            ["IS_BACKGROUND_BUTTON_ENABLED"] = IsBackgroundButtonEnabled,
            ["IS_OVERLAY_ENABLED"] = IsOverlayEnabled,
            ["IS_LOCALIZED"] = IsLocalized,
            ["IS_CLOSE_BUTTON_ACTIVE"] = IsCloseButtonActive,
            ["IS_INTERNET_ENABLED"] = IsInternetEnabled,
            ["IS_CONFIRM_BUTTON_ENABLED"] = Confirmed is not null || !string.IsNullOrEmpty(ConfirmButtonText),
            ["IS_CANCEL_BUTTON_ENABLED"] = Cancelled is not null || !string.IsNullOrEmpty(CancelButtonText),
            ["CANCELLED_ACTION"] = () => Cancelled?.Invoke(),
            ["CLOSED_ACTION"] = () => Closed?.Invoke(),
            ["CONFIRMED_ACTION"] = () => Confirmed?.Invoke(),
            ["OPENED_ACTION"] = () => Opened?.Invoke(),
            ["NO_BUTTON"] = CancelButtonText,
            ["YES_BUTTON"] = ConfirmButtonText,
            ["MESSAGE"] = MessageText,
            ["SCROLLABLE_MESSAGE"] = ScrollMessageText,
            ["TITLE"] = TitleText,
            ["TEXT_SIZE_OVERRIDE"] = TextSizeOverride,
        };
        foreach (var (key, value) in FlowParameters)
            parameters[key] = value;
        return parameters;
    }

    public static void TriggerFlowAction(string action, Dictionary<string, object?>? parameters)
    {
        if (!FlowManager.IsInstanceNull && action.Length > 0)
            FlowManager.Instance.TriggerAction(action, parameters);
    }
}
