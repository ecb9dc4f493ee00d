namespace Vantor;

/// <summary>
/// Tells the garbage collector of a texture's pixels, which it doesn't see. Frames make no garbage, so without this
/// it would hardly ever run, and textures that nobody holds any more would pile up.
/// </summary>
internal sealed class PixelMemory : IDisposable
{
    private long m_Bytes;

    public PixelMemory(int width, int height)
    {
        m_Bytes = BytesOf(width, height);
        GC.AddMemoryPressure(m_Bytes);
    }

    ~PixelMemory() => GC.RemoveMemoryPressure(m_Bytes);

    public void Resize(int width, int height)
    {
        long before = m_Bytes;
        m_Bytes = BytesOf(width, height);

        // only the difference: the collector sets to work by the sum of all that was ever added
        if (m_Bytes > before)
            GC.AddMemoryPressure(m_Bytes - before);
        else if (m_Bytes < before)
            GC.RemoveMemoryPressure(before - m_Bytes);
    }

    public void Dispose()
    {
        GC.RemoveMemoryPressure(m_Bytes);
        GC.SuppressFinalize(this);
    }

    private static long BytesOf(int width, int height) => Math.Max(1L, 4L * width * height);
}
