using System.Net;
using System.Net.NetworkInformation;

namespace Vantor;

/// <summary>Looks at the system's interfaces, away from the main thread, and tells <see cref="Network"/>.</summary>
internal sealed class NetworkWatch : IDisposable
{
    // the gateway comes a moment after the address, and the system doesn't announce it
    private static readonly TimeSpan s_SecondLook = TimeSpan.FromSeconds(3);

    private readonly MainThread m_MainThread = MainThread.Current;
    private readonly Lock m_Looking = new();
    private readonly Task m_Started;
    private bool m_IsConnected;

    public NetworkWatch()
    {
        Network.AwaitSystem();
        m_Started = Task.Run(() =>
        {
            Look();
            Try(() => NetworkChange.NetworkAddressChanged += OnChanged);
        });
    }

    /// <summary>Nobody waits for it: if the network changes at that moment, .NET's two threads on macOS wait for each other for ever.</summary>
    public void Dispose() => m_Started.ContinueWith(_ => Try(() => NetworkChange.NetworkAddressChanged -= OnChanged), TaskScheduler.Default);

    private static bool LeadsOut(NetworkInterface link)
        => link.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
            && link.NetworkInterfaceType != NetworkInterfaceType.Loopback
            && link.GetIPProperties().GatewayAddresses.Any(gateway => !gateway.Address.Equals(IPAddress.Any) && !gateway.Address.Equals(IPAddress.IPv6Any));

    private static void Try(Action ask)
    {
        try
        {
            ask();
        }
        catch (Exception e)
        {
            // whatever it is: on the system's own thread it would end the game
            Log.Info("Network", $"The system doesn't tell of its network: {e.Message}");
        }
    }

    private void OnChanged(object? sender, EventArgs change)
    {
        Look();
        _ = Task.Delay(s_SecondLook).ContinueWith(_ => Look(), TaskScheduler.Default);
    }

    // one at a time, so that the latest look is the last to arrive
    private void Look()
    {
        lock (m_Looking)
        {
            // on Linux .NET fails if an interface vanishes just then: until the second look it stays as it was
            Try(() => m_IsConnected = NetworkInterface.GetAllNetworkInterfaces().Any(LeadsOut));
            var kind = m_IsConnected ? NetworkKind.Local : NetworkKind.None;
            m_MainThread.Post(() => Network.HearSystem(kind));
        }
    }
}
