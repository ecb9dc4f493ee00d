using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;

namespace KorvoStudios.Settings.UI;

/// <summary>Opens the parents' part of the game, behind the gate.</summary>
public class InfoMenuButton : UIButton
{
    public const string GATE_TYPE_NAME = "Settings";

    [Authored] public AgeGate.eChallengeType m_AgeGateChallengeType;
    [Authored] public bool m_ShowLeavingAgeGate = true;

    private bool m_IsMoreAppsNotOpened = true;

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (AdvertisementHelper.IsAttemptingToShowAd || !m_IsMoreAppsNotOpened)
            return;
        if (SettingsInitializer.Configuration is { ShouldUseAgeGate: false })
        {
            SettingsFunctionHandler.TriggerFlowAction(m_ActionKey, null);
            return;
        }
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, GATE_TYPE_NAME);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, GATE_TYPE_NAME);
        var gate = new AgeGateBuilder { ChallengeType = m_AgeGateChallengeType, ShowLeavingAgeGate = m_ShowLeavingAgeGate, NextAction = m_ActionKey };

        // the gates within the settings are theirs, too
        gate.Closed += result =>
        {
            if (result != AgeGate.eResult.SUCCESS)
                AgeGateTelemetry.ClearAgeGateTelemetry();
        };
        gate.ShowAgeGate();
    }

    /// <summary>The button rests while the maker's other apps show.</summary>
    public void OnMoreAppsTapped() => m_IsMoreAppsNotOpened = false;

    public void OnMoreAppsClosed() => m_IsMoreAppsNotOpened = true;
}
