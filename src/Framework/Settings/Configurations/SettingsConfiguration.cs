/*
 * Gathers what the settings screen needs: addresses, switches and hidden rows from its own
 * document, and texts from five part configurations. Load first names the keys of UserPreferences,
 * then loads this document, creates the credits and help parts if absent, and loads the parts. An
 * update of a part is passed on as an update of this object until OnDisable detaches it. The
 * button effects read the result through GetUrl and the text properties. The reset handler and the
 * game's own hidden rows are static, shared by all instances.
 */
using KorvoStudios.Settings.Credits;
using KorvoStudios.Settings.Help;
using KorvoStudios.Settings.LocalizedTextFile;

namespace KorvoStudios.Settings.Configurations;

/// <summary>What the settings show, where their links lead, and under which keys the player's switches are saved.</summary>
public sealed class SettingsConfiguration : SwrveDynamicConfiguration
{
    public const string DEBUG_TAG = "KorvoSettings";

    /// <summary>
    /// Read by reflection from the constants of SectionIds, so a new constant is known here without
    /// further work. A field there that isn't a constant string would throw while this type
    /// initializes.
    /// </summary>
    private static readonly string[] s_SectionIds = [.. typeof(SectionIds).GetFields().Select(id => (string)id.GetRawConstantValue()!)];
    private static readonly EngineLocal<ResetHandler?> s_ResetHandler = new();
    private static readonly EngineLocal<HashSet<string>> s_CustomDisabledSectionIds = new(() => []);

    /// <summary>
    /// Load creates the first two parts when they are null. The other three stay null unless they
    /// are assigned, and their texts are then empty. Assign parts before Load, which is where they
    /// are loaded and listened to.
    /// </summary>
    public CreditsConfiguration? m_CreditsConfiguration;
    public HelpConfiguration? m_HelpConfiguration;
    public PrivacyPolicyConfiguration? m_PrivacyPolicyConfiguration;
    public UserAgreementConfiguration? m_UserAgreementConfiguration;
    public HelpAndFaqConfiguration? m_HelpAndFaqConfiguration;

    // a new document brings new maps: a refused one then changes none of them
    private PlatformSpecificUrl m_KorvoUrl = new();
    private PlatformSpecificUrl m_MoreAppsUrl = new();
    private LocalizedUrl m_PrivacyPolicyUrl = new();
    private LocalizedUrl m_UserAgreementUrl = new();
    private string m_FacebookUrl = "";
    private string m_YoutubeUrl = "";
    private HashSet<string> m_DisabledSectionIds = [];

    /// <summary>
    /// NONE is the value of an effect whose m_UrlType was never set: GetUrl answers it with an
    /// empty text, and OpenUrlButtonEffect then opens nothing.
    /// </summary>
    public enum eUrlType { NONE, KORVO, FACEBOOK, MORE_APPS, MORE_FAQ, PRIVACY_POLICY, USER_AGREEMENT, YOUTUBE }

    /// <summary>Without one the settings offer no reset.</summary>
    public static ResetHandler? ResetHandler
    {
        get => s_ResetHandler.Value;
        set => s_ResetHandler.Value = value;
    }

    /// <summary>Rows that the game hides, beside those that the document names.</summary>
    public static HashSet<string> CustomDisabledSectionIds => s_CustomDisabledSectionIds.Value;

    public override string Key => "Settings";

    public string AgeGateFlowAction { get; init; } = AgeGateBuilder.DEFAULT_FLOW_ACTION;
    public string HomeButtonFlowAction { get; set; } = FlowManager.FLOW_ACTION_CLOSE;

    /// <summary>
    /// These four names decide where the switches are stored. Another name makes a switch start
    /// from its default, because only the names in UserPreferences.LegacyKeys are carried over.
    /// </summary>
    public string MobileDataPreferenceKey { get; init; } = "MobileDataEnabled";
    public string MusicPreferenceKey { get; init; } = "MusicEnabled";
    public string SoundEffectsPreferenceKey { get; init; } = "SoundEffectsEnabled";
    public string VoiceoversPreferenceKey { get; init; } = "VoiceoversEnabled";

    /// <summary>Further rows. One that is named like "Row07" takes that place in the list.</summary>
    public List<Template?> CustomButtons { get; } = [];

    /// <summary>The button that opens the settings asks the gate.</summary>
    public bool ShouldUseAgeGate { get; private set; } = Defaults.SHOULD_USE_AGE_GATE;

    public bool ShowESRB { get; private set; } = Defaults.SHOW_ESRB;

    /// <summary>
    /// ESRBButtonEffect takes its visibility, its tap, its address and its use of the gate from
    /// this value.
    /// </summary>
    public ExternalLogo ESRBLogo { get; private set; } = Defaults.ESRB;

