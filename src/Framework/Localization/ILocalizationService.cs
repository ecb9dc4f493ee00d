using System.Diagnostics.CodeAnalysis;

namespace Korvo.Localization.Services;

/// <summary>The game's texts in the player's language. Found in <see cref="CoreServices"/>; there may be none.</summary>
public interface ILocalizationService
{
    event Action<Locale>? LocaleUpdated;

    /// <summary>None until one is chosen. Setting it changes every text at once; an unsupported one changes to its nearest relative.</summary>
    Locale? Locale { get; set; }

    /// <summary>Chosen again at the next start.</summary>
    Locale? PreferredLocale { set; }

    Locale? DefaultLocale { get; }

    /// <summary>In the order in which they are offered; with a gap where an identifier could not be read.</summary>
    IReadOnlyList<Locale?>? SupportedLocales { get; }

    /// <summary>The device's own.</summary>
    Locale? SystemLocale { get; }

    string? FormatCurrency(Locale locale, decimal value);

    /// <summary>The locales whose texts stand in for missing ones, nearest first; the locale itself is the first of them.</summary>
    List<Locale> GetFallbacks(Locale locale);

    /// <summary>The font to show instead of the given one, or none when that one serves.</summary>
    LocalizedFont? GetFont(Locale locale, Font? font);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    string? GetText(string key, string? defaultValue);

    string? GetText(string key, Locale locale, string? defaultValue);
}
