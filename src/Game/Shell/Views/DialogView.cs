namespace Game;

/// <summary>A question or a message, with the texts that its opener sent along.</summary>
public class DialogView : View
{
    [Authored] public BoundedText? m_Title;
    [Authored] public BoundedText? m_Message;

    /// <summary>Shows the title or the message when there is only one of them.</summary>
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
        bool isLocalized = parameters?.GetValueOrDefault("IS_LOCALIZED") is true;
        string title = Find("TITLE"), message = Find("MESSAGE");
        if (title.Length == 0 ^ message.Length == 0)
            SetText(m_SingleMessage, title + message);
        else
        {
            SetText(m_Title, title);
            SetText(m_Message, message);
        }
        SetText(m_YesButton, Find("YES_BUTTON"));
        SetText(m_NoButton, Find("NO_BUTTON"));

        string Find(string key)
        {
            string text = GetText(parameters, key);
            return isLocalized && text.Length > 0 ? LocalizedTextUtility.GetLocalizedText(text, text) : text;
        }
    }

    /// <summary>Empty when there is none. "\n" in it breaks the line.</summary>
    protected virtual string GetText(Dictionary<string, object?>? parameters, string key)
        => parameters?.GetValueOrDefault(key) is string text ? text.Replace("\\n", "\n") : "";

    protected virtual void SetText(BoundedText? component, string text)
    {
        if (component is not null && text.Length > 0)
            component.UpdateText(text);
    }
}
