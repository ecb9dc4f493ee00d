namespace ContentBuilder;

/// <summary>A fault in the content, told in a sentence that names the entry and the remedy.</summary>
public sealed class ContentException(string file, string message) : Exception(message)
{
    public string File { get; } = file;
}
