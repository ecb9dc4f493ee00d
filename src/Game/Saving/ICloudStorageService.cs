namespace KorvoStudios.CloudStorage;

/// <summary>A platform's own storage of values in the cloud.</summary>
public interface ICloudStorageService
{
    bool IsCloudAvailable { get; }

    void Init();

    bool Sync();

    bool ContainsKey(string key);

    void Save(string key, int value);

    void Save(string key, float value);

    void Save(string key, string value);

    int Load(string key, int defaultValue);

    float Load(string key, float defaultValue);

    string? Load(string key, string? defaultValue);

    void ClearCloudAccount();
}

/// <summary>This platform has no such storage: nothing is kept, and every value is missing.</summary>
public sealed class CloudStorageService_Android : ICloudStorageService
{
    public bool IsCloudAvailable => false;

    public void Init()
    {
    }

    public bool Sync() => false;

    public bool ContainsKey(string key) => false;

    public void Save(string key, int value)
    {
    }

    public void Save(string key, float value)
    {
    }

    public void Save(string key, string value)
    {
    }

    public int Load(string key, int defaultValue) => defaultValue;

    public float Load(string key, float defaultValue) => defaultValue;

    public string? Load(string key, string? defaultValue) => defaultValue;

    public void ClearCloudAccount()
    {
    }
}
