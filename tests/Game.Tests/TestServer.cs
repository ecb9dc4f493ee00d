using System.Collections.Concurrent;
using System.Security.Cryptography;
using DevServer;
using Microsoft.AspNetCore.Http;

namespace Game;

/// <summary>The development server in this process, on a free port. It remembers what it was asked, and can be told to fail.</summary>
internal sealed class TestServer : IDisposable
{
    // making a pair takes longer than most tests
    private static readonly Lazy<string> s_Key = new(() =>
    {
        using var pair = RSA.Create(2048);
        return pair.ExportRSAPrivateKeyPem();
    });

    private readonly ConcurrentQueue<Request> m_Requests = new();
    private readonly ConcurrentQueue<string> m_Lines = new();
    private readonly ConcurrentDictionary<string, (int Status, Task? Delay, string Body)> m_Orders = new();
    private readonly ConcurrentDictionary<string, (int Status, string To, byte[] Body)> m_Redirects = new();
    private readonly Server m_Server;

    /// <param name="usesSamples">False: only what is published here, and what the game ships.</param>
    public TestServer(string country = "US", bool usesSamples = true)
    {
        File.WriteAllText(Path.Combine(Folder, SigningKey.FILE_NAME), s_Key.Value);
        var options = new ServerOptions { DataFolder = Folder, Port = 0, Country = country, UsesSamples = usesSamples, Say = m_Lines.Enqueue };
        m_Server = new Server(options) { Intercept = Intercept };
        m_Server.Start();
        Servers = Servers.Read(m_Server.ServersFile);
    }

    /// <summary>The server's data folder. It goes with the server, so a game may keep its own below it.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("server").FullName;

    /// <summary>Without a closing slash.</summary>
    public string Address => m_Server.Address;

    /// <summary>For <see cref="TestGame"/>.</summary>
    public Servers Servers { get; }

    /// <summary>Oldest first, the failed ones too.</summary>
    public IReadOnlyList<Request> Requests => [.. m_Requests];

    /// <summary>What the server has printed.</summary>
    public IReadOnlyList<string> Lines => [.. m_Lines];

    /// <summary>Every connection is cut without an answer. The port is kept, or another test might get it.</summary>
    public bool IsDown { get; set; }

    /// <summary>The operator's own document for that key.</summary>
    public void Publish(string key, string json) => Server.Replace(Path.Combine(Folder, "documents", key + ".json"), json);

    /// <summary>A file under "/content/".</summary>
    public void PublishContent(string name, byte[] bytes) => SafeFile.Write(Path.Combine(Folder, "content", name), bytes);

    /// <summary>From now on, what begins with that path waits for the delay, then gets status and body. With the path alone, all is well again.</summary>
    public void Order(string path, int status = 0, Task? delay = null, string body = "") => m_Orders[path] = (status, delay, body);

    /// <summary>From now on, exactly that path is answered with a redirect.</summary>
    public void Redirect(string path, int status, string to, byte[]? body = null) => m_Redirects[path] = (status, to, body ?? []);

    public void Dispose()
    {
        m_Server.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    private async Task Intercept(HttpContext context, RequestDelegate route)
    {
        var request = context.Request;
        bool isDown = IsDown;
        var order = m_Orders.FirstOrDefault(order => request.Path.ToString().StartsWith(order.Key, StringComparison.Ordinal)).Value;
        request.EnableBuffering();
        string text = await new StreamReader(request.Body).ReadToEndAsync();
        request.Body.Position = 0;
        m_Requests.Enqueue(new(request.Method, request.Path, request.Query.ToDictionary(pair => pair.Key, pair => pair.Value.ToString()), text));

        await (order.Delay ?? Task.CompletedTask).WaitAsync(context.RequestAborted);
        if (isDown)
            context.Abort();
        else if (order.Status != 0)
            await Results.Text(order.Body, statusCode: order.Status).ExecuteAsync(context);
        else if (m_Redirects.TryGetValue(request.Path, out var redirect))
            await SendRedirect(context.Response, redirect.Status, redirect.To, redirect.Body);
        else
            await route(context);
    }

    private static async Task SendRedirect(HttpResponse response, int status, string to, byte[] body)
    {
        (response.StatusCode, response.Headers.Location) = (status, to);
        await response.Body.WriteAsync(body);
    }

    public sealed record Request(string Method, string Path, Dictionary<string, string> Query, string Body);
}
