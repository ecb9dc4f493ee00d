namespace Framework;

/// <summary>Shows the message that it was opened with.</summary>
public class GenericMessageView : View
{
    /// <summary>Names the text to show among the parameters.</summary>
    public const string MESSAGE_BOX_TEXT_KEY = "MessageBoxText";

    [Authored] public BoundedText? m_MessageText;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (parameters?.GetValueOrDefault(MESSAGE_BOX_TEXT_KEY) is string message)
            SetMessage(message);
    }

    public void SetMessage(string message) => m_MessageText?.UpdateText(message);
}
