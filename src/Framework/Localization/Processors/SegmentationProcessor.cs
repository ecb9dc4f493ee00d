using System.Diagnostics.CodeAnalysis;
using Alpha2 = Korvo.Localization.Locales.LanguageCodes.ISO6391.Alpha2;

namespace Korvo.Localization.Processors;

/// <summary>
/// Where words stand without spaces, the tables mark the places at which a line may break with a sign that a
/// writer can see. It becomes one that a reader can't.
/// </summary>
public sealed class SegmentationProcessor : ITextProcessor
{
    public const char SPACE_CONTROL = '\u2420';
    public const char ZERO_WIDTH_SPACE = '\u200B';

    public static readonly IReadOnlyList<Language> SUPPORTED_LANGUAGES = [new(Alpha2.JA), new(Alpha2.KO), new(Alpha2.TH), new(Alpha2.ZH)];

    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return SUPPORTED_LANGUAGES.Any(language => language == locale.Language);
    }

    [return: NotNullIfNotNull(nameof(value))]
    public string? Process(string? value) => value?.Replace(SPACE_CONTROL, ZERO_WIDTH_SPACE);
}
