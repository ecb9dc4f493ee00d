namespace Korvo.Localization.IO;

internal static class ContentFiles
{
    /// <summary>Merges one table of a folder, or all of them: where two have the same key, the later one wins.</summary>
    public static Dictionary<string, string?> Merge(string folder, string? fileName, Func<string, Dictionary<string, string?>> read)
    {
        var files = string.IsNullOrEmpty(fileName) ? Resources.LoadAll<TextAsset>(folder)
            : Resources.Load<TextAsset>($"{folder}/{fileName}") is { } table ? [table]
            : [];
        var strings = new Dictionary<string, string?>();
        foreach (var file in files)
            if (file.Text.Length > 0)
                foreach (var (key, text) in read(file.Text))
                    strings[key] = text;
        return strings;
    }
}
