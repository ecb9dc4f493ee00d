using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The C library's allocator, which holds the pixels. It is one for the whole process.</summary>
internal static partial class Allocator
{
    private const int M_MMAP_THRESHOLD = -3;
    private const int LARGE_BLOCK = 1 << 20;

    // Linux lends large blocks one by one at first, and keeps them for later once a few have come back. Pictures of all
    // sizes then leave holes that fit none, and after an hour the game takes twice the memory that it needs.
    public static void GiveBackLargeBlocks()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                _ = SetAllocation(M_MMAP_THRESHOLD, LARGE_BLOCK);
        }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException)
        {
            // only the usual C library does it; without it the game holds more memory, and draws all the same
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetAllocation(int setting, int value);
}
