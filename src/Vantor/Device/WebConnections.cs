using System.Net;
using System.Net.Sockets;

namespace Vantor;

/// <summary>
/// Decides where a web request may connect. The rules sit at the connection, so they also hold for wherever a server redirects to.
/// </summary>
internal static class WebConnections
{
    /// <summary>The same for every player. The firewalls of many hosts refuse whoever gives no name.</summary>
    private const string USER_AGENT = "Vantor/1.0";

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

        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, patience);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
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

        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || FindObjection(host) is not null || system.IsBypassed(host);
    }
}
