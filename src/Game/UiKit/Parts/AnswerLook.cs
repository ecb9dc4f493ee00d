namespace Game;

/// <summary>
/// Lets a dialog's buttons say what they do: of two answers the harmless one is green, and the other is not; a single one is green
/// and needs no close button beside it.
/// </summary>
public sealed class AnswerLook : ViewComponent
{
    [Authored] public KUIButton? m_Confirm;
    [Authored] public KUIButton? m_Cancel;
    [Authored] public KUIButton? m_Close;

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        if (m_Confirm is null || m_Cancel is null)
            return;
        bool isQuestion = m_Cancel.Owner.IsActiveInHierarchy;
        m_Confirm.Get<KitButtonFace>()!.SetPicture(isQuestion ? "Kit/button-no" : "Kit/button-yes");
        m_Confirm.GetAllInChildren<KUIImage>().First(image => image.Name == "Icon").Sprite = KitParts.Find(isQuestion ? "Kit/picture-cross" : "Kit/picture-check");
        if (m_Close is not null)
            m_Close.Owner.IsActive &= !isQuestion;
    }
}
