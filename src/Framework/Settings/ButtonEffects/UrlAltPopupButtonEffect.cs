using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;

namespace KorvoStudios.Settings.ButtonEffects;

/// <summary>
/// Opens a page where it can, and else shows the game's own copy of its text. Nothing leaves the game then, so that needs no gate.
/// </summary>
public abstract class UrlAltPopupButtonEffect : OpenUrlButtonEffect
{
    [Authored] public bool m_IsMessageTextScrollable = true;

    protected abstract string Title { get; }

    protected abstract string Text { get; }

    private bool IsWebViewAvailable => Url.Length > 0 && NetworkReachabilityDialog.IsNetworkReachable;

    public override void Activate()
    {
        if (IsWebViewAvailable || !ShowAlternatePopup())
            base.Activate();
    }

    // the network may have gone while the gate was open
    protected override void OpenUrl(string url, bool useNativeView)
    {
        if (IsWebViewAvailable || !ShowAlternatePopup())
            base.OpenUrl(url, useNativeView);
    }

    /// <summary>False when there is no text to show.</summary>
    private bool ShowAlternatePopup()
    {
        if (Text.TrimEnd('\n') is not { Length: > 0 } text)
            return false;
        var dialog = new DialogBuilder
        {
            TitleText = Title,
            MessageText = m_IsMessageTextScrollable ? "" : text,
            ScrollMessageText = m_IsMessageTextScrollable ? text : "",
            ConfirmButtonText = KUIText.GetLocalizedText("CONFIRM_BUTTON_MSG", "OK"),
        };
        dialog.Confirmed += DialogPromptView.CloseView;
        dialog.ShowDialog();
        return true;
    }
}

public sealed class PrivacyPolicyButtonEffect : UrlAltPopupButtonEffect
{
    public PrivacyPolicyButtonEffect() => m_UrlType = SettingsConfiguration.eUrlType.PRIVACY_POLICY;

    protected override string Title => m_Configuration?.PrivacyPolicyTitle ?? "";

    protected override string Text => m_Configuration?.PrivacyPolicy ?? "";
}

public sealed class UserAgreementButtonEffect : UrlAltPopupButtonEffect
{
    public UserAgreementButtonEffect() => m_UrlType = SettingsConfiguration.eUrlType.USER_AGREEMENT;

    protected override string Title => m_Configuration?.UserAgreementTitle ?? "";

    protected override string Text => m_Configuration?.UserAgreement ?? "";
}

public sealed class HelpAndFaqOpenUrlButtonEffect : UrlAltPopupButtonEffect
{
    public HelpAndFaqOpenUrlButtonEffect() => m_UrlType = SettingsConfiguration.eUrlType.MORE_FAQ;

    protected override string Title => m_Configuration?.HelpAndFaqTitle ?? "";

    protected override string Text => m_Configuration?.HelpAndFaq ?? "";

    /// <summary>The help page's form finds the device described in a variable.</summary>
    public override string ProcessJavascript(string source)
        => $"var korvoFormData='{Quote(DeviceInfo.OperatingSystem)}\\n{Quote(DeviceInfo.Model)}';\n{source}";

    private static string Quote(string text) => text.Replace("\\", "\\\\").Replace("'", "\\'");
}

/// <summary>The logo of a rating board. Its object shows, and can be tapped, as the configuration says.</summary>
public sealed class ESRBButtonEffect : UrlAltPopupButtonEffect
{
    public override SettingsConfiguration? Configuration
    {
        set
        {
            base.Configuration = value;
            if (value is not null)
                Owner.IsActive = value.ESRBLogo.Show;
        }
    }

    protected override string Title => "";

    protected override string Text => "";

    protected override string Url => Logo.Url ?? "";

    private static ExternalLogo Logo => SettingsInitializer.Configuration?.ESRBLogo ?? default;

    public override void Activate()
    {
        if (!Logo.CanTap || Url.Length == 0)
            return;
        m_UseAgeGate = Logo.UseAgeGate;
        base.Activate();
    }
}
