using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Vantor;

public sealed class WebConnectionsTests
{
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

    private static bool IsKnocking(IPEndPoint place)
        => IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpConnections().Any(tcp => tcp.State == TcpState.SynSent && tcp.RemoteEndPoint.Equals(place));
}
