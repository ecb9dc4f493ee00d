using System.Collections;

namespace KorvoStudios.Settings.LocalizedTextFile;

/// <summary>A long text in several languages. The document holds its lines under the exact identifier of each locale.</summary>
public abstract class LocalizedTextFileConfiguration : SwrveDynamicConfiguration
{
    private const string DEBUG_TAG = nameof(LocalizedTextFileConfiguration);
    private const string CONTENT = "Content";
    private const string DEFAULT_LOCALE = "en";

    private Dictionary<string, string> m_Content = [];

    public string Title => LocalizedTextUtility.GetLocalizedText(TitleLocalizationKey, "");

    public string Text => GetLocalizedContent();

    protected abstract string TitleLocalizationKey { get; }

    public string GetLocalizedContent()
    {
        string? locale = CoreServices.Get<ILocalizationService>()?.Locale?.ID;
        if (locale is not null && m_Content.TryGetValue(locale, out string? text))
            return text;
        Dekorvo.LogWarning(DEBUG_TAG, $"No localized content found for \"{locale}\"; defaulting to \"{DEFAULT_LOCALE}\".");
        if (!m_Content.TryGetValue(DEFAULT_LOCALE, out text))
            Dekorvo.LogError(DEBUG_TAG, "No content found for " + DEFAULT_LOCALE);
        return text ?? "";
    }

    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        m_Content = [];
        if (jsonFile is null)
            return;
        if (!ContainsContent(jsonFile))
            Dekorvo.LogError(DEBUG_TAG, $"Could not load {Key} from config file.");
        foreach (DictionaryEntry entry in jsonFile.Values)
        {
            if (entry is { Key: string locale, Value: Hashtable table })
                m_Content[locale] = string.Concat((table[CONTENT] as ArrayList ?? []).Cast<object?>().Select(line => $"{line as string}\n"));
        }
    }
}

public sealed class HelpAndFaqConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "HelpAndFaq";

    protected override string TitleLocalizationKey => "SETTINGS_HELP_BUTTON";
}

public sealed class PrivacyPolicyConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "PrivacyPolicy";

    protected override string TitleLocalizationKey => "SETTINGS_PRIVACY_POLICY_BUTTON";
}

public sealed class UserAgreementConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "UserAgreement";

    protected override string TitleLocalizationKey => "SETTINGS_USER_AGREEMENT_BUTTON";
}
