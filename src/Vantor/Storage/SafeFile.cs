using System.Diagnostics;
using System.Text;

namespace Vantor;

/// <summary>
/// Replaces files whole. Whoever pulls the plug meanwhile finds the old content or the new one, never a half.
/// </summary>
public static class SafeFile
{
    /// <summary>Ends the name of a file that is being written.</summary>
    public const string FRESH = ".new";

    /// <summary>What Windows says of a file that another program has open.</summary>
    internal const int SHARING_VIOLATION = unchecked((int)0x80070020);

    // said of missing rights, and of replacing a file that is open
    private const int ACCESS_DENIED = unchecked((int)0x80070005);

    private static readonly TimeSpan s_PatienceToRead = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan s_PatienceToChange = TimeSpan.FromSeconds(2);

    // writers to one path share its unfinished file, so they take turns; that two paths may share a lock does no harm
    private static readonly Lock[] s_Turns = [.. Enumerable.Range(0, 64).Select(_ => new Lock())];

    /// <summary>Writes the file and makes missing folders. Throws what the disk reports; the old file then still stands, and nothing of the new one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
        => Write(path, content, fresh => Change(path, place => File.Move(fresh, place, overwrite: true)));

    /// <summary>The same as UTF-8 without a byte order mark.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// The same in the place of a file that nobody can read, which is set aside once its successor is on the disk. Returns
    /// where it lies now.
    /// </summary>
    public static string WriteAndSetAside(string path, ReadOnlySpan<byte> content)
    {
        string aside = "";
        Write(path, content, fresh =>
        {
            aside = SetAside(path);
            Change(fresh, file => File.Move(file, path));
        });
        return aside;
    }

    /// <summary>
    /// Ends what a killed program has begun to write: what is whole gets its name, the rest goes. Nobody may be writing there again yet.
    /// Throws what the disk reports, also when another file has that name by now: then both stay.
    /// </summary>
    /// <param name="fresh">Ends with <see cref="FRESH"/>.</param>
    /// <param name="isWhole">Judges the content.</param>
    public static void EndWrite(string fresh, Func<byte[], bool> isWhole)
    {
        if (isWhole(File.ReadAllBytes(fresh)))
            Change(fresh, file => File.Move(file, file[..^FRESH.Length]));
        else
            Change(fresh, File.Delete);
    }

    /// <summary>
    /// Moves a file that nobody can read out of the way, so that its place can be written and a person can still
    /// look into it. Returns where it lies now.
    /// </summary>
    public static string SetAside(string path)
    {
        string aside = path + ".damaged";
        for (int i = 2; File.Exists(aside); i++)
            aside = $"{path}.damaged-{i}";
        Change(path, file => File.Move(file, aside));
        return aside;
    }

    /// <summary>
    /// Reads what the game can't do without. Another program, such as a virus scanner, may hold the file for a moment:
    /// it is waited for. Throws what the disk still reports then.
    /// </summary>
    public static T Read<T>(string path, Func<string, T> read)
        => Insist(() => read(path), s_PatienceToRead, e => e is IOException && File.Exists(path));

    /// <summary>
    /// Replaces, moves or deletes a file or a folder. On Windows nobody can while another program is reading there, as virus scanners,
    /// search and backup do after each write: it is waited for, but not for long. Throws what the disk still reports then.
    /// </summary>
    public static void Change(string path, Action<string> change) => Change(path, file => { change(file); return true; });

    private static T Change<T>(string path, Func<string, T> change) => Insist(() => change(path), s_PatienceToChange, e => IsHeld(path, e));

    /// <summary>For missing rights nobody waits.</summary>
    private static bool IsHeld(string path, Exception e) => OperatingSystem.IsWindows()
        && (e.HResult == SHARING_VIOLATION || (e.HResult == ACCESS_DENIED && Path.Exists(path) && !File.GetAttributes(path).HasFlag(FileAttributes.ReadOnly)));

    private static T Insist<T>(Func<T> work, TimeSpan patience, Func<Exception, bool> isHeld)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return work();
            }
            catch (Exception e) when (isHeld(e) && Stopwatch.GetElapsedTime(start) < patience)
            {
                Thread.Sleep(20);
            }
        }
    }

    private static void Write(string path, ReadOnlySpan<byte> content, Action<string> putInPlace)
    {
        path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = path + FRESH;
        lock (s_Turns[(uint)path.GetHashCode(StringComparison.OrdinalIgnoreCase) % s_Turns.Length])
        {
            // a file that cannot be opened may be another program's, and is left alone
            var stream = Change(fresh, file => new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None));
            try
            {
                using (stream)
                {
                    stream.Write(content);

                    // the rename may reach the disk before the content does, unless the content is forced there first
                    if (!IsCutWhenForced(path))
                        stream.Flush(flushToDisk: true);
                }
                putInPlace(fresh);
            }
            catch
            {
                RemoveUnfinished(fresh);
                throw;
            }
        }
    }

    /// <summary>On a Mac's network drives, what .NET forces to the disk loses its end (dotnet/runtime issue 124722).</summary>
    private static bool IsCutWhenForced(string path)
        => OperatingSystem.IsMacOS() && new DriveInfo(Path.GetDirectoryName(path)!).DriveType == DriveType.Network;

    private static void RemoveUnfinished(string fresh)
    {
        try
        {
            File.Delete(fresh);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // the caller is to hear why the writing failed, not why the tidying did
        }
    }
}
