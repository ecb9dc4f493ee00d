using System.Collections;
using Korvo.Core.Metadata;

namespace KorvoStudios.Configurations;

/// <summary>What a configuration document says of itself.</summary>
public sealed class Metadata
{
    public const string KEY = "Metadata";

    private const string DEBUG_TAG = "Metadata";

    public static readonly Version DEFAULT_VERSION = new(0, 0);

    /// <summary>Which module a configuration class belongs to.</summary>
    public static readonly IReadOnlyDictionary<string, string> TYPE_TO_MODULE_NAME_MAP = new Dictionary<string, string>
    {
        ["ABTestConfiguration"] = "com.korvo.abtest",
        ["ActiveItemManagerConfiguration"] = "Catalogue",
        ["AdvertisementHelperConfiguration"] = "AdvertisementHelper",
        ["AgeGateConfiguration"] = "AgeGate",
        ["AmplitudeConfiguration"] = "Amplitude",
        ["CloudConfiguration"] = "SaveManager",
        ["ConfigurationManagerConfiguration"] = "ConfigurationManager",
        ["CreditsConfiguration"] = "KorvoSettings",
        ["CrossPromoConfiguration"] = "com.korvo.korvonetwork",
        ["DataServerClientConfiguration"] = "DataServerClient",
        ["HelpAndFaqConfiguration"] = "KorvoSettings",
        ["HelpConfiguration"] = "KorvoSettings",
        ["KorvoNetworkConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoNetworkCreativesConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoNetworkDistributionConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoNetworkHubButtonConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoNetworkHubCampaignConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoNetworkHubConfiguration"] = "com.korvo.korvonetwork",
        ["KorvoTelemetryWrapperConfiguration"] = "KorvoTelemetryWrapper",
        ["KorvoUIConfiguration"] = "KorvoUI",
        ["LegalPopupConfiguration"] = "LegalPopup",
        ["LocalizationConfiguration"] = "Localization",
        ["NativeWebViewConfiguration"] = "NativeWebView",
        ["NetworkConfiguration"] = "Hardware",
        ["OverridesConfiguration"] = "Localization",
        ["PackDefinitionConfiguration"] = "Catalogue",
        ["PrivacyPolicyConfiguration"] = "KorvoSettings",
        ["RateThisAppConfiguration"] = "RateThisApp",
        ["SaveManagerConfiguration"] = "SaveManager",
        ["SettingsConfiguration"] = "KorvoSettings",
        ["UserAgreementConfiguration"] = "KorvoSettings",
        ["ValidatedTimeConfiguration"] = "Core",
    };

    private Version m_Version = DEFAULT_VERSION;

    /// <summary>Receives the previous and the current version. The first one that is read counts as no change.</summary>
    public event Action<Version, Version>? VersionChanged;

    public Version Version
    {
        get => m_Version;
        set => SetVersion(value);
    }

    public void SetVersion(Version version)
    {
        ArgumentNullException.ThrowIfNull(version);
        var previous = m_Version;
        if (version == previous)
            return;
        m_Version = version;
        if (previous != DEFAULT_VERSION)
            VersionChanged?.Invoke(previous, version);
    }

    /// <summary>Takes the version from a document's root table, if it names one. A text that is no version counts as 0.0.0.</summary>
    public void Load(Hashtable? root)
    {
        if (root?[KEY] is Hashtable block && block[Keys.VERSION] is string { Length: > 0 } text)
            SetVersion(Version.TryParse(text, out var version) ? version : new Version(0, 0, 0));
    }

    /// <summary>None for a class that no module is known for.</summary>
    public static string? GetModuleName(Type type)
    {
        if (!type.IsSubclassOf(typeof(DynamicConfiguration)))
            throw new ArgumentException($"{type.Name} is not a subclass of {typeof(DynamicConfiguration).FullName}.");
        if (TYPE_TO_MODULE_NAME_MAP.TryGetValue(type.Name, out string? name))
            return name;
        Dekorvo.LogError(DEBUG_TAG, $"Unable to locate module name \"{type.Name}\" in the type-to-module-name-map.");
        return null;
    }

    public static ModuleMetadata? GetModuleMetadata(Type type)
        => GetModuleName(type) is { Length: > 0 } name ? ProjectMetadata.Instance?.GetModuleMetadata(name) : null;

    public static Version? GetModuleVersion(Type type) => GetModuleMetadata(type) is { } module ? (Version?)module.Version : null;

    public static Version? GetSdkVersion(Type type) => GetModuleMetadata(type)?.SdkVersion is { } version ? (Version?)version : null;

    /// <summary>The block as a tool writes it into a document.</summary>
    public static Hashtable CreateHashtable(Type type)
    {
        var block = new Hashtable { [Keys.VERSION] = GetModuleVersion(type)?.ToString() ?? "0" };
        if (GetSdkVersion(type) is { } sdk)
            block[Keys.SDK_VERSION] = sdk.ToString();
        return block;
    }

    public static class Keys
    {
        public const string VERSION = "Version";
        public const string SDK_VERSION = "SdkVersion";
    }
}
