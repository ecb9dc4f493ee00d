namespace KorvoStudios.CloudStorage;

/// <summary>The platform's cloud storage as the save store sees it.</summary>
public sealed class CloudStorage
{
    private readonly ICloudStorageService m_CloudStorage = new CloudStorageService_Android();

    public bool IsCloudAvailable => m_CloudStorage.IsCloudAvailable;

    public void Init() => m_CloudStorage.Init();

    public bool Sync() => m_CloudStorage.Sync();

    public bool ContainsKey(string key) => m_CloudStorage.ContainsKey(key);

    public void Save(string key, bool value) => m_CloudStorage.Save(key, value);

    public void Save(string key, int value) => m_CloudStorage.Save(key, value);

    public void Save(string key, float value) => m_CloudStorage.Save(key, value);

    public void Save(string key, string value) => m_CloudStorage.Save(key, value);

    public bool Load(string key, bool defaultValue) => m_CloudStorage.Load(key, defaultValue);

    public int Load(string key, int defaultValue) => m_CloudStorage.Load(key, defaultValue);

    public float Load(string key, float defaultValue) => m_CloudStorage.Load(key, defaultValue);

    public string? Load(string key, string? defaultValue) => m_CloudStorage.Load(key, defaultValue);

    public void ClearCloudAccount() => m_CloudStorage.ClearCloudAccount();
}

/// <summary>Shows nothing on a platform whose cloud storage keeps nothing.</summary>
public sealed class CloudStorageDebugButtons : Component;
