using System.Net;
using System.Net.Sockets;
using System.Runtime.ExceptionServices;

namespace Vantor;

/// <summary>
/// How a web request reaches its server, and whether it may. The rules sit at the connection, so they also hold for wherever a server redirects to.
/// </summary>
internal static class WebConnections
{
    /// <summary>The same for every player. The firewalls of many hosts refuse whoever gives no name.</summary>
    private const string USER_AGENT = "Vantor/1.0";

    private static readonly TimeSpan s_HeadStart = TimeSpan.FromSeconds(0.3);

    /// <param name="accept">Judges the server's certificate in place of the system.</param>
    /// <param name="proxy">None: the system's.</param>
    public static HttpClient MakeClient(Func<byte[], bool>? accept, IWebProxy? proxy = null)
    {
        var handler = new SocketsHttpHandler
        {
            // nothing that a server stores on one visit is told to it on the next
            UseCookies = false,
            AutomaticDecompression = DecompressionMethods.All,
            Proxy = new Proxy(proxy ?? HttpClient.DefaultProxy),
            ConnectCallback = Connect,
        };
        if (accept is not null)
            handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate is not null && accept(certificate.GetRawCertData());
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan, DefaultRequestHeaders = { { "User-Agent", USER_AGENT } } };
    }

    /// <summary>None when the address may be asked.</summary>
    private static string? FindObjection(Uri address)
    {
        if (address.IdnHost.TrimEnd('.').Split('.')[^1] == "invalid")
            return "This name leads nowhere.";
        return WebRequest.IsAllowed(address) ? null : "Another machine is asked over https only.";
    }

    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken patience)
    {
        // a tunnel is only opened for an address that has passed the proxy's own test
        var question = context.InitialRequestMessage;
        if (question.Method != HttpMethod.Connect && question.RequestUri is { } address && FindObjection(address) is { } objection)
            throw new HttpRequestException(objection);

        var addresses = await Dns.GetHostAddressesAsync(context.DnsEndPoint.Host, patience);

        // each family in its turn, so that many dead addresses of one don't keep the other waiting
        var places = addresses.GroupBy(address => address.AddressFamily).SelectMany(family => family.Index()).OrderBy(address => address.Index)
            .Select(address => new IPEndPoint(address.Item, context.DnsEndPoint.Port)).ToList();
        if (places.Count == 0)
            throw new SocketException((int)SocketError.HostNotFound);
        return new NetworkStream(await ConnectToAny(places, patience), ownsSocket: true);
    }

    /// <summary>
    /// Takes whichever answers first. A home's router may promise a way for IPv6 that leads nowhere, and the system waits minutes for it:
    /// the next place is tried after a moment. A slow line may need longer than that, so no place is given up before another has answered.
    /// </summary>
    internal static async Task<Socket> ConnectToAny(IEnumerable<IPEndPoint> places, CancellationToken patience)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(patience);
        var winner = new TaskCompletionSource<Socket>();
        var attempts = new List<Task<Exception?>>();
        foreach (var place in places)
        {
            attempts.Add(Try(place));
            await Task.WhenAny(winner.Task, attempts[^1], Task.Delay(s_HeadStart, end.Token));
            if (winner.Task.IsCompleted || end.IsCancellationRequested)
                break;
        }
        var failures = Task.WhenAll(attempts);
        await Task.WhenAny(winner.Task, failures);
        end.Cancel();

        // the system names the likeliest place first, so its failure says most
        if (!winner.Task.IsCompleted)
            ExceptionDispatchInfo.Throw((await failures)[0]!);
        return await winner.Task;

        async Task<Exception?> Try(IPEndPoint place)
        {
            Socket? socket = null;
            Exception? failure = null;
            try
            {
                socket = new Socket(place.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                await socket.ConnectAsync(place, end.Token);
                if (winner.TrySetResult(socket))
                    return null;
            }
            catch (Exception e)
            {
                failure = e;
            }
            socket?.Dispose();
            return failure;
        }
    }

    /// <summary>The system's proxy, which never gets to see what is meant for this machine, nor what must not leave it.</summary>
    internal sealed class Proxy(IWebProxy system) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => system.Credentials;
            set => system.Credentials = value;
        }

        /// <summary>Without name and password: .NET finds those in the credentials, but repeats this address in its errors.</summary>
        public Uri? GetProxy(Uri destination) => !IsBypassed(destination) && system.GetProxy(destination) is { } proxy
            ? new UriBuilder(proxy.Scheme, proxy.IdnHost, proxy.Port).Uri
            : null;

        public bool IsBypassed(Uri host) => host.IsLoopback || FindObjection(host) is not null || system.IsBypassed(host);
    }
}
