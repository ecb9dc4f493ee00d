using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace KorvoStudios.SaveManagerModule.FileStorage;

/// <summary>
/// Keeps values in a JSON file with a digest that binds them to this device and shows whether anyone has changed them.
/// Values change in memory; only <see cref="Save()"/> writes.
/// </summary>
public sealed class SignedSaveFile : ISaveFile
{
    private readonly string m_FilePath;
    private readonly string[] m_Salts;
    private Hashtable m_Content;

    public SignedSaveFile(string filePath, params string[] salts)
    {
        m_FilePath = filePath;
        m_Salts = salts;
        m_Content = new Hashtable
        {
            [Format.Signed.KEY] = new Hashtable
            {
                [Format.Signed.Data.KEY] = new Hashtable(),
                [Format.Signed.Version.KEY] = Format.Signed.Version.VALUE,
            },
        };
        SetSignature(m_Content, ComputeSignature(m_Content, m_Salts));
    }

    public event Action<SignedSaveFile>? FileLoaded;

    public event Action<SignedSaveFile>? FileSaved;

    public event Action<SignedSaveFile, string>? KeyRemoved;

    public event Action<SignedSaveFile, string>? ValueSet;

    public static Encoding CharacterEncoding { get; } = new UTF8Encoding(encoderShouldEmitUTF8Identifier: true);

    public HashAlgorithm HashAlgorithm => field ??= SHA256.Create();

    public string FilePath => m_FilePath;

    /// <summary>The content was read with a matching digest, or written by this object.</summary>
    public bool IsTrusted { get; private set; }

    /// <summary>-1 for a document without a signed part.</summary>
    public int Version => GetVersion(m_Content);

    private Hashtable? Data => GetSignedDataHashtable(m_Content);

    public bool ContainsKey(string key) => Data?.ContainsKey(key) == true;

    /// <summary>
    /// Takes over what the file holds. A missing or unreadable file changes nothing; one with a wrong digest throws
    /// <see cref="InvalidSignatureException"/>.
    /// </summary>
    public void Load() => LoadFrom(m_FilePath);

    /// <summary>The same from another file, such as a backup. This one is still the one that is written.</summary>
    public void LoadFrom(string path)
    {
        if (ReadContentFromFile(path) is not { } content)
            return;
        IsTrusted = IsSignatureValid(content, m_Salts);
        if (!IsTrusted)
        {
            throw new InvalidSignatureException
            {
                Signature = ComputeSignature(content, m_Salts),
                ExpectedSignature = GetEmbeddedSignature(content),
                SignedData = GetSignedDataJson(content),
            };
        }
        m_Content = content;
        UpgradeFormat();
        FileLoaded?.Invoke(this);
    }

    public float Load(string key, float defaultValue) => LoadValue(key, defaultValue);

    public int Load(string key, int defaultValue) => LoadValue(key, defaultValue);

    public string? Load(string key, string? defaultValue) => LoadValue(key, defaultValue);

    public void Save(string key, object value)
    {
        if (Data is not { } data)
            return;
        lock (data)
            data[key] = value is float number ? (double)number : value;
        ValueSet?.Invoke(this, key);
    }

    /// <summary>Signs and writes the whole file. Throws when that fails; the file on disk is then still the old one.</summary>
    public bool Save()
    {
        IsTrusted = false;
        lock (m_Content)
            SetSignature(m_Content, ComputeSignature(m_Content, m_Salts));
        WriteContentToFile(m_FilePath, m_Content);
        IsTrusted = true;
        FileSaved?.Invoke(this);
        return true;
    }

    public void Remove(string key)
    {
        if (!ContainsKey(key))
            return;
        lock (Data!)
            Data.Remove(key);
        KeyRemoved?.Invoke(this, key);
    }

    public void Clear()
    {
        if (Data is not { } data)
            return;
        lock (data)
            data.Clear();
    }

    /// <summary>Puts these values in the place of all that are there.</summary>
    public void SetSignedData(Hashtable values)
    {
        if (Data is not { } data)
            return;
        lock (data)
        {
            data.Clear();
            CopyEntries(values, data);
        }
    }

    public static void CopyEntries(Hashtable source, Hashtable destination)
    {
        foreach (DictionaryEntry entry in source)
            destination[entry.Key] = entry.Value;
    }

    internal static int GetVersion(Hashtable? content)
        => content?[Format.Signed.KEY] is Hashtable signed ? signed.GetValue<int>(Format.Signed.Version.KEY) : -1;

