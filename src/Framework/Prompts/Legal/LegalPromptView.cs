/*
 * Fills the notice's dialog when it is loaded: the confirm button's label, one copy of the
 * template for each usable link, and the logo's visibility. The configuration comes with the
 * view's parameters under CONFIG_KEY; without it, links and logo stay as the scene has them.
 */
using Korvo.LegalRequirements.Popup.UI;

namespace Korvo.LegalRequirements.Popup;

/// <summary>The notice: a dialog with links and a logo below its message.</summary>
public sealed class LegalPromptView : DialogPromptView
{
    public const string CONFIG_KEY = "LEGAL_CONFIG";

    private const string CLOSE_ACTION = "CLOSE_LEGAL_PROMPT";

    /// <summary>Hidden when there are no links.</summary>
    [Authored] public SceneObject? m_LinkParent;

    [Authored] public SceneObject? m_LinkAnchor;
    [Authored] public LegalLink? m_LinkTemplate;
    [Authored] public KUIImage? m_ESRBLogo;

    // coming back from a link's gate is no confirmation
    public LegalPromptView() => m_ShouldCloseOnFocusGain = false;

    /// <summary>
    /// Each call adds new copies and removes none, so it should run once for each view. An empty
    /// list hides the parent, as does a missing template.
    /// </summary>
    public static void SetupElements<T>(IReadOnlyList<LegalPopupConfiguration.PopupItem> items, SceneObject? parent, SceneObject? anchor, T? template)
        where T : Component, ILegalPopupUIElement
    {
        if (items.Count == 0 || template is null)
        {
            parent?.IsActive = false;
            return;
        }
        foreach (var item in items)
        {
            // The copy is switched on explicitly, so the template itself may be inactive in the
            // scene.
            var element = template.Owner.Duplicate<T>(anchor);
            (element.Name, element.Owner.IsActive) = (template.Name, true);
            element.Setup(item);
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        m_ConfirmButton?.Text?.SetLocalizationKey("CONFIRM_BUTTON_MSG");
        if (GetParameter(CONFIG_KEY) is not LegalPopupConfiguration configuration)
            return;
        // Links without an address are left out first, so if none has one the list is empty and
        // the whole link area is hidden.
        SetupElements([.. configuration.Links.Where(link => link.UrlMap.Url.Length > 0)], m_LinkParent, m_LinkAnchor, m_LinkTemplate);
        m_ESRBLogo?.Owner.IsActive = configuration.ESRBLogo.Show;
    }

    public override void OnCloseButtonReleased(IKUIButton button) => DialogBuilder.TriggerFlowAction(CLOSE_ACTION, null);
}