    public string Credits => m_CreditsConfiguration?.Content ?? "";

    /// <summary>Keys of the string tables: each question with its answer.</summary>
    public IReadOnlyDictionary<string, string> HowToPlay => m_HelpConfiguration?.HowToPlay ?? new OrderedDictionary<string, string>();

    public string PrivacyPolicyTitle => m_PrivacyPolicyConfiguration?.Title ?? "";
    public string PrivacyPolicy => m_PrivacyPolicyConfiguration?.Text ?? "";
    public string UserAgreementTitle => m_UserAgreementConfiguration?.Title ?? "";
    public string UserAgreement => m_UserAgreementConfiguration?.Text ?? "";
    public string HelpAndFaqTitle => m_HelpAndFaqConfiguration?.Title ?? "";
    /// <summary>
    /// The address follows the text directly and lands on its own line, since the text ends in a
    /// break. With an empty text the address alone remains, which still gives the popup something
    /// to show.
    /// </summary>
    public string HelpAndFaq => m_HelpAndFaqConfiguration is { } help ? help.Text + GetUrl(eUrlType.MORE_FAQ) : "";

    /// <summary>
    /// Built anew on each access from the fields as they are then, without the null ones. Keep the
    /// same objects from Load to OnDisable, or a replaced part keeps its handler.
    /// </summary>
    private IEnumerable<DynamicConfiguration> Parts => new DynamicConfiguration?[]
    {
        m_CreditsConfiguration, m_HelpConfiguration, m_PrivacyPolicyConfiguration, m_UserAgreementConfiguration, m_HelpAndFaqConfiguration,
    }.OfType<DynamicConfiguration>();

    protected override void OnDisable()
    {
        base.OnDisable();
        // A part may outlive this object and would otherwise go on calling it.
        foreach (var part in Parts)
            part.Updated -= InvokeUpdatedEvent;
    }

    public override void Load()
    {
        // first: whoever hears of the document may ask for a switch
        SetUserPreferenceKeys();
        base.Load();
        // A part that was assigned beforehand is kept.
        m_CreditsConfiguration ??= Create<CreditsConfiguration>();
        m_HelpConfiguration ??= Create<HelpConfiguration>();
        foreach (var part in Parts)
        {
            // Attached before the part loads, so that an update raised during its loading is
            // passed on as well.
            part.Updated += InvokeUpdatedEvent;
            part.Load();
        }
    }

    /// <summary>
    /// Must run before UserPreferences.Load(): while the keys are empty, the old values aren't
    /// carried over, and Save refuses the four switches.
    /// </summary>
    public void SetUserPreferenceKeys()
    {
        UserPreferences.MobileDataEnabledKey = MobileDataPreferenceKey;
        UserPreferences.MusicEnabledKey = MusicPreferenceKey;
        UserPreferences.SoundEffectsEnabledKey = SoundEffectsPreferenceKey;
        UserPreferences.VoiceoversEnabledKey = VoiceoversPreferenceKey;
    }

    /// <summary>Empty when there is none.</summary>
    public string GetUrl(eUrlType type) => type switch
    {
        eUrlType.KORVO => m_KorvoUrl.Url,
        eUrlType.FACEBOOK => m_FacebookUrl,
        eUrlType.MORE_APPS => m_MoreAppsUrl.Url,
        eUrlType.MORE_FAQ => m_HelpConfiguration?.HelpAndFaqUrl ?? "",
        eUrlType.PRIVACY_POLICY => m_PrivacyPolicyUrl.Url,
        eUrlType.USER_AGREEMENT => m_UserAgreementUrl.Url,
        eUrlType.YOUTUBE => m_YoutubeUrl,
        _ => "",
    };

    /// <summary>
    /// A row without an id can't be hidden. For "RESET" it is enough that either the document or
    /// the game names it.
    /// </summary>
    public bool IsSectionEnabled(string? id) => string.IsNullOrEmpty(id) || !(m_DisabledSectionIds.Contains(id) || CustomDisabledSectionIds.Contains(id));

