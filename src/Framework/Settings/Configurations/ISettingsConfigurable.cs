namespace KorvoStudios.Settings.Configurations;

/// <summary>A part of the settings screen that is given the configuration, and again after each update.</summary>
public interface ISettingsConfigurable
{
    SettingsConfiguration? Configuration { set; }
}
