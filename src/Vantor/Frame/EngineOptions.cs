namespace Vantor;

public sealed record EngineOptions
{
    public string Title { get; init; } = "Vantor";

    /// <summary>False: frames are drawn in memory and nothing is shown.</summary>
    public bool Window { get; init; }

    /// <summary>None: real time.</summary>
    public IClock? Clock { get; init; }

    /// <summary>Where saved things go. Empty: the user's usual place for them.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>Where the built content lies. Empty: beside the program.</summary>
    public string ContentFolder { get; init; } = "";

    public LogLevel ConsoleLevel { get; init; } = LogLevel.Info;

    internal IDisplay MakeDisplay() => new RasterDisplay();

    /// <summary>A finished game carries its content beside the program; a build keeps one copy for all its programs.</summary>
    internal string FindContent()
    {
        if (ContentFolder.Length > 0)
            return ContentFolder;
        string own = Path.Combine(AppContext.BaseDirectory, "content");
        return Directory.Exists(own) ? own : Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../content"));
    }
}

/// <summary>What runs around the first scene, in order. No other code runs by itself.</summary>
public sealed record StartList(string FirstScene)
{
    public IReadOnlyList<Action> BeforeFirstScene { get; init; } = [];
    public IReadOnlyList<Action> AfterFirstScene { get; init; } = [];
}
