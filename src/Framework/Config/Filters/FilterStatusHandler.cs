namespace KorvoStudios.Configurations.Filtering;

/// <summary>Tells all configurations that something has changed on which their filters depend.</summary>
public static class FilterStatusHandler
{
    private static readonly EngineEvent<Action> s_OnFiltersReloadRequired = new();

    /// <summary>Holds the callback once.</summary>
    public static void RegisterCallback(Action? callback) => s_OnFiltersReloadRequired.AddOnce(callback);

    public static void DeregisterCallback(Action? callback) => s_OnFiltersReloadRequired.Remove(callback);

    public static void UpdateFilterStatuses() => s_OnFiltersReloadRequired.Handlers?.Invoke();
}
