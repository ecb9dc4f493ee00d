namespace KorvoStudios.JsonUtilities;

public sealed partial class JSONFile
{
    public const string DEKORVO_TAG = "JSONFile";

    /// <summary>Where the documents lie that the game ships. A path that starts so is a resource, any other a file.</summary>
    public const string RESOURCES_FILE_PATH = "Configs/";

    private string m_DataFilePath = "";

    /// <summary>It was read from a file: the game got it in an earlier run.</summary>
    internal bool IsKeptCopy => m_DataFilePath.Length > 0 && !m_DataFilePath.StartsWith(RESOURCES_FILE_PATH, StringComparison.Ordinal);

    /// <summary>The shipped document for a key: the one for this store and game if there is one, else the common one.</summary>
    public static string? DefaultPathWithKey(string key, bool appendPlatform)
    {
        string identifier = UniqueProjectIdentifier.GlobalIdentifier;
        string common = RESOURCES_FILE_PATH + key;
        string special = common + "_GooglePlay" + (identifier == "" ? "" : "_" + identifier);
        if (appendPlatform && CheckResourcesFileExists(special))
            return special;
        return CheckResourcesFileExists(common) ? common : null;
    }

    public static bool CheckResourcesFileExists(string path) => Resources.Load<TextAsset>(path) is not null;

    /// <summary>Reads the document from a resource or a file. When there is none, it keeps what it holds.</summary>
    public void Initialize(string? filePath)
    {
        if (string.IsNullOrEmpty(filePath))
            return;
        m_DataFilePath = filePath;
        FileKey = Path.GetFileNameWithoutExtension(filePath).Split('_')[0];
        if (IsKeptCopy)
            ParseDataFromFile();
        else
            ParseDataFromResources();
    }

    public void ParseDataFromResources()
    {
        if (Resources.Load<TextAsset>(m_DataFilePath) is { } resource)
            ParseData(resource.Text);
        else
            Log($"There is no resource '{m_DataFilePath}'.");
    }

    public void ParseDataFromFile()
    {
        try
        {
            ParseData(File.ReadAllText(m_DataFilePath));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log($"Could not Load json Data File: {m_DataFilePath}");
        }
    }

    public static void Log(string message) => Dekorvo.Log(DEKORVO_TAG, message);

    public static void LogWarning(string message) => Dekorvo.LogWarning(DEKORVO_TAG, message);

    public static void LogWarningFormat(string format, params object?[] args) => Dekorvo.LogWarningFormat(DEKORVO_TAG, format, args);
}
