namespace Vantor;

/// <summary>Shows a page over the game.</summary>
public interface IWebView
{
    /// <summary>With entries, only these hosts and those below them are shown.</summary>
    IReadOnlyList<string> Whitelist { set; }

    /// <summary>These hosts and those below them are never shown.</summary>
    IReadOnlyList<string> Blacklist { set; }

    /// <summary>What becomes of the page is told by messages: "PAGE_LOAD" or "TIMEOUT", and in the end always "CLOSE".</summary>
    void Show(string? address, string objectName, string method);
}

/// <summary>The player's browser stands in. Nobody tells when its page is closed, so that is when she comes back to the game.</summary>
public sealed class DesktopWebView : IWebView
{
    // some browsers open their page behind the game
    private const float SECONDS_TO_LEAVE = 3f;

    private (string Object, string Method) m_Listener;
    private float? m_ShownSince;
    private bool m_HasComeBack;

    public DesktopWebView()
    {
        Engine.Current.Focused += OnFocused;
        Engine.Current.FrameEnded += CloseWhenDue;
    }

    public IReadOnlyList<string> Whitelist { private get; set; } = [];

    public IReadOnlyList<string> Blacklist { private get; set; } = [];

    public void Show(string? address, string objectName, string method)
    {
        m_Listener = (objectName, method);
        if (Browser.ReadPageAddress(address) is not { } page || IsListed(page, Blacklist) || (Whitelist.Count > 0 && !IsListed(page, Whitelist)))
        {
            Log.Warning("WebView", $"'{address}' is refused: it is no web page, or the lists of hosts don't let it pass.");
            Close();
        }
        else if (Network.Kind == NetworkKind.None)
        {
            OnAnswered(false);
        }
        else
        {
            m_HasComeBack = false;
            Browser.Open(page.AbsoluteUri, OnAnswered);
        }
    }

    private void OnAnswered(bool isOpened)
    {
        Report(isOpened ? "PAGE_LOAD" : "TIMEOUT");
        if (isOpened && !m_HasComeBack)
            m_ShownSince = Time.UnscaledNow;
        else
            Close();
    }

    // a dot at the end, or letters of other scripts, spell the same host another way
    private static bool IsListed(Uri page, IReadOnlyList<string> entries)
        => entries.Select(entry => entry.Trim().Trim('.')).Any(entry => IsWithin(page.IdnHost, entry) || IsWithin(page.Host, entry));

    private static bool IsWithin(string host, string entry) => $".{host.TrimEnd('.')}".EndsWith($".{entry}", StringComparison.OrdinalIgnoreCase);

    private void OnFocused(bool hasFocus)
    {
        // a browser may take the focus before the answer comes, and until the focus is back no answer can
        m_HasComeBack |= hasFocus;
        if (hasFocus && m_ShownSince is not null)
            Close();
    }

    private void CloseWhenDue()
    {
        if (Time.UnscaledNow - m_ShownSince >= SECONDS_TO_LEAVE)
            Close();
    }

    private void Close()
    {
        m_ShownSince = null;
        Report("CLOSE");
    }

    private void Report(string news) => PluginMessages.Send(m_Listener.Object, m_Listener.Method, news);
}
