namespace Vantor;

public enum Ease { Linear, QuadIn, QuadOut }

/// <summary>A value on its way. Made by <see cref="Tweens"/>.</summary>
public abstract class Tween
{
    internal float Seconds { get; init; }
    internal Ease Ease { get; init; }
    internal object? Owner { get; init; }
    internal Action? Completed { get; init; }

    internal int FirstFrame { get; init; } = Time.FrameCount;
    internal float Elapsed { get; set; }

    private protected Tween() { }

    /// <summary>Neither stopped nor completed.</summary>
    public bool IsRunning { get; internal set; } = true;

    public bool IsPaused { get; set; }

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool UsesUnscaledTime { get; set; }

    /// <summary>Leaves the value where it is; the completion callback is not called.</summary>
    public void Stop() => IsRunning = false;

    /// <param name="part">0 to 1, eased; the last one is exactly 1.</param>
    internal abstract void Apply(float part);
}

internal sealed class FloatTween(float from, float to, Action<float> step) : Tween
{
    internal override void Apply(float part) => step(part == 1f ? to : from + (to - from) * part);
}

internal sealed class VectorTween(Vector3 from, Vector3 to, Action<Vector3> step) : Tween
{
    internal override void Apply(float part) => step(part == 1f ? to : from + (to - from) * part);
}

/// <summary>Swings about a place and comes to rest there.</summary>
internal sealed class PunchTween(Vector3 rest, Vector3 reach, int swings, float elasticity, Action<Vector3> step) : Tween
{
    internal override void Apply(float part)
    {
        if (part == 1f)
        {
            step(rest);
            return;
        }
        float swing = MathF.Sin(part * swings * MathF.PI) * (1f - part);
        step(rest + reach * (swing < 0f ? swing * elasticity : swing));
    }
}
