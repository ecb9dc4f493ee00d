namespace Game;

/// <summary>A module's configuration document, found by its key.</summary>
public abstract class DynamicConfiguration
{
    public abstract string Key { get; }

    public static T Create<T>() where T : DynamicConfiguration, new() => new();

    public void Load()
    {
        var json = new JSONFile { FileKey = Key };
        json.ParseFromString(Resources.Load<TextAsset>("Configs/" + Key)?.Text);
        LoadFromJsonFile(json);
    }

    protected abstract void LoadFromJsonFile(JSONFile? json);
}

public abstract class SwrveDynamicConfiguration : DynamicConfiguration;
