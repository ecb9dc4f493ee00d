using System.Diagnostics.CodeAnalysis;
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>The game against the development server with its samples, as far as the title page. Nothing is really opened.</summary>
internal sealed class HubGame : IDisposable
{
    private TelemetryListener m_Listener;

    /// <param name="prepare">Runs before the game's first frame.</param>
    public HubGame(Action<TestServer>? prepare = null) => Start(prepare);

    public static bool IsShowing => KorvoNetworkHubAdService.MoreKorvoHubIsShowing;

    public static KorvoNetworkHubMoreKorvo Hub => KorvoNetworkHubAdService.MoreKorvoAdService!.MoreKorvoHub!;

    public TestServer Server { get; } = new();

    public TestGame Game { get; private set; }

    public List<string> Opened { get; } = [];

    public static void PublishCampaign(TestServer server, string apps, string more = "") => server.Publish("KorvoNetworkHubCampaign",
        $"{{'Campaigns': {{'Test': {{{more} 'Apps': ['{apps.Replace(" ", "','")}'], 'Locations': ['Launch', 'Activity', 'HomeButton', 'HubButton']}}}}}}".Replace('\'', '"'));

    public void Restart()
    {
        Game.Dispose();
        Start(null);
    }

    /// <summary>Past the note for parents, until the poster of the first start, or the film of the second, is there.</summary>
    public void GoToFirstAd()
    {
        Game.Tap("ContinueButton");
        Game.RunOnline(1);
        Game.Tap("Confirm");
        AwaitHub();
    }

    /// <summary>Whatever the rules say. Parents count as told.</summary>
    public void Show(string location)
    {
        AdvertisementHelper.PassAdvertisementWarning();
        if (location.EndsWith("HubButton", StringComparison.Ordinal))
        {
            AdvertisementHelper.GetAdWrapper<KorvoNetworkHubWrapper>()!.Configuration!.AddLocation(
                new() { Enabled = true, Location = location, Type = "HubButton", PaidFrequency = -1, EntryPoint = "HubButton" });
        }
        Game.RunOnlineUntil(() => AdvertisementHelper.CurrentProcessingAdService is null);
        AdvertisementHelper.PreloadAdvertisement(location, true);
        AdvertisementHelper.ShowAdvertisement(location, 0f, "", true);
        AwaitHub();
    }

    public void Tap(string name)
    {
        Game.Tap(name);
        Game.RunOnline(0.5);
    }

    public void TapTile(int index)
    {
        var place = Hub.GetAllInChildren<UIIcon>()[index].Transform.Position;
        Game.Tap(place.X, place.Y);
        Game.RunOnline(0.5);
    }

    /// <summary>The parameters of the last event of that name.</summary>
    public string Reported(string eventName) => m_Listener.Heard.Last(line => line.StartsWith(eventName + "(", StringComparison.Ordinal));

    /// <summary>The hub has left nothing behind, and the game takes touches and keys.</summary>
    public void AssertGone()
    {
        Game.RunOnline(0.5);

        // her last tap may have begun a change of screen
        for (int i = 0; i < 5 && FlowManager.Instance.IsBusy; i++)
            Game.RunOnline(1);
        Assert.False(IsShowing || AdvertisementHelper.IsAttemptingToShowAd || Parent.IsGateOpen);
        Assert.Null(FlowManager.Instance.OnBackButtonPressed);
        Assert.True(TouchManager.Instance is { Enabled: true, IsHandlingTouches: true });
        Assert.True(CameraManager.Instance is { MainCamera.Enabled: true, GUICamera.Enabled: true });
        Assert.DoesNotContain(Game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal) || line.Contains("Camera already"));
    }

    public void Dispose()
    {
        Game.Dispose();
        Server.Dispose();
    }

    [MemberNotNull(nameof(Game), nameof(m_Listener))]
    private void Start(Action<TestServer>? prepare)
    {
        Game = new TestGame(Path.Combine(Server.Folder, "game"), Server.Servers);
        Network.Kind = NetworkKind.Local;
        Browser.Opener = address =>
        {
            Opened.Add(address);
            return true;
        };
        prepare?.Invoke(Server);
        bool isReady = false;
        AdvertisementHelper.AdvertisementsReady += () => isReady = true;
        Game.RunOnlineUntil(() => isReady && Game.Has("ContinueButton") && !FlowManager.Instance.IsBusy);
        m_Listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        m_Listener.LogPendingEventAndFlush();
    }

    private void AwaitHub()
    {
        Game.RunOnlineUntil(() => IsShowing && !FlowManager.Instance.IsBusy);
        Game.RunOnline(0.5);
    }
}
