/*
 * Leaves on its first late update: it saves the age gate as passed and triggers NextViewKey once
 * the flow is free. Both authored objects are hidden at creation, so neither the gate nor the
 * message box is seen. A subclass chooses another destination by overriding NextViewKey.
 */
using KorvoStudios.AgeGates.Legacy.Views;

namespace Korvo.Advertisements.Views;

/// <summary>Stands where older games asked for the year of birth before any ad. It asks nothing any more, and passes straight on.</summary>
public class AdvertisementAgeGate : BirthYearAgeGateView
{
    public const string USE_MESSAGE_BOX_KEY = "UseMessageBox";
    /// <summary>
    /// The same saved flag that AdvertisementWarningView writes.
    /// </summary>
    public const string PASSED_ADVERTISEMENT_AGEGATE_KEY = AdvertisementWarningView.PASSED_AGEGATE_KEY;
    public const string EXIT_ON_FAIL_KEY = "ExitOnAdvertisementAgeGateFail";
    public const string DEFAULT_NEXT_VIEW_KEY = "GO_TO_MAIN_MENU";

    [Authored] public bool m_UseMessageBox = true;
    [Authored] public bool m_SkipAdCheck;
    [Authored] public SceneObject? m_AgeGateObject;
    [Authored] public SceneObject? m_MessageBox;

    private bool m_IsLeaving;

    public virtual string NextViewKey => DEFAULT_NEXT_VIEW_KEY;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_MessageBox?.IsActive = false;
        m_AgeGateObject?.IsActive = false;
    }

    protected override void OnLateUpdate()
    {
        if (m_IsLeaving)
            return;
        // Set before the flow action, which may have to wait while late updates go on; otherwise
        // each frame would save and queue another action.
        m_IsLeaving = true;
        SaveManager.Instance.Save(PASSED_ADVERTISEMENT_AGEGATE_KEY, true);
        WhenFlowIsFree(() => FlowManager.Instance.TriggerAction(NextViewKey));
    }
}
