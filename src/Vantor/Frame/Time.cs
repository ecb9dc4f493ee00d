namespace Vantor;

/// <summary>The running frame's time. Stands still while the window has no focus.</summary>
public static class Time
{
    /// <summary>A frame counts for no more than this: after a hitch things move on, they don't jump.</summary>
    internal const double LONGEST_FRAME = 0.25;

    /// <summary>Seconds since the last frame, times <see cref="Scale"/>.</summary>
    public static float Delta => Engine.Current.Frame.Delta;

    public static float UnscaledDelta => Engine.Current.Frame.UnscaledDelta;

    /// <summary>Scaled game time since the start, in seconds.</summary>
    public static float Now => (float)Engine.Current.Frame.Now;

    public static float UnscaledNow => (float)Engine.Current.Frame.UnscaledNow;

    /// <summary>Real seconds since the start, moving within a frame and through pauses.</summary>
    public static float RealTime => (float)(Engine.Current.Clock.Seconds - Engine.Current.Frame.StartSeconds);

    public static int FrameCount => Engine.Current.Frame.Count;

    public static float Scale
    {
        get => Engine.Current.Frame.Scale;
        set => Engine.Current.Frame.Scale = Math.Max(0f, value);
    }

    /// <summary>The device's clock. Nothing else in the game reads it.</summary>
    public static DateTime UtcNow => Engine.Current.Clock.UtcNow;

    /// <summary>What the family's clock on the wall shows.</summary>
    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, Zone);

    public static TimeZoneInfo Zone => Engine.Current.Clock.Zone;
}

internal sealed class FrameTime(IClock clock)
{
    private double m_Last = clock.Seconds;

    public readonly double StartSeconds = clock.Seconds;
    public float Delta;
    public float UnscaledDelta;
    public double Now;
    public double UnscaledNow;
    public float Scale = 1f;
    public int Count;

    public void Advance()
    {
        double seconds = clock.Seconds;
        double step = Math.Clamp(seconds - m_Last, 0.0, Time.LONGEST_FRAME);
        m_Last = seconds;
        UnscaledDelta = (float)step;
        Delta = UnscaledDelta * Scale;
        UnscaledNow += step;
        Now += step * Scale;
        Count++;
    }

    /// <summary>The time until now belongs to no frame.</summary>
    public void Skip() => m_Last = clock.Seconds;
}
