/*
 * Parses the device's language into a Locale, and writes amounts of money by the culture that a
 * locale's ID names.
 */
using System.Globalization;

namespace Korvo.Localization.Interop;

public sealed class DesktopInterop : IInterop
{
    public Locale? CurrentLocale => Locale.Parse(DeviceInfo.Language);

    public string? FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale.ID.Length == 0 ? null : value.ToString("C", CultureInfo.CreateSpecificCulture(locale.ID));
    }
}
