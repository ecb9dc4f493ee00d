using System.Diagnostics.CodeAnalysis;

namespace Korvo.Initialization;

/// <summary>Brings one module up.</summary>
public abstract class ModuleInitializer : ScriptableInitializer
{
    private const string TAG = "Initialization";

    /// <summary>These must be up before; they stand earlier in the list of modules.</summary>
    public List<ModuleInitializer> m_Dependencies = [];

    public override bool IsInitialized => base.IsInitialized && IsModuleInitialized();

    public virtual bool IsEnabled => true;

    /// <summary>The module is switched off: nobody need wait for its report.</summary>
    internal bool WasSkipped { get; private set; }

    /// <summary>Never throws: a module that fails says so in the log and reports it.</summary>
    public override void Initialize()
    {
        WasSkipped = false;
        try
        {
            if (!IsInitializationComplete(m_Dependencies))
                Fail($"Uninitialized dependencies ({string.Join(", ", GetTypeNames(GetUninitialized(m_Dependencies)))}).");

            if (IsInitialized)
                OnSuccess();
            else if (IsEnabled)
                InitializeModule();
            else
                Skip();
        }
        catch (Exception e)
        {
            if (HaltOnFailure)
                Dekorvo.LogException(TAG, e);
            else
                Dekorvo.LogWarning(TAG, e.ToString());
            OnFailure();
        }
    }

    /// <summary>Starts the module. Whatever it throws counts as its failure.</summary>
    protected abstract void InitializeModule();

    /// <summary>The module's service is up.</summary>
    protected abstract bool IsModuleInitialized();

    [DoesNotReturn]
    protected void Fail(string reason = "")
        => throw new InvalidOperationException(reason == "" ? GetType().Name : $"{GetType().Name}: {reason}");

    public static bool IsInitializationComplete(IEnumerable<ScriptableInitializer?>? initializers) => GetUninitialized(initializers).Count == 0;

    public static List<ScriptableInitializer> GetUninitialized(IEnumerable<ScriptableInitializer?>? initializers)
        => [.. (initializers ?? []).OfType<ScriptableInitializer>().Where(initializer => !initializer.IsInitialized)];

    public static string[] GetTypeNames(IEnumerable<ScriptableInitializer?> initializers)
        => [.. initializers.OfType<ScriptableInitializer>().Select(initializer => initializer.GetType().Name)];

    private void Skip()
    {
        WasSkipped = true;
        Dekorvo.LogWarning(GetType().Name, "Module is disabled.");
    }
}

/// <summary>Brings up a module that has settings.</summary>
public abstract class ModuleInitializer<T> : ModuleInitializer where T : ModuleSettings, new()
{
    /// <summary>The module's entry in the framework settings; the defaults when it has none.</summary>
    protected T m_Settings => field ??= FrameworkSettings.Instance?.Get<T>() ?? new T();

    public override bool IsEnabled => m_Settings.IsEnabled;
}
