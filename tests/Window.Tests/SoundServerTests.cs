/*
 * Runs a PulseAudio server in a folder of its own and checks that the game's sound begins when the
 * server appears late and returns after a restart. Surroundings leads the game, the server and the
 * recorder to the same socket, away from the sound server of whoever runs the test. The test
 * starts and kills the server in turn, and IsHeard listens at the monitor of the null sink.
 * KillServer does nothing when none is running, so Dispose can call it again.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Window;

/// <summary>Through a real sound server of its own, whose only loudspeaker leads nowhere and can be listened to.</summary>
public sealed class SoundServerTests : IDisposable
{
    /// <summary>
    /// One channel of 8000 samples a second, two bytes each, makes 16000 bytes. It must agree with
    /// the options given to parec in IsHeard.
    /// </summary>
    private const int BYTES_OF_A_SECOND = 2 * 8000;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("sound-").FullName;
    private Process? m_Server;

    private Dictionary<string, string> Surroundings => new()
    {
        ["PULSE_SERVER"] = $"unix:{m_Folder}/socket",
        ["PULSE_RUNTIME_PATH"] = m_Folder,
        ["XDG_CONFIG_HOME"] = m_Folder,
    };

    public void Dispose()
    {
        KillServer();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void The_music_comes_when_the_server_does_and_again_after_its_restart()
    {
        using var screen = new VirtualScreen(400, 520);
        using var game = new GameProcess(screen.Display, Surroundings, "--size", "384x512");
        game.WaitFor(() => game.Complaints.Contains("The game stays silent"), "the missing device is not told");
        StartServer();
        game.WaitFor(IsHeard, "nothing is heard on a server that came late");

        KillServer();
        game.WaitFor(() => game.Complaints.Contains("The sound device is gone"), "the loss is not told");
        StartServer();
        game.WaitFor(IsHeard, "nothing is heard after the server's restart");

        // The game must also end with code 0 while its sound device is missing.
        KillServer();
        game.AskToEnd();
        Assert.Equal(0, game.WaitForExit());
    }

    /// <summary>
    /// With -n no default script is loaded, so the two modules named here are what the server
    /// starts with. The idle time of -1 keeps it alive while nobody is connected.
    /// </summary>
    private void StartServer() => m_Server = Start("pulseaudio", "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "--disable-shm",
        "-L", $"module-native-protocol-unix socket={m_Folder}/socket auth-anonymous=1", "-L", "module-null-sink");

    private void KillServer()
    {
        m_Server?.Kill();
        m_Server?.WaitForExit();
        m_Server?.Dispose();
        m_Server = null;
    }

    private bool IsHeard()
    {
        using var ear = Start("parec", "--device=null.monitor", "--format=s16le", "--channels=1", "--rate=8000", "--latency-msec=100");
        var samples = new byte[BYTES_OF_A_SECOND];
        // If the recorder ends early, the rest of the array stays zero and counts as silence;
        // WaitFor can then ask again.
        ear.StandardOutput.BaseStream.ReadAtLeast(samples, samples.Length, throwOnEndOfStream: false);
        ear.Kill();
        // Samples from -300 to 300 pass for silence; a single one of 301 is enough to be heard.
        return MemoryMarshal.Cast<byte, short>(samples).ContainsAnyExceptInRange((short)-300, (short)300);
    }

    private Process Start(string program, params string[] options)
    {
        var start = new ProcessStartInfo(program, options) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (var (name, value) in Surroundings)
            start.Environment[name] = value;
        var process = Process.Start(start)!;
        // Errors are read away so that a full pipe cannot block the program.
        process.BeginErrorReadLine();
        return process;
    }
}
