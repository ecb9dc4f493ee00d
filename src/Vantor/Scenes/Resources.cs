using System.Runtime.CompilerServices;

namespace Vantor;

/// <summary>
/// Everything that is loaded by path: files of the content, and templates, settings and the like that code
/// registers. Paths have no extension. The same path gives the same instance every time.
/// </summary>
public static class Resources
{
    /// <summary>None when there is nothing under that path, or something else.</summary>
    public static T? Load<T>(string path) where T : Asset
    {
        var asset = Engine.Current.Resources.Load(path, typeof(T));
        (asset as Texture)?.Prepare();
        return (T?)asset;
    }

    /// <summary>Everything of that kind whose path is one name longer than the folder's, in the order of the names.</summary>
    /// <remarks>A texture among them is decoded when it is first needed: of many to choose from, few are seen.</remarks>
    public static List<T> LoadAll<T>(string folder) where T : Asset
        => [.. Engine.Current.Resources.List(folder, typeof(T)).Select(path => Engine.Current.Resources.Load(path, typeof(T))).OfType<T>()];

    /// <summary>The file with the finest form of a texture, for whoever decodes it in a way of his own. None: there is no such texture.</summary>
    public static string? FindPictureFile(string path) => Engine.Current.Resources.Sources.OfType<PictureFiles>().First().FindFinestFile(path);

    /// <summary>Registers an asset that is made on its first loading.</summary>
    public static void Add<T>(string path, Func<T> make) where T : Asset => Engine.Current.Resources.Add(path, typeof(T), make);

    /// <summary>Registers a template by what it is made of.</summary>
    public static void AddTemplate(string path, Func<SceneObject> build)
        => Add(path, () => new Template(path[(path.LastIndexOf('/') + 1)..], build));

    /// <summary>Asks this source for every path that nothing else answers: for families of assets made on demand.</summary>
    public static void AddSource(IResourceSource source) => Engine.Current.Resources.Sources.Add(source);

    /// <summary>Lets go of loaded files that nobody holds any more.</summary>
    public static void UnloadUnused() => Engine.Current.Resources.UnloadUnused();
}

public interface IResourceSource
{
    /// <summary>The asset of that path and type, or none. Asked once a path; the answer is kept.</summary>
    Asset? Load(string path, Type type);

    /// <summary>The paths of that type directly in a folder.</summary>
    IEnumerable<string> List(string folder, Type type) => [];
}

internal sealed class ResourceStore
{
    private const int FRAMES_BETWEEN_LOOKS = 8;

    private readonly Dictionary<string, List<(Type Type, Func<Asset> Make)>> m_Registered = [];
    private readonly Dictionary<(string, Type), Asset> m_Loaded = [];
    private int m_Frame;

    public ResourceStore(EngineOptions options)
    {
        string contentFolder = options.FindContent();
        Unloads = !options.IsOneOfMany;
        Sources = [new TextFiles(contentFolder), new FontFiles(contentFolder), new SoundFiles(contentFolder), new FilmFiles(contentFolder), new PictureFiles(contentFolder, options.IsOneOfMany)];
    }

    public List<IResourceSource> Sources { get; }

    /// <summary>Finding out what is unused stops every engine of the process, so one of many does it only when this is set.</summary>
    public bool Unloads { get; set; }

    public IEnumerable<string> RegisteredPaths => m_Registered.Keys;

    public void Add(string path, Type type, Func<Asset> make)
    {
        if (!m_Registered.TryGetValue(path, out var entries))
            m_Registered.Add(path, entries = []);
        entries.Add((type, make));
    }

    public Asset? Load(string path, Type type)
    {
        if (m_Loaded.TryGetValue((path, type), out var loaded) && loaded.Exists())
            return loaded;

        if (!IsSafe(path))
        {
            Log.Warning("Resources", $"'{path}' is refused: a path stays inside the content.");
            return null;
        }
        var asset = Make(path, type);
        if (asset != null)
        {
            if (asset.Name.Length == 0)
                asset.Name = path[(path.LastIndexOf('/') + 1)..];
            m_Loaded[(path, type)] = asset;
        }
        return asset;
    }

    public IEnumerable<string> List(string folder, Type type)
        => m_Registered.Keys.Where(path => path.LastIndexOf('/') == folder.Length && path.StartsWith(folder, StringComparison.Ordinal))
            .Concat(Sources.SelectMany(source => source.List(folder, type))).Distinct().Order(StringComparer.Ordinal);

    /// <summary>Once a frame: every now and then, all pictures are held in the density in which they are seen.</summary>
    public void ChooseDensities()
    {
        if (++m_Frame % FRAMES_BETWEEN_LOOKS != 0)
            return;
        foreach (var asset in m_Loaded.Values)
            (asset as Texture)?.ChooseDensity(Screen.PixelsPerUnit);
    }

    public void UnloadUnused()
    {
        Painter.ForgetUnseen();
        if (!Unloads)
            return;
        var files = HoldLoosely();
        GC.Collect();
        foreach (var (key, file) in files)
            if (file.TryGetTarget(out var held))
                m_Loaded.Add(key, held);
        Allocator.GiveBackHoles();
    }

    // A method of its own, never a part of its caller: without optimisation, what a method has touched lives until it ends.
    // What code registered may hold changed values and stays; files can be read again.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<((string, Type) Key, WeakReference<Asset> File)> HoldLoosely()
    {
        var files = m_Loaded.Where(l => l.Value is not (SettingsAsset or Template)).Select(l => (l.Key, new WeakReference<Asset>(l.Value))).ToList();
        foreach (var (key, _) in files)
            m_Loaded.Remove(key);
        return files;
    }

    private Asset? Make(string path, Type type)
    {
        if (m_Registered.TryGetValue(path, out var entries))
            foreach (var (registered, make) in entries)
                if (type.IsAssignableFrom(registered) || registered.IsAssignableFrom(type))
                {
                    // the same instance under whatever type it is asked for
                    var asset = m_Loaded.GetValueOrDefault((path, registered));
                    if (!asset.Exists())
                    {
                        asset = make();
                        m_Loaded[(path, registered)] = asset;
                        (asset as SettingsAsset)?.OnLoad();
                    }
                    return type.IsInstanceOfType(asset) ? asset : null;
                }
        foreach (var source in Sources)
            if (source.Load(path, type) is { } asset)
                return asset;
        return null;
    }

    public static bool IsSafe(string path)
        => path.Length > 0 && !path.Contains('\\') && !path.Contains(':') && path[0] != '/' && !path.Split('/').Contains("..");
}

/// <summary>Texts and data of the content folder.</summary>
internal sealed class TextFiles(string folder) : IResourceSource
{
    private static readonly string[] s_Endings = [".json", ".xml", ".txt", ".bytes"];

    public Asset? Load(string path, Type type)
    {
        if (type != typeof(TextAsset))
            return null;
        foreach (string ending in s_Endings)
        {
            string file = Path.Combine(folder, path + ending);
            if (File.Exists(file))
                return new TextAsset(File.ReadAllBytes(file));
        }
        return null;
    }

    public IEnumerable<string> List(string path, Type type)
    {
        if (type != typeof(TextAsset) || !ResourceStore.IsSafe(path))
            return [];
        return Folders.List(Path.Combine(folder, path)).Where(file => s_Endings.Contains(Path.GetExtension(file)))
            .Select(file => $"{path}/{Path.GetFileNameWithoutExtension(file)}");
    }
}
