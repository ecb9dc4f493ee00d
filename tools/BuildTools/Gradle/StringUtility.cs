namespace BuildTools;

public static class StringUtility
{
    /// <summary>In spite of its name, it wants a text.</summary>
    public static bool IsNullOrWhiteSpace(string value) => string.IsNullOrWhiteSpace(value ?? throw new ArgumentNullException(nameof(value)));

    public static string GetIndent(int length) => new('\t', length);
}
