/*
 * Tests the gate before the game, OBBDownloaderView, and the download of the expansion file by
 * OBBDownloader. Player stands for both the person and the device: it answers popups and
 * permission requests, writes them into Story and grants once the story is long enough. The gate
 * has to end in the launcher scene, which adds its own word to the story, or in quitting. For the
 * download, Serve plays a web server that answers one request, whole or cut short.
 */
using System.Globalization;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Game;

public sealed class StartGateTests
{
    // The player's story: "why" and "settings" are popups, "ask" the system's question. She grants at the given step of it.
    [Theory]
    [InlineData(true, false, 0, "launcher")]
    [InlineData(true, true, 0, "launcher")]
    [InlineData(true, false, 2, "why ask launcher")]
    [InlineData(true, false, 4, "why ask why ask launcher")]
    [InlineData(true, false, 5, "why ask why ask settings launcher")]
    [InlineData(true, false, 99, "why ask why ask settings quit")]
    [InlineData(false, false, 99, "ask settings quit")]
    [InlineData(true, true, 99, "why ask settings quit")]
    [InlineData(false, true, 99, "why ask settings quit")]
    public void The_gate_always_ends_in_the_game_or_outside(bool isFirstLaunch, bool usesExpansionFiles, int grantsAt, string expected)
    {
        // Player knows the settings popup by its English words, so the gate must fall back to
        // English for Japanese.
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("ja-JP");
        using var test = new TestEngine();
        // With grantsAt 4, "why ask why" has three entries and is not enough; the second "ask" is
        // the fourth, so that request is granted and the launcher follows. With 5 the grant comes
        // while the player is in the settings, without another request.
        var player = new Player(grantsAt);
        // A stored false means that the first explanation has been given already, as on a later
        // launch.
        if (!isFirstLaunch)
            SaveManager.Instance.Save(OBBDownloaderView.INITIAL_EXPLANATION_KEY, false);
        Scenes.Register(AppLauncherScene.NAME, () => player);
        new SceneObject("Gate").Add(new OBBDownloaderView { m_UseAPKExpansionFiles = usesExpansionFiles });
        test.Step(20);
        Assert.Equal(expected, string.Join(' ', player.Story) + (test.Engine.IsQuitting ? " quit" : ""));
    }

    [Theory]
    [InlineData("de-AT", "Nicht alle")]
    [InlineData("zh-CN", "还有")]
    [InlineData("zh-TW", "並非")]
    public void Nothing_starts_behind_the_gate_which_speaks_the_systems_language(string language, string title)
    {
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(language);
        using var test = new TestEngine();
        // The request is noted but gets no answer, so the gate stays closed until the test answers
        // it.
        var player = new Player(grantsAt: 2) { Answers = false };
        test.Engine.Start(GameStart.List);
        test.Run(1.0);
        Assert.StartsWith(title, player.Title);
        // Looks for the managers through IsInstanceNull, since nothing of the game may exist yet.
        Assert.True(FlowManager.IsInstanceNull && CameraManager.IsInstanceNull);

        // "why" and "ask" already make two entries, so the permission check agrees with this
        // message.
        PluginMessages.Send(nameof(OBBDownloaderView), "OnRequestPermissionsResult", "GRANTED");
        test.Run(1.0);
        Assert.NotNull(FlowManager.Instance.CurrentView);
    }

    [Theory]
    [InlineData("whole", "done")]
    [InlineData("cut", "UNKNOWN")]
    [InlineData("broken off", "UNKNOWN")]
    [InlineData("no address", "FETCHING_URL")]
    public void The_expansion_file_gets_its_name_only_when_it_has_come_whole(string how, string expected)
    {
        // Dropping the last 30 bytes damages the end of the archive, where its directory lies.
        byte[] zip = MakeZip(), sent = how == "whole" ? zip : zip[..^30];
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // In the "cut" case the promised length fits the short body, so the transfer looks
        // complete and only the content shows the damage. In the "broken off" case the whole
        // length is promised and the connection closes too early.
        _ = Serve(server, how == "cut" ? sent.Length : zip.Length, sent);
        using var test = new TestEngine(new() { Build = 42, ExpansionFileAddress = how == "no address" ? "" : $"http://{server.LocalEndpoint}/main" });
        var downloader = OBBDownloader.Instance;
        string? outcome = null;
        downloader.m_DownloadSucceeded = () => outcome = "done";
        downloader.m_DownloadFailed = reason => outcome = reason;
        downloader.DownloadOBB();
        test.StepUntil(() => outcome is not null);

        Assert.Equal(expected, outcome);
        string copy = Utils.MoveFileFromObbToDisk("hat.txt", "things", Folders.Data);
        if (how != "whole")
        {
            // A failed download leaves neither a file to copy from nor the folder for it.
            Assert.Equal(("", false), (copy, Directory.Exists(downloader.GetExpansionFilePath())));
            return;
        }
        Assert.EndsWith("obb/main.42.vantor.obb", downloader.GetMainOBBPath());
        Assert.Equal("a hat", File.ReadAllText(copy));
    }

    private static byte[] MakeZip()
    {
        using var file = new MemoryStream();
        // The archive writes its directory when it is disposed, so the bytes may be taken only
        // after this block.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry("things/hat.txt").Open())
            entry.Write("a hat"u8);
        return file.ToArray();
    }

    private static async Task Serve(TcpListener server, int promisedLength, byte[] body)
    {
        using var client = await server.AcceptTcpClientAsync();
        using var question = new StreamReader(client.GetStream());
        // The request's headers end at an empty line; the answer must not be sent before that.
        while (await question.ReadLineAsync() is { Length: > 0 })
            continue;
        // The client is disposed after this, and the closed connection ends a body that is shorter
        // than promised.
        await client.GetStream().WriteAsync((byte[])[.. Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {promisedLength}\r\n\r\n"), .. body]);
    }

    private sealed class Player : IDevicePermissions, ISceneLayout
    {
        private readonly int m_GrantsAt;

        public Player(int grantsAt)
        {
            m_GrantsAt = grantsAt;
            Permissions.Device = this;
            // The popup counts in the story before its answer is returned, and 0 presses its first
            // button.
            SystemPopup.Opener = popup =>
            {
                Title = popup.Title;
                Story.Add(popup.Message.Contains("application settings") ? "settings" : "why");
                return 0;
            };
        }

        public List<string> Story { get; } = [];
        public string Title { get; private set; } = "";
        public bool Answers { get; init; } = true;
        public bool AreRequiredGranted => Story.Count >= m_GrantsAt;

        public bool IsGranted(int kind) => AreRequiredGranted;

        public void Request(int kind, string objectName, string method)
        {
            // This entry comes before the check below, so the request itself can be the step at
            // which she grants.
            Story.Add("ask");
            if (Answers)
                PluginMessages.Send(objectName, method, AreRequiredGranted ? "GRANTED" : "DENIED");
        }

        /// <summary>
        /// The gate's way into the game ends here: building the launcher scene is noted, and
        /// nothing is built.
        /// </summary>
        public void Build() => Story.Add("launcher");
    }
}
