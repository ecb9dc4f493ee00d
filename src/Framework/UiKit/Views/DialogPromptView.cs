/*
 * Turns the flow parameters sent with a dialog into its texts, buttons and callbacks. OnViewLoaded
 * does the main work: it keeps the four callbacks, then LoadButtons and LoadContent show or hide
 * each part by its parameter. The opened and closed callbacks follow the view's life cycle, the
 * confirm and cancel callbacks follow their buttons. If connectivity is watched,
 * OnInternetStatusChanged rewrites the message and adjusts the confirm and close buttons on each
 * change until OnViewClosed unregisters it.
 */
namespace KorvoStudios.KorvoUI.Views.Dialogs;

/// <summary>
/// Every message box of the game; see <see cref="DialogBuilder"/>. Confirm and cancel only call back: the dialog goes when
/// somebody fires "CLOSE", as its own close button does.
/// </summary>
public class DialogPromptView : KUIView
{
    public const string NO_INTERNET_POPUP_MSG_KEY = "NO_INTERNET_POPUP_MSG";
    public const int PHONE_TEXT_SIZE = 50;
    public const int TABLET_TEXT_SIZE = 32;

    /// <summary>
    /// Factor for the width and height of the close button's picture while offline. It is set
    /// outright, not multiplied in, so repeated offline reports do not make the picture grow, and 1
    /// restores it.
    /// </summary>
    private const float OFFLINE_CLOSE_SCALE = 1.25f;

    /// <summary>
    /// A layout may leave out these elements: the code checks each for null, mostly through SetUp,
    /// SetText, LimitSize and SetActive.
    /// </summary>
    [Authored] public KUIButton? m_BackgroundButton;
    [Authored] public KUIButton? m_CancelButton;
    [Authored] public KUIButton? m_CloseButton;
    [Authored] public KUIButton? m_ConfirmButton;
    [Authored] public KUIText? m_Message;
    [Authored] public KUIText? m_Title;
    [Authored] public KUITextContent? m_ScrollableMessage;
    [Authored] public Rectangle? m_ButtonsContainer;
    [Authored] public Rectangle? m_MessageContainer;
    [Authored] public Rectangle? m_ScrollableMessageContainer;
    [Authored] public Rectangle? m_TitleContainer;
    [Authored] public SceneObject? m_Overlay;

    /// <summary>A dialog that has led elsewhere goes when the player comes back.</summary>
    [Authored] public bool m_ShouldCloseOnFocusGain = true;

    private Action? m_Cancelled;
    private Action? m_Closed;
    private Action? m_Confirmed;
    private Action? m_Opened;

    /// <summary>
    /// A missing parameter, or one that is not a bool, counts as false.
    /// </summary>
    private bool IsLocalized => GetParameter(FlowParameterKeys.IS_LOCALIZED) is true;

    public static void CloseView() => DialogBuilder.TriggerFlowAction(FlowActions.CLOSE, null);

    protected override void OnCreate()
    {
        base.OnCreate();
        // SetUp leaves a button's text alone when none was sent, so the text authored in the scene
        // has to be blanked here or it would show.
        foreach (var text in new[] { m_CancelButton?.Text, m_ConfirmButton?.Text, m_Message, m_Title })
            text?.SetValue("");
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        // The base call sets m_Style, which AddContent hands to the dynamic content further down,
        // so it has to run before LoadContent.
        base.OnViewLoaded(parameters);
        // For these four, a missing value or one of another type gives null, and the later
        // invocation does nothing.
        m_Cancelled = GetParameter(FlowParameterKeys.Actions.CANCELLED_ACTION) as Action;
        m_Closed = GetParameter(FlowParameterKeys.Actions.CLOSED_ACTION) as Action;
        m_Confirmed = GetParameter(FlowParameterKeys.Actions.CONFIRMED_ACTION) as Action;
        m_Opened = GetParameter(FlowParameterKeys.Actions.OPENED_ACTION) as Action;
        int textSize = GetParameterValue<int>(FlowParameterKeys.Text.TEXT_SIZE_OVERRIDE);
        textSize = textSize < 0 ? PHONE_TEXT_SIZE : textSize;
        LoadButtons(textSize);
        LoadContent(textSize);
        // Registered after the content is loaded, because the handler writes to the same message,
        // which LoadContent would otherwise overwrite.
        if (GetParameterValue<bool>(FlowParameterKeys.IS_INTERNET_ENABLED))
            KorvoInternetReachability.Instance.RegisterCallback(OnInternetStatusChanged);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Runs after the base call, so the callback finds the touch handling of KUIView already
        // decided.
        m_Opened?.Invoke();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        // Regaining focus closes nothing while the last active view is the one under FromViewKey.
        if (m_ShouldCloseOnFocusGain && FlowManager.Instance.LastActiveViewKey != FromViewKey)
            CloseView();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        m_Closed?.Invoke();
        // Tests the same flag as the registration, so the two stay paired. Without a current
        // instance there is nothing to unregister from.
        if (GetParameterValue<bool>(FlowParameterKeys.IS_INTERNET_ENABLED))
            KorvoInternetReachability.Current?.UnRegisterCallback(OnInternetStatusChanged);
    }

