using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>
/// Tells the garbage collector of a texture's pixels, which it doesn't see. Frames make no garbage, so without this
/// it would hardly ever run, and textures that nobody holds any more would pile up.
/// </summary>
internal sealed partial class PixelMemory : IDisposable
{
    private const int M_MMAP_THRESHOLD = -3;
    private const int LARGE_BLOCK = 1 << 20;

    private readonly long m_Bytes;

    // Linux lends large blocks one by one at first, and keeps them for later once a few have come back. Pictures of all
    // sizes then leave holes that fit none, and after an hour the game takes twice the memory that it needs.
    static PixelMemory()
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

    public PixelMemory(int width, int height)
    {
        m_Bytes = Math.Max(1L, 4L * width * height);
        GC.AddMemoryPressure(m_Bytes);
    }

    ~PixelMemory() => GC.RemoveMemoryPressure(m_Bytes);

    public void Dispose()
    {
        GC.RemoveMemoryPressure(m_Bytes);
        GC.SuppressFinalize(this);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetAllocation(int setting, int value);
}
