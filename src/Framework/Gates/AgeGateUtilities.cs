using System.Diagnostics.CodeAnalysis;

namespace KorvoStudios.AgeGates;

public static class AgeGateUtilities
{
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetLocalizedText(string key, string? defaultValue) => LocalizedTextUtility.GetLocalizedText(key, defaultValue);

    /// <summary>The key itself when there is no such text.</summary>
    public static string GetLocalizedText(string key) => GetLocalizedText(key, key);
}
