namespace Game;

/// <summary>Asks after a photo whether it is kept or taken again.</summary>
public class ConfirmationPopUp : Observer
{
    [Authored] public PhotoModule? m_PhotoModule;

    public static class ButtonIDs
    {
        public const int Accept = 0;
        public const int Retry = 1;
    }

    public virtual void ShowConfirmationPopUp(bool state) => Owner.IsActive = state;

    public override void OnNotify(ISubject subject, object? args)
    {
        if (args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        if (subject is UIButton { m_UIButtonID: ButtonIDs.Accept })
            Accept();
        else if (subject is UIButton { m_UIButtonID: ButtonIDs.Retry })
            Retry();
    }

    public void Accept()
    {
        ShowConfirmationPopUp(false);
        m_PhotoModule?.AcceptPicture();
    }

    public void Retry()
    {
        ShowConfirmationPopUp(false);
        m_PhotoModule?.RetryPicture();
    }
}
