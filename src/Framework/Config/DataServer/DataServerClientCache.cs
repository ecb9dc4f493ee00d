namespace Framework;

/// <summary>
/// The answers of the data server on the disk, each as it was sent, in folders by version, key, country and region. A disk
/// that fails is reported and never stops the game.
/// </summary>
public sealed class DataServerClientCache
{
    public const string CACHE_FILE_EXTENSION = ".json";

    /// <summary>In megabytes.</summary>
    public const int MIN_REQUIRED_DISK_SPACE = 5;

    private const string DEBUG_TAG = nameof(DataServerClientCache);

    private readonly string m_Path;
    private readonly DataServerClientLocale m_Locale;

    public DataServerClientCache(string path, DataServerClientLocale locale)
    {
        if (string.IsNullOrEmpty(path))
            throw new ArgumentException("Path cannot be null/empty.");
        m_Path = path;
        m_Locale = locale ?? throw new ArgumentNullException(nameof(locale), "Locale cannot be null.");
        Create(path);
    }

    public static void Create(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception e) when (IsDiskFailure(e))
        {
            long free = Utils.GetAvailableFreeSpace() >> 20;
            string hint = free <= MIN_REQUIRED_DISK_SPACE ? $" Available disk space: {free} MB." : "";
            Dekorvo.LogException(DEBUG_TAG, new IOException("Could not create new directory." + hint, e));
        }
    }

    /// <summary>For the country and region as they are known now; none for an empty key.</summary>
    public string? GetFilePath(string key) => string.IsNullOrEmpty(key)
        ? null
        : Path.Combine(GetFolder(key), ToFolderName(m_Locale.CountryCode), ToFolderName(m_Locale.RegionCode),
            Path.ChangeExtension(key, CACHE_FILE_EXTENSION));

    /// <summary>Empty when there is nothing to read.</summary>
    public string Read(string key)
    {
        try
        {
            string? path = GetFilePath(key);
            return File.Exists(path) ? File.ReadAllText(path) : "";
        }
        catch (Exception e) when (IsDiskFailure(e))
        {
            Dekorvo.LogException(DEBUG_TAG, new IOException($"Unable to read config from disk: {e.Message}", e));
            return "";
        }
    }

    public void Write(string key, string content)
    {
        if (GetFilePath(key) is not { } path)
            return;
        try
        {
            DeleteFile(GetLegacyFilePath(key));

            // Not forced to the disk: that would stop the game once for each document. Half a copy fails its signature, and is fetched anew.
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, content);
        }
        catch (Exception e) when (IsDiskFailure(e))
        {
            Dekorvo.LogException(DEBUG_TAG, new IOException($"Unable to save config to disk: {e.Message}", e));
        }
    }

    public void Delete(string key)
    {
        if (GetFilePath(key) is not { } path)
        {
            Dekorvo.LogError(DEBUG_TAG, $"Unable to delete config from disk. Key: {key}");
            return;
        }
        try
        {
            DeleteFile(GetLegacyFilePath(key));
            DeleteFile(path);
        }
        catch (Exception e) when (IsDiskFailure(e))
        {
            Dekorvo.LogException(DEBUG_TAG, new IOException($"Unable to delete config from disk: {e.Message}", e));
        }
    }

    /// <summary>Everything, of every version.</summary>
    public void Delete()
    {
        try
        {
            if (Directory.Exists(m_Path))
                Directory.Delete(m_Path, recursive: true);
        }
        catch (Exception e) when (IsDiskFailure(e))
        {
            Dekorvo.LogException(DEBUG_TAG, e);
        }
    }

    /// <summary>Of every country and region.</summary>
    public List<string> GetAllFilePaths(string key)
    {
        string folder = GetFolder(key);

        // these options pass over folders that can't be read, in place of failing
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true };
        return Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*" + CACHE_FILE_EXTENSION, everywhere)] : [];
    }

    /// <summary>The countries in which this key has been answered, one for each file.</summary>
    public List<string> GetUsedCountryCodes(string key)
        => [.. GetAllFilePaths(key).Select(file => Path.GetRelativePath(GetFolder(key), file).Split(Path.DirectorySeparatorChar)[0])];

    /// <summary>Where earlier versions kept it.</summary>
    public string GetLegacyFilePath(string key) => Path.Combine(m_Path, key);

    private string GetFolder(string key) => Path.Combine(m_Path, DeviceInfo.Version, key);

    private static void DeleteFile(string path)
    {
        // without its folder, deleting a file fails
        if (File.Exists(path))
            File.Delete(path);
    }

    // the codes come from outside: one such as "../.." must not lead out of the cache
    private static string ToFolderName(string code)
        => string.Concat(code.Select(c => char.IsLetterOrDigit(c) || c is ' ' or '-' or '_' ? c : '_'));

    private static bool IsDiskFailure(Exception e) => e is IOException or UnauthorizedAccessException;
}
