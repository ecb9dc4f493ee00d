using KorvoStudios.CloudStorage;

namespace Framework;

// the platform's own cloud storage, which mirrors the keys named here
public sealed partial class SaveManager
{
    private readonly HashSet<string> m_CloudKeys = [];
    private readonly CloudStorage m_CloudStorage = new();
    private CloudSyncListener? m_CloudSyncListener;
    private bool m_CloudValuesPending;

    public bool iCloudEnabled => m_CloudStorage.IsCloudAvailable;

    public void RegisterCloudSync() => m_CloudSyncListener ??= Owner.GetOrAdd<CloudSyncListener>();

    public void SetAllowPushCloudValues(bool isAllowed)
    {
        if (m_CloudSyncListener != null)
            m_CloudSyncListener.AllowPushCloudValues = isAllowed;
    }

    public bool SyncCloudService() => m_CloudStorage.Sync();

    public void DebugClearCloudStorage() => m_CloudStorage.ClearCloudAccount();

    /// <summary>Sends what has changed since the last time.</summary>
    public void PushCloudValues()
    {
        if (!m_CloudValuesPending)
            return;
        foreach (string key in m_CloudKeys.Where(ContainsKey))
        {
            if (LoadLocal(key, DEFAULT_COMPARE_INT_VALUE) is not DEFAULT_COMPARE_INT_VALUE and var whole)
                m_CloudStorage.Save(key, whole);
            else if (LoadLocal(key, DEFAULT_COMPARE_FLOAT_VALUE) is not DEFAULT_COMPARE_FLOAT_VALUE and var number)
                m_CloudStorage.Save(key, number);
            else if (LoadLocal(key, "") is { Length: > 0 } text)
                m_CloudStorage.Save(key, text);
        }
        m_CloudStorage.Sync();
        m_CloudValuesPending = false;
    }

    private bool IsCloudSave(string key, bool isAllowed)
    {
        if (!isAllowed || !m_CloudKeys.Contains(key))
            return false;
        return m_CloudValuesPending = true;
    }

    private T WithCloud<T>(string key, T local, Func<string, T, T> loadCloud, Action<string, T, bool> save)
    {
        if (!m_CloudKeys.Contains(key) || !m_CloudStorage.ContainsKey(key))
            return local;
        local = loadCloud(key, local);
        save(key, local, false);
        return local;
    }
}
