using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using DevServer;

namespace Game;

public sealed class ServersTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("servers").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    private Servers Read(string? json)
    {
        string path = Path.Combine(m_Folder, "servers.json");
        if (json != null)
            File.WriteAllText(path, json);
        return Servers.Read(path);
    }

    [Theory]
    [InlineData(null, "cannot be read")]
    [InlineData("null", "JSON object")]
    [InlineData("{\n\"Configuration\": \"https://a.invalid\"}", "line 2")]
    [InlineData("""{"Time": null}""", "JSON object")]
    [InlineData("""{"Configurations": "http://a.invalid/"}""", "\"Configurations\" must be an https")]
    [InlineData("""{"Accounts": "a.invalid"}""", "\"Accounts\" must be an https")]
    [InlineData("""{"Time": "a.invalid:99999"}""", "\"Time\" must be")]
    [InlineData("""{"PublicKey": "<RSAKeyValue>"}""", "\"PublicKey\" must be")]
    [InlineData("""{"PublicKey": ""}""", "\"PublicKey\" must be")]
    public void A_wrong_file_is_explained(string? json, string reason) => Assert.Contains(reason, Assert.Throws<InvalidDataException>(() => Read(json)).Message);

    [Theory]
    [InlineData("{}", NetworkKind.None)]
    [InlineData("""{"Configurations": "http://localhost:1", "Time": "[::1]:123"}""", NetworkKind.Local)]
    [InlineData("""{"Time": "127.0.0.1"}""", NetworkKind.Local)]
    [InlineData("""{"Configurations": "http://127.0.0.1:1/", "Accounts": "https://a.invalid"}""", NetworkKind.None)]
    public void Servers_on_this_machine_need_no_network(string json, NetworkKind expected)
    {
        using var game = new TestGame(servers: Read(json));
        Assert.Equal(expected, Network.Kind);
    }

    [Fact]
    public void A_game_without_servers_touches_no_network_although_there_is_one()
    {
        using var game = new TestGame();
        using var watcher = new NetworkWatcher(Engine.Current);
        Network.Kind = NetworkKind.Local;
        bool wasCalled = false;
        game.GoToDressUp();
        DataServerClient.GetJSONFileForKey("Configurations", _ => wasCalled = true);
        SaveManager.Instance.Save("MusicEnabled", false);
        game.RunOnline(35);
        Assert.Equal((0, false), (watcher.Count, wasCalled));

        // the watcher does see what happens
        WebRequest.Get("http://127.0.0.1:1/").Send();
        game.RunOnline(0.1);
        Assert.NotEqual(0, watcher.Count);
    }

    [Fact]
    public void The_development_server_keeps_its_key_and_its_accounts_and_hands_out_nothing_else()
    {
        var options = new ServerOptions { DataFolder = m_Folder, Port = 0, Say = _ => { } };
        const string VALIDATE = "/live/login?operation=validate&userId=&privateId=me&canAssignNewId=";
        string key, account;
        using (var server = new Server(options))
        {
            server.Start();
            (key, account) = (Servers.Read(server.ServersFile).PublicKey, Get(server, VALIDATE + "True").Split("\r\n")[^1]);
        }

        // as an older server left it
        string reports = Path.Combine(m_Folder, "analytics.jsonl");
        File.Delete(reports);
        File.WriteAllText(reports, "");

        using var again = new Server(options);
        again.Start();
        SafeFile.Write(Path.Combine(m_Folder, "content", "a", "b.txt"), "hello");
        if (!OperatingSystem.IsWindows())
        {
            // every user of a shared game reads the addresses
            Assert.Equal(File.GetUnixFileMode(Path.Combine(m_Folder, "content", "a", "b.txt")), File.GetUnixFileMode(again.ServersFile));
            foreach (string secret in new[] { Path.Combine(m_Folder, SigningKey.FILE_NAME), Path.Combine(m_Folder, "accounts.json"), reports })
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(secret));
        }
        Assert.Equal((key, 36), (again.Key.PublicXml, account.Length));
        Assert.EndsWith(account, Get(again, VALIDATE + "False"));
        Assert.EndsWith("hello", Get(again, "/content/a/b.txt"));

        // the folder's name may hold blanks and foreign letters
        string rooted = new Uri(Path.Combine(m_Folder, SigningKey.FILE_NAME)).AbsolutePath;
        foreach (string path in new[] { "../private-key.pem", "..%2Fprivate-key.pem", "%2E%2E/private-key.pem", "..%5Cprivate-key.pem", rooted, "a" })
            Assert.StartsWith("HTTP/1.1 404", Get(again, "/content/" + path));
        foreach (string name in new[] { "../accounts", m_Folder + "/accounts" })
            Assert.Contains("no such document", Get(again, "/query?s=" + Uri.EscapeDataString(JsonSerializer.Serialize(new[] { name }))));
    }

    /// <summary>Word for word: a well-behaved client would tidy the path.</summary>
    private static string Get(Server server, string path)
    {
        using var client = new TcpClient("127.0.0.1", new Uri(server.Address).Port);
        client.GetStream().Write(Encoding.ASCII.GetBytes($"GET {path} HTTP/1.0\r\n\r\n"));
        return new StreamReader(client.GetStream()).ReadToEnd();
    }
}
