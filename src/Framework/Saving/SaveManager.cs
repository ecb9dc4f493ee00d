using System.Collections.Concurrent;
using KorvoStudios.SaveManagerModule;
using KorvoStudios.SaveManagerModule.FileStorage;
using KorvoStudios.SaveManagerModule.Telemetry;

namespace Framework;

/// <summary>
/// Keeps every module's values from one run to the next, by key. Plain keys lie among the preferences; secure ones, which
/// a module registers with <see cref="AddEncryptedKey"/> before it first saves them, in a signed file that is written
/// when the game pauses or quits.
/// </summary>
public sealed partial class SaveManager : SingletonComponent<SaveManager>
{
    public const string SAVE_FILE_DIRECTORY_NAME = "SaveManager";
    public const string ENCRYPTED_SAVE_FILE_NAME = "appSaveFile";
    public const string ENCRYPTED_SAVE_FILE_EXTENSION = ".ksesf";
    public const string SIGNED_SAVE_FILE_EXTENSION = ".ssf";
    public const string SIGNED_SAVE_FILE_BACKUP_EXTENSION = ".ssfbackup";
    public const int DEFAULT_COMPARE_INT_VALUE = int.MaxValue;
    public const float DEFAULT_COMPARE_FLOAT_VALUE = float.MaxValue;
    public const string SAVE_FIRST_LOOP_COMPLETED_KEY = "IsFirstLoopCompleted";
    public const string SAVE_APP_BUNDLE_MAJOR_VERSION = "appBundleMajorVersion";
    public const string SAVE_APP_BUNDLE_MINOR_VERSION = "appBundleMinorVersion";
    public const string SAVE_HAS_RESTORED_APP_SETTINGS_FOR_UPDATE = "hasRestoredAppSettingsForUpdate";

    private const string TAG = "SaveManager";
    private const string FIRST_LAUNCH_KEY = "FirstLaunch";

    private static readonly EngineLocal<bool> s_UsesUniqueIdentifier = new(() => true);
    private static readonly EngineLocal<bool> m_Loaded = new();

    private readonly HashSet<string> m_SecureKeys = [];
    private readonly ConcurrentQueue<(string Key, object? Value)> m_SaveQueue = [];
    private ISaveFile? m_SecureSaveFile;
    private SaveManagerConfiguration? m_Configuration;
    private Action? m_OnLoad;
    private bool m_IsLoading;
    private bool m_IsSaving;
    private bool m_IsFirstLoopCompleted;

    /// <summary>The values can be used. A handler is held once.</summary>
    public event Action OnLoad
    {
        add => Callbacks.AddOnce(ref m_OnLoad, value);
        remove => m_OnLoad -= value;
    }

    /// <summary>Whether the digest of the older save file is bound to the device.</summary>
    public static bool m_UseUniqueIdentifierInEncryption
    {
        get => s_UsesUniqueIdentifier.Value;
        set => s_UsesUniqueIdentifier.Value = value;
    }

    /// <summary>True during the first run after the installation, until that has been reported.</summary>
    public bool IsFirstLaunch { get; private set; } = true;

    public bool IsFirstLoopCompleted
    {
        get => m_IsFirstLoopCompleted = Load(SAVE_FIRST_LOOP_COMPLETED_KEY, false);
        set
        {
            m_IsFirstLoopCompleted = value;
            Save(SAVE_FIRST_LOOP_COMPLETED_KEY, value);
        }
    }

    public bool IsMessageSent { get; private set; }

    protected override void Initialize()
    {
        // others ask for the store while it loads: it must be found then
        base.Initialize();

        // the engine speaks after all components, and those may still have something to save
        Engine.Current.Paused += OnEnginePaused;
        Engine.Current.Focused += OnEngineFocused;
        Engine.Current.Ended += SaveEverything;
        Owner.OutlivesOthers = true;
        Load();
        IsFirstLaunch = Load(FIRST_LAUNCH_KEY, true);
        SaveManagerTelemetry.SendFirstLaunchEvent();
    }

    protected override void OnUpdate()
    {
        if (!m_SaveQueue.TryDequeue(out var next))
            return;
        switch (next.Value)
        {
            case bool value:
                Save(next.Key, value);
                break;
            case int value:
                Save(next.Key, value);
                break;
            case float value:
                Save(next.Key, value);
                break;
            case string value:
                Save(next.Key, value);
                break;
        }
    }

