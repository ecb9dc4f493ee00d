namespace Game;

/// <summary>One mistake a row, in all kinds of documents. The log names it once, however often the document is read.</summary>
public sealed class DocumentMistakeTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    private static DynamicConfiguration Make(string key)
        => typeof(DynamicConfiguration).GetSubclassTypes(includeAbstract: false).Where(type => type.Assembly != typeof(DocumentMistakeTests).Assembly)
            .Select(type => (DynamicConfiguration)typeof(DynamicConfiguration).GetMethod(nameof(DynamicConfiguration.Create))!.MakeGenericMethod(type).Invoke(null, [])!)
            .First(configuration => configuration.Key == key);

    [Theory]
    [InlineData("Settings", """{"FacebookURL": "https://a.invalid/"}""", "Nothing reads \"FacebookURL\". Not found there: \"DisabledSections\", \"ESRB\", \"FacebookUrl\", ")]
    [InlineData("Settings", """{"ESRB": "{\"Sow\": false}"}""", "Nothing reads \"Sow\" in the text of \"ESRB\"")]
    [InlineData("Settings", """{"ESRB": {"Show": false}}""", "\"ESRB\" must be a text that holds a JSON object")]
    [InlineData("Settings", """{"YoutubeUrl": {"DEFAULT": "https://a.invalid/"}}""", "is refused, what was there before stays. \"YoutubeUrl\" must be a text.")]
    [InlineData("Settings", """{"ShouldUseAgeGate": "false"}""", "\"ShouldUseAgeGate\" must be true or false")]
    [InlineData("Help", """{"HowToPlay": [{"Question": "A", "Anwser": "B", "Platforms": ["ANDROID"]}]}""", "Nothing reads \"HowToPlay[0].Anwser\". Not found there: \"Answer\".")]
    [InlineData("Help", """{"HowToPlay": {"Question": "A"}}""", "\"HowToPlay\" must be a list")]
    [InlineData("Help", """{"HowToPlay": [{"Question": "A", "Answer": "B"}]}""", "\"HowToPlay[0].Platforms\" must be a list with \"ANDROID\"")]
    [InlineData("Credits", """{"Credits": [{"Name": "A", "Entires": ["B"]}]}""", "Nothing reads \"Credits[0].Entires\"")]
    [InlineData("PrivacyPolicy", """{"en": {"Content": ["A"], "Titel": "B"}}""", "Nothing reads \"en.Titel\"")]
    [InlineData("PrivacyPolicy", """{"en": ["A"]}""", "is refused, what was there before stays. \"en\" must be an object whose \"Content\"")]
    [InlineData("LegalPopup", """{"Links": [{"Text": "A", "Url": {"DEFAULT": "https://a.invalid/"}}]}""", "Nothing reads \"Links[0].Url\". Not found there: \"URL\", \"UseAgeGate\".")]
    [InlineData("LegalPopup", """{"Links": [{"Text": "A", "URL": "https://a.invalid/"}]}""", "\"Links[0].URL\" must be an object")]
    [InlineData("LegalPopup", """{"Links": [{"Text": "A", "URL": {"DEFAULT": "www.a.invalid"}}]}""", "\"Links[0].URL.DEFAULT\" must be a web address")]
    [InlineData("LegalPopup", """{"Links": [{"Text": "A", "URL": {"Default": "https://a.invalid/"}}]}""", "\"Links[0].URL.Default\" must be written \"DEFAULT\"")]
    [InlineData("LegalPopup", """{"Enabled": true, "TitleKey": "A"}""", "shows nothing without a \"MessageKey\"")]
    [InlineData("RateThisApp", """{"UseAgeGaet": true}""", "Nothing reads \"UseAgeGaet\"")]
    [InlineData("AgeGate", """{"AgeGateOverrides": [{"Location": "A", "ChallengeType": "SEQUENCE"}]}""", "Nothing reads \"AgeGateOverrides[0].ChallengeType\"", 2)]
    [InlineData("AgeGate", """{"DefaultAgeGateChallengeType": "SEQUENZ"}""", "\"DefaultAgeGateChallengeType\" must be one of DEFAULT, ")]
    [InlineData("KorvoUI", """{"ButtonEffects": {"Home": {"UseAgeGate": "no"}}}""", "\"ButtonEffects.Home.UseAgeGate\" must be true or false")]
    [InlineData("Localization", """{"SupportedLocale": ["en", "de"]}""", "Nothing reads \"SupportedLocale\"")]
    [InlineData("Localization", """{"supportedlocales": ["en"], "LocaleFallbacks": {"de": ["en"]}}""", "\"LocaleFallbacks.de\" must be a text")]
    [InlineData("Localization", """{"SupportedLocales": ["en"], "DefaultLocale": "12345"}""", "is refused, what was there before stays. \"DefaultLocale\" (left out: \"en\") must be one of")]
    [InlineData("LocalizationOverrides", """{"HELLO": "Hello"}""", "\"HELLO\" must be an object")]
    [InlineData("Telemetry", """{"ListOfServices": "Amplitude"}""", "\"ListOfServices\" must be a list")]
    [InlineData("Amplitude", """{"Enabled": true, "ApiKey": 12345, "ServerUrlOverride": "https://a.invalid/"}""", "\"ApiKey\" must be a text")]
    [InlineData("Amplitude", """{"Enabled": true, "APIKey": "12345", "ServerUrlOverride": "https://a.invalid/"}""", "records nothing without \"ApiKey\"", 2)]
    [InlineData("ABTest", """{"UserGroups": {"Name": "A", "Variant": "B", "Configs": ["Settings"]}}""", "\"UserGroups\" must be a list")]
    [InlineData("ABTest", """{"UserGroups": [{"Name": "A", "Variant": "B", "Configs": ["Settings"], "Share": 50}]}""", "Nothing reads \"UserGroups[0].Share\"")]
    [InlineData("ABTest", """{"UserGroups": [{"Name": "A", "Variant": ["B", "C"], "Configs": ["Settings"]}]}""", "The group \"A\" is left out")]
    [InlineData("CloudSaving", """{"Enabled": true, "BatchTime": "soon"}""", "\"BatchTime\" must be a number")]
    [InlineData("CloudSaving", """{"Enabled": true, "Url": "http://a.invalid/live/login"}""", "\"Url\" must be an https address")]
    [InlineData("SaveManager", """{"SaveManagerOverrides": [{"coins": 1}]}""", "\"SaveManagerOverrides\" must be an object")]
    [InlineData("ValidatedTime", """{"ErrorMargin": {"Hour": 6}}""", "Nothing reads \"ErrorMargin.Hour\"")]
    [InlineData("PackDefinition", """{"PACKS": {"Winter": "Hat"}}""", "\"PACKS.Winter\" must be a list")]
    [InlineData("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": "KorvoNetworkHub"}""", "\"ListOfAdServices\" must be a list")]
    [InlineData("AdvertisementHelper", """{"Enabled": true, "CooldownIntervals": 45}""", "\"CooldownIntervals\" must be an object")]
    [InlineData("AdvertisementHelper", """{"Enabled": true, "CooldownIntervals": {"1": "often"}}""", "\"CooldownIntervals.1\" must be a number of starts")]
    [InlineData("AdvertisementHelper", """{"Enabled": true, "PriorityType": "WATERFAL"}""", "\"PriorityType\" must be one of NONE, CYCLE, WATERFALL")]
    [InlineData("AdvertisementHelper", """{"Enabled": true, "WarningViewAction": "12345x"}""", "\"WarningViewAction\" must be one of NONE, ")]
    [InlineData("KorvoNetwork", """{"BaseURI": "https://a.invalid/{name}"}""", "\"BaseURI\" must be an https address with \"{0}\"")]
    [InlineData("KorvoNetwork", """{"BaseURI": "http://a.invalid/{0}"}""", "\"BaseURI\" must be an https address with \"{0}\"")]
    [InlineData("KorvoNetworkHub", """{"Enabled": true, "Locations": {"Location": "Launch"}}""", "\"Locations\" must be a list")]
    [InlineData("KorvoNetworkHub", """{"Enabled": false, "ShowStaticInterstitialsOnly": "US"}""", "\"ShowStaticInterstitialsOnly\" must be a list of texts. What else stands there is left out.")]
    [InlineData("KorvoNetworkHub", """{"Locations": [{"Enabled": true}, {"Enabled": true, "PaidFreqency": -1}]}""", "Nothing reads \"Locations[1].PaidFreqency\"")]
    [InlineData("KorvoNetworkHub", """{"Locations": [{"Enabled": "true"}]}""", "is refused, what was there before stays. \"Locations[0].Enabled\" must be true or false.")]
    [InlineData("KorvoNetworkHub", """{"Locations": [{"Enabled": true, "Location": "Launch", "Type": "video"}]}""", "\"video\" as \"Type\" at \"Launch\" shows nothing")]
    [InlineData("KorvoNetworkHubCampaign", """{"Campaigns": [{"Apps": ["RAN"]}]}""", "\"Campaigns\" must be an object")]
    [InlineData("KorvoNetworkHubCampaign", """{"Campaigns": {"Friends": {"Apps": [], "Location": ["Launch"]}}}""", "Nothing reads \"Campaigns.Friends.Location\"")]
    [InlineData("KorvoNetworkHubCampaign", """{"Campaigns": {"Friends": {"Apps": "RAN"}}}""", "\"Campaigns.Friends.Apps\" must be a list")]
    [InlineData("KorvoNetworkHubButton", """{"Locations": {"MainMenu": {"EnabledForPaidUsers": true}}}""", "Nothing reads \"Locations.MainMenu.EnabledForPaidUsers\"")]
    [InlineData("KorvoNetworkHubButton", """{"Locations": {"MainMenu": true}}""", "\"Locations.MainMenu\" must be an object")]
    [InlineData("KorvoNetworkCreatives", """{"Creatives": {"RAN": {"IconURI": ["ranch.png"]}}}""", "\"Creatives.RAN.IconURI\" must be a list of objects")]
    [InlineData("KorvoNetworkCreatives", """{"Creatives": {"RAN": {"IconURI": [{"Uri": "ranch.png"}]}}}""", "Nothing reads \"Creatives.RAN.IconURI[0].Uri\"")]
    [InlineData("KorvoNetworkCreatives", """{"Creatives": {"RAN": {"IconURI": [{"URI": "a.png", "Weight": "much"}], "Url": ""}}}""", "The app \"RAN\" is left out: \"Creatives.RAN.IconURI[0].Weight\" must be")]
    [InlineData("KorvoNetworkCreatives", """{"Creatives": {"CAK": {}, "RAN": {"IconURI": "ranch.png", "Url": ""}}}""", "The app \"RAN\" is left out: \"Creatives.RAN.IconURI\" must be a list.")]
    [InlineData("KorvoNetworkDrawer", """{"ShowAgeGate": true, "Locations": {"LandingPage": {"TrayHiddenUntilCount": "never"}}}""", "\"Locations.LandingPage.TrayHiddenUntilCount\" must be a whole number")]
    [InlineData("LocalNetwork", """{"HostUrls": "https://a.invalid/"}""", "\"HostUrls\" must be a list")]
    [InlineData("RateThisApp", """{"Filters": {"RegionFiltr": {"Content": [{"Overrides": {}}]}}}""", "The Filter Type 'RegionFiltr' could not be found")]
    [InlineData("RateThisApp", """{"Filters": {"RegionFilter": {"Content": [{"Country": ["DE"], "Overrides": {}}]}}}""", "Nothing reads \"Filters.RegionFilter.Content[0].Country\". Not found there: \"Countries\", \"Regions\".")]
    [InlineData("RateThisApp", """{"Filters": {"RegionFilter": {"Content": [{"Countries": ["DE"], "Overrides": {"MaxPerSesion": 2}}]}}}""", "Nothing reads \"Filters.RegionFilter.Content[0].Overrides.MaxPerSesion\"")]
    [InlineData("RateThisApp", """{"Filters": {"RegionFilter": {"Content": [{"Countries": ["*"], "Overrides": {"MaxPerSesion": 2}}]}}}""", "Nothing reads \"Filters.RegionFilter.Content[0].Overrides.MaxPerSesion\"")]
    [InlineData("RateThisApp", """{"MaxPerSession": 1, "Filters": {"PaidUserFilter": {"Content": [{"Overrides": {"MaxPerSession": "two"}}]}}}""", "\"Overrides.MaxPerSession\" must be a whole number")]
    [InlineData("RateThisApp", """{"Filters": {"DateTimeFilter": {"Content": [{"StartTime": "12/24/2026 00:00:00", "EndTime": "2026-12-27", "Overrides": {}}]}}}""", "\"Filters.DateTimeFilter.Content[0].EndTime\" must be a time in UTC")]
    public void What_a_document_says_in_vain_is_named_once(string key, string json, string expected, int lines = 1)
    {
        var configuration = Make(key);
        m_Engine.Lines.Clear();
        configuration.LoadFromJsonString(json);
        configuration.LoadFromJsonString(json);
        var complaints = m_Engine.Lines.Where(line => !line.StartsWith("Info")).ToList();
        Assert.Equal((lines, 1), (complaints.Count, complaints.Count(line => line.Contains(expected))));
        Assert.DoesNotContain(complaints, line => line.Contains("12345"));
    }
}
