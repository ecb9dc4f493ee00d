using System.Globalization;

namespace Game;

/// <summary>What the program was started with.</summary>
internal sealed record Arguments
{
    public const string HELP = """
        Options:
          --gallery             shows what the engine layer can draw
          --data FOLDER         where saved things go
          --size WIDTHxHEIGHT   of the window
        """;

    public bool ShowsGallery { get; private init; }
    public string DataFolder { get; private init; } = "";
    public (int Width, int Height)? Size { get; private init; }

    /// <summary>None when one of them is wrong.</summary>
    public static Arguments? Read(string[] arguments)
    {
        var wanted = new Arguments();
        var rest = new Queue<string>(arguments);
        while (wanted is not null && rest.TryDequeue(out string? option))
        {
            wanted = option switch
            {
                "--gallery" => wanted with { ShowsGallery = true },
                "--data" when rest.TryDequeue(out string? folder) => wanted with { DataFolder = Path.GetFullPath(folder) },
                "--size" when rest.TryDequeue(out string? text) && ReadSize(text) is { } size => wanted with { Size = size },
                _ => null,
            };
        }
        return wanted;
    }

    private static (int Width, int Height)? ReadSize(string text)
        => text.Split('x') is [var width, var height]
            && ushort.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out ushort w) && w > 0
            && ushort.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out ushort h) && h > 0 ? (w, h) : null;
}
