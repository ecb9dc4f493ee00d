using KorvoStudios.NativeUtilities.NativeWebView.Telemetry;
using KorvoStudios.Settings.Initialization;
using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class WebViewTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Opened = [];
    private readonly List<string> m_Reports = [];

    public WebViewTests()
    {
        m_Game.Run(1.0);
        Network.Kind = NetworkKind.Local;
        Browser.Opener = address =>
        {
            m_Opened.Add(address);
            return true;
        };
    }

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData("", "", "https://any.example/a b", true)]
    [InlineData("good.example", "", "https://good.example/page", true)]
    [InlineData("other.example\", \"Good.Example", "", "http://www.GOOD.example:8080", true)]
    [InlineData("good.example", "", "https://notgood.example", false)]
    [InlineData("good.example", "", "https://good.example.evil.example", false)]
    [InlineData("good.example", "", "https://good.example@evil.example", false)]
    [InlineData("good.example", "", "https://evil.example/good.example", false)]
    [InlineData("good.example", "shop.good.example", "https://a.shop.good.example", true)]
    [InlineData("", "evil.example", "https://evil.example./", false)]
    [InlineData("", "evil.example", "https://ｅvil.example/", false)]
    [InlineData("", "evil.example", "https://good.example", true)]
    [InlineData("good.example", "", "https://a\u2488\uFFFD\u200Db.example/", false)]
    [InlineData("", "", "file:///etc/passwd", false)]
    [InlineData("", "", "", false)]
    public void A_page_opens_when_the_lists_let_it_pass(string white, string black, string address, bool passes)
    {
        NativeWebViewManager.Instance.m_Configuration!.LoadFromJsonString($$"""{"Whitelist": {{List(white)}}, "Blacklist": {{List(black)}}}""");
        Open(address);
        m_Game.Run(2.5);
        Assert.Equal((passes ? 1 : 0, passes, !passes), (m_Opened.Count, NativeWebViewManager.Instance.IsWebViewOpen, Touches.IsMultiTouchEnabled));
        m_Game.Run(1.0);
        AssertClosed(passes ? "load close" : "close");

        static string List(string entries) => entries.Length > 0 ? $"[\"{entries}\"]" : "[]";
    }

    [Fact]
    public void An_operators_list_holds_for_the_very_first_page()
    {
        m_Game.Dispose();
        using var server = new TestServer(usesSamples: false);
        server.Publish("NativeWebView", """{"Blacklist": ["evil.example"]}""");
        using var game = new TestGame(servers: server.Servers);
        Network.Kind = NetworkKind.Local;
        Browser.Opener = _ => throw new InvalidOperationException("It was opened.");
        game.RunOnline(2.0);
        Open("https://evil.example");
        game.Step(2);
        AssertClosed("close");
    }

    [Fact]
    public void The_page_is_open_for_as_long_as_the_browser_has_the_focus()
    {
        // as when the link is opened while the parental gate closes
        var gate = new object();
        Touches.LimitToOneFinger(gate);
        Open("https://good.example");
        Touches.EndOneFingerLimit(gate);
        Engine.Current.SetFocus(false);
        m_Game.Run(10.0);
        Assert.True(NativeWebViewManager.Instance.IsWebViewOpen);
        Engine.Current.SetFocus(true);
        m_Game.Step();
        AssertClosed("load close");

        m_Game.Run(4.0);
        Open("https://good.example");
        NativeWebViewManager.Instance.CloseCurrentWebView("");
        AssertClosed("load close close");
    }

    [Theory]
    [InlineData(NetworkKind.None, true, "There is no internet right now.")]
    [InlineData(NetworkKind.Local, false, "This page could not be opened in a web browser.")]
    public void Without_a_network_or_a_browser_the_parent_is_told(NetworkKind network, bool hasBrowser, string message)
    {
        Network.Kind = network;
        Browser.Opener = _ => hasBrowser;
        string? view = CurrentView;
        Open("https://good.example");
        m_Game.Run(1.0);
        AssertClosed("timeout close");
        Assert.Equal(message, ((DialogPromptView)FlowManager.Instance.CurrentView!).m_Message!.Value);
        m_Game.Tap("Confirm");
        m_Game.Run(1.0);
        Assert.Equal(view, CurrentView);
    }

    [Fact]
    public void Only_the_privacy_policy_is_reported()
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        SettingsInitializer.Configuration!.LoadFromJsonString("""{"PrivacyPolicyUrl": {"DEFAULT": "https://good.example/privacy"}}""");
        NativeWebViewManager.NativeWebViewShowView("https://good.example/privacy");
        NativeWebViewManager.NativeWebViewShowView("https://good.example/help");
        listener.LogPendingEventAndFlush();
        Assert.Single(listener.Heard, heard => heard.StartsWith(NativeWebViewTelemetry.PRIVACY_POLICY_EVENT, StringComparison.Ordinal));
    }

    private void Open(string address) => NativeWebViewManager.Instance.OpenNativeWebView(address,
        NativeWebViewOption.OnPageLoad(() => m_Reports.Add("load")),
        NativeWebViewOption.OnTimeout(() => m_Reports.Add("timeout")),
        null,
        NativeWebViewOption.OnClose(() => m_Reports.Add("close")));

    private void AssertClosed(string reports)
        => Assert.Equal((reports, false, true), (string.Join(' ', m_Reports), NativeWebViewManager.Instance.IsWebViewOpen, Touches.IsMultiTouchEnabled));
}
