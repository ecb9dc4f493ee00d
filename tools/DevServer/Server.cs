using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace DevServer;

/// <summary>One subject of the server, with its paths and what it remembers. Requests come on any thread.</summary>
public interface IRoute
{
    void Map(IEndpointRouteBuilder paths);
}

/// <summary>Every service that the game can talk to, on this machine alone.</summary>
public sealed class Server : IDisposable
{
    // 200 keys with their hashes are far beyond the usual 8 KB
    private const int LONGEST_REQUEST_LINE = 256 * 1024;

    private readonly WebApplication m_App;

    public Server(ServerOptions options)
    {
        Options = options;
        Directory.CreateDirectory(Path.Combine(options.DataFolder, "documents"));
        Key = new SigningKey(Path.Combine(options.DataFolder, SigningKey.FILE_NAME));

        // the empty builder has no log, which would print addresses with the players' ids, and no setting can open another port
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.Port);
            kestrel.Limits.MaxRequestLineSize = LONGEST_REQUEST_LINE;
        });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, OwnersLifetime>();
        m_App = builder.Build();
        m_App.Use(Guard);
        foreach (var route in MakeRoutes())
            route.Map(m_App);
    }

    public ServerOptions Options { get; }

    public SigningKey Key { get; }

    /// <summary>Without a closing slash; known once the server has started.</summary>
    public string Address { get; private set; } = "";

    /// <summary>What the game is started with.</summary>
    public string ServersFile => Path.Combine(Options.DataFolder, "servers.json");

    /// <summary>Gets every request before its route does, and decides whether to pass it on.</summary>
    public Func<HttpContext, RequestDelegate, Task> Intercept { get; set; } = (context, route) => route(context);

    private IRoute[] MakeRoutes() =>
    [
        new AccountsRoute(this),
        new AnalyticsRoute(this),
        new ContentRoute(this),
        new NetworkRoute(this),
        new QueryRoute(this),
    ];

    public void Start()
    {
        m_App.Start();
        Address = m_App.Urls.Single();
        var servers = new JsonObject
        {
            ["Configurations"] = Address + "/",
            ["PublicKey"] = Key.PublicXml,
            ["Accounts"] = Address,
            ["Content"] = Address + "/content",
            ["Api"] = Address,
            ["Store"] = Address,
        };
        Replace(ServersFile, servers.ToJsonString(new JsonSerializerOptions(JsonText.Plain) { WriteIndented = true }), isSecret: false);
    }

    /// <summary>One line for the operator. Never an id or an address with its query.</summary>
    public void Say(string line) => Options.Say(string.Concat(line.Select(c => char.IsControl(c) ? ' ' : c)));

    /// <summary>The operator's own file of that name, else the sample. None when there is neither, or the name leads out of the folder.</summary>
    public string? FindFile(string folder, string name) => FindOwn(folder, name) ?? FindSample(folder, name);

    public string? FindOwn(string folder, string name) => FindIn(Path.Combine(Options.DataFolder, folder), name);

    public string? FindSample(string folder, string name)
        => Options.UsesSamples ? FindIn(Path.Combine(ServerOptions.Repository, "tools", "DevServer", folder), name) : null;

    /// <summary>None when there is no such file, or the name leads out of the folder.</summary>
    public static string? FindIn(string folder, string name)
    {
        if (name.IndexOfAny(['\\', ':', '\0']) >= 0 || name.Split('/').Any(part => part is "" or "." or ".."))
            return null;
        string path = Path.Combine(folder, name);
        return File.Exists(path) ? path : null;
    }

    /// <summary>Writes a file whole or not at all.</summary>
    /// <param name="isSecret">For its owner's eyes only.</param>
    public static void Replace(string path, string text, bool isSecret = true)
    {
        using (var writer = Open(path + ".new", FileMode.Create, isSecret))
            writer.Write(text);
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>Adds to a file for its owner's eyes only.</summary>
    public static void Append(string path, string text)
    {
        using var writer = Open(path, FileMode.Append, isSecret: true);
        writer.Write(text);
    }

    public void Dispose()
    {
        // whoever still waits for an answer is cut off
        m_App.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        ((IDisposable)m_App).Dispose();
        Key.Dispose();
    }

    private static StreamWriter Open(string path, FileMode mode, bool isSecret)
    {
        var how = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows())
            how.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, how);
    }

    private async Task Guard(HttpContext context, RequestDelegate route)
    {
        context.Response.Headers.Server = nameof(DevServer);
        try
        {
            await Intercept(context, route);
        }
        catch (Exception e) when (!context.RequestAborted.IsCancellationRequested)
        {
            Say($"{context.Request.Path} has failed: {e.Message}");
            throw;
        }
    }

    /// <summary>The framework's own would take the signals of the whole process, which may be a test's.</summary>
    private sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
