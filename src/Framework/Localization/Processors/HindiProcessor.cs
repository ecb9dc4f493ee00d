using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.RegularExpressions;

namespace Korvo.Localization.Processors;

/// <summary>
/// Turns Hindi into the glyphs of a font from before Unicode, which holds the keys of a typewriter and shows its
/// text in the order in which they were struck. The game's own font needs none of this.
/// </summary>
public sealed class HindiProcessor : ITextProcessor
{
    /// <summary>Where the font begins.</summary>
    public const int OFFSET = 0xD000;

    private const string SINGLE_QUOTES = "^*";
    private const string DOUBLE_QUOTES = "Þß";
    private const char LOWERCASE_F = (char)('f' + OFFSET);
    private const char UPPERCASE_Z = (char)('Z' + OFFSET);

    private const char SHORT_I = '\u093F';
    private const char NUKTA = '\u093C';
    private const char VIRAMA = '\u094D';
    private const string REPH = "\u0930\u094D";
    private const string SIGNS = "\u093E\u093F\u0940\u0941\u0942\u0943\u0947\u0948\u094B\u094C\u0902:\u0901\u0945";

    // Longer sequences stand before what they contain.
    private const string KEYS = """
        ‘→^ ’→* “→Þ ”→ß (→¼ )→½ {→¿ }→À =→¾ ।→A ?→\ -→& µ→& ॰→Œ ,→] .→-
        ०→å १→ƒ २→„ ३→… ४→† ५→‡ ६→ˆ ७→‰ ८→Š ९→‹ x→Û
        क़्→D+ ख़्→[+ ग़्→X+
        फ़्→¶ क़→d+ ख़→[+k ग़→x+ ज़्→T+ ज़→t+ ड़→M+ ढ़→<+ फ़→Q+ य़→;+ ऱ→j+ ऩ→u+
        त्त्→Ù त्त→Ùk क्त→Dr दृ→– कृ→— ह्न→à ह्य→á हृ→â ह्म→ã ह्र→ºz ह्→º द्द→í
        क्ष्→{ क्ष→{k त्र्→« त्र→= ज्ञ→K छ्य→Nî ट्य→Vî ठ्य→Bî ड्य→Mî ढ्य→<î द्य→| द्व→}
        श्र→J ट्र→Vª ड्र→Mª ढ्र→<ª छ्र→Nª क्र→Ø फ्र→Ý द्र→æ प्र→ç ग्र→xz रु→# रू→: ्र→z
        ओ→vks औ→vkS ऑ→v‚ आ→vk अ→v ई→bZ इ→b उ→m ऊ→Å ऐ→,s ए→, ऋ→_
        क्क→ô क्→D क→d ख्→[ ख→[k ग्→X ग→x घ्→? घ→?k ङ→³
        च्→P च→p छ→N ज्→T ज→t झ्→÷ झ→> ञ→¥
        ट्ट→ê ट्ठ→ë ट→V ठ→B ड्ड→ì ड्ढ→ï ड→M ढ→< ण्→. ण→.k
        त्→R त→r थ्→F थ→Fk द्ध→) द→n ध्→/ ध→/k न्→U न→u
        प्→I प→i फ्→¶ फ→Q ब्→C ब→c भ्→H भ→Hk म्→E म→e
        य्→¸ य→; र→j ल्→Y ल→y ळ→G व्→O व→o श्→' श→'k ष्→" ष→"k स्→L स→l ह→g
        ॉ→‚ ो→ks ौ→kS ा→k ी→h ु→q ू→w ृ→` े→s ै→S ं→a ँ→¡ ः→% ॅ→W ऽ→· ्→~
        """;

    public static readonly IReadOnlyList<Language> SUPPORTED_LANGUAGES = [new(LanguageCodes.ISO6391.Alpha2.HI)];

    // letters with a dot below are struck as letter and dot, all but the last
    private static readonly string[] UTF8_BYTE_NUKTA_VARNAMALA =
        ["\u0958", "\u0959", "\u095A", "\u095B", "\u095C", "\u095D", "\u095E", "\u095F", "\u0929", "\u0930\u093C"];

    private static readonly string[] UTF16_BYTE_NUKTA_VARNAMALA =
        [.. "\u0915\u0916\u0917\u091C\u0921\u0922\u092B\u092F\u0928".Select(letter => $"{letter}{NUKTA}"), "\u0931"];

