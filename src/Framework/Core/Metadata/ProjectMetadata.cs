namespace Korvo.Core.Metadata;

/// <param name="Name">The module's name.</param>
/// <param name="Version">Its own version.</param>
/// <param name="SdkVersion">The version of the work that it wraps, if it wraps any.</param>
public sealed record ModuleMetadata(string Name, SerializableVersion Version, SerializableVersion? SdkVersion = null);

/// <summary>The modules that the game is made of.</summary>
[ResourcePath("Metadata/ProjectMetadata")]
public sealed class ProjectMetadata : ScriptableSingleton<ProjectMetadata>
{
    public ModuleMetadata[] ModulesMetadata { get; set; } = [];

    protected override void OnLoad() => UpdateProjectMetadataInfo();

    /// <summary>Letter case makes no difference; none when the game has no such module.</summary>
    public ModuleMetadata? GetModuleMetadata(string name)
    {
        if (string.IsNullOrEmpty(name))
            throw new ArgumentException("Parameter \"name\" is null or empty.");
        return Array.Find(ModulesMetadata, module => module.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Reads the version files that modules bring along.</summary>
    public void UpdateProjectMetadataInfo()
    {
        string folder = Path.Combine(Folders.Content, "ExternalModules");
        if (!Directory.Exists(folder))
        {
            Dekorvo.LogError($"{folder} is missing: without it no module has a version.");
            ModulesMetadata = [];
            return;
        }
        ModulesMetadata = [.. Directory.EnumerateFiles(folder, VersionXmlFile.FILE_NAME, SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(ReadModule)];
    }

    private static ModuleMetadata ReadModule(string path)
    {
        var file = new VersionXmlFile();
        file.Load(path);
        bool hasSdk = !string.IsNullOrEmpty(file.SdkVersion);
        return new ModuleMetadata(file.Name ?? "", SerializableVersion.Parse(file.Version!, hasSdk),
            hasSdk ? SerializableVersion.Parse(file.SdkVersion!) : null);
    }
}