    /// <summary>An address that the document leaves out stays.</summary>
    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        if (jsonFile?.Values is not { } values)
            return;
        // Each map is replaced only if the document has its addresses; otherwise the former object
        // is kept.
        m_PrivacyPolicyUrl = values.FindAddresses(Keys.PRIVACY_POLICY_URL) is { } privacyPolicy ? new(privacyPolicy) : m_PrivacyPolicyUrl;
        m_UserAgreementUrl = values.FindAddresses(Keys.USER_AGREEMENT_URL) is { } userAgreement ? new(userAgreement) : m_UserAgreementUrl;
        m_KorvoUrl = values.FindAddresses(Keys.KORVO_URL) is { } website ? new(website) : m_KorvoUrl;
        m_MoreAppsUrl = values.FindAddresses(Keys.MORE_APPS_URL) is { } moreApps ? new(moreApps) : m_MoreAppsUrl;
        // The current value serves as the fallback, so leaving the address out keeps it.
        m_FacebookUrl = jsonFile.GetStringValue(Keys.FACEBOOK_URL, m_FacebookUrl) ?? "";
        m_YoutubeUrl = jsonFile.GetStringValue(Keys.YOUTUBE_URL, m_YoutubeUrl) ?? "";
        values.CheckAddress(Keys.FACEBOOK_URL);
        values.CheckAddress(Keys.YOUTUBE_URL);
        // Unlike the addresses, the two switches fall back to their defaults: after a document
        // with false, one that lacks the member brings back true.
        ShouldUseAgeGate = jsonFile.GetBoolValue(Keys.SHOULD_USE_AGE_GATE, Defaults.SHOULD_USE_AGE_GATE);
        ShowESRB = jsonFile.GetBoolValue(Keys.SHOW_ESRB, Defaults.SHOW_ESRB);
        ESRBLogo = ExternalLogo.Read(jsonFile, Keys.ESRB, Defaults.ESRB) ?? ESRBLogo;
        // Replaced, not merged: a row that only the former document named shows again.
        m_DisabledSectionIds = [.. values.FindTextOrList(Keys.DISABLED_SECTIONS)];
        // The comparison is exact, so "Reset" would be reported although "RESET" exists. The name
        // stays in the set; this only warns.
        foreach (string unknown in m_DisabledSectionIds.Except(s_SectionIds))
            Warn($"\"{unknown}\" of \"{Keys.DISABLED_SECTIONS}\" hides nothing. There are {string.Join(", ", s_SectionIds)}.");
    }

    public static class Defaults
    {
        public const bool SHOULD_USE_AGE_GATE = true;
        public const bool SHOW_ESRB = true;

        /// <summary>
        /// Shown but without an address, so ESRBButtonEffect ignores a tap until the document
        /// supplies one.
        /// </summary>
        public static readonly ExternalLogo ESRB = new(Show: true, CanTap: true, Url: "", UseAgeGate: false);
    }

    /// <summary>
    /// Member names of the "Settings" document. The help page's address isn't among them, because
    /// HelpConfiguration reads it from its own document.
    /// </summary>
    public static class Keys
    {
        public const string DISABLED_SECTIONS = "DisabledSections";
        public const string ESRB = "ESRB";
        public const string FACEBOOK_URL = "FacebookUrl";
        public const string KORVO_URL = "KorvoUrl";
        public const string MORE_APPS_URL = "MoreAppsUrl";
        public const string PRIVACY_POLICY_URL = "PrivacyPolicyUrl";
        public const string SHOULD_USE_AGE_GATE = "ShouldUseAgeGate";
        public const string SHOW_ESRB = "ShowESRB";
        public const string USER_AGREEMENT_URL = "UserAgreementUrl";
        public const string YOUTUBE_URL = "YoutubeUrl";
    }

    /// <summary>
    /// These are the names that "DisabledSections" may list without a warning, and the warning
    /// prints them all.
    /// </summary>
    public static class SectionIds
    {
        public const string ADVERTISEMENTS = "ADVERTISEMENTS";
        public const string AUDIO = "AUDIO";
        public const string AUDIO_MUSIC = "AUDIO_MUSIC";
        public const string AUDIO_VOICEOVERS = "AUDIO_VOICEOVERS";
        public const string CREDITS = "CREDITS";
        public const string HELP_AND_FAQ = "HELP_AND_FAQ";
        public const string HOW_TO_PLAY = "HOW_TO_PLAY";
        public const string LANGUAGE = "LANGUAGE";
        public const string MORE_KORVO = "MORE_KORVO";
        public const string PRIVACY_POLICY = "PRIVACY_POLICY";
        public const string RATE_THIS_APP = "RATE_THIS_APP";
        public const string RESET = "RESET";
        public const string SOCIAL = "SOCIAL";
        public const string SOCIAL_NETWORKING = "SOCIAL_NETWORKING";
        public const string SOCIAL_FACEBOOK = "SOCIAL_FACEBOOK";
        public const string SOCIAL_WEBSITE = "SOCIAL_WEBSITE";
        public const string SOCIAL_YOUTUBE = "SOCIAL_YOUTUBE";
        public const string USER_AGREEMENT = "USER_AGREEMENT";
        public const string VERSION = "VERSION";
    }
}
