using KorvoStudios.SaveManagerModule;
using KorvoStudios.SaveManagerModule.FileStorage;
using KorvoStudios.SaveManagerModule.FileStorage.Android;
using KorvoStudios.SaveManagerModule.Telemetry;
using EventType = KorvoStudios.SaveManagerModule.Telemetry.SaveManagerTelemetry.eEventType;

namespace Framework;

// the signed file, its backup, and the older file that becomes one
public sealed partial class SaveManager
{
    private const string SIGNED_SAVE_FILE_DEBUG_TAG = nameof(SignedSaveFile);

    /// <summary>Secure keys whose values the file on the disk doesn't have yet.</summary>
    private readonly HashSet<string> m_Strays = [];

    internal static string GetSignedSaveFilePath()
        => Path.Combine(AndroidFileStorage.InternalFilesPath!, SAVE_FILE_DIRECTORY_NAME, ENCRYPTED_SAVE_FILE_NAME + SIGNED_SAVE_FILE_EXTENSION);

    /// <summary>Once there is a file, secure values that had to be kept elsewhere move into it.</summary>
    private void OpenFile()
    {
        if (m_SecureSaveFile != null)
            return;
        m_SecureSaveFile = LoadFile();
        MoveIntoFile(m_SecureKeys);
    }

    private void MoveIntoFile(IEnumerable<string> keys)
    {
        if (m_SecureSaveFile == null)
            return;
        var strays = keys.Select(key => (Key: key, Value: LoadStray(key))).Where(stray => stray.Value != null).ToList();
        if (strays.Count == 0)
            return;
        foreach (var (key, value) in strays)
            m_SecureSaveFile.Save(key, value!);
        m_Strays.UnionWith(strays.Select(stray => stray.Key));
        WriteFile();
    }

    /// <summary>Values are deleted where they were once the file has them: a game that is killed between the two has them twice, not never.</summary>
    private void WriteFile()
    {
        if (!SaveFile(m_SecureSaveFile) || m_Strays.Count == 0)
            return;
        foreach (string key in m_Strays)
            DeleteStray(key);
        m_Strays.Clear();

        // at once: left on the disk, they would win over whatever the file gets next
        Preferences.Save();
    }

    /// <summary>Where a secure value lies while the file can't take it.</summary>
    private static void SaveStray(string key, object value)
    {
        EncryptedPlayerPrefs.SetValue(key, value.ToInvariantText());
        Preferences.Delete(key);
    }

    private static void DeleteStray(string key)
    {
        Preferences.Delete(key);
        EncryptedPlayerPrefs.RemoveKey(key);
    }

    /// <summary>What was saved before the key was secure, or while there was no file. It is newer than what the file has.</summary>
    private static object? LoadStray(string key) => Preferences.KindOf(key) switch
    {
        PreferenceKind.Int => Preferences.GetInt(key),
        PreferenceKind.Float => Preferences.GetFloat(key),
        PreferenceKind.Text => Preferences.GetText(key),
        _ => EncryptedPlayerPrefs.GetValue(key),
    };

    /// <summary>
    /// The signed file, with its backup's values when it is damaged or changed, and without any when the backup is no better. None
    /// while one of them can't be read: what it holds may be good.
    /// </summary>
    private static SignedSaveFile? LoadFile()
    {
        string path = GetSignedSaveFilePath();
        var file = LoadSignedSaveFile(path, path);
        if (file is not { IsTrusted: true })
        {
            var backup = LoadSignedSaveFile(path, BackupOf(path));

            // the next save takes its place, but perhaps a person can still find something in it
            if (file != null && backup != null)
                SetAside(path);
            file = file != null || backup is { IsTrusted: true } ? backup : null;
        }
        if (LoadEncryptedSaveFile() is { } older)
            AttemptFileFormatUpgrade(older, file);
        return file;
    }

