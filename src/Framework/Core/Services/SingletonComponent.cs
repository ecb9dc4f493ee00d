namespace Framework;

/// <summary>A service that is one component; what it does when it comes and goes is up to <see cref="SingletonComponent{T}"/>.</summary>
public abstract class SingletonComponent : SubjectObserver
{
    /// <summary>Runs when the component is created.</summary>
    protected abstract void Initialize();

    /// <summary>Runs when the component is destroyed.</summary>
    protected abstract void Clear();

    protected override void OnCreate() => Initialize();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }
}

/// <summary>
/// A service that is one component: found by its class name among the active objects, or made on first use. One that
/// a scene brings along takes the place of an earlier one, which goes on living.
/// </summary>
public abstract class SingletonComponent<T> : SingletonComponent where T : SingletonComponent<T>, new()
{
    private static readonly EngineInstance<T> s_Instance = new();

    /// <summary>None before it is made, and once it has been destroyed: asking makes none.</summary>
    public static T? Current => s_Instance.Current;

    public static bool IsInstanceNull => Current is null;

    public static T Instance
    {
        get
        {
            PrewarmInstance();
            return Current!;
        }
    }

    public static void PrewarmInstance()
    {
        if (Current is not null)
            return;
        var home = SceneObject.Find(typeof(T).Name) ?? new SceneObject(typeof(T).Name);
        s_Instance.Current = home.GetOrAdd<T>();
        home.KeepAcrossScenes();
    }

    protected override void Initialize() => s_Instance.Current = (T)this;

    protected override void Clear() => s_Instance.Release((T)this);
}
