namespace Vantor;

/// <summary>The game's one source of chance. The same state gives the same throws.</summary>
public static class Dice
{
    private static readonly EngineLocal<ulong> s_State = new(() => (ulong)Environment.TickCount64 * 0x9E3779B97F4A7C15UL + 1UL);

    public static ulong State
    {
        get => s_State.Value;
        set => s_State.Value = value;
    }

    /// <summary>0 to 1, never quite 1.</summary>
    public static float Value => (Next() >> 40) / (float)(1 << 24);

    /// <summary>The low end can come, the high end can't. An empty span gives the low end.</summary>
    public static int Range(int low, int high)
        => high <= low ? low : low + (int)(Next() % (ulong)((long)high - low));

    public static float Range(float low, float high) => low + (high - low) * Value;

    private static ulong Next()
    {
        ulong z = s_State.Value += 0x9E3779B97F4A7C15UL;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9UL;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBUL;
        return z ^ (z >> 31);
    }
}
