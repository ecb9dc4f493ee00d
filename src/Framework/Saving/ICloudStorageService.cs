namespace KorvoStudios.CloudStorage;

/// <summary>A platform's own storage of values in the cloud.</summary>
public interface ICloudStorageService
{
    bool IsCloudAvailable { get; }

    void Init();

    bool Sync();

    bool ContainsKey(string key);

    void Save(string key, bool value);

    void Save(string key, int value);

    void Save(string key, float value);

    void Save(string key, string value);

    bool Load(string key, bool defaultValue);

    int Load(string key, int defaultValue);

    float Load(string key, float defaultValue);

    string? Load(string key, string? defaultValue);

    void ClearCloudAccount();
}

/// <summary>This platform has no such storage.</summary>
public sealed class CloudStorageService_Android() : InertCloudStorage(isAvailable: false);

/// <summary>For a platform without one of its own whose callers want to go on as if there were one.</summary>
public sealed class CloudStorageService_Default() : InertCloudStorage(isAvailable: true);

/// <summary>Nothing is kept, and every value is missing.</summary>
public abstract class InertCloudStorage(bool isAvailable) : ICloudStorageService
{
    public bool IsCloudAvailable => isAvailable;

    public void Init()
    {
    }

    public bool Sync() => isAvailable;

    public bool ContainsKey(string key) => false;

    public void Save(string key, bool value)
    {
    }

    public void Save(string key, int value)
    {
    }

    public void Save(string key, float value)
    {
    }

    public void Save(string key, string value)
    {
    }

    public bool Load(string key, bool defaultValue) => defaultValue;

    public int Load(string key, int defaultValue) => defaultValue;

    public float Load(string key, float defaultValue) => defaultValue;

    public string? Load(string key, string? defaultValue) => defaultValue;

    public void ClearCloudAccount()
    {
    }
}
