namespace Vantor;

/// <summary>
/// Tells the garbage collector of a texture's pixels, which it doesn't see. Frames make no garbage, so without this
/// it would hardly ever run, and textures that nobody holds any more would pile up.
/// </summary>
internal sealed class PixelMemory : IDisposable
{
    private long m_Bytes;

    public PixelMemory(int width, int height) => Add(width, height);

    ~PixelMemory() => GC.RemoveMemoryPressure(m_Bytes);

    public void Resize(int width, int height)
    {
        GC.RemoveMemoryPressure(m_Bytes);
        Add(width, height);
    }

    public void Dispose()
    {
        GC.RemoveMemoryPressure(m_Bytes);
        GC.SuppressFinalize(this);
    }

    private void Add(int width, int height)
    {
        m_Bytes = Math.Max(1L, 4L * width * height);
        GC.AddMemoryPressure(m_Bytes);
    }
}
