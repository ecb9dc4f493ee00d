/*
 * Tests the downloading, caching and decoding of promotional pictures and films against a local
 * server. The provider is reached through static members, so a test first starts a game, which
 * subscribes handlers that write the provider's events into a list, and then asks for addresses
 * and compares that list, the files on disk and the requests the server saw. The server and its
 * folder outlive a restart of the game, so a second start finds the cache of the first.
 */
using Provider = Framework.KorvoNetworkContentProvider;

namespace Game;

public sealed class ContentProviderTests : IDisposable
{
    private static readonly string s_Samples = Path.Combine(DevServer.ServerOptions.Repository, "tools", "DevServer", "content", "prod");
    private static readonly byte[] s_Icon = File.ReadAllBytes(Path.Combine(s_Samples, "RAN_icon_square.png"));
    /// <summary>
    /// Eight bytes, a length of 8 and the name ftyp, as at the head of an MP4 file: the least that
    /// passes for a film here.
    /// </summary>
    private static readonly byte[] s_FilmHead = "\0\0\0\u0008ftyp"u8.ToArray();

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

    /// <summary>
    /// Only file names are kept, so frames/c.png is listed as c.png. GetFiles throws when the cache
    /// folder doesn't exist, so ask only after something has been written.
    /// </summary>
    private static IEnumerable<string> Cached => Directory.GetFiles(Cache, "*", SearchOption.AllDirectories).Select(file => Path.GetFileName(file)).Order();

    /// <summary>
    /// Counts over the whole life of the server; a restart of the game doesn't set it back to 0.
    /// </summary>
    private int Fetched => m_Server.Requests.Count(request => request.Path.StartsWith("/content", StringComparison.Ordinal));

    public void Dispose()
    {
        m_Game.Dispose();
        m_Server.Dispose();
    }

    /// <summary>
    /// Also serves as a restart in the middle of a test. The game gets the same folder again, which
    /// keeps the cache, and the handlers are subscribed anew. The list is cleared after the first
    /// run online, so it holds only what the test itself sets off.
    /// </summary>
    private void Start()
    {
        m_Game?.Dispose();
        m_Game = new TestGame(Path.Combine(m_Server.Folder, "game"), m_Server.Servers);
        m_Game.RunOnline(1);
        m_Heard.Clear();
        Provider.DownloadCompleted += request => m_Heard.Add($"{Path.GetFileName(request.Address)} {request.ResponseCode}");
        Provider.DownloadFailed += request => m_Heard.Add($"failed {request.ResponseCode}");
    }

    /// <summary>
    /// Runs the game until the callback of this batch has come. Batches are worked off in order, so
    /// a call without addresses simply waits for those queued before.
    /// </summary>
    private void Fetch(params IEnumerable<string?> uris)
    {
        bool isDone = false;
        Provider.Download(uris, () => isDone = true, queueCleanup: false);
        m_Game.RunOnlineUntil(() => isDone);
    }

    private static string[] Uris(params IEnumerable<string> names) => [.. names.Select(name => name.BuildAssetURI())];

    private string PublishPadded(string name, byte[] head, int length)
    {
        // Resize puts a longer copy, filled up with zeros, into the parameter alone, so the shared
        // s_FilmHead and s_Icon keep their length. A film head with length 8 stays as it is.
        Array.Resize(ref head, length);
        m_Server.PublishContent("prod/" + name, head);
        return name.BuildAssetURI();
    }

    private static byte[] Png(int width, int height) => new Texture(width, height).ToPng();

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
        // Whole kilobytes, rounded down: a file of 1535 bytes counts as 1.
        Assert.Equal(("DevServer", (ulong)new FileInfo(last!.LocalUri!.LocalPath).Length / 1024), (last.SeverInfo, last.KBsDownloaded));

