using System.Diagnostics;

namespace Window;

/// <summary>Plays a part of the machine to the game, which loads it before all else.</summary>
internal static class StandIn
{
    /// <summary>Builds the library from its source beside this test, and returns its path.</summary>
    public static string Build(string source, string folder)
    {
        string library = Path.Combine(folder, Path.ChangeExtension(source, ".so"));
        using var compiler = Process.Start("cc", ["-shared", "-fPIC", Path.Combine(AppContext.BaseDirectory, source), "-o", library]);
        compiler.WaitForExit();
        Assert.Equal(0, compiler.ExitCode);
        return library;
    }
}
