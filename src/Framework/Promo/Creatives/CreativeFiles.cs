namespace Framework;

/// <summary>
/// Where a downloaded file lies: its address's path, below the data folder. Addresses come from outside, and the player's own
/// files lie in the same folder, so every path that is written, kept or deleted is made here.
/// </summary>
internal static class CreativeFiles
{
    private const string TAG = "KorvoNetwork";

    private static string[] OwnFolders
        => [SaveManager.SAVE_FILE_DIRECTORY_NAME, DataServerClient.CACHE_FOLDER, .. Folders.Reserved, .. KorvoNetworkInitializer.Settings.GameFolders];

    /// <summary>None for what is no web address.</summary>
    public static Uri? Parse(string? uri)
        => Uri.TryCreate(uri, UriKind.Absolute, out var parsed) && (parsed.Scheme == Uri.UriSchemeHttps || parsed.Scheme == Uri.UriSchemeHttp) ? parsed : null;

    /// <summary>None when the file would lie outside the folder, directly in it, or in a folder of the game's own.</summary>
    public static string? PathOf(Uri? uri, string? folder = null)
    {
        string relative = Uri.UnescapeDataString(uri?.AbsolutePath ?? "").TrimStart('/');
        if (relative.Contains('\0'))
            return null;
        string root = Path.GetFullPath(folder ?? Utils.PersistentDataPath());
        string path = Path.GetFullPath(relative, root);
        string below = Path.GetRelativePath(root, path);
        return !Path.IsPathRooted(below) && below.Split(Path.DirectorySeparatorChar) is [var top, .., { Length: > 0 }]
            && !IsForbidden(top) ? path : null;
    }

    /// <summary>On any thread. Answers with what went wrong, or with nothing.</summary>
    public static string? Write(string path, byte[] bytes)
    {
        try
        {
            if (bytes.Length == 0)
                return "Can't save " + path;
            SafeFile.Write(path, bytes);
            return null;
        }
        catch (Exception e)
        {
            // whatever it was: a batch waits for the end of this
            return $"Can't save {path}: {e.Message}";
        }
    }

    /// <summary>The file as far as that. None when it is missing or can't be read now.</summary>
    public static byte[]? Read(string path, int mostBytes)
    {
        byte[]? bytes = null;
        if (File.Exists(path))
        {
            Try(() =>
            {
                using var file = new BinaryReader(File.OpenRead(path));
                bytes = file.ReadBytes((int)Math.Min(file.BaseStream.Length, mostBytes));
            });
        }
        return bytes;
    }

    public static void Delete(string path) => Try(() => File.Delete(path));

    /// <summary>Deletes the unwanted files of that folder. Subfolders stay as they are.</summary>
    public static void Clean(string folder, Func<string, bool> isWanted)
    {
        if (Directory.Exists(folder))
            Try(() => Array.ForEach(Array.FindAll(Directory.GetFiles(folder), file => !isWanted(file)), Delete));
    }

    // A dot begins the way out, and the hidden folder of the saves. A folder named like the preferences would keep them from being written.
    private static bool IsForbidden(string folder)
        => folder.StartsWith('.') || folder.StartsWith(Preferences.FILE, StringComparison.OrdinalIgnoreCase) || OwnFolders.Contains(folder, StringComparer.OrdinalIgnoreCase);

    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogWarning(TAG, $"The downloaded files can't be kept in order: {e.Message}");
        }
    }
}
