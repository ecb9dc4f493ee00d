using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Credits;
using KorvoStudios.Settings.Help;
using KorvoStudios.Settings.Initialization;
using KorvoStudios.Settings.Languages;
using KorvoStudios.Settings.LocalizedTextFile;

namespace Game;

/// <summary>What the settings load by name, and what this game says to the question for a rating.</summary>
public static class SettingsData
{
    public const string LANGUAGE_BUTTON_PATH = "Prefabs/Settings/LanguageToggleButton";

    public static void Register()
    {
        Resources.Add(SettingsInitializer.CONFIGURATION_PATH, MakeConfiguration);
        Resources.AddTemplate(LANGUAGE_BUTTON_PATH, MakeLanguageButton);
        RateThisAppManager.HasCompletedInitialCondition = () => RateThisAppManager.Instance.HasProductPage;
    }

    private static SettingsConfiguration MakeConfiguration()
    {
        var settings = DynamicConfiguration.Create<SettingsConfiguration>();
        settings.Name = settings.Key;
        settings.m_CreditsConfiguration = DynamicConfiguration.Create<CreditsConfiguration>();
        settings.m_HelpConfiguration = DynamicConfiguration.Create<HelpConfiguration>();
        settings.m_HelpAndFaqConfiguration = DynamicConfiguration.Create<HelpAndFaqConfiguration>();
        settings.m_PrivacyPolicyConfiguration = DynamicConfiguration.Create<PrivacyPolicyConfiguration>();
        settings.m_UserAgreementConfiguration = DynamicConfiguration.Create<UserAgreementConfiguration>();
        return settings;
    }

    private static SceneObject MakeLanguageButton()
    {
        var button = new SceneObject("LanguageToggleButton");
        button.Add(Rectangle.At(0f, 0f, 280f, 76f));
        button.MakeChoice(new LanguageToggleButton());
        button.Add(new TelemetryButtonEffect { m_EventName = "Language", m_LogReleasedEvent = true });
        return button;
    }
}
