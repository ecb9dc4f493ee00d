using System.Xml;

namespace BuildTools;

/// <summary>What a plug-in's description asks of the Android build. The lists are empty until <see cref="Load"/>.</summary>
/// <param name="nodePredicate">Elements that it refuses are left out; when it refuses the "plugin" element, all are.</param>
public sealed class Plugin(FileInfo file, Func<XmlNode, bool>? nodePredicate = null)
{
    private const string ANDROID = "Android";
    private const string ANDROID_NAMESPACE = "http://schemas.android.com/apk/res/android";

    private static readonly string[] s_Platforms = [ANDROID, "GooglePlay"];

    public Plugin(string filePath, Func<XmlNode, bool>? nodePredicate = null)
        : this(new FileInfo(filePath ?? throw new ArgumentNullException(nameof(filePath))), nodePredicate)
    {
    }

    public FileInfo PluginFile { get; } = file ?? throw new ArgumentNullException(nameof(file));

    public List<Activity> Activities { get; } = [];
    public List<Service> Services { get; } = [];

    /// <summary>The fragments' texts.</summary>
    public List<string> AppendsToManifest { get; } = [];

    /// <summary>Sources by their insert tags.</summary>
    public Dictionary<string, string> InsertsIntoVantorPlayerActivity { get; } = [];

    public List<MetaData> MetaDatas { get; } = [];
    public List<Provider> Providers { get; } = [];
    public List<FileCopy> FileCopies { get; } = [];
    public List<FileMove> FileMoves { get; } = [];
    public List<FileRemove> FileRemoves { get; } = [];
    public List<FileInserts> FileInserts { get; } = [];
    public List<ManifestPermission> ManifestPermissions { get; } = [];
    public List<ManifestRepository> ManifestRepositories { get; } = [];
    public List<ManifestDependency> ManifestDependencies { get; } = [];
    public List<CompileFileDependency> CompileFileDependencies { get; } = [];
    public List<ManifestPermission> CustomManifestPermissions { get; } = [];
    public List<ReplaceText> ReplaceTexts { get; } = [];
    public List<TargetSdkVersion> TargetSdkVersions { get; } = [];
    public List<Receiver> Receivers { get; } = [];
    public List<Library> Libraries { get; } = [];
    public Dictionary<string, string> Properties { get; } = [];
    public List<Feature> Features { get; } = [];

    /// <summary>Those that belong to no receiver.</summary>
    public List<XmlElement> IntentFilters { get; } = [];

    private string AndroidFolder => Path.Combine(PluginFile.DirectoryName ?? "", ANDROID);

    public static bool IsSatisfied(Func<XmlNode, bool>? predicate, XmlNode node) => predicate?.Invoke(node) ?? true;

    /// <summary>Adds what the description lists. When it fails, what was read before stays.</summary>
    /// <exception cref="XmlException">The file is malformed, or an element lacks an attribute.</exception>
    /// <exception cref="ArgumentException">An insert tag or a property is given twice.</exception>
    public void Load()
    {
        // descriptions use the prefix without declaring it
        var names = new XmlNamespaceManager(new NameTable());
        names.AddNamespace("android", ANDROID_NAMESPACE);
        var document = new XmlDocument();
        using (var text = PluginFile.OpenText())
        using (var reader = XmlReader.Create(text, null, new XmlParserContext(null, names, null, XmlSpace.Default)))
            document.Load(reader);

        if (document.GetElementsByTagName("plugin")[0] is not { } root || !IsSatisfied(nodePredicate, root))
            return;
        foreach (var platform in document.GetElementsByTagName("platform").Cast<XmlElement>().Where(platform => s_Platforms.Contains(platform.Optional("name"))))
            LoadPlatform(platform);
    }

    private void LoadPlatform(XmlElement platform)
    {
        Each("activity", e => Activities.Add(new(e.Required("name"), OtherAttributes(e))));
        Each("service", e => Services.Add(new(e.Required("name"), OtherAttributes(e))));
        Each("append_to_manifest", ReadFragment);
        Each("insert_into_vantor_player_activity", e => InsertsIntoVantorPlayerActivity.Add(e.Required("insertTag"), e.Required("source")));
        Each("meta_data", e => MetaDatas.Add(new(e)));
        Each("provider", e => Providers.Add(new(e)));
        Each("copy_file", e => FileCopies.Add(new(e)));
        Each("move_file", e => FileMoves.Add(new(e)));
        Each("remove_file", e => FileRemoves.Add(new(e)));
        Each("file_inserts", e => FileInserts.Add(new(e)));
        Each("permission", e => ManifestPermissions.Add(new(e)));
        Each("mavenurl", e => ManifestRepositories.Add(new(e)));
        Each("dependence", e => ManifestDependencies.Add(new(e)));
        Each("compile_file", e => CompileFileDependencies.Add(new(e)));
        Each("custom-permission", e => CustomManifestPermissions.Add(new(e)));
        Each("replace_text", e => ReplaceTexts.Add(new(e)));
        Each("target_sdk_version", e => TargetSdkVersions.Add(new(e)));
        Each("receiver", ReadReceiver);
        Each("library", ReadLibrary);
        Each("property", e => Properties.Add(e.Required("key"), e.Required("value")));
        Each("feature", e => Features.Add(new(e)));
        Each("intent-filter", ReadIntentFilter);

        void Each(string name, Action<XmlElement> read)
        {
            foreach (var element in platform.GetElementsByTagName(name).Cast<XmlElement>().Where(element => IsSatisfied(nodePredicate, element)))
                read(element);
        }
    }

    private void ReadFragment(XmlElement element)
    {
        string path = Path.Combine(AndroidFolder, element.Required("source"));
        if (!File.Exists(path))
            Log.Error(nameof(Plugin), "Couldn't append the following file to the Android manifest: " + path);
        else if (File.ReadAllText(path) is { Length: > 0 } fragment)
            AppendsToManifest.Add(fragment);
    }

    private void ReadReceiver(XmlElement element)
    {
        var actions = new Dictionary<string, string?>();
        foreach (var filter in element.ChildNodes.OfType<XmlElement>().Where(child => child.Name == "intent-filter"))
            actions[filter.Required("action-name")] = filter.Optional("action-permission");
        Receivers.Add(new(element.Required("name"), element.Optional("priority")?.ToNumber() ?? -1, actions));
    }

    private void ReadLibrary(XmlElement element)
    {
        string name = element.Required("name");
        if (!name.Contains(".zip", StringComparison.OrdinalIgnoreCase))
            name += ".zip";
        Libraries.Add(new(Path.Combine(AndroidFolder, element.Required("sourceFolder"), ".library", name), element.Optional("jarPath")));
    }

    private void ReadIntentFilter(XmlElement element)
    {
        if (element.ParentNode?.Name != "receiver")
            IntentFilters.Add(element);
    }

    private static Dictionary<string, string>? OtherAttributes(XmlElement element) => element.Attributes.Count > 1
        ? element.Attributes.Cast<XmlAttribute>().Where(attribute => attribute.Name != "name").ToDictionary(attribute => attribute.Name, attribute => attribute.Value)
        : null;
}
