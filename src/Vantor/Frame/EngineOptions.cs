namespace Vantor;

public sealed record EngineOptions
{
    public string Title { get; init; } = "Vantor";

    /// <summary>Of the release, which all its assemblies share.</summary>
    public string Version { get; init; } = typeof(Engine).Assembly.GetName().Version!.ToString(2);

    /// <summary>Grows with everything that is handed out.</summary>
    public int Build { get; init; } = 1;

    /// <summary>The name under which stores and servers know the game, such as "org.example.game".</summary>
    public string Package { get; init; } = "vantor";

    /// <summary>The generation of the platform whose ways the game follows; see <see cref="DeviceInfo.Platform"/>.</summary>
    public int ApiLevel { get; init; } = 28;

    /// <summary>Where the main expansion file can be fetched. Empty: nowhere.</summary>
    public string ExpansionFileAddress { get; init; } = "";

    /// <summary>What the game was started to open.</summary>
    public IReadOnlyList<string> Links { get; init; } = [];

    /// <summary>False: frames are drawn in memory and nothing is shown.</summary>
    public bool Window { get; init; }

    /// <summary>In the desktop's units. None: as large as the desktop allows. Without a window: the size of the pictures.</summary>
    public (int Width, int Height)? WindowSize { get; init; }

    /// <summary>OpenGL or no window at all, also where it is only computed: so a machine without a graphics card draws as one with it does.</summary>
    public bool InsistsOnOpenGl { get; init; }

    /// <summary>The window's icon: the path of a texture of the content.</summary>
    public string Icon { get; init; } = "";

    /// <summary>What the window shows until the game has a camera, from back to front. Is asked on another thread, before there is an engine.</summary>
    public Func<EngineOptions, IEnumerable<PlacedPicture>>? StartPicture { get; init; }

    /// <summary>None: real time.</summary>
    public IClock? Clock { get; init; }

    /// <summary>Where saved things go. Empty: the user's usual place for them, and without a window a passing one.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>Where the built content lies. Empty: beside the program.</summary>
    public string ContentFolder { get; init; } = "";

    /// <summary>Components may draw for developers over every picture; see <see cref="MarkerDrawing"/>.</summary>
    public bool DrawsMarkers { get; init; }

    public LogLevel ConsoleLevel { get; init; } = LogLevel.Info;

    /// <summary>
    /// One of hundreds of short-lived engines in a process, as in a run of the tests. What one has decoded of the content
    /// is kept for the next, and so is the memory that it has freed; see also <see cref="ResourceStore.Unloads"/>.
    /// </summary>
    internal bool IsOneOfMany { get; init; }

    internal IDisplay MakeDisplay()
        => Window
            ? new WindowDisplay(this)
            : new RasterDisplay(WindowSize?.Width ?? ScreenFit.WIDTH, WindowSize?.Height ?? ScreenFit.HEIGHT);

    /// <summary>A finished game carries its content beside the program; a build keeps one copy for all its programs.</summary>
    internal string FindContent()
    {
        if (ContentFolder.Length > 0)
            return ContentFolder;
        string own = Path.Combine(AppContext.BaseDirectory, "content");
        var above = new DirectoryInfo(AppContext.BaseDirectory).Parent?.Parent;

        // only for a build's own "bin": three steps above a family's copy may lie anybody's folder of that name
        return Directory.Exists(own) || above is not { Name: "bin", Parent: { } build } ? own : Path.Combine(build.FullName, "content");
    }
}

/// <summary>What runs around the first scene, in order. No other code runs by itself.</summary>
public sealed record StartList(string FirstScene)
{
    public IReadOnlyList<Action> BeforeFirstScene { get; init; } = [];
    public IReadOnlyList<Action> AfterFirstScene { get; init; } = [];
}
