/*
 * Opens a web page when a button is pressed, if there is an address and a connection, and after
 * the age gate where one is asked for. LegalLink sets the address and the gate for the links;
 * ESRBButtonEffect takes them from the configuration at each press.
 */
using Korvo.LegalRequirements.Popup.Telemetry;

namespace Korvo.LegalRequirements.Popup.UI;

/// <summary>Opens a page, behind the gate.</summary>
public class OpenLinkButtonEffect : KUIButtonEffect
{
    public const string LINK_PRESSED_PARAM = "Link";

    /// <summary>Its words name the link in reports.</summary>
    [Authored] public KUIText? m_Text;

    [Authored] public string URL { get; set; } = "";

    [Authored] public bool UseAgeGate { get; set; } = true;

    public void OpenURL()
    {
        // Reported here and not at the press, so a visitor who fails the gate leaves no report.
        LogTelemetry();
        NativeWebViewManager.Instance.OpenNativeWebView(URL);
    }

    protected virtual void LogTelemetry() => LegalPopupTelemetry.LogEvent(LINK_PRESSED_PARAM, new() { [LINK_PRESSED_PARAM] = m_Text?.Value ?? "" });

    protected override void OnButtonPressed(IKUIButton button)
    {
        // The address is tested first, so a button without one doesn't start the connectivity
        // check.
        if (URL.Length == 0 || !NetworkReachabilityDialog.EvaluateConnectivity(null, null))
            return;
        if (!UseAgeGate)
        {
            OpenURL();
            return;
        }
        var gate = new AgeGateBuilder();
        // The page opens only through this event; a gate that is left or failed opens nothing.
        gate.Succeeded += OpenURL;
        gate.ShowAgeGate();
    }

    // the enter key releases a button without having pressed it
    protected override void OnButtonReleased(IKUIButton button)
    {
        if (Keys.WentDown(Key.Enter))
            OnButtonPressed(button);
    }
}

/// <summary>The logo as a link, if the configuration makes it one.</summary>
public sealed class ESRBButtonEffect : OpenLinkButtonEffect
{
    public new const string LINK_PRESSED_PARAM = "Logo";
    public const string EVENT_NAME = "ESRB";

    /// <summary>
    /// The base method is bound to its own constant, so hiding that alone would not change the
    /// report; the override does.
    /// </summary>
    protected override void LogTelemetry() => LegalPopupTelemetry.LogEvent(LINK_PRESSED_PARAM, new() { [LINK_PRESSED_PARAM] = EVENT_NAME });

    protected override void OnButtonPressed(IKUIButton button)
    {
        // Without a configuration, or with a logo that can't be tapped, the press ends here.
        if (LegalRequirementsInitializer.Configuration?.ESRBLogo is not { CanTap: true } logo)
            return;
        (UseAgeGate, URL) = (logo.UseAgeGate, logo.Url ?? "");
        base.OnButtonPressed(button);
    }
}
