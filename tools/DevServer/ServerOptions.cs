using System.Globalization;

namespace DevServer;

public sealed record ServerOptions
{
    public const string HELP = """
        Options:
          --data FOLDER    for the key, the accounts and your own documents (artifacts/server)
          --port NUMBER    on 127.0.0.1 (8470; 0 takes a free one)
          --country CODE   that every player is told to be in (US)
        """;

    /// <summary>The clone that this program was built in: samples and shipped documents are read from there.</summary>
    public static string Repository { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../.."));

    public string DataFolder { get; init; } = Path.Combine(Repository, "artifacts", "server");
    public int Port { get; init; } = 8470;
    public string Country { get; init; } = "US";

    /// <summary>Whether the sample documents and files stand in for those that the data folder lacks.</summary>
    public bool UsesSamples { get; init; } = true;

    /// <summary>Takes what the server has to tell its operator, on any thread.</summary>
    public Action<string> Say { get; init; } = Console.WriteLine;

    /// <summary>None when one of them is wrong.</summary>
    public static ServerOptions? Read(string[] arguments)
    {
        var options = new ServerOptions();
        foreach (string[] pair in arguments.Chunk(2))
        {
            options = pair switch
            {
                ["--data", { Length: > 0 } folder] => options with { DataFolder = Path.GetFullPath(folder) },
                ["--port", var text] when ushort.TryParse(text, CultureInfo.InvariantCulture, out ushort port) => options with { Port = port },
                ["--country", { Length: 2 } code] when code.All(char.IsAsciiLetter) => options with { Country = code.ToUpperInvariant() },
                _ => null,
            };
            if (options is null)
                return null;
        }
        return options;
    }
}
