namespace Korvo.Localization.IO;

/// <summary>Reads the string tables of one format.</summary>
public interface IContentProvider
{
    /// <param name="locale">Whose texts.</param>
    /// <param name="fileName">None: every table in the locale's folder.</param>
    Dictionary<string, string?> GetStrings(Locale locale, string? fileName);
}
