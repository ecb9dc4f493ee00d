/*
 * Names the events of the notice and hands them to KorvoTelemetry; the view and the button effects
 * report through LogEvent, with or without parameters.
 */
namespace Korvo.LegalRequirements.Popup.Telemetry;

public static class LegalPopupTelemetry
{
    public static class Events
    {
        public const string CONFIRM_PRESSED = "LegalPopup.ConfirmPressed";
        public const string LINK_PRESSED = "LegalPopup.LinkPressed";
        public const string POPUP_SHOWN = "LegalPopup.PopupShown";
    }

    public static void LogEvent(string name, Dictionary<string, string>? parameters) => KorvoTelemetry.LogEvent(name, parameters);
}
