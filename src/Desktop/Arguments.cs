/*
 * Turns the command line into an unchanging record, and finds the list of servers that goes with
 * it. Read begins with the defaults, takes words from a queue and lets each option replace the
 * record by a changed copy; an option that needs a value takes the next word from the same queue.
 * ReadServers works on the finished record, since it depends on ServersFile. Wrong options, and
 * server files with invalid data, end in a WrongOptionException.
 */
using System.Globalization;

namespace Game;

/// <summary>What the program was started with.</summary>
internal sealed record Arguments
{
    public const string HELP = """
        Options:
          --gallery             shows what the engine layer can draw
          --gallery toolbox     shows the frame's paths, polygons, loaders and markers
          --gallery widgets     shows every widget, to be played with; nothing is kept
          --data FOLDER         where saved things go
          --servers FILE        names the servers to ask; else servers.json beside the program, else none
          --size WIDTHxHEIGHT   of the window
          --opengl              draws through OpenGL also without a graphics card, which is slow
          --help                shows this
          SCHEME://PATH         a link for the game to open
        """;

    private const int SMALLEST_SIDE = 100;
    private const int LARGEST_SIDE = 8192;

    public bool ShowsHelp { get; private init; }

    /// <summary>Its name in <see cref="Galleries"/>; none for the game.</summary>
    public string? Gallery { get; private init; }

    public string DataFolder { get; private init; } = "";
    public string? ServersFile { get; private init; }
    public (int Width, int Height)? Size { get; private init; }
    public bool InsistsOnOpenGl { get; private init; }
    public IReadOnlyList<string> Links { get; private init; } = [];

    /// <exception cref="WrongOptionException">Names the first one that is wrong.</exception>
    public static Arguments Read(string[] arguments)
    {
        var wanted = new Arguments();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out string? option))
        {
            // An option given twice keeps its last value, while links add up in their order. The
            // word after --gallery is taken only if it names a gallery: in --gallery --opengl the
            // second word stays in the queue and is read as an option.
            wanted = option switch
            {
                "--help" or "-h" => wanted with { ShowsHelp = true },
                "--gallery" => wanted with { Gallery = rest.TryPeek(out string? name) && Galleries.ByName.ContainsKey(name) ? rest.Dequeue() : "" },
                "--data" => wanted with { DataFolder = Path.GetFullPath(Value("a folder")) },
                "--servers" => wanted with { ServersFile = Value("a file") },
                "--size" => wanted with { Size = ReadSize(Value("a size such as 768x1024")) },
                "--opengl" => wanted with { InsistsOnOpenGl = true },
                _ when option.Contains("://", StringComparison.Ordinal) => wanted with { Links = [.. wanted.Links, option] },
                _ => throw new WrongOptionException($"There is no option '{option}'; --help lists those that there are."),
            };

            // A word that begins like an option is no value, so --data --opengl fails because
            // --data needs a folder, instead of taking --opengl for the folder's name.
            string Value(string what)
                => rest.TryDequeue(out string? value) && !string.IsNullOrWhiteSpace(value) && !value.StartsWith("--", StringComparison.Ordinal)
                    ? value
                    : throw new WrongOptionException($"{option} needs {what}.");
        }
        return wanted;
    }

    /// <exception cref="WrongOptionException">The file is wrong.</exception>
    public Servers ReadServers()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, Servers.FILE_NAME);
        try
        {
            // A file named by --servers goes to Servers.Read without a look at whether it exists;
            // only the one beside the program may be missing, which gives Servers.None.
            return ServersFile is not null || File.Exists(beside) ? Servers.Read(ServersFile ?? beside) : Servers.None;
        }
        catch (InvalidDataException e)
        {
            throw new WrongOptionException(e.Message);
        }
    }

    /// <summary>
    /// Exactly two parts must come out, both valid sides: 768x1024 gives (768, 1024), while 768x,
    /// 768X1024 and 200x200x200 throw.
    /// </summary>
    private static (int Width, int Height) ReadSize(string text)
        => text.Split('x') is [var width, var height] && ReadSide(width) is { } w && ReadSide(height) is { } h
            ? (w, h)
            : throw new WrongOptionException($"--size needs a size such as 768x1024, with sides from {SMALLEST_SIDE} to {LARGEST_SIDE}, not '{text}'.");

    /// <summary>
    /// NumberStyles.None lets only digits through, so a sign, a space or a number too large for an
    /// int gives null, as 99 and 8193 do.
    /// </summary>
    private static int? ReadSide(string text)
        => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int side) && side is >= SMALLEST_SIDE and <= LARGEST_SIDE ? side : null;
}

internal sealed class WrongOptionException(string message) : StartException(message);
