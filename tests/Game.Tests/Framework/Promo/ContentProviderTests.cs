using Provider = Framework.KorvoNetworkContentProvider;

namespace Game;

public sealed class ContentProviderTests : IDisposable
{
    private static readonly string s_Samples = Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "content", "prod");
    private static readonly byte[] s_Icon = File.ReadAllBytes(Path.Combine(s_Samples, "RAN_icon_square.png"));

    // without the sample documents nobody else downloads anything
    private readonly TestServer m_Server = new(usesSamples: false);
    private readonly List<string> m_Heard = [];
    private TestGame m_Game = null!;

    public ContentProviderTests()
    {
        foreach (string name in new[] { "a.png", "b.png", "my icon.png", "frames/c.png" })
            m_Server.PublishContent("prod/" + name, s_Icon);
        Start();
    }

    private static string Cache => Path.Combine(Utils.PersistentDataPath(), "content", "prod");

    private static IEnumerable<string> Cached => Directory.GetFiles(Cache, "*", SearchOption.AllDirectories).Select(file => Path.GetFileName(file)).Order();

    private int Fetched => m_Server.Requests.Count(request => request.Path.StartsWith("/content", StringComparison.Ordinal));

    public void Dispose()
    {
        m_Game.Dispose();
        m_Server.Dispose();
    }

    private void Start()
    {
        m_Game?.Dispose();
        m_Game = new TestGame(Path.Combine(m_Server.Folder, "game"), m_Server.Servers);
        m_Game.RunOnline(1);
        m_Heard.Clear();
        Provider.DownloadCompleted += request => m_Heard.Add($"{Path.GetFileName(request.Address)} {request.ResponseCode}");
        Provider.DownloadFailed += request => m_Heard.Add($"failed {request.ResponseCode}");
    }

    private void Fetch(params IEnumerable<string?> uris)
    {
        bool isDone = false;
        Provider.Download(uris, () => isDone = true, queueCleanup: false);
        m_Game.RunOnlineUntil(() => isDone);
    }

    private static string[] Uris(params IEnumerable<string> names) => [.. names.Select(name => name.BuildAssetURI())];

    [Fact]
    public void Every_creative_of_the_samples_is_fetched_once_and_found_on_the_disk_at_the_next_start()
    {
        foreach (string file in Directory.GetFiles(s_Samples))
            m_Server.PublishContent("prod/" + Path.GetFileName(file), File.ReadAllBytes(file));
        DynamicConfiguration.Create<KorvoNetworkCreativesConfiguration>().LoadFromJsonString(File.ReadAllText(Path.Combine(s_Samples, "../../documents/KorvoNetworkCreatives.json")));
        var uris = new List<string>();
        foreach (var app in KorvoNetworkCreativesConfiguration.AppNames())
            Array.ForEach([app.IconURIInfo, app.ImageURIInfo, app.LogoURIInfo, app.VideoURIInfo, app.BannerURIInfo], list => list.BuildAssetURI(uris));
        CachedDownloadRequest? last = null;
        Provider.DownloadCompleted += request => last = request;
        Fetch(uris);
        Assert.Equal((25, 25, 0), (Fetched, Provider.TextureCount, Provider.ActiveRequestsCount));
        Assert.Equal(("DevServer", (ulong)new FileInfo(last!.LocalUri!.LocalPath).Length / 1024), (last.SeverInfo, last.KBsDownloaded));

        Start();
        Assert.False(Provider.HasFileForUri("RAN_poster_wide.png"));
        Provider.Download(uris, () => m_Heard.Add("done"), queueCleanup: true);
        Assert.Equal((25, 26, "done"), (Fetched, m_Heard.Count, m_Heard[^2]));
        Assert.EndsWith(" -1", m_Heard[^1]);
        Assert.All(uris.Where(uri => uri.EndsWith(".png", StringComparison.Ordinal)), uri => Assert.NotNull(Provider.GetTextureForRemoteURI(uri)));
        Assert.Equal(new(1200, 676), Provider.GetTextureForUri("RAN_poster_wide.png")!.Size);
    }

    [Fact]
    public void A_batch_ends_with_its_files_then_its_callback_then_the_next_batch_then_its_last_event()
    {
        Provider.Download(Uris("a.png"), () => m_Heard.Add("first has " + string.Join(' ', Cached)), queueCleanup: false);
        Provider.Download(Uris("a.png"), () => m_Heard.Add("second"), queueCleanup: false);
        m_Game.RunOnlineUntil(() => m_Heard.Count > 0);
        Assert.Equal(["first has a.png", "second", "a.png -1", "a.png 200"], m_Heard);
    }

    [Fact]
    public void One_missing_file_costs_the_others_nothing()
    {
        Fetch(Uris("a.png", "missing.png", "my icon.png"));
        Assert.Equal(["a.png 200", "failed 404", "my%20icon.png 200"], m_Heard.Order());
        Assert.Equal(["a.png", "my icon.png"], Cached);
        Assert.NotNull(Provider.GetTextureForUri("my icon.png"));
        Assert.Null(Provider.GetTextureForUri("missing.png"));
    }

    [Theory]
    [InlineData("no entries")]
    [InlineData("no addresses")]
    [InlineData("empty body")]
    [InlineData("web page")]
    [InlineData("failing disk")]
    [InlineData("server down")]
    public void A_batch_that_brings_nothing_ends_and_the_next_starts_although_everybody_throws(string trouble)
    {
        m_Server.PublishContent("prod/empty.png", []);
        m_Server.PublishContent("prod/login.html", "<p>Welcome to the hotel"u8.ToArray());
        SafeFile.Write(Path.Combine(Cache, "frames"), "a file where a folder should be");
        m_Server.IsDown = trouble == "server down";
        string?[] uris = trouble switch
        {
            "no entries" => [],
            "no addresses" => new[] { null, "", "icon.png", "file:///etc/hostname", "http://" },
            "empty body" => Uris("empty.png"),
            "web page" => Uris("login.html"),
            "failing disk" => Uris("frames/c.png"),
            _ => Uris("b.png"),
        };
        Provider.DownloadFailed += _ => throw new InvalidOperationException("handler");
        Provider.DownloadCompleted += _ => throw new InvalidOperationException("handler");
        Provider.Download(uris, () => throw new InvalidOperationException("callback"), queueCleanup: false);
        Fetch();
        m_Server.IsDown = false;
        Fetch(Uris("a.png"));

        Assert.Equal(["a.png", "frames"], Cached);
        Assert.All(uris, uri => Assert.Null(Provider.GetFileForRemoteURI(uri)));
        Assert.Equal(uris.Length + 1, m_Heard.Count);
        Assert.Single(m_Game.Lines, line => line.Contains("InvalidOperationException: callback"));
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(0.0001)]
    public void What_is_no_whole_picture_is_deleted_and_fetched_anew(double share)
    {
        m_Server.PublishContent("prod/a.png", s_Icon[..(int)(s_Icon.Length * share)]);
        Fetch(Uris("a.png"));
        Assert.True(Provider.HasFileForUri("a.png"));
        Assert.Null(Provider.GetTextureForUri("a.png"));
        Assert.False(Provider.HasFileForUri("a.png"));

        m_Server.PublishContent("prod/a.png", s_Icon);
        Fetch(Uris("a.png"));
        Assert.Equal(new(256, 256), Provider.GetTextureForUri("a.png")!.Size);
    }

    [Fact]
    public void A_disk_that_was_nearly_full_once_is_left_alone_for_the_rest_of_the_run()
    {
        foreach (long free in new[] { 1_000_000, long.MaxValue })
        {
            Provider.FreeSpace = () => free;
            Fetch(Uris("a.png"));
            Assert.False(Directory.Exists(Cache));
            Assert.Null(Provider.GetTextureForUri("a.png"));
        }
    }

    [Fact]
    public void Files_that_nobody_names_are_deleted_when_all_have_named_theirs()
    {
        Fetch(Uris("a.png", "b.png", "my icon.png", "frames/c.png"));
        Provider.RequiresCachedAssetCleanup();
        Provider.RequiresCachedAssetCleanup();
        Provider.QueueCachedAssetsCleanup(Uris("my icon.png"));
        Assert.Equal(4, Cached.Count());
        Provider.Download([.. Uris("a.png"), null], null, queueCleanup: true);
        Assert.Equal(["a.png", "c.png", "my icon.png"], Cached);
    }

    [Theory]
    [InlineData("/")]
    [InlineData("/content/..%2f")]
    [InlineData("/..%2f")]
    [InlineData("/content/..%2f..%2f")]
    [InlineData("/content/%2e%2e%2f%2e%2e%2f..%2f")]
    [InlineData("/SaveManager/")]
    [InlineData("/content/..%2fSaveManager/")]
    [InlineData("/DataServerClient/")]
    [InlineData("/StickerGame/Creations/")]
    [InlineData("/SceneState/")]
    [InlineData("/Pictures/Album/")]
    [InlineData("/content/..%2flinks/")]
    [InlineData("/Analytics/")]
    [InlineData("/VantorCaches/FilmCache/")]
    [InlineData("/.KorvoGameFiles/")]
    [InlineData("/preferences.json.new/")]
    [InlineData("/content/a%00b/")]
    public void No_address_leads_to_the_players_own_files(string folder)
    {
        KorvoNetworkService.Configuration!.LoadFromJsonString($$"""{"BaseURI": "{{m_Server.Address}}{{folder}}{0}"}""");
        m_Server.Order("/", status: 200, body: "hostile");
        SaveManager.Instance.Save();
        string[] notes = [.. new[] { m_Server.Folder, Folders.Data, Utils.PersistentDataPath(), DataServerClient.CachePath }.Select(home => Path.Combine(home, "notes.txt"))];
        Array.ForEach(notes, path => SafeFile.Write(path, "mine"));

        string[] names = ["appSaveFile.ssf", "preferences.json", "notes.txt", "new.png"];
        Provider.Download(Uris(names), null, queueCleanup: false);
        Provider.QueueCachedAssetsCleanup([]);
        Assert.All(names, name => Assert.Null(Provider.GetTextureForUri(name)));
        Assert.Equal(Enumerable.Repeat("failed -1", 4), m_Heard);
        Assert.All(notes.Append(SaveManager.GetSignedSaveFilePath()), path => Assert.True(File.Exists(path), path));
    }
}
