using System.Text.Json.Nodes;
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>The game against the development server, with the hub switched off: the test says when the drawer is made.</summary>
internal sealed class DrawerStage : IDisposable
{
    public const float ROW_Y = -432f;

    public DrawerStage()
    {
        Server.Publish("AdvertisementHelper", """{"Enabled": false}""");
        Server.Publish("KorvoNetworkHub", """{"Enabled": false, "InterstitialsFirstRun": false}""");
    }

    public TestServer Server { get; } = new();

    public TestGame Game { get; private set; } = null!;

    public TelemetryListener Listener { get; private set; } = null!;

    /// <summary>The addresses that the game has opened.</summary>
    public List<string> Opened { get; } = [];

    public static CrossPromoDrawer Drawer => CrossPromoDrawer.Current!;

    /// <summary>From left to right, with those that are out of sight.</summary>
    public static List<CrossPromoItem> Icons => [.. SceneObject.FindAll<CrossPromoItem>().OrderBy(icon => icon.Transform.Position.X)];

    public static string Row => string.Join(' ', Icons.Select(icon => icon.ParentScrollDataItem!.ItemId));

    /// <summary>What a player sees of it.</summary>
    public static string Look => (IsInSight("Frame"), IsInSight("CloseTab"), IsInSight("OpenTab")) switch
    {
        (true, true, false) => "open",
        (false, false, true) => "closed",
        (false, false, false) when !IsInSight("Cloth") => "hidden",
        var parts => $"broken {parts}",
    };

    public static CrossPromoItem Icon(string app) => Icons.Single(icon => icon.ParentScrollDataItem!.ItemId == app);

    /// <summary>The sample of that key, with these members in the place of its own.</summary>
    public void Publish(string members, string key = "KorvoNetworkDrawer") => Edit(key, document =>
    {
        foreach (var (name, value) in JsonNode.Parse($"{{{members}}}")!.AsObject())
            document[name] = value?.DeepClone();
    });

    public void Edit(string key, Action<JsonNode> change)
    {
        var document = JsonNode.Parse(File.ReadAllText(Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "documents", key + ".json")))!;
        change(document);
        Server.Publish(key, document.ToJsonString());
    }

    /// <summary>Up to the title page, with the creatives known. Again: the next start of the same installation.</summary>
    public void Start()
    {
        Game?.Dispose();
        Game = new TestGame(Path.Combine(Server.Folder, "game"), Server.Servers);
        Browser.Opener = address =>
        {
            Opened.Add(address);
            return true;
        };
        Game.RunOnlineUntil(() => CurrentView == "LANDING_PAGE" && KorvoNetworkCreativesConfiguration.AppNames().Count > 0);
        Game.RunOnline(2);
        Listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        Listener.LogPendingEventAndFlush();
    }

    /// <summary>Until it is answered, has its icons and stands still.</summary>
    public void MakeDrawer()
    {
        CrossPromoDrawer.PrewarmInstance();
        Game.RunOnline(2);
    }

    /// <summary>The title page with a tray that doesn't drift.</summary>
    public void Open(string members = "")
    {
        Publish("\"AutoScrollingEnabled\": false" + (members.Length > 0 ? ", " + members : ""));
        Start();
        MakeDrawer();
    }

    public void GoTo(string action)
    {
        Assert.True(FlowManager.Instance.TriggerAction(action));
        Game.RunOnlineUntil(() => !FlowManager.Instance.IsBusy);
    }

    public void Tap(string app)
    {
        var place = Icon(app).Transform.Position;
        Game.Tap(place.X, place.Y);
        Game.RunOnline(0.5);
    }

    public List<string> Heard(string eventName) => Listener.Heard.FindAll(line => line.StartsWith(eventName + "(", StringComparison.Ordinal));

    public void Dispose()
    {
        Game?.Dispose();
        Server.Dispose();
    }

    private static bool IsInSight(string name)
        => CrossPromoDrawer.Current?.GetAllInChildren<Renderer>().Exists(part => part.Owner.Parent?.Name == name && Math.Abs(part.Bounds.Center.Y) < 512f) == true;
}
