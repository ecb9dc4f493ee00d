using System.Diagnostics;

namespace Soak;

/// <summary>The development server with its samples. It has a process of its own, so that its memory isn't taken for the game's.</summary>
internal sealed class SampleServer : IDisposable
{
    private readonly Process m_Process;

    public SampleServer(string folder)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "DevServer.dll");
        m_Process = Process.Start(new ProcessStartInfo("dotnet", [program, "--data", folder, "--port", "0"]) { RedirectStandardOutput = true })!;

        // its first line comes when it listens; the others must be taken, or it would wait for a reader
        _ = m_Process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The development server has not started.");
        _ = m_Process.StandardOutput.BaseStream.CopyToAsync(Stream.Null);
        Servers = Servers.Read(Path.Combine(folder, "servers.json"));
    }

    public Servers Servers { get; }

    public void Dispose()
    {
        m_Process.Kill();
        m_Process.WaitForExit();
        m_Process.Dispose();
    }
}
