using KorvoStudios.Settings.Initialization;

namespace Framework;

/// <summary>Shows a rating board's tag while the settings' configuration wants it.</summary>
public sealed class ESRBTag : Component
{
    [Authored] public Rectangle? m_Tag;

    protected override void OnCreate()
    {
        SettingsInitializer.Configuration?.Updated += OnConfigurationUpdated;
        UpdateTag();
    }

    protected override void OnDestroy() => SettingsInitializer.Configuration?.Updated -= OnConfigurationUpdated;

    public void UpdateTag() => m_Tag?.Owner.IsActive = SettingsInitializer.Configuration is { ShowESRB: true };

    private void OnConfigurationUpdated(DynamicConfiguration configuration) => UpdateTag();
}
