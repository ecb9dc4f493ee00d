using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Views.Sections;

/// <summary>A row with one of the player's switches, which acts and is saved at once.</summary>
public abstract class ToggleSwitchSection : SettingsSection
{
    [Authored] public KUIToggleSwitch? m_ToggleSwitch;

    protected override void OnCreate() => ShowState();

    protected override void RegisterDelegates()
    {
        m_ToggleSwitch?.ValueChanged += OnValueChanged;
        UserPreferences.Reloaded += ShowState;
    }

    protected override void UnregisterDelegates()
    {
        m_ToggleSwitch?.ValueChanged -= OnValueChanged;
        UserPreferences.Reloaded -= ShowState;
    }

    protected abstract bool LoadState();

    protected abstract void SaveState(bool isOn);

    private void ShowState() => m_ToggleSwitch?.IsOn = LoadState();

    private void OnValueChanged(bool isOn)
    {
        // what came from the store doesn't go back as the player's own choice
        if (isOn != LoadState())
            SaveState(isOn);
    }
}

public sealed class MusicSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.MusicEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.MusicEnabled = isOn;
}

public sealed class SoundEffectsSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.SoundEffectsEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SoundEffectsEnabled = isOn;
}

public sealed class VoiceoversSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.VoiceoversEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.VoiceoversEnabled = isOn;
}

/// <summary>Shows only where there are ads that a parent may switch off.</summary>
public sealed class AdvertisementsSection : ToggleSwitchSection
{
    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && AdvertisementHelper.CanToggleAdvertisement;

    protected override bool LoadState() => UserPreferences.AdvertisementsEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.AdvertisementsEnabled = isOn;
}
