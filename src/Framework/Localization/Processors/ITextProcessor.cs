using System.Diagnostics.CodeAnalysis;

namespace Korvo.Localization.Processors;

/// <summary>Rewrites the texts of some languages before they are shown.</summary>
public interface ITextProcessor
{
    bool IsSupported(Locale locale);

    /// <summary>A missing text stays missing.</summary>
    [return: NotNullIfNotNull(nameof(value))]
    string? Process(string? value);
}
