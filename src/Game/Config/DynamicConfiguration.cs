namespace Game;

/// <summary>A module's configuration document, found by its key.</summary>
public abstract class DynamicConfiguration
{
    /// <summary>New values have been read. With a built-in document this happens inside <see cref="Load"/>: subscribe before.</summary>
    public event Action<DynamicConfiguration>? Updated;

    public abstract string Key { get; }

    public static T Create<T>() where T : DynamicConfiguration, new() => new();

    public void Load()
    {
        var json = new JSONFile { FileKey = Key };
        json.ParseFromString(Resources.Load<TextAsset>("Configs/" + Key)?.Text);
        if (json.Values.Count == 0)
            return;
        LoadFromJsonFile(json);
        InvokeUpdatedEvent(this);
    }

    public void InvokeUpdatedEvent(DynamicConfiguration configuration) => Updated?.Invoke(configuration);

    protected abstract void LoadFromJsonFile(JSONFile? json);
}

public abstract class FilterableConfiguration : DynamicConfiguration;

public abstract class SwrveDynamicConfiguration : FilterableConfiguration;
