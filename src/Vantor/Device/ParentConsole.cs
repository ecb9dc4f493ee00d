using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The console that the program was started from. An icon brings none, and on Windows a program with a window must join it.</summary>
public static partial class ParentConsole
{
    private const int PARENT_PROCESS = -1;

    /// <summary>Before anything is written. Output that was sent elsewhere stays there.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows())
            _ = AttachConsole(PARENT_PROCESS);
    }

    /// <summary>Says why the program ends. Where no console shows it, the system's message box does, and waits for the reader.</summary>
    public static void Complain(string title, string sentence)
    {
        Console.Error.WriteLine(sentence);
        if (IsRead())
            return;
        SystemPopup.TryOpen(new(title, sentence, ["OK"]) { IsCancellable = true }, out _);
    }

    // A desktop sends the errors of what it starts to a file, a journal or nowhere. Behind a pipe a program waits for
    // them, which could not close a box.
    private static bool IsRead() => OperatingSystem.IsWindows()
        ? Console.OpenStandardError() != Stream.Null
        : !Console.IsErrorRedirected || new FileInfo("/proc/self/fd/2").LinkTarget?.StartsWith("pipe:", StringComparison.Ordinal) == true;

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
