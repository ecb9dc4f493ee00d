using System.IO.Compression;
using System.IO.Hashing;
using System.Text.Json;

namespace Vantor;

/// <summary>
/// Assets that come together from outside the content: a zip file whose "bundle.json" lists them in order, as
/// {"name": …, "assets": [{"name": …, "kind": …, "file": …}]}. They are read from the archive, and nothing is ever unpacked.
/// </summary>
public sealed class AssetBundle : Asset
{
    public const string LIST_FILE = "bundle.json";
    public const long LARGEST_UNPACKED_BYTES = 256L << 20;

    private static readonly EngineLocal<List<AssetBundle>> s_Loaded = new(() => []);

    private readonly ZipArchive m_Archive;
    private readonly List<Entry> m_Entries;
    private readonly Dictionary<Entry, Asset> m_Assets = [];

    // what only a bundle's asset holds, such as a template's picture
    private readonly List<Asset> m_Parts = [];

    private sealed record Entry(string Name, string Kind, ZipArchiveEntry File);

    private AssetBundle(Stream file, string fileName)
    {
        m_Archive = new ZipArchive(file, ZipArchiveMode.Read);
        long unpacked = 0;
        if (m_Archive.Entries.Any(entry => entry.Length is < 0 or > LARGEST_UNPACKED_BYTES || (unpacked += entry.Length) > LARGEST_UNPACKED_BYTES))
            throw new InvalidDataException($"It unpacks to more than {LARGEST_UNPACKED_BYTES >> 20} MB.");

        using var list = JsonDocument.Parse(Read(FindFile(LIST_FILE)));
        Name = list.RootElement.TryGetProperty("name", out _) ? Text(list.RootElement, "name") : fileName;
        m_Entries = [.. list.RootElement.GetProperty("assets").EnumerateArray()
            .Select(asset => new Entry(Text(asset, "name"), Text(asset, "kind"), FindFile(Text(asset, "file"))))];
        s_Loaded.Value.Add(this);

        static string Text(JsonElement table, string key) => table.GetProperty(key).GetString() ?? "";
    }

    /// <summary>All that have been opened and not unloaded, oldest first.</summary>
    public static IReadOnlyList<AssetBundle> Loaded => s_Loaded.Value;

    public IReadOnlyList<string> AssetNames => [.. m_Entries.Select(entry => entry.Name)];

    /// <summary>None, with a warning, when it is no bundle. The file stays open until the bundle is unloaded.</summary>
    public static AssetBundle? LoadFromFile(string path) => Open(() => File.OpenRead(path), Path.GetFileName(path));

    /// <summary>None, with a warning, when it is no bundle.</summary>
    public static AssetBundle? LoadFromMemory(byte[] data) => Open(() => new MemoryStream(data, writable: false), "");

    /// <summary>The same instance every time. None when there is no such asset, or it is damaged or of another type.</summary>
    public T? LoadAsset<T>(string name) where T : Asset
        => this.Exists() ? m_Entries.Where(entry => entry.Name == name).Select(Load).OfType<T>().FirstOrDefault() : null;

    /// <param name="unloadAllLoadedObjects">False: what was loaded from it lives on.</param>
    public void Unload(bool unloadAllLoadedObjects)
    {
        if (unloadAllLoadedObjects)
        {
            foreach (var asset in m_Assets.Values.Concat(m_Parts))
                asset.DestroyNow();
        }
        DestroyNow();
    }

    protected override void OnUnload()
    {
        s_Loaded.Value.Remove(this);
        m_Assets.Clear();
        m_Parts.Clear();
        m_Archive.Dispose();
    }

    private static AssetBundle? Open(Func<Stream> open, string fileName)
    {
        Stream? file = null;
        try
        {
            return new AssetBundle(file = open(), fileName);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or JsonException
            or KeyNotFoundException or InvalidOperationException or ArgumentException or NotSupportedException)
        {
            file?.Dispose();
            Log.Warning("Bundles", $"'{fileName}' is no asset bundle: {e.Message}");
            return null;
        }
    }

    // never more than the archive has announced, whatever its stream would give
    private static byte[] Read(ZipArchiveEntry file)
    {
        var data = new byte[file.Length];
        using var stream = file.Open();
        stream.ReadExactly(data);

        // the archive's reader doesn't check this
        return Crc32.HashToUInt32(data) == file.Crc32 ? data : throw new InvalidDataException($"'{file.FullName}' is damaged in its archive: fetch that anew.");
    }

    private static Texture MakeTexture(byte[] data) => Texture.FromEncoded(data) ?? throw new InvalidDataException("It is no picture.");

    private ZipArchiveEntry FindFile(string name) => m_Archive.GetEntry(name) ?? throw new InvalidDataException($"It holds no file '{name}'.");

    private Asset? Load(Entry entry)
    {
        if (m_Assets.TryGetValue(entry, out var asset) && asset.Exists())
            return asset;
        try
        {
            asset = Make(entry, Read(entry.File));
        }
        catch (Exception e) when (e is IOException or InvalidDataException or JsonException)
        {
            Log.Warning("Bundles", $"'{entry.Name}' of the bundle '{Name}' cannot be loaded: {e.Message}");
            return null;
        }
        asset.Name = entry.Name;
        return m_Assets[entry] = asset;
    }

    private Asset Make(Entry entry, byte[] data) => entry.Kind switch
    {
        "texture" => MakeTexture(data),
        "sound" => new SoundClip(entry.Name, data),
        "film" => new FilmClip(entry.Name, data),
        "material" => MakeMaterial(data),
        "text" => new TextAsset(data),
        "template" => MakeTemplate(entry.Name, data),
        _ => throw new InvalidDataException($"There is no kind of asset '{entry.Kind}'."),
    };

    /// <summary>From {"shader": …, "texture": …}, which names a texture of the bundle. The shader is only a name until somebody looks it up.</summary>
    private Material MakeMaterial(byte[] data)
    {
        var values = JsonSerializer.Deserialize<Dictionary<string, string?>>(data) ?? [];
        var texture = m_Entries.Find(entry => entry.Kind == "texture" && entry.Name == values.GetValueOrDefault("texture"));
        return new Material(values.GetValueOrDefault("shader") is { } name ? new Shader(name, Effects.None) : null) { MainTexture = texture is null ? null : Load(texture) as Texture };
    }

    /// <summary>One picture on one object.</summary>
    private Template MakeTemplate(string name, byte[] data)
    {
        var sprite = new Sprite(MakeTexture(data));
        m_Parts.AddRange(sprite, sprite.Texture);
        return new Template(name, () => new SceneObject(name).Add(new SpriteRenderer { Sprite = sprite }).Owner);
    }
}
