using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The C library's allocator, which holds the pixels. It is one for the whole process.</summary>
internal static partial class Allocator
{
    private const int M_MMAP_THRESHOLD = -3;
    private const int LARGE_BLOCK = 1 << 20;

    // Linux lends large blocks one by one at first, and keeps them for later once a few have come back. Pictures of all
    // sizes then leave holes that fit none, and after an hour the game takes twice the memory that it needs.
    public static void GiveBackLargeBlocks() => Ask(static () => SetAllocation(M_MMAP_THRESHOLD, LARGE_BLOCK));

    /// <summary>Every thread that has decoded pictures keeps the room of the small ones: together 50 MB after an hour.</summary>
    public static void GiveBackHoles() => Task.Run(static () => Ask(static () => Trim(0)));

    private static void Ask(Func<int> call)
    {
        try
        {
            if (OperatingSystem.IsLinux())
                _ = call();
        }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException)
        {
            // only the usual C library does it; without it the game holds more memory, and draws all the same
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetAllocation(int setting, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint spare);
}
