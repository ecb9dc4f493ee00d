namespace KorvoStudios.Extensions;

public static class PathHelper
{
    /// <summary>An absolute part replaces what stands before it.</summary>
    public static string Combine(params string[] parts) => Path.Combine(parts);
}
