/*
 * Fills one link of the notice from its configuration item: the label's key, the address and the
 * age gate. LegalPromptView.SetupElements calls Setup on each copy of the template.
 */
namespace Korvo.LegalRequirements.Popup.UI;

public interface ILegalPopupUIElement
{
    void Setup(LegalPopupConfiguration.PopupItem item);
}

public sealed class LegalLink : Component, ILegalPopupUIElement
{
    [Authored] public KUIText? m_Text;
    [Authored] public OpenLinkButtonEffect? m_ButtonEffect;

    public void Setup(LegalPopupConfiguration.PopupItem item)
    {
        m_Text?.LocalizationKey = item.TextKey;
        m_ButtonEffect?.URL = item.UrlMap.Url;
        m_ButtonEffect?.UseAgeGate = item.UseAgeGate;
    }
}
