using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Views;

public sealed class SettingsHeader : Component, ISettingsConfigurable, IKUIStylable
{
    [Authored] public KUIImage? m_Background;
    [Authored] public KUIText? m_TitleText;
    [Authored] public string m_LandscapeLocalizationKey = "SETTINGS_TITLE_LABEL";
    [Authored] public string m_PortraitLocalizationKey = "SETTINGS_TITLE_LABEL_PORTRAIT";
    [Authored] public FlowButtonEffect? m_HomeButtonFlowEffect;

    public SettingsConfiguration? Configuration
    {
        set => m_HomeButtonFlowEffect?.Action = value?.HomeButtonFlowAction ?? m_HomeButtonFlowEffect.Action;
    }

    public KUIStyleResource? Style
    {
        set
        {
            if (value is null)
                return;
            m_Background?.Color = value.NeutralColor;
            m_TitleText?.Color = value.PrimaryColor;
        }
    }

    protected override void OnCreate()
    {
        if ((HardwareManager.Instance.IsPortrait ? m_PortraitLocalizationKey : m_LandscapeLocalizationKey) is { Length: > 0 } key)
            m_TitleText?.LocalizationKey = key;
    }
}
