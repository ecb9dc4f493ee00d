using System.Text;

namespace Vantor;

/// <summary>
/// Replaces files whole. Whoever pulls the plug meanwhile finds the old content or the new one, never a half.
/// </summary>
public static class SafeFile
{
    /// <summary>Writes the file and makes missing folders. Throws what the disk reports; the old file then still stands, and nothing of the new one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";

        // a file that cannot be opened may be another writer's, and is left alone
        var stream = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.None);
        try
        {
            using (stream)
            {
                stream.Write(content);

                // the rename may reach the disk before the content does, unless the content is forced there first
                stream.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            RemoveUnfinished(fresh);
            throw;
        }
    }

    /// <summary>The same as UTF-8 without a byte order mark.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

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
