namespace Game;

/// <summary>
/// Lets a dialog say at a glance what it is. Of two answers the harmless one is green and the other isn't; a single one is green.
/// Who can say no needs no close button. Below a title the message is smaller. Once all this is settled, the arrow keys get their ways.
/// </summary>
public sealed class DialogLook : ViewComponent
{
    private const int SIZE_BELOW_TITLE = 34;

    [Authored] public DialogNavigationLayout? m_Navigation;

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        if (CurrentView is not DialogPromptView { m_ConfirmButton: { } confirm, m_CancelButton: { } cancel } dialog)
            return;
        bool isQuestion = cancel.Owner.IsActiveInHierarchy;
        confirm.Get<KitButtonFace>()!.SetPicture(isQuestion ? "Kit/button-no" : "Kit/button-yes");
        confirm.GetAllInChildren<KUIImage>().First(image => image.Name == KitParts.ICON).Sprite = InterfaceArt.Find(isQuestion ? "Kit/picture-cross" : "Kit/picture-check");
        if (dialog.m_CloseButton is { } close)
            close.Owner.IsActive &= !isQuestion;
        if (dialog is { m_TitleContainer.Owner.IsActive: true, m_Message: { } message })
            message.FontData = message.FontData with { MaxSize = Math.Min(message.FontData.MaxSize, SIZE_BELOW_TITLE) };
        if (m_Navigation is null)
            return;
        var layout = m_Navigation.Owner.GetOrAdd<CanvasElementEvents>();
        m_Navigation.Initialize(layout);
        layout.ForceRebuild();
    }
}
