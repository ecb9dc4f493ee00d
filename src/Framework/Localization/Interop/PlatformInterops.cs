/*
 * Three ways to answer IInterop, differing in where the locale and the money format come from.
 * AndroidInterop asks a plugin for both, EditorInterop reports a fixed locale but borrows
 * AndroidInterop's formatting, and IOSInterop works without a plugin. In the two that check it
 * themselves, an empty locale ID gives null instead of a formatted amount.
 */
using System.Globalization;

namespace Korvo.Localization.Interop;

public sealed class AndroidInterop(ILocalePlugin plugin) : IInterop
{
    /// <summary>Three languages go by their old codes there.</summary>
    public static readonly IReadOnlyList<(string Old, string New)> LANGUAGE_CODE_SUBSTITUTIONS = [("in-", "id-"), ("iw-", "he-"), ("ji-", "yi-")];

    public Locale? CurrentLocale => GetCurrentLocale(plugin);

    public static Locale? GetCurrentLocale(ILocalePlugin plugin)
    {
        if (plugin.GetLocaleID() is not { Length: > 0 } id)
            return null;
        // Without a match this is a pair of nulls, and the identifier is parsed as it came. With
        // one, "iw-IL" is parsed as "he-IL".
        var (old, renewed) = LANGUAGE_CODE_SUBSTITUTIONS.FirstOrDefault(codes => id.StartsWith(codes.Old, StringComparison.Ordinal));
        return Locale.Parse(old is null ? id : id.Replace(old, renewed));
    }

    public string? FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale.ID.Length == 0 ? null : plugin.FormatCurrency(locale.ID, (double)value);
    }
}

/// <summary>For tools, which show the game in English wherever they run.</summary>
public sealed class EditorInterop : IInterop
{
    /// <summary>
    /// Serves formatting only; the locale that DesktopLocale would report is never asked for, since
    /// CurrentLocale returns CachedLocale.
    /// </summary>
    private readonly AndroidInterop m_Desktop = new(new DesktopLocale());

    public Locale? CachedLocale { get; } = Locale.Parse("en");

    public Locale? CurrentLocale => CachedLocale;

    public string? FormatCurrency(Locale locale, decimal value) => m_Desktop.FormatCurrency(locale, value);
}

/// <summary>Without that platform's native side it knows no locale, and writes plain numbers.</summary>
public sealed class IOSInterop : IInterop
{
    public Locale? CurrentLocale => GetCurrentLocale();

    public static Locale? GetCurrentLocale() => GetCurrentLocaleID() is { Length: > 0 } id ? Locale.Parse(id) : null;

    public static string? GetCurrentLocaleID() => null;

    /// <summary>
    /// The identifier has no influence: the current culture decides the decimal sign, and no
    /// currency sign is written.
    /// </summary>
    public static string FormatCurrency(string localeID, double value) => value.ToString(CultureInfo.CurrentCulture);

    public string? FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale.ID.Length == 0 ? null : FormatCurrency(locale.ID, (double)value);
    }
}
