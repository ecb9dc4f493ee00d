namespace Vantor;

/// <summary>
/// A class-wide value that belongs to the running engine and starts fresh with the next one, so that nothing
/// survives from one game (or test) to another. Declare it as a static readonly field.
/// </summary>
public sealed class EngineLocal<T>(Func<T>? make = null)
{
    private readonly int m_Slot = EngineLocals.NewSlot();

    public T Value
    {
        get => Box.Value;
        set => Box.Value = value;
    }

    private Holder Box
    {
        get
        {
            var slots = Engine.Current.Locals;
            return slots.Get(m_Slot) as Holder ?? slots.Set(m_Slot, new Holder { Value = make == null ? default! : make() });
        }
    }

    private sealed class Holder
    {
        public T Value = default!;
    }
}

internal sealed class EngineLocals
{
    private static int s_Slots;

    private object?[] m_Values = new object?[256];

    public static int NewSlot() => Interlocked.Increment(ref s_Slots) - 1;

    public object? Get(int slot) => slot < m_Values.Length ? m_Values[slot] : null;

    public T Set<T>(int slot, T value) where T : class
    {
        // other threads may ask too: the first holder made is the one that everybody sees
        lock (this)
        {
            if (slot >= m_Values.Length)
                Array.Resize(ref m_Values, Math.Max(slot + 1, m_Values.Length * 2));
            return (T)(m_Values[slot] ??= value);
        }
    }
}
