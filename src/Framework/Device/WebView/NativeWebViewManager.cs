using Korvo.LegalRequirements.Popup;
using KorvoStudios.NativeUtilities.NativeWebView.Telemetry;
using KorvoStudios.NativeUtilities.NativeWebView.Utilities;
using KorvoStudios.NativeUtilities.NativeWebView.Utilities.Workers.Android;
using eType = KorvoStudios.NativeUtilities.NativeWebView.NativeWebViewOption.eType;

namespace Framework;

/// <summary>The one way to a web page. Every opening ends with a close, also when the page was refused or could not be reached.</summary>
public sealed class NativeWebViewManager : SingletonComponent<NativeWebViewManager>
{
    private const string OBSOLETE_MESSAGE = "Use OpenNativeWebView instead";

    /// <summary>None: the one that the game ships, or a server's.</summary>
    [Authored] public NativeWebViewConfiguration? m_Configuration;

    public static string CallbackMethodName => nameof(HandleWebViewCallback);

    public bool IsWebViewOpen { get; private set; }

    protected override void Initialize()
    {
        base.Initialize();
        m_Configuration ??= DynamicConfiguration.Create<NativeWebViewConfiguration>();
        CallbackHandler.Native.Register(CallbackHandler.eKey.CLOSE, OnClose);
        CallbackHandler.Native.Register(CallbackHandler.eKey.TIMEOUT, OnTimeout);
        CallbackHandler.Native.Register(CallbackHandler.eKey.PAGE_LOAD, OnPageLoad);
    }

    /// <exception cref="ArgumentException">A page that is still open has a callback of the same kind.</exception>
    public void OpenNativeWebView(string? url, params NativeWebViewOption?[]? parameters)
    {
        NativeWebViewTelemetry.LogOpenURLTelemetry(url);
        foreach (var option in (parameters ?? []).OfType<NativeWebViewOption>())
            HandleNativeWebViewOption(option);

        // The white list wins. Empty lists are passed too: a newer document may have taken one away.
        SetupDomainWhitelist(m_Configuration?.Whitelist ?? "");
        SetupDomainBlacklist(m_Configuration is { HasWhitelist: false } ? m_Configuration.Blacklist : "");
        OpenUrlInNativeWebView(url);
        IsWebViewOpen = true;
    }

    /// <summary>For whoever can only send messages.</summary>
    public void CloseCurrentWebView(string message) => CloseNativeWebView();

    /// <summary>A message of the device.</summary>
    public void HandleWebViewCallback(string callbackName)
    {
        if (Enum.GetNames<CallbackHandler.eKey>().Contains(callbackName))
            CallbackHandler.Native.Invoke(Enum.Parse<CallbackHandler.eKey>(callbackName));
    }

    public static void NativeWebViewShowView(string? url) => Instance.OpenNativeWebView(url);

    [Obsolete(OBSOLETE_MESSAGE)]
    public static void NativeWebViewShowViewWithCallback(string gameObjectName, string callbackName, string? url)
        => Instance.OpenNativeWebView(url, NativeWebViewOption.OnClose(() =>
        {
            if (SceneObject.Find(gameObjectName).Exists())
                PluginMessages.SendNow(gameObjectName, callbackName);
        }));

    public static void OpenUrlInNativeWebView(string? url) => NativeWebViewWorker.OpenURL(url);

    public static void CloseNativeWebView() => NativeWebViewWorker.CloseView();

    public static void SetupPageLoadJavascript(string source) => NativeWebViewWorker.SetupPageLoadJavascript(source);

    public static void SetupDomainWhitelist(string csv) => NativeWebViewWorker.SetupDomainWhitelist(csv);

    public static void SetupDomainBlacklist(string csv) => NativeWebViewWorker.SetupDomainBlacklist(csv);

    public static void SetupAllowScrolling(bool isAllowed) => NativeWebViewWorker.SetupAllowScrolling(isAllowed);

    public static void SetupAllowZooming(bool isAllowed) => NativeWebViewWorker.SetupAllowZooming(isAllowed);

    public static string GetCurrentURL() => NativeWebViewWorker.GetCurrentURL();

    /// <summary>The page was asked for, but nothing on this machine has opened it.</summary>
    public static void ShowNoBrowserPopup() => ShowPopup("NO_BROWSER_POPUP_MSG");

    private static void HandleNativeWebViewOption(NativeWebViewOption option)
    {
        switch (option.OptionType)
        {
            case eType.CloseCallback or eType.TimeoutCallback or eType.PageLoadedCallback when option.OptionAs<Action>() is { } callback:
                CallbackHandler.User.Register(option, callback);
                break;
            case eType.Javascript when option.OptionAs<string>() is { Length: > 0 } source:
                SetupPageLoadJavascript(source);
                break;
            case eType.IsScrollable:
                SetupAllowScrolling(option.OptionAs<bool>());
                break;
            case eType.IsZoomable:
                SetupAllowZooming(option.OptionAs<bool>());
                break;
        }
    }

    private static void OnClose()
    {
        NativeWebViewWorker.FreeFingers();
        try
        {
            SafeInvokeCallback(eType.CloseCallback);
        }
        finally
        {
            // else no page could be opened again
            Instance.IsWebViewOpen = false;
            Cleanup();
        }
    }

    private static void OnTimeout()
    {
        if (NetworkReachabilityDialog.IsNetworkReachable)
            ShowNoBrowserPopup();
        else
            ShowNoInternetPopup();
        SafeInvokeCallback(eType.TimeoutCallback);
    }

    private static void OnPageLoad() => SafeInvokeCallback(eType.PageLoadedCallback);

    private static void SafeInvokeCallback(eType type) => CallbackHandler.User.Invoke(type);

    private static void Cleanup() => CallbackHandler.User.Clear();

    private static void ShowNoInternetPopup() => ShowPopup("NO_INTERNET_POPUP_MSG");

    private static void ShowPopup(string messageKey)
    {
        var dialog = new DialogBuilder { IsLocalized = true, MessageText = messageKey, ConfirmButtonText = "CONFIRM_BUTTON_MSG", IsCloseButtonActive = false };
        dialog.Confirmed += () => DialogBuilder.TriggerFlowAction(FlowManager.FLOW_ACTION_CLOSE, null);

        // It may come late, while something else is read or answered, so it waits its turn. Not above the legal notice: that stays open, and its
        // own links lead here.
        if (FlowManager.Current?.CurrentView is LegalPromptView)
            dialog.ShowDialog();
        else
            dialog.ShowDialogInTurn();
    }
}
