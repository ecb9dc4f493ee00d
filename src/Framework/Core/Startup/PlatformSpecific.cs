namespace Korvo.Initialization;

/// <summary>One value for each store. The game is built for Google Play.</summary>
public abstract class PlatformSpecific<T>
{
    protected PlatformSpecific()
    {
    }

    protected PlatformSpecific(T value) => Amazon = Apple = GooglePlay = Standalone = value;

    public T? Amazon { get; set; }
    public T? Apple { get; set; }
    public T? GooglePlay { get; set; }
    public T? Standalone { get; set; }

    /// <summary>For the store that the game is built for.</summary>
    public T? Value
    {
        get => GooglePlay;
        set => GooglePlay = value;
    }

    public T? GetValue() => Value;

    public void SetValue(T? value) => Value = value;
}

public sealed class PlatformSpecificString : PlatformSpecific<string>
{
    public PlatformSpecificString()
    {
    }

    public PlatformSpecificString(string value) : base(value)
    {
    }
}
