namespace Framework;

/// <summary>Tells plain objects when the game is paused and goes on.</summary>
public sealed class ComponentHelper : SingletonComponent<ComponentHelper>
{
    private static readonly EngineEvent<Action<bool>> s_OnApplicationPaused = new();

    public static event Action<bool> OnApplicationPaused
    {
        add => s_OnApplicationPaused.Add(value);
        remove => s_OnApplicationPaused.Remove(value);
    }

    public static void Init() => PrewarmInstance();

    protected override void OnPause(bool isPaused) => s_OnApplicationPaused.Handlers?.Invoke(isPaused);
}