    /// <summary>
    /// SetUp attaches this virtual method, so an override in a subclass is what the button calls.
    /// </summary>
    public virtual void OnCloseButtonReleased(IKUIButton button) => CloseView();

    private void LoadButtons(int textSize)
    {
        if (m_BackgroundButton is not null)
            m_BackgroundButton.Enabled = GetParameterValue<bool>(FlowParameterKeys.IS_BACKGROUND_BUTTON_ENABLED);
        bool hasCancel = GetParameterValue<bool>(FlowParameterKeys.IS_CANCEL_BUTTON_ENABLED);
        bool hasConfirm = GetParameterValue<bool>(FlowParameterKeys.IS_CONFIRM_BUTTON_ENABLED);
        // Null when nothing was sent. Unlike the callbacks, a value of the wrong type throws here,
        // because GetParameterValue casts.
        var dynamicButtons = GetParameterValue<IReadOnlyDictionary<string, Action>>(FlowParameterKeys.DYNAMIC_BUTTONS);
        // With no button to show, the whole container is hidden, and cancel and confirm are
        // neither set up nor switched off one by one.
        if (hasCancel || hasConfirm || dynamicButtons is { Count: > 0 })
        {
            // The copies are taken from the confirm button before SetUp gives it its text and
            // handler, or deactivates it when no confirm was asked for.
            foreach (var (text, callback) in dynamicButtons ?? new Dictionary<string, Action>())
                CreateButton(text, callback, IsLocalized);
            SetUp(m_CancelButton, hasCancel, FlowParameterKeys.Text.NO_BUTTON, textSize, OnCancelButtonReleased);
            SetUp(m_ConfirmButton, hasConfirm, FlowParameterKeys.Text.YES_BUTTON, textSize, OnConfirmButtonReleased);
        }
        else
            SetActive(m_ButtonsContainer, false);
        // Set up outside the condition above, so a dialog with no other buttons can still have a
        // close button.
        SetUp(m_CloseButton, GetParameterValue<bool>(FlowParameterKeys.IS_CLOSE_BUTTON_ACTIVE), "", textSize, OnCloseButtonReleased);
    }

    private void SetUp(KUIButton? button, bool isActive, string textKey, int textSize, Action<IKUIButton> released)
    {
        if (button is null)
            return;
        button.Owner.IsActive = isActive;
        if (GetFlowParameterText(textKey) is { Length: > 0 } text)
        {
            SetText(button.Text, text, IsLocalized);
            LimitSize(button.Text, textSize);
        }
        // The handler is added, not replaced: a second SetUp of the same button would make one
        // press run it twice.
        button.Released += released;
    }

    private void LoadContent(int textSize)
    {
        string message = GetFlowParameterText(FlowParameterKeys.Text.MESSAGE);
        SetActive(m_MessageContainer, message.Length > 0);
        // An empty message is written as a plain value, so that no empty localization key is
        // looked up for it.
        SetText(m_Message, message, IsLocalized && message.Length > 0);
        LimitSize(m_Message, textSize);

        string scrollable = GetFlowParameterText(FlowParameterKeys.Text.SCROLLABLE_MESSAGE);
        SetActive(m_ScrollableMessageContainer, scrollable.Length > 0);
        // Translated here, because SetContent is given finished text and has no separate call for
        // a key as SetText does.
        if (IsLocalized && scrollable.Length > 0)
            scrollable = KUIText.GetLocalizedText(scrollable, "");
        m_ScrollableMessage?.SetContent(scrollable);

        string title = GetFlowParameterText(FlowParameterKeys.Text.TITLE);
        SetActive(m_TitleContainer, title.Length > 0);
        SetText(m_Title, title, IsLocalized && title.Length > 0);
        LimitSize(m_Title, textSize);

        foreach (var content in GetParameterValue<IReadOnlyList<Rectangle>>(FlowParameterKeys.DYNAMIC_CONTENT) ?? [])
            AddContent(content);
        if (m_Overlay is not null)
            m_Overlay.IsActive = GetParameterValue<bool>(FlowParameterKeys.IS_OVERLAY_ENABLED);
    }

    private void AddContent(Rectangle content)
    {
        if (!content.Exists())
            return;
        if (m_MessageContainer is not null)
            content.Transform.SetParent(m_MessageContainer.Transform, keepWorld: false);
        // The base class styled the screen before this content was put into it, so the content
        // needs the style handed to it here.
        foreach (var stylable in content.GetAllInChildren<IKUIStylable>())
            stylable.Style = m_Style;
    }

    /// <summary>One more button, made like the confirm button.</summary>
    private void CreateButton(string text, Action? callback, bool isLocalized)
    {
        if (text.Length == 0 || callback is null || m_ConfirmButton is null)
            return;
        // Shares the confirm button's parent, so the new button stands among the same siblings.
        var button = m_ConfirmButton.Owner.Duplicate<KUIButton>(m_ConfirmButton.Owner.Parent);
        button.Name = $"{text}Button";
        button.Released += _ => callback();
        // The dictionary key serves as label and, in a localized dialog, as localization key;
        // "RETRY" also names the object "RETRYButton".
        SetText(button.Text, text, isLocalized);
    }

