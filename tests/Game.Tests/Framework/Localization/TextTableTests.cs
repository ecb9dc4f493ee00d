/*
 * Goes through the game's real text tables and looks for gaps and bad wording. One test holds each
 * supported language against the English table, by key, by placeholder and by letter. The other
 * searches the texts and the long documents of one language for a pattern. Both read through
 * Table, which needs a running engine for Resources.
 */
using System.Collections;
using System.Text.RegularExpressions;

namespace Game;

public partial class TextTableTests
{
    [Fact]
    public void Every_text_exists_in_every_language_and_every_letter_in_a_font()
    {
        using var engine = new TestEngine();
        var font = Resources.Load<Font>("Fonts/ComfortaaBold")!;
        var english = Table("Configs/Localization/en/strings");
        // Faults are collected and asserted once at the end, so that one run names them all.
        var faults = new List<string>();

        // The languages come from the game's own configuration, so one added there is tested
        // without a change here.
        foreach (string locale in ((ArrayList)Table("Configs/Localization")["SupportedLocales"]!).Cast<string>())
        {
            var texts = Table($"Configs/Localization/{locale}/strings");
            var keys = texts.Keys.Cast<string>().ToHashSet();
            faults.AddRange(english.Keys.Cast<string>().Except(keys).Select(key => $"{locale} lacks {key}"));
            faults.AddRange(keys.Where(key => !english.ContainsKey(key)).Select(key => $"{locale} alone has {key}"));
            // Keys that English lacks are already reported above and would have nothing to be
            // compared with.
            foreach (string key in keys.Where(english.ContainsKey))
            {
                string text = (string)texts[key]!;
                if (string.IsNullOrWhiteSpace(text) || Placeholders(text) != Placeholders((string)english[key]!))
                    faults.Add($"{locale}: {key} is empty or has other placeholders");
                // Runes and not chars, so that a letter made of two UTF-16 units is looked up as
                // one code point.
                faults.AddRange(text.EnumerateRunes().Where(r => !font.Has(r.Value)).Select(r => $"{locale}: no font has the '{r}' of {key}"));
            }
        }
        Assert.Empty(faults);
    }

    // in Polish no line ends with a single letter, and the Russian font sets these dots at half height
    [Theory]
    [InlineData("pl", @"(?i)\b[aiouwz] ")]
    [InlineData("ru", "…")]
    public void What_reads_badly_in_a_language_stays_out_of_its_texts(string locale, string pattern)
    {
        using var engine = new TestEngine();
        var texts = Table($"Configs/Localization/{locale}/strings").Values.Cast<string>().ToList();
        // These documents hold one entry for each language, with its paragraphs in a list under
        // Content.
        foreach (string document in new[] { "HelpAndFaq", "PrivacyPolicy", "UserAgreement" })
            texts.AddRange(((ArrayList)((Hashtable)Table($"Configs/{document}")[locale]!)["Content"]!).Cast<string>());
        Assert.All(texts, text => Assert.DoesNotMatch(pattern, text));
    }

    private static Hashtable Table(string path) => Resources.Load<TextAsset>(path)!.Text.hashtableFromJson()!;

    /// <summary>
    /// Sorted, because a translation may change the order: "{1} of {0}" and "{0}: {1}" both give
    /// "{0} {1}". Repeats are kept, so using a placeholder twice instead of once is a difference.
    /// </summary>
    private static string Placeholders(string text) => string.Join(' ', Placeholder().Matches(text).Select(m => m.Value).Order());

    [GeneratedRegex(@"\{\d+\}|\[\w+\]")]
    private static partial Regex Placeholder();
}