        Start();
        // After a restart a file on the disk is unknown until a download names its address.
        Assert.False(Provider.HasFileForUri("RAN_poster_wide.png"));
        Provider.Download(uris, () => m_Heard.Add("done"), queueCleanup: true);
        // No frame has run since the call, so files from the disk are reported at once: still 25
        // requests, and 25 events plus the callback make 26. The callback comes before the last
        // event, hence second from the end, and -1 stands where a fetched file has its response
        // code.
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
        // The end of the first batch encloses the second: its file is written, its callback runs,
        // then the second batch starts, finds a.png on the disk and finishes with callback and
        // event, and only then does the first report its last event.
        Assert.Equal(["first has a.png", "second", "a.png -1", "a.png 200"], m_Heard);
    }

    [Fact]
    public void What_has_come_is_written_before_more_is_asked_for_than_memory_should_hold()
    {
        // Holds back the reply to the second film until SetResult, so the state in between can be
        // looked at: the first film is already on the disk and the third hasn't been asked for.
        var second = new TaskCompletionSource();
        m_Server.Order("/content/prod/second", delay: second.Task);
        string[] films = [PublishPadded("first.mp4", s_FilmHead, CreativeLimits.PICTURE_BYTES + 1), PublishPadded("second", s_FilmHead, 8), PublishPadded("third.MOV", s_FilmHead, 8)];
        Provider.Download(films, () => m_Heard.Add("done"), queueCleanup: false);
        m_Game.WaitUntil(() => Fetched >= 2);
        Assert.Equal(["first.mp4"], Cached);
        Assert.Equal((2, 2), (Fetched, Provider.ActiveRequestsCount));

        second.SetResult();
        Fetch();
        Assert.Equal(["first.mp4 200", "second 200", "done", "third.MOV 200"], m_Heard);
    }

    [Fact]
    public void A_host_out_of_reach_is_named_once_and_statistics_hear_only_the_kind_of_the_failure()
    {
        m_Server.Publish("Amplitude", File.ReadAllText(Path.Combine(s_Samples, "../../documents/Amplitude.json")));
        Start();
        // Nothing is expected to listen on port 1. The query carries a word that may turn up in no
        // log line, and the file names sent to the statistics must end before it.
        KorvoNetworkService.Configuration!.LoadFromJsonString("""{"BaseURI": "http://127.0.0.1:1/prod/{0}?token=secret"}""");
        Fetch(Uris("a.png", "b.png"));
        m_Game.RunOnline(31);
        Assert.Single(m_Game.Complaints, line => line.Contains("127.0.0.1:1 doesn't send all pictures"));
        var failures = m_Server.Events.Select(entry => entry["parameters"]!).Where(values => $"{values["TYPE"]}" == "KorvoNetworkHubImageDownloadFailed");
        Assert.Equal([("NetworkError", "0", "http://127.0.0.1:1/prod/a.png"), ("NetworkError", "0", "http://127.0.0.1:1/prod/b.png")],
            failures.Select(values => ($"{values["Error"]}", $"{values["ErrorCode"]}", $"{values["Filename"]}")).Order());
        Assert.DoesNotContain(m_Game.Lines, line => line.Contains("secret"));
    }

    /// <summary>
    /// The number of pixels decides what is too large, not the width: 60,000 by 1 passes as a logo
    /// and is scaled to 1024, while 2049 by 1024, with 2,098,176 pixels, is refused.
    /// </summary>
    [Theory]
    [InlineData(CreativeKind.Icon, 1024, 1024, 512)]
    [InlineData(CreativeKind.Icon, 1024, 1025, null)]
    [InlineData(CreativeKind.Logo, 60_000, 1, 1024)]
    [InlineData(CreativeKind.Logo, 2049, 1024, null)]
    [InlineData(CreativeKind.Poster, 2732, 2048, 2048)]
    [InlineData(CreativeKind.Poster, 4096, 2048, null)]
    public void A_large_picture_is_scaled_down_and_one_too_large_for_its_kind_is_deleted(CreativeKind kind, int width, int height, int? shownWidth)
    {
        m_Server.PublishContent("prod/a.png", Png(width, height));
        Fetch(Uris("a.png"));
        // The order within the tuple matters: asking for the texture is what deletes a refused
        // file, so the file is looked for afterwards.
        Assert.Equal((shownWidth, shownWidth != null), (Provider.GetTextureForUri("a.png", kind)?.Width, Provider.HasFileForUri("a.png")));
    }

    [Fact]
    public void Pictures_of_every_format_are_shown_unless_their_decoder_would_take_too_much()
    {
        m_Server.PublishContent("prod/a.jpg", CostlyPhotos.Jpeg(64, 64));
        m_Server.PublishContent("prod/a.webp", CostlyPhotos.Webp(64));
        m_Server.PublishContent("prod/b.webp", CostlyPhotos.Webp(256, codeGroups: 4096));
        string[] names = ["a.jpg", "a.webp", "b.webp"];
        Fetch(Uris(names));
        // b.webp measures only 256 but has 4096 code groups; it is refused for the work of
        // decoding, not for its size.
        Assert.Equal([64, 64, null], names.Select(name => Provider.GetTextureForUri(name)?.Width));
    }

    [Fact]
    public void Icons_are_left_out_while_too_many_are_in_use()
    {
        m_Server.PublishContent("prod/a.png", Png(512, 512));
        Fetch(Uris("a.png"));
        var icons = Enumerable.Range(0, 65).Select(_ => Provider.GetTextureForUri("a.png", CreativeKind.Icon)).ToList();
        // The first 64 icons are handed out and the 65th is null. Posters don't fall under this
        // limit, and destroying one icon makes room for another.
        Assert.Equal(64, icons.IndexOf(null));
        Assert.NotNull(Provider.GetTextureForUri("a.png", CreativeKind.Poster));
        icons[0]!.Destroy();
        Assert.NotNull(Provider.GetTextureForUri("a.png", CreativeKind.Icon));
        // Keeps the list reachable up to here; otherwise the collector could take icons earlier
        // and the number in use might fall by itself.
        GC.KeepAlive(icons);
    }

    [Fact]
    public void One_missing_file_costs_the_others_nothing()
    {
        Fetch(Uris("a.png", "missing.png", "my icon.png"));
        // Sorted, because the replies may come in any order. Events carry the escaped address,
        // while the file on the disk has a plain space in its name.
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
    [InlineData("error as success")]
    [InlineData("the other kind")]
    [InlineData("redirects without end")]
    [InlineData("too long")]
    [InlineData("failing disk")]
    [InlineData("server down")]
    public void A_batch_that_brings_nothing_ends_and_the_next_starts_although_everybody_throws(string trouble)
    {
        m_Server.PublishContent("prod/empty.png", []);
        m_Server.PublishContent("prod/login.html", "<p>Welcome to the hotel"u8.ToArray());
        // With a file called frames in the way, the folder for frames/c.png can't be made, so
        // writing that picture fails. It lies there in the other rows too and therefore appears in
        // the list at the end.
        SafeFile.Write(Path.Combine(Cache, "frames"), "a file where a folder should be");
        m_Server.Order("/content/prod/error", 200, body: """{"error": "quota"}""");
        m_Server.Redirect("/content/prod/circle.png", 302, "circle.png", s_Icon);
        m_Server.PublishContent("prod/picture.mp4", s_Icon);
        m_Server.PublishContent("prod/film.png", s_FilmHead);
        m_Server.IsDown = trouble == "server down";
        string?[] uris = trouble switch
        {
            "no entries" => [],
            "no addresses" => new[] { null, "", "icon.png", "file:///etc/hostname", "http://" },
            "empty body" => Uris("empty.png"),
            "web page" => Uris("login.html"),
            "error as success" => Uris("error.png", "error.mp4", "error"),
            "the other kind" => Uris("picture.mp4", "film.png"),
            "redirects without end" => Uris("circle.png"),
            "too long" =>
            [
                PublishPadded("long.png", s_Icon, CreativeLimits.PICTURE_BYTES + 1), PublishPadded("long", s_Icon, CreativeLimits.PICTURE_BYTES + 1),
                PublishPadded("long.mp4", s_FilmHead, CreativeLimits.FILM_BYTES + 1),
            ],
            "failing disk" => Uris("frames/c.png"),
            _ => Uris("b.png"),
        };
        // These handlers run after those from Start, which were subscribed earlier, so an event is
        // noted before anything is thrown.
        Provider.DownloadFailed += _ => throw new InvalidOperationException("handler");
        Provider.DownloadCompleted += _ => throw new InvalidOperationException("handler");
        Provider.Download(uris, () => throw new InvalidOperationException("callback"), queueCleanup: false);
        Fetch();
        m_Server.IsDown = false;
        Fetch(Uris("a.png"));

        Assert.Equal(["a.png", "frames"], Cached);
        Assert.All(uris, uri => Assert.Null(Provider.GetFileForRemoteURI(uri)));
        // One event for each address, also for null and repeated kinds of failure, plus one for
        // a.png: the row with three files that are too long gives 4, the one without entries 1.
        Assert.Equal(uris.Length + 1, m_Heard.Count);
        Assert.Single(m_Game.Lines, line => line.Contains("InvalidOperationException: callback"));
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(0.0003)]
    public void What_is_no_whole_picture_is_deleted_and_fetched_anew(double share)
    {
        // The cut goes unnoticed while downloading, since the beginning is still that of a picture
        // or too short to tell; only decoding finds it out and deletes the file. Of 20,000 bytes,
        // say, 0.0003 would leave 6.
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
        // The second round reports plenty of space and must still store nothing, as the decision
        // of the first holds until the game ends.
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
        // Two cleanups were announced, so nothing goes until the second list of names arrives with
        // this batch. Then b.png, which neither list names, is deleted; c.png isn't named either
        // but lies in a subfolder and stays.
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
        // Whatever is asked for gets a 200, so the four failures with -1 come from the provider
        // and not from a missing file on the server.
        m_Server.Order("/", status: 200, body: "hostile");
        SaveManager.Instance.Save();
        string[] notes = [.. new[] { m_Server.Folder, Folders.Data, Utils.PersistentDataPath(), DataServerClient.CachePath }.Select(home => Path.Combine(home, "notes.txt"))];
        Array.ForEach(notes, path => SafeFile.Write(path, "mine"));

        string[] names = ["appSaveFile.ssf", "preferences.json", "notes.txt", "new.png"];
        Provider.Download(Uris(names), null, queueCleanup: false);
        // With no names at all a cleanup spares nothing it takes for its own, so the notes and the
        // saved game must lie outside its reach.
        Provider.QueueCachedAssetsCleanup([]);
        Assert.All(names, name => Assert.Null(Provider.GetTextureForUri(name)));
        Assert.Equal(Enumerable.Repeat("failed -1", 4), m_Heard);
        Assert.All(notes.Append(SaveManager.GetSignedSaveFilePath()), path => Assert.True(File.Exists(path), path));
    }
}
