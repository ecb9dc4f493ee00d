/*
 * Chooses on opening between a message box, an age gate and going straight on. Each dialog's close
 * handler picks the next step, so the two can follow one another in either order. The ways that
 * stay in the game end in TriggerNextSceneFlowAction, which marks the warning as passed, tells the
 * subscribers and triggers the next scene. A failed or cancelled gate can quit the game instead,
 * if the configuration asks for it.
 */
using static Korvo.Advertisements.Configurations.AdvertisementAdConfig;

namespace Korvo.Advertisements.Views;

/// <summary>Before the first show: tells parents that there are ads, asks for the player's age, or both, as the configuration says.</summary>
public class AdvertisementWarningView : View
{
    public const string PASSED_AGEGATE_KEY = "PASSED_ADVERTISEMENT_AGEGATE";

    private const string CONFIRM_BUTTON_KEY = "CONFIRM_BUTTON_MSG";
    private const int TEXT_SIZE = 32;

    private static readonly EngineEvent<Action> s_OnDidPassAdWarningView = new();

    [Authored] public string m_NextSceneActionKey = "GO_TO_MAIN_MENU";
    [Authored] public SceneLoadMode m_SceneLoadingMode = SceneLoadMode.Additive;
    [Authored] public string m_DialogMessageKey = "AGEGATE_DISABLE_ADS";

    private bool m_IsLeaving;

    /// <summary>The view is left, and the game goes on. A handler is held once.</summary>
    public static event Action OnDidPassAdWarningView
    {
        add => s_OnDidPassAdWarningView.AddOnce(value);
        remove => s_OnDidPassAdWarningView.Remove(value);
    }

    /// <summary>
    /// Only tells that a year is stored, not what age it gives.
    /// </summary>
    private static bool HasBirthYear => SaveManager.Instance.ContainsKey(AgeGate.BIRTHYEAR_SAVE_KEY);

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // NONE matches no dialog branch below, so a warning that isn't due leads straight to the
        // next scene.
        var action = AdvertisementHelper.ShouldShowAdvertisementWarning() ? AdvertisementHelper.GetWarningViewAction : eWarningViewAction.NONE;
        // With AGE_GATE, a player without a stored year gets the gate if the country enables it. A
        // player who isn't asked but counts as underage gets the message box, and the others go
        // on.
        bool isGateFirst = action is eWarningViewAction.AGE_GATE or eWarningViewAction.AGE_GATE_MESSAGE_BOX;
        if (action is eWarningViewAction.MESSAGE_BOX or eWarningViewAction.MESSAGE_BOX_AGE_GATE)
            ShowAdvertisementMessageBox(action);
        else if (isGateFirst && AdvertisementHelper.IsAdvertisementMixedAudienceGateEnabledByCountry && !HasBirthYear)
            ShowAdvertisementAgeGate();
        else if (isGateFirst && AdvertisementHelper.IsUnderage)
            ShowAdvertisementMessageBox(eWarningViewAction.MESSAGE_BOX);
        else
            TriggerNextSceneFlowAction();
    }

    /// <summary>
    /// The action decides what follows the box: MESSAGE_BOX_AGE_GATE leads to the gate while no
    /// birth year is stored, MESSAGE_BOX to the next scene. Callers that come from the gate
    /// therefore pass MESSAGE_BOX, which can't lead back to it.
    /// </summary>
    protected virtual void ShowAdvertisementMessageBox(eWarningViewAction action)
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true, ConfirmButtonText = CONFIRM_BUTTON_KEY, MessageText = m_DialogMessageKey, TextSizeOverride = TEXT_SIZE,
        };
        // Confirming just closes the dialog; the next step hangs on Closed.
        dialog.Confirmed += DialogPromptView.CloseView;
        dialog.Closed += () =>
        {
            if (action == eWarningViewAction.MESSAGE_BOX_AGE_GATE && !HasBirthYear)
                ShowAdvertisementAgeGate();
            else
                TriggerNextSceneFlowAction();
        };
        WhenFlowIsFree(dialog.ShowDialog);
    }

    protected virtual void TriggerNextSceneFlowAction()
    {
        if (m_IsLeaving)
            return;
        m_IsLeaving = true;
        WhenFlowIsFree(() =>
        {
            // Inside the delayed step, so the warning isn't marked as passed if this view is gone
            // before the flow is free. Subscribers are called before the scene action.
            AdvertisementHelper.PassAdvertisementWarning();
            s_OnDidPassAdWarningView.Handlers?.Invoke();
            FlowManager.Instance.TriggerAction(m_NextSceneActionKey, loadingMode: m_SceneLoadingMode);
        });
    }

    private void ShowAdvertisementAgeGate()
    {
        // The title is left out only for an AGE challenge combined with an action that involves a
        // message box, such as MESSAGE_BOX_AGE_GATE.
        var gate = new AgeGateBuilder
        {
            ChallengeType = AdvertisementHelper.GetChallengeType,
            FlowAction = AdvertisementHelper.GetFlowAction,
            FullScreenCloseButtonEnabled = AdvertisementHelper.FullScreenCloseButtonEnabled,
            MaxAttempts = 1,
            SaveBirthYear = true,
            ShowResultMessage = false,
            ShowLeavingAgeGate = false,
            ShowTitle = AdvertisementHelper.GetChallengeType != AgeGate.eChallengeType.AGE
                || AdvertisementHelper.GetWarningViewAction is eWarningViewAction.NONE or eWarningViewAction.AGE_GATE,
        };
        gate.Closed += OnAgeGateClosed;
        WhenFlowIsFree(() => gate.ShowAgeGate());
    }

    private void OnAgeGateClosed(AgeGate.eResult result)
    {
        bool isPassed = result == AgeGate.eResult.SUCCESS;
        // A cancelled gate leaves the saved flag as it was, but still counts as not passed below.
        if (result != AgeGate.eResult.CANCELLED)
            SaveManager.Instance.Save(PASSED_AGEGATE_KEY, isPassed);
        // The box follows a passed gate only for an underage player or when no year was stored.
        // Passing with a stored year that isn't underage goes straight on.
        if (isPassed && AdvertisementHelper.ShouldShowMessageBoxAfterAgeGate && (!HasBirthYear || AdvertisementHelper.IsUnderage))
            ShowAdvertisementMessageBox(eWarningViewAction.MESSAGE_BOX);
        else if (!isPassed && AdvertisementHelper.ShouldExitOnAgeGateFailure)
            Engine.Current.Quit();
        else
            TriggerNextSceneFlowAction();
    }
}
