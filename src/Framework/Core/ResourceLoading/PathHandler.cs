using System.Text;
using System.Xml;
using System.Xml.Serialization;

namespace ResourceAssetLoader;

/// <summary>
/// A loader's list as a file: a tool saves it among the content, the build makes it a resource, and the game reads that.
/// Each operation answers with what went wrong. The public fields are the file's format.
/// </summary>
[Authored]
public sealed class PathHandler
{
    /// <summary>From the root of the clone.</summary>
    public const string XML_PATH_BASE = "content/configs/XML/ResourceAssetLoader";

    private const string RESOURCE_FOLDER = "XML/ResourceAssetLoader";

    public List<sAssetKeyValuePair> AssetPathList = [];

    /// <summary>Tells the lists of objects with one name apart.</summary>
    public string UniqueID = "";

    private string m_CurrentPath = "";

    /// <summary>For tests, which must not write into the clone.</summary>
    internal string Folder { get; set; } = XML_PATH_BASE;

    public string GetXMLPath(string objectName) => $"{Folder}/{objectName}_{UniqueID}.xml";

    /// <summary>None when it has worked; else the list stays as it was.</summary>
    public string? LoadPaths(string objectName)
    {
        string path = $"{RESOURCE_FOLDER}/{objectName}_{UniqueID}";
        string? error = Attempt(objectName, () =>
        {
            var text = Resources.Load<TextAsset>(path) ?? throw new FileNotFoundException("There is no such resource.");
            using var reader = XmlReader.Create(new MemoryStream(text.Bytes));
            var read = new XmlSerializer(typeof(PathHandler)).Deserialize(reader) as PathHandler;
            if (read?.AssetPathList is not { } list || list.Exists(entry => entry.key is null || entry.AssetPath is null))
                throw new InvalidDataException("Every entry needs a key and a path.");
            AssetPathList = list;
        });
        if (error != null)
            Log.Error(nameof(ResourceAssetLoader), $"The path list '{path}' cannot be read: {error}");
        return error;
    }

    /// <summary>None when it has worked. The file that was saved under another name before is deleted.</summary>
    public string? SavePaths(string objectName) => Attempt(objectName, () =>
    {
        var format = new XmlWriterSettings { Indent = true, IndentChars = "\t ", NewLineChars = "\r\n", Encoding = new UTF8Encoding(false) };
        using var bytes = new MemoryStream();
        using (var writer = XmlWriter.Create(bytes, format))
            new XmlSerializer(typeof(PathHandler)).Serialize(writer, this);

        // the old one goes only when the new one is there
        string path = GetXMLPath(objectName);
        SafeFile.Write(path, bytes.ToArray());
        if (m_CurrentPath != path && File.Exists(m_CurrentPath))
            File.Delete(m_CurrentPath);
        m_CurrentPath = path;
    });

    /// <summary>Empty when it has worked.</summary>
    public string CleanOldXML(string objectName) => Attempt(objectName, () => File.Delete(GetXMLPath(objectName))) ?? "";

    private string? Attempt(string objectName, Action work)
    {
        string name = $"{objectName}_{UniqueID}";
        if (name.IndexOfAny(['/', '\\']) >= 0 || name.Contains(".."))
            return $"'{name}' is refused: neither the object's name nor its identifier may hold a separator or \"..\".";
        try
        {
            work();
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or InvalidOperationException or XmlException)
        {
            return e.Message;
        }
    }
}
