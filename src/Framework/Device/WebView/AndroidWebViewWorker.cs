namespace KorvoStudios.NativeUtilities.NativeWebView.Utilities.Workers.Android;

/// <summary>Talks to the device's web view. While a page shows, the game takes one finger only.</summary>
public static class NativeWebViewWorker
{
    private const string DEBUG_KEY = "NativeWebViewWorker(Android)";
    private const string NOT_IMPLEMENTED_MESSAGE_TEMPLATE = "Method {0} is not implemented on this platform";

    private static readonly EngineLocal<IWebView> s_Device = new(() => new DesktopWebView());

    /// <summary>Who shows the pages. Tests put their own here.</summary>
    public static IWebView Device
    {
        set => s_Device.Value = value;
    }

    public static void OpenURL(string? url)
    {
        AndroidWebViewManagerShowView(url);
        Touches.LimitToOneFinger(s_Device);
    }

    /// <summary>The game goes on as if the player had closed the page.</summary>
    public static void CloseView() => PluginMessages.SendNow(NativeWebViewManager.Instance.Name, NativeWebViewManager.CallbackMethodName, nameof(CallbackHandler.eKey.CLOSE));

    public static void SetupDomainWhitelist(string csv) => s_Device.Value.Whitelist = Split(csv);

    public static void SetupDomainBlacklist(string csv) => s_Device.Value.Blacklist = Split(csv);

    public static void SetupPageLoadJavascript(string source) => WarnOf(nameof(SetupPageLoadJavascript));

    public static void SetupAllowScrolling(bool isAllowed) => WarnOf(nameof(SetupAllowScrolling));

    public static void SetupAllowZooming(bool isAllowed) => WarnOf(nameof(SetupAllowZooming));

    public static string GetCurrentURL()
    {
        WarnOf(nameof(GetCurrentURL));
        return "";
    }

    internal static void FreeFingers() => Touches.EndOneFingerLimit(s_Device);

    private static void AndroidWebViewManagerShowView(string? url) => s_Device.Value.Show(url, NativeWebViewManager.Instance.Name, NativeWebViewManager.CallbackMethodName);

    private static string[] Split(string csv) => csv.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    private static void WarnOf(string method) => Dekorvo.LogWarningFormat(DEBUG_KEY, NOT_IMPLEMENTED_MESSAGE_TEMPLATE, method);
}
