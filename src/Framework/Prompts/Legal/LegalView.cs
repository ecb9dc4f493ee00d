using Korvo.LegalRequirements.Popup.Telemetry;

namespace Korvo.LegalRequirements.Popup;

/// <summary>Where the start passes by what parents must be told. It goes on at once when there is nothing, else after the notice.</summary>
public sealed class LegalView : View
{
    public const string NEXT_ACTION_KEY = "NEXT_ACTION";
    public const string ACTION_KEY = "GO_TO_LEGAL_PROMPT";

    private string m_ActionKey = "";

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        var configuration = LegalRequirementsInitializer.Configuration;
        configuration?.Load();
        m_ActionKey = GetParameter(NEXT_ACTION_KEY) as string ?? "";
        if (configuration is null || !LegalRequirementsManager.ShouldShowPopup())
        {
            TriggerNextAction();
            return;
        }

        string messageKey = configuration.MessageKey;
        var dialog = new DialogBuilder
        {
            FlowAction = ACTION_KEY,
            IsLocalized = true,
            TitleText = configuration.TitleKey,
            MessageText = messageKey,
            IsCloseButtonActive = configuration.ShowCloseButton,
            FlowParameters = { [LegalPromptView.CONFIG_KEY] = configuration },
        };
        dialog.Closed += TriggerNextAction;
        dialog.Confirmed += () => LegalRequirementsManager.SaveLastShown(messageKey);
        dialog.Confirmed += TriggerNextAction;
        LegalPopupTelemetry.LogEvent(LegalPopupTelemetry.Events.POPUP_SHOWN, null);
        dialog.ShowDialog();
    }

    // once: the action of a confirmed notice closes it, which asks again
    private void TriggerNextAction()
    {
        string action = m_ActionKey;
        m_ActionKey = "";
        DialogBuilder.TriggerFlowAction(action, null);
    }
}
