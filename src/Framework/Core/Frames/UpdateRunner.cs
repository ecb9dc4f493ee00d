namespace Framework;

/// <summary>Gives plain objects the frame's beat, and routines a home that no scene change takes away.</summary>
public sealed class UpdateRunner : Component
{
    public const string GAMEOBJECT_NAME = "Update Runner";

    private static readonly EngineInstance<UpdateRunner> s_Instance = new();
    private static readonly EngineEvent<UpdateDelegate> s_Updates = new();
    private static readonly EngineEvent<UpdateDelegate> s_LateUpdates = new();

    public delegate void UpdateDelegate();

    /// <summary>Every frame. A handler added twice is called twice.</summary>
    public static event UpdateDelegate UpdateCallback
    {
        add => s_Updates.Add(value);
        remove => s_Updates.Remove(value);
    }

    /// <summary>Every frame, after all frame steps.</summary>
    public static event UpdateDelegate LateUpdateCallback
    {
        add => s_LateUpdates.Add(value);
        remove => s_LateUpdates.Remove(value);
    }

    public static UpdateRunner Instance
    {
        get
        {
            CreateInstance();
            return s_Instance.Current!;
        }
    }

    /// <summary>Called once before the first scene: the runner's step then comes before those of all others.</summary>
    public static void CreateInstance()
    {
        s_Instance.Current ??= SceneObject.FindFirst<UpdateRunner>();
        if (s_Instance.Current is not null)
            return;
        var home = new SceneObject(GAMEOBJECT_NAME);
        s_Instance.Current = home.Add<UpdateRunner>();
        home.KeepAcrossScenes();
    }

    protected override void OnUpdate() => Call(s_Updates.Handlers);

    protected override void OnLateUpdate() => Call(s_LateUpdates.Handlers);

    // one that always fails must not keep the beat from those after it
    private static void Call(UpdateDelegate? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception e)
            {
                Dekorvo.LogException(e);
            }
        }
    }
}
