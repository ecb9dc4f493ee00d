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

    private static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(5);

    // writers to one path share its unfinished file, so they take turns; that two paths may share a lock does no harm
    private static readonly Lock[] s_Turns = [.. Enumerable.Range(0, 64).Select(_ => new Lock())];

    /// <summary>Writes the file and makes missing folders. Throws what the disk reports; the old file then still stands, and nothing of the new one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content) => Write(path, content, fresh => File.Move(fresh, path, overwrite: true));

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
            File.Move(fresh, path);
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
            File.Move(fresh, fresh[..^FRESH.Length]);
        else
            File.Delete(fresh);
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
        File.Move(path, aside);
        return aside;
    }

    /// <summary>
    /// Reads what the game can't do without. Another program, such as a virus scanner, may hold the file for a moment:
    /// it is waited for. Throws what the disk still reports then.
    /// </summary>
    public static T Read<T>(string path, Func<string, T> read)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return read(path);
            }
            catch (IOException) when (File.Exists(path) && Stopwatch.GetElapsedTime(start) < s_Patience)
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
            var stream = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.None);
            try
            {
                using (stream)
                {
                    stream.Write(content);

                    // the rename may reach the disk before the content does, unless the content is forced there first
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
