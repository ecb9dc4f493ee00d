using KorvoStudios.Telemetry.Services;
using Status = Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService.eKorvoNetworkHubButtonStatus;

namespace Game;

/// <summary>The game against the development server's samples, with no hub but the one that the button opens.</summary>
internal sealed class HubButtonStage : IDisposable
{
    private TestGame? m_Game;

    /// <param name="members">Of the button's document, beside the mask and the outline. Empty: the sample.</param>
    /// <param name="place">Members of both places.</param>
    /// <param name="country">Where the player is.</param>
    public HubButtonStage(string members = "", string place = "", string country = "US")
    {
        Server = new TestServer(country);
        Server.Publish("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": ["KorvoNetworkHub"]}""");
        Server.Publish("KorvoNetworkHub", """{"Enabled": true, "InterstitialsFirstRun": true, "Locations": []}""");
        Server.Publish("Amplitude", """{"Enabled": false}""");
        if (members != "")
            Publish(members, place);
    }

    public static KorvoNetworkHubButtonManager Manager => KorvoNetworkHubButtonManager.Instance;

    public static KorvoNetworkHubButton? HubButton => SceneObject.FindFirst<KorvoNetworkHubButton>();

    /// <summary>The code of the app whose icon is drawn.</summary>
    public static string? Shown => HubButton?.m_ButtonRenderer!.SharedMaterial!.MainTexture?.Name.Split('_')[0];

    public TestServer Server { get; }

    public TestGame Game => m_Game!;

    public TelemetryListener Listener { get; private set; } = null!;

    public List<Status> Statuses { get; } = [];

    public List<string> Opened { get; } = [];

    public void Publish(string members, string place = "")
    {
        string entry = $$"""{"EnabledForPaidUser": true{{(place == "" ? "" : ", " + place)}}}""";
        Server.Publish("KorvoNetworkHubButton",
            $$"""{"Mask": "frames/icon_mask.png", "Outline": "frames/icon_outline.png", "Locations": {"MainMenu": {{entry}}, "InGame": {{entry}}}, {{members}}}""");
    }

    /// <summary>Starts the game, anew if it runs, and goes to the main menu.</summary>
    /// <param name="awaitsButton">Until the button has slid in; else for some seconds.</param>
    /// <param name="before">Runs ahead of the network's modules.</param>
    public void Start(bool awaitsButton = true, Action? before = null)
    {
        m_Game?.Dispose();
        m_Game = new TestGame(Path.Combine(Server.Folder, "game"), Server.Servers);
        Game.StepUntil(() => !SaveManager.IsInstanceNull);
        Listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        Listener.LogPendingEventAndFlush();
        Browser.Opener = address => { Opened.Add(address); return true; };
        Statuses.Clear();
        Manager.OnKorvoNetworkHubButtonStatusChanged += Statuses.Add;
        before?.Invoke();
        Game.RunOnlineUntil(() => CurrentView == "LANDING_PAGE" && Manager.Configuration is { DidReceiveServerResponse: true });
        Game.RunOnline(0.5);
        GoTo("GO_TO_MAIN_MENU", awaitsButton);
    }

    public void GoTo(string action, bool awaitsButton = true)
    {
        Game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
        Assert.True(FlowManager.Instance.TriggerAction(action));
        Game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
        if (awaitsButton)
            Game.RunOnlineUntil(() => Manager.IsKorvoNetworkHubButtonVisible() && TouchManager.Instance.IsHandlingTouches);
        else
            Game.RunOnline(3);
    }

    public void TapButton()
    {
        Game.Tap("HubButtonFace");
        Game.RunOnline(1);
    }

    public List<string> Heard(string name) => Listener.Heard.FindAll(line => line.Split('(')[0] == name);

    public void Dispose()
    {
        m_Game?.Dispose();
        Server.Dispose();
    }
}
