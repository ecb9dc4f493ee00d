namespace Korvo.Initialization;

/// <summary>What the player sees while the modules start.</summary>
public class InitializationScreen : Component
{
    /// <summary>What is shown and hidden.</summary>
    [Authored] public SceneObject? m_Root;

    public event Action<InitializationScreen>? Hidden;
    public event Action<InitializationScreen>? Shown;

    public virtual void Hide()
    {
        if (m_Root.Exists())
            m_Root.IsActive = false;
        OnHidden();
    }

    public virtual void Show()
    {
        if (m_Root.Exists())
            m_Root.IsActive = true;
        OnShown();
    }

    /// <summary>Takes the whole picture away, not this component alone.</summary>
    public new void Destroy() => Owner.Destroy();

    protected virtual void OnHidden() => Hidden?.Invoke(this);

    protected virtual void OnShown() => Shown?.Invoke(this);
}

public sealed class InitializationSettings : ModuleSettings
{
    /// <summary>None: nothing covers the start.</summary>
    public Template? InitializationScreen { get; init; }
}

/// <summary>Comes first in the list of modules and covers the start of the others.</summary>
public sealed class InitializationInitializer : ModuleInitializer<InitializationSettings>
{
    protected override void InitializeModule()
    {
        if (m_Settings.InitializationScreen is { } screen)
            AppInitializer.Show(screen);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
