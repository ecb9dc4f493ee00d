/*
 * Plays the game against a DevServer process on this machine and follows its ads for other apps
 * from the drawer to the store's address. The nested Operator must exist before the game, because
 * the game's PATH and server list point into its folder; so the public constructor creates it and
 * the private one hands its paths to the base class. Operator gathers what the server prints and
 * the addresses its own xdg-open receives, and the test reads both. The base class is disposed
 * first, the server and its folder after it.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Window;

/// <summary>The game against the development server, with a browser that only notes where it is sent.</summary>
public sealed class PromotionJourneyTests : Journey
{
    // one of four pictures is right, and a guess takes two presses at most
    private const int MOST_PRESSES = 150;

    private readonly Operator m_Operator;

    public PromotionJourneyTests() : this(new Operator())
    {
    }

    /// <summary>
    /// The Operator's folder comes first in PATH, so a search for xdg-open finds the script there
    /// before the system's own.
    /// </summary>
    private PromotionJourneyTests(Operator host)
        : base(new() { ["PATH"] = $"{host.Folder}:{Environment.GetEnvironmentVariable("PATH")}", ["DBUS_SESSION_BUS_ADDRESS"] = "disabled:" }, "--servers", host.ServersFile)
        => m_Operator = host;

    public override void Dispose()
    {
        base.Dispose();
        m_Operator.Dispose();
    }

    [Fact]
    public void The_other_apps_are_offered_and_their_store_lies_behind_the_gate()
    {
        m_Game.WaitFor(() => Red(714, 870) > 0.3 && Green(330, 747) > 0.3, "the drawer never came");
        PressUntil(384, 747, () => Read(130, 485, 510, 58).Contains("this game", StringComparison.Ordinal), "parents are not told of the ads");
        PressUntil(384, 665, () => Red(697, 272) > 0.3, "the poster never came");
        PressUntil(697, 246, () => IsInMainMenu && Red(697, 272) < 0.1, "the poster never went");
        PressUntil(50, 50, () => Cream(384, 930) > 0.9, "the button never opened the grid");
        PressUntil(234, 270, () => Read(290, 290, 370, 55).Contains("tap the picture", StringComparison.Ordinal), "no gate stands before the store");
        // Nothing may have been opened so far: the store must wait until the gate is answered.
        Assert.Empty(m_Operator.Opened);

        // the same place is a key of the gate and a tile of the grid
        for (int i = 0; i < MOST_PRESSES && m_Operator.Opened.Length == 0; i++)
        {
            // Each press gets up to 1.5 seconds to show an effect, so 150 presses without one take
            // at least 225 seconds before the loop gives up.
            Click(255, 520);
            SpinWait.SpinUntil(() => m_Operator.Opened.Length > 0, TimeSpan.FromSeconds(1.5));
        }
        Assert.Matches(@"^http://127\.0\.0\.1:\d+/store/apps/details\?id=com.+utm_campaign=KN_MIR_", m_Operator.Opened.FirstOrDefault());

        foreach (string name in new[] { "FirstLaunch", "Launch", "DisplayCrossPromoDrawer", "CloseLandingPage", "DisplayKNButton", "ADDISPLAYREQUEST.INTERSTITIAL.LAUNCH" })
            m_Game.WaitFor(() => m_Operator.Lines.Any(line => line?.StartsWith("analytics: " + name, StringComparison.Ordinal) == true), $"the server never heard {name}");
        EndInGoodOrder();
    }

    private sealed class Operator : IDisposable
    {
        private readonly Process m_Server;

        public Operator()
        {
            string browser = Path.Combine(Folder, "xdg-open");
            // Addresses are appended to opened.new, and a copy is then renamed to opened. A rename
            // replaces the file in one step, so Opened reads a whole list and no half-written
            // line.
            File.WriteAllText(browser, $"#!/bin/sh\necho \"$1\" >> '{Folder}/opened.new' && cp '{Folder}/opened.new' '{Folder}/whole' && mv '{Folder}/whole' '{Folder}/opened'\n");
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(browser, UnixFileMode.UserRead | UnixFileMode.UserExecute);

            m_Server = Process.Start(new ProcessStartInfo("dotnet", [GameProcess.FindBuilt("DevServer", "DevServer.dll"), "--data", Folder, "--port", "0"])
            {
                RedirectStandardOutput = true,
            })!;
            // A null line arrives when the server's output ends, which is why the queue holds
            // nullable strings and the test asks with line?.
            m_Server.OutputDataReceived += (_, line) => Lines.Enqueue(line.Data);
            m_Server.BeginOutputReadLine();
            // Both signs are awaited, a printed line and the server list, since the game is given
            // the path of that list next.
            Assert.True(SpinWait.SpinUntil(() => !Lines.IsEmpty && File.Exists(ServersFile), TimeSpan.FromMinutes(1)), "The server doesn't start.");
        }

        public string Folder { get; } = Directory.CreateTempSubdirectory("operator-").FullName;

        public string ServersFile => Path.Combine(Folder, "servers.json");

        /// <summary>What the server has printed.</summary>
        public ConcurrentQueue<string?> Lines { get; } = [];

        /// <summary>Where the browser was sent.</summary>
        public string[] Opened => File.Exists(Path.Combine(Folder, "opened")) ? File.ReadAllLines(Path.Combine(Folder, "opened")) : [];

        public void Dispose()
        {
            m_Server.Kill();
            // The folder is the server's data folder, so the process must be gone before it is
            // deleted.
            m_Server.WaitForExit();
            m_Server.Dispose();
            Directory.Delete(Folder, recursive: true);
        }
    }
}
