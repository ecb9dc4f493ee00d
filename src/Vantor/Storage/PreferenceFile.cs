using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>The preferences of one data folder: values in memory and the file that they are kept in.</summary>
internal sealed class PreferenceFile
{
    // a few kilobytes are usual
    private const int MOST_PEEKED_BYTES = 1 << 20;

    // a damaged byte must not pass for a strange letter
    private static readonly UTF8Encoding s_Utf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    private readonly string m_Path;
    private readonly string m_Backup;
    private readonly Dictionary<string, object> m_Values = new(StringComparer.Ordinal);

    // one writer at a time, and never an older state over a newer one
    private readonly Lock m_Disk = new();
    private long m_Changes;
    private long m_WrittenChanges;
    private bool m_IsOldFileUnreadable;
    private bool m_HasComplained;

    public PreferenceFile(string path)
    {
        m_Path = path;
        m_Backup = path + ".backup";
        m_IsOldFileUnreadable = File.Exists(path) && !TryRead(path);
        if (File.Exists(path) && !m_IsOldFileUnreadable)
            MakeBackup();
        else
            UseBackup();
    }

    public bool HasUnwrittenChanges => m_Changes != Interlocked.Read(ref m_WrittenChanges);

    public object? this[string key] => m_Values.GetValueOrDefault(key);

    /// <inheritdoc cref="Preferences.PeekText"/>
    public static string? PeekText(string path, string key)
    {
        // there is none before the first start, and an exception takes as long as a JSON reader
        if (!File.Exists(path))
            return null;
        try
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            using var reader = new StreamReader(file);
            return file.Length <= MOST_PEEKED_BYTES ? FindText(reader.ReadToEnd(), key) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // whoever opens the file for good tells it
            return null;
        }
    }

    public void Set(string key, object value)
    {
        if (m_Values.TryGetValue(key, out var old) && old.Equals(value))
            return;
        m_Values[key] = value;
        m_Changes++;
    }

    public void Remove(string key)
    {
        if (m_Values.Remove(key))
            m_Changes++;
    }

    public void Clear()
    {
        if (m_Values.Count == 0)
            return;
        m_Values.Clear();
        m_Changes++;
    }

    /// <summary>Returns when everything set so far is on the disk, or when the disk has refused.</summary>
    public bool Write() => !HasUnwrittenChanges || WriteState(Snapshot(), m_Changes);

    /// <summary>Waiting for the disk takes longer than a frame, so this only hands the present state over.</summary>
    public Task<bool> WriteInBackground()
    {
        if (!HasUnwrittenChanges)
            return Task.FromResult(true);
        var state = Snapshot();
        long changes = m_Changes;
        return Task.Run(() => WriteState(state, changes));
    }

    /// <summary>Without a JSON reader: the player waits for the start picture, and the reader takes tens of milliseconds to start.</summary>
    private static string? FindText(string json, string key)
    {
        int at = json.IndexOf($"\"{key}\"", StringComparison.Ordinal);
        bool isWhole = json.AsSpan().TrimEnd().EndsWith("}");
        if (at < 0 || !isWhole)
            return null;
        var rest = json.AsSpan(at + key.Length + 2).TrimStart(": \r\n\t");
        return rest is ['"', .. var text] && text.IndexOf('"') is >= 0 and var end ? text[..end].ToString() : null;
    }

    private bool WriteState(byte[] state, long changes)
    {
        lock (m_Disk)
        {
            if (changes <= m_WrittenChanges)
                return true;
            try
            {
                // perhaps a person can still save something from it
                if (m_IsOldFileUnreadable && File.Exists(m_Path))
                    Log.Info("Preferences", $"The unreadable file now lies at {SafeFile.WriteAndSetAside(m_Path, state)}.");
                else
                    SafeFile.Write(m_Path, state);
                m_IsOldFileUnreadable = false;
                Interlocked.Exchange(ref m_WrittenChanges, changes);
                m_HasComplained = false;
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // it is tried again twice a second: one line is enough
                if (!m_HasComplained)
                    Log.Error("Preferences", $"{m_Path} cannot be written: {e.Message}");
                m_HasComplained = true;
                return false;
            }
        }
    }

    private byte[] Snapshot()
    {
        var content = new PreferenceContent([], [], []);
        foreach (var (key, value) in m_Values)
        {
            if (value is int number)
                content.Int[key] = number;
            else if (value is float real)
                content.Float[key] = real;
            else
                content.Text[key] = (string)value;
        }
        return JsonSerializer.SerializeToUtf8Bytes(content, PreferenceJson.Default.PreferenceContent);
    }

    /// <summary>What a start finds sound is worth keeping: should the file be damaged one day, at most that day's changes are lost.</summary>
    private void MakeBackup()
    {
        try
        {
            File.Copy(m_Path, m_Backup, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("Preferences", $"{m_Backup} cannot be written, so there is no new backup this time: {e.Message}");
        }
    }

    private void UseBackup()
    {
        bool hasBackup = File.Exists(m_Backup);
        if (hasBackup && TryRead(m_Backup))
        {
            // not yet in the file itself
            m_Changes++;
            Log.Info("Preferences", "All preferences are as they were when the game was last started.");
        }
        else if (hasBackup || m_IsOldFileUnreadable)
        {
            Log.Error("Preferences", "All preferences start afresh.");
        }
    }

    private bool TryRead(string path)
    {
        try
        {
            // as a text: an editor may begin a file that is written by hand with a byte order mark
            string text = SafeFile.Read(path, file => File.ReadAllText(file, s_Utf8));
            var content = JsonSerializer.Deserialize(text, PreferenceJson.Default.PreferenceContent);
            if (content is not { Int: not null, Float: not null, Text: not null })
                throw new JsonException("The lists of values are missing.");
            foreach (var (key, value) in content.Int)
                m_Values[key] = value;
            foreach (var (key, value) in content.Float)
                m_Values[key] = value;
            foreach (var (key, value) in content.Text)
                m_Values[key] = value ?? "";
            return true;
        }
        catch (Exception e) when (e is JsonException or DecoderFallbackException or IOException or UnauthorizedAccessException)
        {
            Log.Error("Preferences", $"{path} cannot be read: {e.Message}");
            return false;
        }
    }
}

/// <summary>The file's form; a key stands in one of the three lists.</summary>
internal sealed record PreferenceContent(Dictionary<string, int> Int, Dictionary<string, float> Float, Dictionary<string, string> Text);

[JsonSourceGenerationOptions(WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals)]
[JsonSerializable(typeof(PreferenceContent))]
internal sealed partial class PreferenceJson : JsonSerializerContext;
