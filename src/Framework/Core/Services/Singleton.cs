namespace Framework;

/// <summary>A plain object of which there is one, made on first use.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly EngineLocal<T?> s_Instance = new();

    /// <summary>None before it is made: asking makes none.</summary>
    public static T? Current => s_Instance.Value;

    public static bool IsInstanceNull => Current is null;

    public static T Instance
    {
        get
        {
            if (Current is not { } instance)
            {
                // stored first: its set-up may ask for it
                s_Instance.Value = instance = new T();
                instance.Initialize();
            }
            return instance;
        }
    }

    public static void PrewarmInstance() => _ = Instance;

    /// <summary>Forgets the instance; the next use makes a new one.</summary>
    public virtual void Clear() => s_Instance.Value = null;

    protected virtual void Initialize()
    {
    }
}
