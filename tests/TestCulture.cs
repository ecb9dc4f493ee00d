using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>Every test begins in American English, whatever the machine speaks. One that is about a language sets its own.</summary>
internal static class TestCulture
{
    [ModuleInitializer]
    internal static void Fix()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en-US");

        // where the game looks when a test leaves it without a culture, and what the programs that tests start go by
        Environment.SetEnvironmentVariable("LC_ALL", "C.UTF-8");
    }
}
