/*
 * Sends the confirmation event when its button is released; it only reports, while
 * LegalRequirementsManager does the saving.
 */
using Korvo.LegalRequirements.Popup.Telemetry;

namespace Korvo.LegalRequirements.Popup;

/// <summary>Reports that the notice was confirmed.</summary>
public sealed class TelemetryEventButtonEffect : KUIButtonEffect
{
    protected override void OnButtonReleased(IKUIButton button) => LegalPopupTelemetry.LogEvent(LegalPopupTelemetry.Events.CONFIRM_PRESSED, null);
}