    private static readonly (string Letters, string Glyphs)[] s_Keys =
        [.. KEYS.Split((char[])[' ', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split('→')).Select(pair => (pair[0], Shift(pair[1])))];

    private static readonly string[] UNICODE_CHARS = [.. s_Keys.Select(key => key.Letters)];
    private static readonly string[] REMINGTON_CHARS = [.. s_Keys.Select(key => key.Glyphs)];

    // the first of all letters that one glyph stands for, whole groups before what they begin with
    private static readonly (string Letters, string Glyphs)[] s_Letters = [.. s_Keys.OrderByDescending(key => key.Glyphs.Length)];

    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return SUPPORTED_LANGUAGES.Any(language => language == locale.Language);
    }

    [return: NotNullIfNotNull(nameof(value))]
    public string? Process(string? value)
    {
        if (value is null)
            return null;

        value = ReplaceFormatSpecifiers(value);
        value = ReplaceQuotationMarks(ReplaceQuotationMarks(value, '\'', SINGLE_QUOTES), '"', DOUBLE_QUOTES);
        value = Replace(value, UTF8_BYTE_NUKTA_VARNAMALA, UTF16_BYTE_NUKTA_VARNAMALA);
        value = ReplaceHalfR(ReplaceChhotiEeKiMatra(value) + "  ")[..^2];
        return RestoreFormatSpecifiers(Replace(value, UNICODE_CHARS, REMINGTON_CHARS));
    }

    /// <summary>Glyphs back to letters that everybody can read.</summary>
    public string Revert(string value)
    {
        foreach (char glyph in Shift(SINGLE_QUOTES))
            value = value.Replace(glyph, '\'');
        foreach (char glyph in Shift(DOUBLE_QUOTES))
            value = value.Replace(glyph, '"');

        var text = new StringBuilder();
        for (int at = 0; at < value.Length;)
        {
            var (letters, glyphs) = Array.Find(s_Letters, key => value.AsSpan(at).StartsWith(key.Glyphs, StringComparison.Ordinal));
            text.Append(letters ?? value[at].ToString());
            at += glyphs?.Length ?? 1;
        }

        // the two that are struck elsewhere than they are spoken
        value = Regex.Replace(text.ToString(), $"(.[{SIGNS}]*){UPPERCASE_Z}", REPH + "$1");
        value = Regex.Replace(value, $"{LOWERCASE_F}((.{VIRAMA})*.{NUKTA}?)", "$1" + SHORT_I);
        return value.Replace("  ", " ");
    }

    /// <summary>One pair after the other, each wherever it stands.</summary>
    public static string Replace(string value, IReadOnlyList<string> oldValues, IReadOnlyList<string> newValues)
    {
        if (oldValues.Count != newValues.Count)
            throw new ArgumentException("oldValues and newValues must be equal in length.");
        for (int i = 0; i < oldValues.Count; i++)
            value = value.Replace(oldValues[i], newValues[i]);
        return value;
    }

    public static string ReplaceFirstOccurrence(string value, string oldValue, string newValue)
        => value.IndexOf(oldValue, StringComparison.Ordinal) is >= 0 and var at ? value[..at] + newValue + value[(at + oldValue.Length)..] : value;

    /// <summary>Hides the braces of placeholders such as {0} from the keys.</summary>
    private static string ReplaceFormatSpecifiers(string value) => value.Replace('{', '\0').Replace('}', '\a');

    private static string RestoreFormatSpecifiers(string value) => value.Replace('\0', '{').Replace('\a', '}');

    private static string ReplaceQuotationMarks(string value, char mark, string glyphs)
    {
        for (int found = 0; value.Contains(mark); found++)
            value = ReplaceFirstOccurrence(value, $"{mark}", Shift($"{glyphs[found % 2]}"));
        return value;
    }

    /// <summary>The short i is struck before its consonant, and before the half consonants that lean on that one.</summary>
    private static string ReplaceChhotiEeKiMatra(string value)
    {
        for (int at; (at = value.IndexOf(SHORT_I)) >= 0;)
        {
            int start = Math.Max(at - 1, 0);
            if (start > 0 && value[start] == NUKTA)
                start--;
            while (start >= 2 && value[start - 1] == VIRAMA)
                start -= 2;
            value = value[..start] + LOWERCASE_F + value[start..at] + value[(at + 1)..];
        }
        return value;
    }

    /// <summary>An r without a vowel is struck after the syllable over which it is written.</summary>
    private static string ReplaceHalfR(string value)
    {
        for (int at; (at = value.IndexOf(REPH, StringComparison.Ordinal)) > 0;)
        {
            int end = at + REPH.Length + 1;
            while (SIGNS.Contains(value[end]))
                end++;
            string syllable = value[(at + REPH.Length)..end];
            value = value.Replace(REPH + syllable, syllable + UPPERCASE_Z);
        }
        return value;
    }

    private static string Shift(string keys) => string.Concat(keys.Select(key => (char)(key + OFFSET)));
}
