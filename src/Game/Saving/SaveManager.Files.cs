using KorvoStudios.SaveManagerModule;
using KorvoStudios.SaveManagerModule.FileStorage;
using KorvoStudios.SaveManagerModule.FileStorage.Android;
using KorvoStudios.SaveManagerModule.Telemetry;
using EventType = KorvoStudios.SaveManagerModule.Telemetry.SaveManagerTelemetry.eEventType;

namespace Game;

// the signed file, its backup, and the older file that becomes one
public sealed partial class SaveManager
{
    private const string SIGNED_SAVE_FILE_DEBUG_TAG = nameof(SignedSaveFile);

    internal static string GetSignedSaveFilePath()
        => Path.Combine(AndroidFileStorage.InternalFilesPath!, SAVE_FILE_DIRECTORY_NAME, ENCRYPTED_SAVE_FILE_NAME + SIGNED_SAVE_FILE_EXTENSION);

    /// <summary>The signed file, from its backup when it is damaged or changed. None when neither can be trusted.</summary>
    private static SignedSaveFile? LoadFile()
    {
        string path = GetSignedSaveFilePath();
        var file = LoadSignedSaveFile(path);
        if (file is not { IsTrusted: true })
        {
            RestoreBackup(path);
            file = LoadSignedSaveFile(path);
        }
        if (LoadEncryptedSaveFile() is { } older)
            AttemptFileFormatUpgrade(older, file);
        return file;
    }

    private static SignedSaveFile? LoadSignedSaveFile(string path)
    {
        try
        {
            var file = new SignedSaveFile(path, DeviceInfo.Identifier);
            file.Load();
            return file;
        }
        catch (InvalidSignatureException e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, e);
        }
        catch (Exception e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.SAVE_FILE_READ_EXCEPTION, e);
        }
        return null;
    }

    private static void SaveFile(ISaveFile? file)
    {
        try
        {
            if (file == null)
                throw new InvalidOperationException("There is no trusted save file to write.");
            if (file.Save())
                File.Copy(file.FilePath, BackupOf(file.FilePath), overwrite: true);
        }
        catch (Exception e)
        {
            SaveManagerTelemetry.SendException(SIGNED_SAVE_FILE_DEBUG_TAG, EventType.SAVE_FILE_WRITE_EXCEPTION, e);
        }
    }

    private static void RestoreBackup(string path)
    {
        if (!File.Exists(BackupOf(path)))
            return;
        try
        {
            File.Copy(BackupOf(path), path, overwrite: true);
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
                file.Save();
                file.Load();
                isMoved = values.Keys.Cast<string>().All(key => values[key] == null || file.ContainsKey(key));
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
