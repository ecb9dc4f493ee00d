namespace Korvo.Localization.Processors;

/// <summary>Rewrites the texts of some languages before they are shown.</summary>
public interface ITextProcessor
{
    bool IsSupported(Locale locale);

    string Process(string value);
}