    /// <summary>Empty when nothing was sent. A backslash and an "n" in it break the line.</summary>
    private string GetFlowParameterText(string key) => GetParameter(key) is string text ? text.Replace("\\n", "\n") : "";

    /// <summary>
    /// Null leaves the element as it is, while an empty string clears it.
    /// </summary>
    private static void SetText(KUIText? element, string? value, bool isLocalized)
    {
        if (element is null || value is null)
            return;
        if (isLocalized)
            element.SetLocalizationKey(value);
        else
            element.SetValue(value);
    }

    // the scene's own sizes are made for tablets
    private static void LimitSize(KUIText? text, int size)
    {
        // Caps only the largest size: a phone with size 50 gets MaxSize 50, a tablet keeps what
        // was authored.
        if (text is not null && !HardwareManager.Instance.IsTablet())
            text.FontData = text.FontData with { MaxSize = size };
    }

    private static void SetActive(Rectangle? container, bool isActive)
    {
        if (container is not null)
            container.Owner.IsActive = isActive;
    }

    private void OnConfirmButtonReleased(IKUIButton button) => m_Confirmed?.Invoke();

    private void OnCancelButtonReleased(IKUIButton button) => m_Cancelled?.Invoke();

    private void OnInternetStatusChanged(bool isReachable)
    {
        // Starts again from the parameter, not from the text on screen, so the offline notice
        // cannot pile up. "Hi" becomes the notice, a blank line and "Hi", then plain "Hi" once
        // online.
        string text = GetFlowParameterText(FlowParameterKeys.Text.MESSAGE);
        if (text.Length > 0 && IsLocalized)
            text = KUIText.GetLocalizedText(text, text);
        if (!isReachable)
            text = KUIText.GetLocalizedText(NO_INTERNET_POPUP_MSG_KEY, "") + "\n\n" + text;
        // The text is already translated and may join two messages, which no single key covers, so
        // the key from LoadContent is dropped before the value is written.
        m_Message?.SetLocalizationKey("");
        m_Message?.SetValue(text);
        // Only a confirm button that was sent a text is locked while offline; cancel and dynamic
        // buttons stay usable.
        if (m_ConfirmButton is not null && GetFlowParameterText(FlowParameterKeys.Text.YES_BUTTON).Length > 0)
            m_ConfirmButton.Interactable = isReachable;
        // the way out must be easy to find
        if (m_CloseButton?.TargetGraphic is { } picture && GetParameterValue<bool>(FlowParameterKeys.IS_CLOSE_BUTTON_ACTIVE))
            picture.Transform.LocalScale = new(new Vector2(isReachable ? 1f : OFFLINE_CLOSE_SCALE), 1f);
    }

    private static class FlowActions
    {
        public const string CLOSE = "CLOSE";
    }

    /// <summary>
    /// Hides the class of the same name in KUIView, so STYLE has to be reached as
    /// KUIView.FlowParameterKeys.STYLE.
    /// </summary>
    public static new class FlowParameterKeys
    {
        /// <summary>
        /// Expects a read-only dictionary from button text to Action; entries with an empty text or
        /// a null callback are skipped.
        /// </summary>
        public const string DYNAMIC_BUTTONS = "DYNAMIC_BUTTONS";
        public const string DYNAMIC_CONTENT = "DYNAMIC_CONTENT";
        public const string IS_BACKGROUND_BUTTON_ENABLED = "IS_BACKGROUND_BUTTON_ENABLED";
        public const string IS_CANCEL_BUTTON_ENABLED = "IS_CANCEL_BUTTON_ENABLED";
        public const string IS_CLOSE_BUTTON_ACTIVE = "IS_CLOSE_BUTTON_ACTIVE";
        public const string IS_CONFIRM_BUTTON_ENABLED = "IS_CONFIRM_BUTTON_ENABLED";
        public const string IS_INTERNET_ENABLED = "IS_INTERNET_ENABLED";
        public const string IS_LOCALIZED = "IS_LOCALIZED";
        public const string IS_OVERLAY_ENABLED = "IS_OVERLAY_ENABLED";

        public static class Actions
        {
            public const string CANCELLED_ACTION = "CANCELLED_ACTION";
            public const string CLOSED_ACTION = "CLOSED_ACTION";
            public const string CONFIRMED_ACTION = "CONFIRMED_ACTION";
            public const string OPENED_ACTION = "OPENED_ACTION";
        }

        public static class Text
        {
            public const string MESSAGE = "MESSAGE";
            public const string NO_BUTTON = "NO_BUTTON";
            public const string SCROLLABLE_MESSAGE = "SCROLLABLE_MESSAGE";
            /// <summary>
            /// Read as an int, unlike the strings around it; a boxed long or float would throw in
            /// the cast.
            /// </summary>
            public const string TEXT_SIZE_OVERRIDE = "TEXT_SIZE_OVERRIDE";
            public const string TITLE = "TITLE";
            public const string YES_BUTTON = "YES_BUTTON";
        }
    }
}
