using System.Globalization;
using System.Text;

namespace Vantor;

/// <summary>
/// Keeps the log in a file, so that a player can send it. When the file is full it becomes "….old.txt" in place of
/// the one before, so both together never grow past twice the limit.
/// </summary>
internal sealed class LogFile
{
    private readonly string m_Path;
    private readonly long m_Limit;
    private readonly Lock m_Lock = new();
    private StreamWriter? m_Writer;

    public LogFile(string path, long limitBytes = 1 << 20)
    {
        m_Path = path;
        m_Limit = limitBytes;
        Open();
    }

    /// <summary>From now on the log of this engine goes to its data folder, and so does what ends the program.</summary>
    public static void Start()
    {
        var file = new LogFile(Path.Combine(Folders.Data, "log.txt"));
        Log.Written += file.Write;
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => file.Write(new(LogLevel.Error, "Crash", $"{crash.ExceptionObject}"));
    }

    public void Write(LogLine line)
    {
        lock (m_Lock)
        {
            if (m_Writer is null)
                return;
            try
            {
                m_Writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {line}"));
                if (m_Writer.BaseStream.Length >= m_Limit)
                {
                    m_Writer.Dispose();
                    File.Move(m_Path, Path.ChangeExtension(m_Path, ".old.txt"), overwrite: true);
                    Open();
                }
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // telling the log of its own failure would lead straight back here
                Console.Error.WriteLine($"The log file is given up: {e.Message}");
                m_Writer = null;
            }
        }
    }

    private void Open()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(m_Path)!);
            var stream = new FileStream(m_Path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);

            // line by line: the last lines before a crash are the ones that are wanted
            m_Writer = new StreamWriter(stream, new UTF8Encoding(false)) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"There will be no log file: {e.Message}");
            m_Writer = null;
        }
    }
}
