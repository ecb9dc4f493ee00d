/*
 * Holds one long text per locale and picks the one for the player's language when Text is read, so
 * a change of language needs no reload. LoadFromJsonFile checks the document, joins its lines and
 * replaces the whole dictionary at the end. The subclasses supply only the document's key and the
 * key of the title.
 */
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
        // The match is exact: with "fr" and "en" loaded, a player on "fr-CA" gets the English
        // text, not the French. A missing service or locale leads to English too.
        if (locale is not null && m_Content.TryGetValue(locale, out string? text))
            return text;
        Dekorvo.LogWarning(DEBUG_TAG, $"No localized content found for \"{locale}\"; defaulting to \"{DEFAULT_LOCALE}\".");
        if (!m_Content.TryGetValue(DEFAULT_LOCALE, out text))
            Dekorvo.LogError(DEBUG_TAG, "No content found for " + DEFAULT_LOCALE);
        // TryGetValue leaves null after a miss, as before the first load; callers get an empty
        // text instead.
        return text ?? "";
    }

    /// <summary>A text that can't be read, or that lacks its English, would leave parents with an empty page: the former one stays instead.</summary>
    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        if (jsonFile is null)
            return;
        if (!ContainsContent(jsonFile))
        {
            Dekorvo.LogError(DEBUG_TAG, $"Could not load {Key} from config file.");
            return;
        }
        var content = new Dictionary<string, string>();
        foreach (DictionaryEntry entry in jsonFile.Values)
        {
            // Members common to all documents stand beside the locales and must not be taken for
            // languages.
            if (entry.Key is not string locale || s_CommonMembers.Contains(locale))
                continue;
            if (entry.Value is not Hashtable table || table[CONTENT] is not ArrayList)
                throw new InvalidDataException($"\"{locale}\" must be an object whose \"{CONTENT}\" is a list of lines.");
            // Every line ends in a break, the last one too: "A", "B" gives "A\nB\n".
            // SettingsConfiguration.HelpAndFaq relies on that to put an address on a line of its
            // own.
            content[locale] = string.Concat(table.FindWithGaps<string>(CONTENT)!.Select(line => $"{line}\n"));
        }
        if (!content.ContainsKey(DEFAULT_LOCALE))
            throw new InvalidDataException($"\"{DEFAULT_LOCALE}\" is missing: it stands in for every language that has no text of its own.");
        // Reached only when every check has passed; an exception above leaves the former texts
        // whole.
        m_Content = content;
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
