using System.Collections;
using System.Globalization;
using KorvoStudios.SaveManagerModule.FileStorage.Android;
using KorvoStudios.SaveManagerModule.Telemetry;

namespace KorvoStudios.SaveManagerModule.FileStorage;

/// <summary>The save file of earlier versions: plain JSON with a digest file beside it. It is read once and moved into the signed file.</summary>
public sealed class EncryptedSaveFile : ISaveFile
{
    public const string FILE_PATH = "AppSaveFile";
    public const string FILE_EXTENSION = ".ksesf";
    public const string HASH_EXTENSION = ".sfh";
    public const string LOG_TYPE = "EncryptedSaveFile";

    private readonly string m_FilePath;
    private readonly string m_Filename;
    private readonly string m_Hashname;
    private Hashtable m_Hashtable = [];
    private string m_ExternalFilePath = "";

    public EncryptedSaveFile(string fileName) : this(FILE_PATH, fileName)
    {
    }

    public EncryptedSaveFile(string folder, string baseName)
    {
        m_FilePath = folder;
        m_Filename = baseName + FILE_EXTENSION;
        m_Hashname = baseName + HASH_EXTENSION;
    }

    /// <summary>What the digest beside the file was salted with: the same as the signed file's.</summary>
    public static string ENCRYPTION_PREFIX => SignedSaveFile.SaltTokens.PREFIX;

    /// <inheritdoc cref="ENCRYPTION_PREFIX"/>
    public static string ENCRYPTION_SUFFIX => SignedSaveFile.SaltTokens.SUFFIX;

    public string FilePath => Path.Combine(Home, m_Filename);

    /// <summary>The digest beside the file was made with the device's identifier.</summary>
    public bool UseUniqueIdentifier { get; } = SaveManager.m_UseUniqueIdentifierInEncryption;

    /// <summary>Something stands in the file that can't be read; it is neither moved nor deleted then.</summary>
    public bool IsDamaged { get; private set; }

    private string Home => m_ExternalFilePath.Length > 0 ? m_ExternalFilePath : Path.Combine(Utils.PersistentDataPath(), m_FilePath);

    /// <summary>Empty when there is nothing to read. A damaged file is reported and leaves it empty too.</summary>
    public void Load()
    {
        m_Hashtable = [];
        string text = ReadText();
        if (KorvoJson.jsonDecode(text) is Hashtable table)
            m_Hashtable = table;
        else if (text.Trim().Length > 0)
        {
            IsDamaged = true;
            throw new InvalidDataException($"'{FilePath}' holds no table of values.");
        }
    }

    public float Load(string key, float defaultValue)
        => float.TryParse(m_Hashtable[key].ToInvariantText(), CultureInfo.InvariantCulture, out float value) ? value : defaultValue;

    public int Load(string key, int defaultValue)
        => int.TryParse(m_Hashtable[key].ToInvariantText(), CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    public string? Load(string key, string? defaultValue) => ContainsKey(key) ? m_Hashtable[key].ToInvariantText() : defaultValue;

    public bool ContainsKey(string key) => m_Hashtable.ContainsKey(key);

    public void Save(string key, object value)
    {
        m_Hashtable[key] = value;
        Save();
    }

    public void Remove(string key)
    {
        m_Hashtable.Remove(key);
        Save();
    }

    public bool Save()
    {
        if (m_Filename == FILE_EXTENSION || m_Hashtable.Count == 0)
            return false;
        string text = KorvoJson.jsonEncode(m_Hashtable) ?? "";
        bool isWritten = !AndroidFileStorage.IsExternalStorageWritable || Utils.CreateLocalFile(".KorvoGameFiles", "Data", text);
        try
        {
            SafeFile.Write(FilePath, text);
            return isWritten;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            SaveManagerTelemetry.SendException(LOG_TYPE, SaveManagerTelemetry.eEventType.SAVE_FILE_WRITE_EXCEPTION, e);
            return false;
        }
    }

    public Hashtable CopyData() => new(m_Hashtable);

    /// <summary>Deletes both files.</summary>
    public void Delete()
    {
        SafeFile.Change(FilePath, File.Delete);
        SafeFile.Change(Path.Combine(Home, m_Hashname), File.Delete);
        m_Hashtable = [];
    }

    private string ReadText()
    {
        try
        {
            if (File.Exists(FilePath) && SafeFile.Read(FilePath, File.ReadAllText) is { Length: > 0 } text)
                return text;
            if (AndroidFileStorage.ExternalFilesPath is not { } external)
                return "";
            string folder = Path.Combine(external, m_FilePath);
            text = File.ReadAllText(Path.Combine(folder, m_Filename));
            m_ExternalFilePath = folder;
            return text;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            IsDamaged = true;
            SaveManagerTelemetry.SendException(LOG_TYPE, SaveManagerTelemetry.eEventType.SAVE_FILE_READ_EXCEPTION, e);
            return "";
        }
    }
}
