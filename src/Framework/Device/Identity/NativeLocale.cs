using System.Globalization;

namespace Framework;

public static class NativeLocale
{
    /// <summary>The player's country; the language when the system names no country.</summary>
    public static string GetCountryCode()
        => Utils.GetUserCountry() is { Length: > 0 } country ? country : CultureInfo.CurrentCulture.TwoLetterISOLanguageName;
}
