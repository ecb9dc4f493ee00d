using KorvoStudios.Settings.Initialization;

namespace Game;

/// <summary>Every address that an operator can name. Each brings its row into the settings.</summary>
internal static class OperatorsAddresses
{
    /// <summary>Before the first frame.</summary>
    public static void NameStore()
    {
        TestContent.Add("Configs/RateThisApp", """
            { "Url": { "GOOGLEPLAY": "http://127.0.0.1/store?id={0}" }, "UseAgeGate": true, "MinLoopsSession": 0, "MinLoopsLifetime": 0, "MaxPerSession": 99 }
            """);
    }

    /// <summary>Once the game has started.</summary>
    public static void NamePages()
    {
        var settings = SettingsInitializer.Configuration!;
        settings.m_HelpConfiguration!.LoadFromJsonString("""{ "HelpAndFaqUrl": { "DEFAULT": "http://127.0.0.1/help" } }""");
        settings.LoadFromJsonString("""
            {
              "PrivacyPolicyUrl": { "DEFAULT": "http://127.0.0.1/privacy", "fr": "http://127.0.0.1/fr" }, "UserAgreementUrl": { "DEFAULT": "http://127.0.0.1/terms" },
              "KorvoUrl": { "DEFAULT": "http://127.0.0.1/site" }, "MoreAppsUrl": { "GOOGLEPLAY": "http://127.0.0.1/more" },
              "FacebookUrl": "http://127.0.0.1/news", "YoutubeUrl": "http://127.0.0.1/videos",
              "ESRB": "{ \"Show\": true, \"CanTap\": true, \"Url\": \"http://127.0.0.1/logo\", \"UseAgeGate\": true }"
            }
            """);
    }
}
