using System.IO.Compression;
using System.Text.Json;

namespace ContentBuilder;

/// <summary>
/// Packs a folder into an asset bundle. A subfolder names the kind of the files in it ("texture/sky.png", "template/hat.png"),
/// a file's name without its ending is the asset's, and the bundle is named like its file.
/// </summary>
public static class Bundle
{
    private static readonly string[] s_Kinds = ["texture", "sound", "text", "template", "material", "film"];

    public static void Pack(string folder, string bundle)
    {
        if (!Directory.Exists(folder))
            throw new ContentException(folder, "is no folder.");
        var assets = LooseFiles.In(folder)
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/')).Order(StringComparer.Ordinal)
            .Select(file => new { name = Path.GetFileNameWithoutExtension(file), kind = file.Split('/')[0], file }).ToList();
        if (assets.Find(asset => !s_Kinds.Contains(asset.kind)) is { } stray)
            throw new ContentException(Path.Combine(folder, stray.file), $"is of no kind: move it into one of the folders {string.Join(", ", s_Kinds)}.");

        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
        {
            using (var list = archive.CreateEntry("bundle.json").Open())
                JsonSerializer.Serialize(list, new { name = Path.GetFileName(bundle), assets });
            foreach (var asset in assets)
                archive.CreateEntryFromFile(Path.Combine(folder, asset.file), asset.file);
        }
        LooseFiles.Write(Path.GetFullPath(bundle), packed.ToArray());
    }
}
