namespace Game;

/// <summary>Lets the buttons of a <see cref="DialogView"/> run what its opener has sent along.</summary>
public sealed class DialogButtons : ViewComponent
{
    [Authored] public UIButton? m_Confirm;
    [Authored] public UIButton? m_Cancel;

    /// <summary>Stands for the confirm button when there is nothing to choose.</summary>
    [Authored] public UIButton? m_Only;
    [Authored] public BoundedText? m_OnlyText;

    private Dictionary<string, object?>? m_Parameters;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        m_Parameters = parameters;
        bool canCancel = parameters?.GetValueOrDefault("IS_CANCEL_BUTTON_ENABLED") is true;
        SetUp(m_Cancel, canCancel, "CANCELLED_ACTION");
        SetUp(m_Confirm, canCancel && parameters?.GetValueOrDefault("IS_CONFIRM_BUTTON_ENABLED") is true, "CONFIRMED_ACTION");
        SetUp(m_Only, !canCancel, "CONFIRMED_ACTION");

        // the view writes its texts after this
        if (!canCancel && CurrentView is DialogView dialog)
            dialog.m_YesButton = m_OnlyText;
    }

    public override void OnViewOpened() => Run("OPENED_ACTION");

    public override void OnViewClosed() => Run("CLOSED_ACTION");

    private void SetUp(UIButton? button, bool isShown, string action)
    {
        if (button is null)
            return;
        button.Owner.IsActive = isShown;
        button.ButtonFiredResponse += () => Run(action);
    }

    private void Run(string action) => (m_Parameters?.GetValueOrDefault(action) as Action)?.Invoke();
}
