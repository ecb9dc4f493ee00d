namespace KorvoStudios.NativeUtilities.NativeWebView.Utilities.Workers.Default;

/// <summary>For platforms that can show no page.</summary>
public static class NativeWebViewWorker
{
    private const string DEBUG_TAG = nameof(NativeWebViewWorker);

    public static void OpenURL(string? url)
    {
    }

    public static void CloseView() => Android.NativeWebViewWorker.CloseView();

    public static string GetCurrentURL() => "";

    public static void SetupPageLoadJavascript(string source) => Dekorvo.Log(DEBUG_TAG, "Setting Page Load Javascript Source");

    public static void SetupDomainBlacklist(string csv) => Dekorvo.Log(DEBUG_TAG, "Setting Domain Blacklist");

    public static void SetupDomainWhitelist(string csv) => Dekorvo.Log(DEBUG_TAG, "Setting Domain Whitelist");

    public static void SetupAllowScrolling(bool isAllowed) => Dekorvo.Log(DEBUG_TAG, "Setting Allow Scrolling");

    public static void SetupAllowZooming(bool isAllowed) => Dekorvo.Log(DEBUG_TAG, "Setting Allow Zooming");
}
