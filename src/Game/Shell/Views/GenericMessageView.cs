namespace Game;

/// <summary>Shows the message that it was opened with.</summary>
public class GenericMessageView : View
{
    [Authored] public BoundedText? m_MessageText;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (parameters?.GetValueOrDefault(GameConstants.MESSAGE_BOX_TEXT_KEY) is string message)
            SetMessage(message);
    }

    public void SetMessage(string message) => m_MessageText?.UpdateText(message);
}