    internal static Hashtable? GetSignedDataHashtable(Hashtable? content)
        => (content?[Format.Signed.KEY] as Hashtable)?[Format.Signed.Data.KEY] as Hashtable;

    internal static string? GetSignedDataJson(Hashtable? content) => KorvoJson.jsonEncode(GetSignedDataHashtable(content));

    internal static byte[]? GetEmbeddedSignature(Hashtable content)
    {
        if (content[Format.Signature.KEY] is not string { Length: > 0 } text)
            return null;
        byte[] signature = new byte[text.Length];
        return Convert.TryFromBase64String(text, signature, out int length) ? signature[..length] : null;
    }

    internal byte[] ComputeSignature(Hashtable content, string[] salts)
        => HashAlgorithm.ComputeHash(Encoding.UTF8.GetBytes(PrepareHashInput(content, salts)));

    /// <summary>The signed part as one text, alike on every machine and in every language.</summary>
    internal static string PrepareHashInput(Hashtable content, string[] salts)
    {
        var input = new StringBuilder(SaltTokens.PREFIX);
        if (content[Format.Signed.KEY] is Hashtable)
        {
            input.Append(GetVersion(content).ToInvariantText());
            var data = GetSignedDataHashtable(content) ?? [];
            foreach (string key in data.Keys.Cast<string>().Order(StringComparer.Ordinal))
                input.Append(key).Append(data[key].ToInvariantText());
        }
        foreach (string salt in salts)
            input.Append(salt);
        return input.Append(SaltTokens.SUFFIX).ToString();
    }

    internal bool IsSignatureValid(Hashtable content, string[] salts)
        => GetEmbeddedSignature(content) is { } embedded && CryptographicOperations.FixedTimeEquals(embedded, ComputeSignature(content, salts));

    internal static Hashtable? ReadContentFromFile(string path)
    {
        try
        {
            return File.Exists(path) ? KorvoJson.jsonDecode(SafeFile.Read(path, file => File.ReadAllText(file, CharacterEncoding))) as Hashtable : null;
        }
        catch (Exception e)
        {
            throw new IOException($"Failed to read content from file (\"{path}\")", e);
        }
    }

    internal static void WriteContentToFile(string path, Hashtable content)
    {
        try
        {
            string text = KorvoJson.jsonEncode(content) ?? throw new InvalidDataException("The values can't be written as a document.");
            SafeFile.Write(path, [.. CharacterEncoding.Preamble, .. CharacterEncoding.GetBytes(text)]);
        }
        catch (Exception e)
        {
            throw new IOException($"Failed to write content to file (\"{path}\")", e);
        }
    }

    private static void SetSignature(Hashtable content, byte[] signature) => content[Format.Signature.KEY] = Convert.ToBase64String(signature);

    /// <summary>The default counts for a value that can't become a T: it is asked for at every start, and would end every one.</summary>
    private T? LoadValue<T>(string key, T? defaultValue)
    {
        try
        {
            return Data == null ? defaultValue : Data.GetValue(key, System.Globalization.CultureInfo.InvariantCulture, defaultValue);
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            Dekorvo.LogWarningOnce(nameof(SignedSaveFile), $"What is saved as \"{key}\" is of another kind than the game needs: its default counts.");
            return defaultValue;
        }
    }

    /// <summary>A file of the first format is written anew in today's, once its digest has proved it.</summary>
    private void UpgradeFormat()
    {
        if (Version != 1)
            return;
        ((Hashtable)m_Content[Format.Signed.KEY]!)[Format.Signed.Version.KEY] = Format.Signed.Version.VALUE;
        try
        {
            Save();
        }
        catch (IOException e)
        {
            // a full disk must not cost the player what has just been read and proved
            IsTrusted = true;
            Dekorvo.LogWarning(nameof(SignedSaveFile), $"The file keeps its old format until the next save: {e.Message}");
        }
    }

    public static class Format
    {
        public static class Signature
        {
            public const string KEY = "Signature";
        }

        public static class Signed
        {
            public const string KEY = "Signed";

            public static class Data
            {
                public const string KEY = "Data";
            }

            public static class Version
            {
                public const string KEY = "Version";
                public const int VALUE = 2;
            }
        }
    }

    /// <summary>What opens and closes the digest's input.</summary>
    public static class SaltTokens
    {
        public static string PREFIX => SaveManagerSettings.Current.SignaturePrefix;

        public static string SUFFIX => SaveManagerSettings.Current.SignatureSuffix;
    }
}
