using System.Collections.Concurrent;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Window;

/// <summary>The real program, as a player starts it.</summary>
internal sealed class GameProcess : IDisposable
{
    private readonly DirectoryInfo m_Data = Directory.CreateTempSubdirectory("game-");
    private readonly ConcurrentQueue<string?> m_Complaints = [];
    private readonly ProcessStartInfo m_Start;
    private Process m_Process;

    /// <param name="display">None: a machine without a screen.</param>
    public GameProcess(string? display, params string[] options) : this(display, [], options)
    {
    }

    /// <param name="environment">Unless it says otherwise, the machine has no camera, wherever the test runs.</param>
    public GameProcess(string? display, Dictionary<string, string> environment, params string[] options) : this(display, environment, "", options)
    {
    }

    /// <param name="shell">Commands that prepare the start, in the process that then becomes the game.</param>
    public GameProcess(string? display, Dictionary<string, string> environment, string shell, string[] options)
    {
        string[] command = Program.EndsWith(".dll", StringComparison.Ordinal) ? ["dotnet", Program] : [Program];
        if (shell.Length > 0)
            command = ["bash", "-c", $"{shell}; exec \"$@\"", "bash", .. command];
        var start = m_Start = new ProcessStartInfo(command[0], [.. command[1..], "--data", m_Data.FullName, .. options]) { RedirectStandardError = true, RedirectStandardOutput = true };
        start.Environment.Remove("WAYLAND_DISPLAY");
        start.Environment.Remove("DISPLAY");
        if (display is not null)
            start.Environment["DISPLAY"] = display;
        start.Environment["SDL_CAMERA_DRIVER"] = "dummy";
        start.Environment["LC_ALL"] = "C.UTF-8";
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        Start();
    }

    /// <summary>A published one, else the one that was built.</summary>
    public static string Program => Environment.GetEnvironmentVariable("PUBLISHED_GAME") ?? FindBuilt("Desktop", "MirelleLanvey.dll");

    public string DataFolder => m_Data.FullName;

    public string Log => File.ReadAllText(Path.Combine(DataFolder, "log.txt"));

    /// <summary>What the player has put into the album.</summary>
    public string[] SavedPictures
    {
        get
        {
            string album = Path.Combine(m_Data.FullName, "Pictures", "Mirelle Lanvey", "Sharing");
            return Directory.Exists(album) ? Directory.GetFiles(album, "*.png") : [];
        }
    }

    /// <summary>Whether it holds that file open.</summary>
    public bool Holds(string path) => new DirectoryInfo($"/proc/{m_Process.Id}/fd").EnumerateFileSystemInfos().Any(file => file.LinkTarget?.StartsWith(path, StringComparison.Ordinal) == true);

    /// <summary>The pieces of memory that it shares with the screen: who may use each, as file modes are written, and its bytes.</summary>
    public IEnumerable<string> SharedMemory => File.ReadLines("/proc/sysvipc/shm").Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        .Where(piece => piece[4] == m_Process.Id.ToString()).Select(piece => $"{piece[2][^3..]} {piece[3]}");

    /// <summary>What it printed; there once it has ended.</summary>
    public Task<string> Output { get; private set; }

    /// <summary>What it wrote to the error stream.</summary>
    public string Complaints => string.Join('\n', m_Complaints);

    /// <summary>A program that was built beside this test, in the same configuration.</summary>
    public static string FindBuilt(string project, string file)
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        return Path.Combine(folder.Parent!.Parent!.FullName, project, folder.Name, file);
    }

    /// <summary>Also once more, on the same data folder, after it has ended.</summary>
    [MemberNotNull(nameof(m_Process), nameof(Output))]
    public void Start()
    {
        m_Process?.Dispose();
        m_Process = Process.Start(m_Start)!;
        m_Process.ErrorDataReceived += (_, line) => m_Complaints.Enqueue(line.Data);
        m_Process.BeginErrorReadLine();
        Output = m_Process.StandardOutput.ReadToEndAsync();
    }

    /// <summary>Looks again and again, for a minute.</summary>
    public void WaitFor(Func<bool> isSo, string complaint)
    {
        var end = DateTime.UtcNow.AddSeconds(60);
        while (!isSo())
        {
            if (m_Process.HasExited || DateTime.UtcNow > end)
                Assert.Fail($"{complaint}. {Complaints}");
            Thread.Sleep(100);
        }
    }

    /// <summary>Asks it to end, as a desktop does when the player logs out.</summary>
    public void AskToEnd() => Process.Start("bash", ["-c", $"kill -TERM {m_Process.Id}"]).WaitForExit();

    public int WaitForExit()
    {
        if (!m_Process.WaitForExit(TimeSpan.FromSeconds(30)))
            throw new TimeoutException("The game doesn't end.");
        m_Process.WaitForExit();
        return m_Process.ExitCode;
    }

    public void Dispose()
    {
        if (!m_Process.HasExited)
            m_Process.Kill();
        m_Process.WaitForExit();
        m_Process.Dispose();
        m_Data.Delete(recursive: true);
    }
}
