namespace Korvo.Localization.Interop;

/// <summary>What the device knows about its owner's language.</summary>
public interface IInterop
{
    Locale? CurrentLocale { get; }

    string? FormatCurrency(Locale locale, decimal value);
}
