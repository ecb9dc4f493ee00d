/*
 * Tests that KorvoInternetReachability tells its listeners about changes and not about repeated
 * reports. Reports come in as plugin messages or from the network watch and take effect in the
 * next step, so each check follows one.
 */
namespace Game;

public class ReachabilityTests
{
    [Fact]
    public void Listeners_hear_of_changes_only()
    {
        using var test = new TestEngine();
        Assert.True(KorvoInternetReachability.IsInstanceNull);
        var heard = new List<bool>();
        KorvoInternetReachability.Instance.RegisterCallback(heard.Add);
        // Registering an equal handler again must not make it hear a change twice.
        KorvoInternetReachability.Instance.RegisterCallback(heard.Add);

        // the device's own first report comes before these
        foreach (string report in new[] { "true", "true", "TRUE", "1", "true" })
            PluginMessages.Send(nameof(KorvoInternetReachability), "InternetIsReachableCallback", report);
        test.Step();
        // Of the five reports, "TRUE" and "1" bring one change to false between them, and the last
        // "true" changes it back.
        Assert.Equal([true, false, true], heard);
        Assert.True(KorvoInternetReachability.Instance.IsInternetReachable);

        // This is a new delegate, but it equals the registered one because target and method are
        // the same.
        KorvoInternetReachability.Instance.UnRegisterCallback(heard.Add);
        PluginMessages.Send(nameof(KorvoInternetReachability), "InternetIsReachableCallback", "false");
        test.Step();
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void The_first_report_waits_for_the_system_and_every_change_follows()
    {
        using var test = new TestEngine();
        using var watch = new NetworkWatch();
        var reachability = KorvoInternetReachability.Instance;
        test.StepUntil(() => reachability.HasReport);
        Assert.Equal((true, Network.Kind != NetworkKind.None), (Network.IsKnown, reachability.IsInternetReachable));

        foreach (var kind in new[] { NetworkKind.None, NetworkKind.Carrier, NetworkKind.None })
        {
            Network.Kind = kind;
            // The system's message says Local each time, yet the result has to follow
            // Network.Kind.
            Network.HearSystem(NetworkKind.Local);
            test.Step();
            Assert.Equal(kind != NetworkKind.None, reachability.IsInternetReachable);
        }
    }
}
