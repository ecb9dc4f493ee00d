using System.Text.Json;

namespace Korvo.Localization.IO;

/// <summary>Tables of one JSON object each, keys to texts.</summary>
public sealed class JsonContentProvider : IContentProvider
{
    private const string FOLDER = "Configs/Localization/{0}";

    public Dictionary<string, string> GetStrings(Locale locale, string? fileName)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return ContentFiles.Merge(string.Format(null, FOLDER, locale.ID), fileName, Read);
    }

    public static Dictionary<string, string> Read(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        return JsonConvert.Deserialize<Dictionary<string, string>>(content) ?? throw new JsonException("A string table is an object, not null.");
    }
}
