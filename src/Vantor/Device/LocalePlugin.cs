using System.Globalization;

namespace Vantor;

/// <summary>What the system knows of languages and their ways of writing.</summary>
public interface ILocalePlugin
{
    /// <summary>Such as "pt-BR"; empty when the device has none.</summary>
    string? GetLocaleID();

    string FormatCurrency(string localeID, double amount);
}

public sealed class DesktopLocale : ILocalePlugin
{
    public string GetLocaleID() => DeviceInfo.Language;

    public string FormatCurrency(string localeID, double amount) => amount.ToString("C", CultureInfo.CreateSpecificCulture(localeID));
}
