using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.ButtonEffects;

/// <summary>Opens one of the configuration's addresses.</summary>
public class OpenUrlButtonEffect : AgeGateButtonEffect
{
    [Authored] public SettingsConfiguration.eUrlType m_UrlType;

    /// <summary>Off: straight to the system's browser, past the web view's lists of hosts.</summary>
    [Authored] public bool m_UseNativeWebView = true;

    /// <summary>Runs in the web view when the page has loaded.</summary>
    [Authored] public TextAsset? m_JavascriptSource;

    protected virtual string Url => m_Configuration?.GetUrl(m_UrlType) ?? "";

    protected override bool ArePreconditionsSatisfied() => EnsureOnline();

    protected override void OnAgeGateSuccess() => OpenUrl(Url, m_UseNativeWebView);

    protected virtual void OpenUrl(string url, bool useNativeView)
    {
        if (url.Length == 0)
            return;
        if (!useNativeView)
            Utils.OpenUrl(url);
        else if (m_JavascriptSource?.Text is { Length: > 0 } source)
            NativeWebViewManager.Instance.OpenNativeWebView(url, NativeWebViewOption.Javascript(ProcessJavascript(source)));
        else
            NativeWebViewManager.Instance.OpenNativeWebView(url);
    }

    public virtual string ProcessJavascript(string source) => source;
}
