using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Vantor;

public sealed class WebConnectionsTests
{
    [Fact]
    public async Task A_proxy_gets_its_password_and_no_error_repeats_it()
    {
        var patience = TestContext.Current.CancellationToken;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var client = WebConnections.MakeClient(null, new WebProxy($"http://me:secret@{listener.LocalEndpoint}") { Credentials = new NetworkCredential("me", "secret") });
        var asking = client.GetAsync("https://0.0.0.0:9/", patience);
        using (var tunnel = await listener.AcceptTcpClientAsync(patience))
        {
            var reader = new StreamReader(tunnel.GetStream());
            await ReadHead(reader);
            await tunnel.GetStream().WriteAsync("HTTP/1.1 407 Who?\r\nProxy-Authenticate: Basic realm=\"school\"\r\nContent-Length: 0\r\n\r\n"u8.ToArray(), patience);
            Assert.Contains("Proxy-Authorization: Basic " + Convert.ToBase64String("me:secret"u8), await ReadHead(reader));
            await tunnel.GetStream().WriteAsync("HTTP/1.1 403 No\r\nContent-Length: 0\r\n\r\n"u8.ToArray(), patience);
        }
        var refusal = await Assert.ThrowsAsync<HttpRequestException>(() => asking);
        Assert.Contains("403", refusal.Message);
        Assert.DoesNotContain("secret", refusal.ToString());
    }

    [Fact]
    public void What_is_no_answer_is_not_quoted()
    {
        using var test = new TestEngine();
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var request = WebRequest.Get($"http://{listener.LocalEndpoint}/?id=secret");
        request.Send();
        _ = ShowLogin(listener);
        test.StepUntil(() => request.IsDone);
        Assert.Equal("The answer is no HTTP.", request.Error);
    }

    [Fact]
    public async Task A_silent_place_keeps_nobody_waiting_but_may_still_answer()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Elsewhere a full queue refuses in place of staying silent.");
        var patience = TestContext.Current.CancellationToken;
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start(backlog: 0);
        using var first = new TcpClient();
        await first.ConnectAsync((IPEndPoint)silent.LocalEndpoint, patience);
        using var prompt = new TcpListener(IPAddress.Loopback, 0);
        prompt.Start();
        IPEndPoint[] places = [(IPEndPoint)silent.LocalEndpoint, (IPEndPoint)prompt.LocalEndpoint];
        using (var taken = await WebConnections.ConnectToAny(places, patience))
            Assert.Equal(places[1], taken.RemoteEndPoint);
        Assert.True(SpinWait.SpinUntil(() => !IsKnocking(places[0]), 20_000));

        // the system knocks again after a second, when the other place has long refused
        prompt.Stop();
        var connecting = WebConnections.ConnectToAny(places, patience);
        Assert.True(IsKnocking(places[0]));
        using var room = await silent.AcceptTcpClientAsync(patience);
        using var late = await connecting;
        Assert.Equal(places[0], late.RemoteEndPoint);
    }

    private static async Task ShowLogin(TcpListener listener)
    {
        using var page = await listener.AcceptTcpClientAsync();
        await ReadHead(new StreamReader(page.GetStream()));
        page.GetStream().Write("Log in before you go to /?id=secret\r\n\r\n"u8);
    }

    private static bool IsKnocking(IPEndPoint place)
        => IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpConnections().Any(tcp => tcp.State == TcpState.SynSent && tcp.RemoteEndPoint.Equals(place));

    private static async Task<string> ReadHead(StreamReader reader)
    {
        var lines = new List<string>();
        while (await reader.ReadLineAsync() is { Length: > 0 } line)
            lines.Add(line);
        return string.Join('\n', lines);
    }
}
