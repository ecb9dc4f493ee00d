using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Korvo.UIComponents;

/// <summary>Looks up the texts of the scene and breaks them into lines.</summary>
public static class LocalizedTextUtility
{
    public const string SPACE = " ";
    public const string ZERO_WIDTH_SPACE = "\u200B";

    // these belong to the word that follows
    private const string OPENING_SIGNS = "#¿¡«„“‘\"'([「『（《";

    public static readonly IReadOnlyList<string> LanguagesThatDontUseSpaces = ["zh", "zh-Hant"];

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetLocalizedText(string key, string? defaultValue)
        => CoreServices.Get<ILocalizationService>() is { } service ? service.GetText(key, defaultValue) : defaultValue;

    /// <summary>As the game speaks on this machine until somebody chooses another language. What has no text there is said as today.</summary>
    public static string GetSystemText(string key)
    {
        var service = CoreServices.Get<ILocalizationService>();
        var locales = service?.SystemLocale is { } system ? service.GetFallbacks(system) : [];
        return locales.Append(service?.DefaultLocale).OfType<Locale>()
            .Where(locale => service!.SupportedLocales?.Any(offered => offered?.ID == locale.ID) == true)
            .Select(locale => service!.GetText(key, locale, null))
            .FirstOrDefault(text => text?.Length > 0) ?? GetLocalizedText(key, key);
    }

    /// <summary>Paragraphs stay apart; each is broken where a word would pass the line's end.</summary>
    public static string FormatMultiline(string text, float lineWidth, Func<string, float> widthCalculator)
    {
        Check(text, lineWidth, widthCalculator);
        return string.Join('\n', text.Split('\n').Select(paragraph => JoinLines(SplitLines(paragraph, lineWidth, widthCalculator))));
    }

    public static List<string> SplitLines(string text, float lineWidth, Func<string, float> widthCalculator)
    {
        Check(text, lineWidth, widthCalculator);
        bool hasSpaces = !LanguagesThatDontUseSpaces.Contains(CoreServices.Get<ILocalizationService>()?.Locale?.ID);

        // a real space stays with the word before it: only zero-width ones vanish in a language without spaces
        text = text.Replace(ZERO_WIDTH_SPACE + SPACE, SPACE).Replace(SPACE, SPACE + ZERO_WIDTH_SPACE);

        var lines = new List<string>();
        var line = new StringBuilder();
        float width = 0f;
        foreach (string piece in text.Split(ZERO_WIDTH_SPACE))
        {
            string token = piece.Trim();
            if (token.Length == 0)
                continue;
            string gap = hasSpaces || piece.EndsWith(' ') ? SPACE : "";
            string word = token + gap;
            float wordWidth = widthCalculator(word);
            width += wordWidth;
            if (width >= lineWidth)
            {
                // no line begins with a comma
                if (char.IsPunctuation(token[0]) && !OPENING_SIGNS.Contains(token[0]) && !IsStringFormattingToken(token))
                {
                    line.Append(token[0]);
                    word = token.Length > 1 ? token[1..] + gap : "";
                    wordWidth = widthCalculator(word);
                }
                if (line.Length > 0)
                    lines.Add(line.ToString().Trim());
                line.Clear();
                width = wordWidth;
            }
            line.Append(word);
        }
        if (line.Length > 0)
            lines.Add(line.ToString().Trim());
        return lines;
    }

    public static string JoinLines(IEnumerable<string> lines)
    {
        ArgumentNullException.ThrowIfNull(lines);
        return string.Join('\n', lines).Trim();
    }

    /// <summary>Whether a word begins with a placeholder such as "{0}".</summary>
    public static bool IsStringFormattingToken(string? token)
        => token is ['{', ..] && token.IndexOf('}') is > 0 and var end
            && int.TryParse(token.AsSpan(1, end - 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out _);

    private static void Check(string text, float lineWidth, Func<string, float> widthCalculator)
    {
        ArgumentNullException.ThrowIfNull(text);
        ArgumentOutOfRangeException.ThrowIfNegative(lineWidth);
        ArgumentNullException.ThrowIfNull(widthCalculator);
    }
}
