using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Vantor;

/// <summary>What .NET knows of languages, countries and letters. On Linux it comes from libicu, which not every machine has.</summary>
public static class CultureData
{
    // the versions that .NET looks for
    private const uint OLDEST = 60;
    private const uint NEWEST = 90;

    /// <summary>
    /// Then no letter is known as the variant of another, all cultures write and sort alike, and <see cref="DeviceInfo"/> reads
    /// language and country from the environment.
    /// </summary>
    internal static bool IsMissing => "\uFF45".Normalize(NormalizationForm.FormKC) != "e";

    /// <summary>
    /// The first thing that a program does: .NET ends it at the first use of a culture if the library is missing, unless it was
    /// told before to do without. A machine that has the library keeps all of it, and says now which language the player speaks.
    /// </summary>
    public static void Prepare()
    {
        if (!OperatingSystem.IsLinux())
            return;

        // unsigned: writing a number that may have a sign would ask the culture
        for (uint version = NEWEST; version >= OLDEST; version--)
            if (NativeLibrary.TryLoad("libicui18n.so." + version.ToString(), out _))
            {
                // SDL changes the program's locale for a moment, while other threads run: whoever reads its name then reads freed memory
                _ = CultureInfo.CurrentUICulture;
                return;
            }
        AppContext.SetSwitch("System.Globalization.Invariant", true);
        AppContext.SetSwitch("System.Globalization.PredefinedCulturesOnly", false);
    }
}