    /// <summary>Empty and not trusted when there is nothing that can be used; none when nobody can tell now.</summary>
    private static SignedSaveFile? LoadSignedSaveFile(string path, string source)
    {
        var file = new SignedSaveFile(path, DeviceInfo.Identifier);
        try
        {
            file.LoadFrom(source);
            return file;
        }
        catch (InvalidSignatureException e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, e);

            // with its own identifier the next start may find the file as it should be
            return DeviceInfo.IsIdentifierKept ? file : null;
        }
        catch (Exception e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.SAVE_FILE_READ_EXCEPTION, e);
            return null;
        }
    }

    /// <summary>Whether the file is on the disk, be it without a fresh backup.</summary>
    private static bool SaveFile(ISaveFile? file)
    {
        bool isWritten = false;
        try
        {
            if (file == null)
                throw new InvalidOperationException("There is no trusted save file to write.");
            string path = file.FilePath;

            // only what can be read again takes the place of the last good one
            isWritten = file.Save() && LoadSignedSaveFile(path, path) is { IsTrusted: true };
            if (isWritten)
                SaveBackup(file);
        }
        catch (Exception e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.SAVE_FILE_WRITE_EXCEPTION, e);
        }
        return isWritten;
    }

    private static void SaveBackup(ISaveFile file) => SafeFile.Write(BackupOf(file.FilePath), File.ReadAllBytes(file.FilePath));

    private static void SetAside(string path)
    {
        try
        {
            if (File.Exists(path))
                Dekorvo.Log(TAG, $"The save file that can't be used now lies at {SafeFile.SetAside(path)}.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.SAVE_FILE_READ_EXCEPTION, e);
        }
    }

    private static string BackupOf(string path) => Path.ChangeExtension(path, SIGNED_SAVE_FILE_BACKUP_EXTENSION);

    private static EncryptedSaveFile? LoadEncryptedSaveFile()
    {
        string?[] folders = [AndroidFileStorage.InternalFilesPath, AndroidFileStorage.ExternalFilesPath];
        string name = ENCRYPTED_SAVE_FILE_NAME + ENCRYPTED_SAVE_FILE_EXTENSION;
        if (!folders.Any(f => !string.IsNullOrEmpty(f) && AndroidFileStorage.FileExists(Path.Combine(f, SAVE_FILE_DIRECTORY_NAME, name))))
            return null;
        var file = new EncryptedSaveFile(SAVE_FILE_DIRECTORY_NAME, ENCRYPTED_SAVE_FILE_NAME);
        try
        {
            file.Load();
        }
        catch (Exception e)
        {
            SaveManagerTelemetry.SendException(EncryptedSaveFile.LOG_TYPE, EventType.SAVE_FILE_READ_EXCEPTION, e);
        }
        return file;
    }

    /// <summary>
    /// Moves the older file's values into the signed one, proves that they arrived, and deletes the older files. Values
    /// that the signed file has are newer and stay. A file that can't be read is left for a person to look at.
    /// </summary>
    private static void AttemptFileFormatUpgrade(EncryptedSaveFile older, SignedSaveFile? file)
    {
        bool isMoved = false;
        if (file != null && !older.IsDamaged)
        {
            try
            {
                var values = older.CopyData();
                foreach (string key in values.Keys)
                    if (!file.ContainsKey(key) && values[key] is { } value)
                        file.Save(key, value);
                SaveFile(file);

                // the backup is written last: what has arrived there is in both
                isMoved = LoadSignedSaveFile(file.FilePath, BackupOf(file.FilePath)) is { } proof
                    && values.Keys.Cast<string>().All(key => values[key] == null || proof.ContainsKey(key));
                if (isMoved)
                    older.Delete();
            }
            catch (Exception e)
            {
                SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.MODULE_UPDATE_FAILURE, e);
            }
        }
        SaveManagerTelemetry.SendEvent(SIGNED_SAVE_FILE_DEBUG_TAG, isMoved ? EventType.MODULE_UPDATE_SUCCESS : EventType.MODULE_UPDATE_FAILURE);
    }
}