    protected override void Clear()
    {
        base.Clear();
        Engine.Current.Paused -= OnEnginePaused;
        Engine.Current.Focused -= OnEngineFocused;
        Engine.Current.Ended -= SaveEverything;
        m_CloudKeys.Clear();
        m_SecureKeys.Clear();
        m_SecureSaveFile = null;
    }

    public bool ContainsKey(string key) => m_SecureKeys.Contains(key) || Preferences.Has(key) || (m_CloudKeys.Contains(key) && m_CloudStorage.ContainsKey(key));

    public bool ContainsEncryptedKey(string key) => m_SecureSaveFile?.ContainsKey(key) == true;

    public void Remove(string key)
    {
        m_CloudKeys.Remove(key);
        m_Strays.Remove(key);
        if (!m_SecureKeys.Remove(key))
        {
            Preferences.Delete(key);
            return;
        }
        m_SecureSaveFile?.Remove(key);
        DeleteStray(key);
    }

    /// <summary>Makes the key secure from now on. A value that lies among the preferences moves into the signed file as it is.</summary>
    public void AddEncryptedKey(string key)
    {
        m_SecureKeys.Add(key);
        if (m_SecureSaveFile == null && Preferences.Has(key))
            SaveStray(key, LoadStray(key)!);
        MoveIntoFile([key]);
    }

    public void AddCloudKey(string key, bool useEncryption)
    {
        if (useEncryption)
            AddEncryptedKey(key);
    }

    /// <summary>Saves the value in one of the next frames. For every thread.</summary>
    public void SaveThreadSafe(string key, object? value) => m_SaveQueue.Enqueue((key, value));

    public void SetMessageSent(bool isSent)
    {
        IsMessageSent = isSent;
        Save();
    }

    public void Reset()
    {
        ClearPlayerPrefs();
        Load();
    }

    public void ClearPlayerPrefs() => Preferences.DeleteAll();

    /// <summary>Does nothing: secure values are meant to outlast a reset.</summary>
    public void ClearEncryptedSaveFile()
    {
    }

    /// <summary>Does nothing: the first launch ends when it has been reported.</summary>
    public void UpdateFirstLaunchState()
    {
    }

    /// <summary>Reads configuration and files, once a run.</summary>
    public void Load()
    {
        if (m_IsLoading || m_IsSaving || m_Loaded.Value)
            return;
        m_IsLoading = true;
        try
        {
            m_CloudStorage.Init();
            m_CloudStorage.Sync();
            SaveManagerTelemetry.LogICloudTelemetry(iCloudEnabled);

            // the configuration itself loads values: the object stands before it reads its document
            if (m_Configuration == null)
            {
                m_Configuration = DynamicConfiguration.Create<SaveManagerConfiguration>();
                m_Configuration.Load();
            }
            OpenFile();
            IsFirstLoopCompleted = Load(SAVE_FIRST_LOOP_COMPLETED_KEY, false);
            m_Loaded.Value = true;
            m_OnLoad?.Invoke();
        }
        finally
        {
            // whatever a listener throws, the game must be able to save
            m_IsLoading = false;
        }
    }

    /// <summary>Writes the signed file and its backup.</summary>
    public void Save()
    {
        if (m_IsLoading || m_IsSaving)
            return;
        m_IsSaving = true;
        try
        {
            OpenFile();
            Save(SAVE_FIRST_LOOP_COMPLETED_KEY, m_IsFirstLoopCompleted);
            WriteFile();
        }
        finally
        {
            m_IsSaving = false;
        }
    }

    private void OnEnginePaused(bool isPaused)
    {
        if (isPaused)
            SaveEverything();
    }

    private void OnEngineFocused(bool hasFocus)
    {
        if (!hasFocus)
            SaveEverything();
    }

    /// <summary>No frame may come any more that could save what still waits.</summary>
    private void SaveEverything()
    {
        try
        {
            while (!m_SaveQueue.IsEmpty)
                OnUpdate();
        }
        finally
        {
            Save();
            Preferences.Save();
        }
    }
}
