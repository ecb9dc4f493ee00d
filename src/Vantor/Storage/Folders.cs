namespace Vantor;

/// <summary>Where the game's files lie.</summary>
public static class Folders
{
    internal const string ANALYTICS = "Analytics";
    internal const string EXPANSIONS = "obb";
    internal const string LINKS = "links";
    private const string CACHES = "VantorCaches";
    private const string PICTURES = "Pictures";
    private const UnixFileMode OWNER_ONLY = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private static readonly EngineLocal<string> s_Data = new(FindData);
    private static readonly EngineLocal<string?> s_Passing = new();

    /// <summary>The names of the folders that the engine keeps in the data folder. It trusts what it finds in them.</summary>
    public static IReadOnlyList<string> Reserved { get; } = [ANALYTICS, CACHES, EXPANSIONS, LINKS, PICTURES];

    /// <summary>Everything that the game keeps, in the user's usual place for it. Exists, unless nothing at all can be written.</summary>
    public static string Data => s_Data.Value;

    /// <summary>In the data folder, for what can be fetched or made again. May not exist yet.</summary>
    public static string Caches => Path.Combine(Data, CACHES);

    /// <summary>What the game ships; never written to.</summary>
    public static string Content => Engine.Current.Options.FindContent();

    /// <summary>
    /// What lies in one of the game's folders; nothing without it. On a USB stick or a network drive, a Mac lays a second file "._name" beside each
    /// that it writes, also for other machines: those are left out.
    /// </summary>
    public static IEnumerable<string> List(string folder)
        => Directory.Exists(folder) ? Directory.EnumerateFileSystemEntries(folder).Where(path => !Path.GetFileName(path.AsSpan()).StartsWith("._")) : [];

    /// <summary>The player's own pictures. May not exist yet.</summary>
    public static string Pictures
    {
        get
        {
            var options = Engine.Current.Options;
            string usual = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

            // whoever names a folder for the data, or shows no window, wants nothing to land elsewhere
            bool isAtHome = options is { Window: true, DataFolder.Length: 0 } && usual.Length > 0;
            return isAtHome ? usual : Path.Combine(Data, PICTURES);
        }
    }

    /// <summary>The game's own among them. May not exist yet.</summary>
    public static string Album => Path.Combine(Pictures, Engine.Current.Options.Title);

    /// <summary>
    /// The path lies in the passing folder that stands in for a data folder that could not be made. Writing there succeeds, but
    /// nobody may be told that it is kept.
    /// </summary>
    public static bool IsLostAtTheEnd(string path)
        => path.StartsWith(Data, StringComparison.Ordinal) && s_Passing.Value is not null && ChooseData(Engine.Current.Options).Length > 0;

    /// <summary>Empty when nothing is to outlive the program.</summary>
    internal static string ChooseData(EngineOptions options)
    {
        if (options.DataFolder.Length > 0 || !options.Window)
            return options.DataFolder;
        string usual = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(usual, options.Title);
    }

    /// <summary>
    /// The data folder, made if need be. Other users of the machine can't look into it: whoever knows the numbers in it can speak
    /// for the player. A folder that somebody has made himself, and named, keeps its rights.
    /// </summary>
    internal static string MakeData(EngineOptions options)
    {
        string folder = Path.GetFullPath(ChooseData(options));
        if (OperatingSystem.IsWindows())
            return Directory.CreateDirectory(folder).FullName;
        Directory.CreateDirectory(folder, OWNER_ONLY);
        try
        {
            var mode = File.GetUnixFileMode(folder);
            if (options.DataFolder.Length == 0 && (mode & ~OWNER_ONLY) != 0)
                File.SetUnixFileMode(folder, mode & OWNER_ONLY);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info("Storage", $"Other users of this machine may be able to read {folder}: {e.Message}");
        }
        return folder;
    }

    private static string FindData()
    {
        string folder = ChooseData(Engine.Current.Options);
        if (folder.Length == 0)
            return s_Passing.Value = MakePassing();
        try
        {
            return MakeData(Engine.Current.Options);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // a game that forgets is better than none
            Log.Error("Storage", $"{folder} cannot be used, so nothing is kept this time: {e.Message}");
        }
        try
        {
            return s_Passing.Value = MakePassing();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // the whole disk is read-only: every write will fail, and say so
            return Path.GetFullPath(folder);
        }
    }

    /// <summary>A new folder that goes when the program ends.</summary>
    public static string MakePassing()
    {
        string passing = Directory.CreateTempSubdirectory("vantor-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Remove(passing);
        return passing;
    }

    /// <summary>With the engine's end: a program that runs a thousand of them would take seconds to clear up at its own.</summary>
    internal static void RemovePassingData()
    {
        if (s_Passing.Value is { } passing)
            Remove(passing);
    }

    private static void Remove(string passing)
    {
        try
        {
            if (Directory.Exists(passing))
                Directory.Delete(passing, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // another thread still writes there; what the program's end can't remove either is left to the system
        }
    }
}
