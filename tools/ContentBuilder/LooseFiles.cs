using System.Text.Json;
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder;

/// <summary>Files that the game loads as they stand: the catalogue, configurations, texts, sounds, films, fonts.</summary>
public sealed class LooseFiles(string content, string output)
{
    private static readonly (string From, string To, string[] Extensions)[] s_Folders =
    [
        ("configs", "", [".json", ".xml", ".txt"]),
        ("texts", "Configs/Localization", [".json"]),
        ("sounds", "Audio", [".ogg"]),
        ("films", "", [".mkv", ".mp4", ".mov", ".mp3", ".wav"]),
        ("fonts", "Fonts", [".ttf", ".otf", ".txt"]),
    ];

    private readonly HashSet<string> m_Copied = new(StringComparer.OrdinalIgnoreCase);

    public void Copy()
    {
        Copy(Path.Combine(content, "catalogue.json"), "catalogue.json");
        foreach (var (folder, target, extensions) in s_Folders)
        {
            var from = Path.Combine(content, folder);
            if (!Directory.Exists(from))
                continue;
            foreach (var file in In(from).Where(f => extensions.Contains(Path.GetExtension(f))))
                Copy(file, Path.Combine(target, Path.GetRelativePath(from, file)).Replace('\\', '/'));
        }
    }

    /// <summary>Deletes what neither was copied nor is named in <paramref name="made"/>.</summary>
    public void RemoveOthers(IEnumerable<string> made)
    {
        var keep = m_Copied.Concat(made).Select(f => Path.GetFullPath(Path.Combine(output, f))).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(output, "*", SearchOption.AllDirectories).Where(f => !keep.Contains(f)))
            File.Delete(file);
    }

    private void Copy(string from, string path)
    {
        if (!m_Copied.Add(path))
            throw new ContentException(from, $"two files of the content become '{path}': rename one of them.");
        var to = Path.Combine(output, path);
        var bytes = File.ReadAllBytes(from);
        if (File.Exists(to) && File.ReadAllBytes(to).AsSpan().SequenceEqual(bytes))
            return;
        Check(from, bytes);
        Write(to, bytes);
    }

    /// <summary>All in a folder and its subfolders, but for the "._name" that a Mac lays beside each file on a USB stick or a network drive.</summary>
    public static IEnumerable<string> In(string folder)
        => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Where(f => !Path.GetFileName(f.AsSpan()).StartsWith("._"));

    /// <summary>Readers see the old file or the new one, never half of it.</summary>
    public static void Write(string file, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file + ".new", bytes);
        File.Move(file + ".new", file, true);
    }

    private static void Check(string file, byte[] bytes)
    {
        try
        {
            if (file.EndsWith(".json", StringComparison.Ordinal))
                JsonDocument.Parse(bytes).Dispose();
            else if (file.EndsWith(".xml", StringComparison.Ordinal))
                XDocument.Load(new MemoryStream(bytes));
        }
        catch (Exception e) when (e is JsonException or XmlException)
        {
            throw new ContentException(file, $"cannot be read: {e.Message}");
        }
    }
}
