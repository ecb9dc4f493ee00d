namespace Game;

/// <summary>Keeps objects in files of the folder "SceneState". What the disk or a bad file throws reaches the caller.</summary>
public sealed class AssetSerializer
{
    public const string FOLDER = "SceneState";

    public readonly Dictionary<Type, IStorageSurrogate> surrogateSelector = new() { [typeof(Vector3)] = new Vector3SerializationSurrogate() };
    public readonly string fileDirectory = Path.Combine(Folders.Data, FOLDER) + Path.DirectorySeparatorChar;

    public void SerializeObject<T>(string fileName, T value) => SafeFile.Write(PathOf(fileName), new ObjectFormatter(surrogateSelector).Serialize(value));

    /// <summary>None when there is no such file.</summary>
    public T? DeSerializeObject<T>(string fileName)
    {
        string path = PathOf(fileName);
        return File.Exists(path) && new ObjectFormatter(surrogateSelector).Deserialize(File.ReadAllBytes(path)) is { } value
            ? (T?)ObjectFormatter.As(typeof(T), value, fileName)
            : default;
    }

    private string PathOf(string fileName)
        => Path.GetFullPath(fileDirectory + fileName) is var path && path.Length > fileDirectory.Length && path.StartsWith(fileDirectory, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"'{fileName}' names no file in the folder of scene states.", nameof(fileName));
}
