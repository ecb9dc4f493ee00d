namespace KorvoStudios.SaveManagerModule.FileStorage;

/// <summary>A file of values by key. Numbers come back from the disk as doubles.</summary>
public interface ISaveFile
{
    string FilePath { get; }

    bool ContainsKey(string key);

    /// <summary>Reads the file.</summary>
    void Load();

    float Load(string key, float defaultValue);

    int Load(string key, int defaultValue);

    string? Load(string key, string? defaultValue);

    void Remove(string key);

    /// <summary>Writes the file; true when it was written.</summary>
    bool Save();

    /// <summary>Sets a value in memory.</summary>
    void Save(string key, object value);
}
