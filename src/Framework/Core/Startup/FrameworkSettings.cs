namespace Korvo.Initialization;

/// <summary>What a module may be told at its start. Each module has a class of its own.</summary>
public class ModuleSettings : SettingsAsset
{
    public bool IsEnabled { get; set; } = true;
}

/// <summary>Settings that differ from store to store.</summary>
public abstract class PlatformSpecificModuleSettings : ModuleSettings;

/// <summary>The settings of all modules.</summary>
[ResourcePath("Initialization/FrameworkSettings")]
public sealed class FrameworkSettings : ScriptableSingleton<FrameworkSettings>
{
    public ModuleSettings[] Settings { get; set; } = [];

    /// <summary>The first of that class, or of one derived from it.</summary>
    public T? Get<T>() where T : ModuleSettings => Settings.OfType<T>().FirstOrDefault();
}
