using Keys = KorvoStudios.KorvoUI.Views.Dialogs.DialogPromptView.FlowParameterKeys;

namespace Framework;

/// <summary>A plain question. All its texts come with the action that opens it, as texts or, if it says so, as their keys.</summary>
public class DialogView : View
{
    [Authored] public BoundedText? m_Title;
    [Authored] public BoundedText? m_Message;

    /// <summary>Shows whichever of title and message comes alone.</summary>
    [Authored] public BoundedText? m_SingleMessage;

    [Authored] public BoundedText? m_YesButton;
    [Authored] public BoundedText? m_NoButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var text in new[] { m_Title, m_Message, m_SingleMessage, m_YesButton, m_NoButton })
            text?.UpdateText("");
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        bool isLocalized = parameters?.GetValueOrDefault(Keys.IS_LOCALIZED) is true;
        string title = Read(Keys.Text.TITLE), message = Read(Keys.Text.MESSAGE);
        if (title.Length > 0 && message.Length > 0)
        {
            SetText(m_Title, title);
            SetText(m_Message, message);
        }
        else
            SetText(m_SingleMessage, title + message);
        SetText(m_YesButton, Read(Keys.Text.YES_BUTTON));
        SetText(m_NoButton, Read(Keys.Text.NO_BUTTON));

        string Read(string key)
        {
            string text = GetText(parameters, key);
            return isLocalized && text.Length > 0 ? LocalizedTextUtility.GetLocalizedText(text, text) : text;
        }
    }

    /// <summary>Empty when there is none. Written "\n" breaks the line.</summary>
    protected virtual string GetText(Dictionary<string, object?>? parameters, string key)
        => parameters?.GetValueOrDefault(key) is string text ? text.Replace(@"\n", "\n") : "";

    protected virtual void SetText(BoundedText? component, string text)
    {
        if (text.Length > 0)
            component?.UpdateText(text);
    }
}
