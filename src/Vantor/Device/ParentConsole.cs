using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>On Windows a program with a window has no console, unless it joins the one that started it.</summary>
public static partial class ParentConsole
{
    private const int PARENT_PROCESS = -1;

    /// <summary>Before anything is written. Output that was sent elsewhere stays there.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows())
            _ = AttachConsole(PARENT_PROCESS);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
