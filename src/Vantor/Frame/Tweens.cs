namespace Vantor;

/// <summary>
/// Moves values over time. Each frame, after frame steps and routines, a running tween gives its value to the step
/// callback; the last one is exactly the target, then the completion callback follows. With a duration of 0
/// both come in the same frame. The tweens of a destroyed owner end without completing.
/// </summary>
public static class Tweens
{
    private static readonly EngineLocal<List<Tween>> s_Running = new(() => []);

    /// <param name="owner">By whom the tween can be stopped together with its others.</param>
    public static Tween Start(float from, float to, float seconds, Action<float> step, Ease ease = Ease.QuadOut,
        Action? completed = null, object? owner = null)
        => Add(new FloatTween(from, to, step) { Seconds = seconds, Ease = ease, Owner = owner, Completed = completed });

    /// <inheritdoc cref="Start(float, float, float, Action{float}, Ease, Action?, object?)"/>
    public static Tween Start(Vector3 from, Vector3 to, float seconds, Action<Vector3> step, Ease ease = Ease.QuadOut,
        Action? completed = null, object? owner = null)
        => Add(new VectorTween(from, to, step) { Seconds = seconds, Ease = ease, Owner = owner, Completed = completed });

    /// <summary>Knocks an object out of its place in the world and lets it swing back there.</summary>
    /// <param name="reach">How far, and which way first.</param>
    /// <param name="vibrato">Swings to a side per second.</param>
    /// <param name="elasticity">How far it swings to the other side: 0 not at all, 1 as far.</param>
    public static Tween PunchPosition(Transform target, Vector3 reach, float seconds, int vibrato = 10, float elasticity = 1f,
        Action? completed = null, object? owner = null)
        => Add(new PunchTween(target.Position, reach, Math.Max(2, (int)(vibrato * seconds)), elasticity, place => target.Position = place)
        {
            Seconds = seconds, Ease = Ease.Linear, Owner = owner ?? target.Owner, Completed = completed,
        });

    /// <summary>Stops all tweens of that owner where they are, without completing them.</summary>
    public static void StopAll(object owner)
    {
        foreach (var tween in s_Running.Value)
        {
            if (tween.Owner == owner)
                tween.Stop();
        }
    }

    public static void PauseAll() => SetPaused(true);

    /// <summary>Also those that were paused one by one.</summary>
    public static void ResumeAll() => SetPaused(false);

    private static void SetPaused(bool isPaused)
    {
        foreach (var tween in s_Running.Value)
            tween.IsPaused = isPaused;
    }

    internal static void Step()
    {
        var running = s_Running.Value;
        // what a callback starts waits for the next frame: a chain of durations of 0 would never end
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = running[i];
            if (tween.Owner is EngineObject { IsGone: true })
                tween.Stop();
            if (!tween.IsRunning || tween.IsPaused)
                continue;
            try
            {
                Step(tween);
            }
            catch (Exception e)
            {
                tween.Stop();
                Log.Exception("Tweens", e);
            }
        }
        running.RemoveAll(static t => !t.IsRunning);
    }

    private static void Step(Tween tween)
    {
        // the time of the frame in which it began has passed before it: after a hitch that could be all of its own
        if (tween.FirstFrame != Time.FrameCount)
            tween.Elapsed += tween.UsesUnscaledTime ? Time.UnscaledDelta : Time.Delta;
        if (tween.Elapsed < tween.Seconds)
        {
            float part = tween.Elapsed / tween.Seconds;
            tween.Apply(tween.Ease switch
            {
                Ease.QuadIn => part * part,
                Ease.QuadOut => part * (2f - part),
                _ => part,
            });
            return;
        }

        tween.Apply(1f);
        // the last step may have stopped it
        if (!tween.IsRunning)
            return;
        tween.IsRunning = false;
        tween.Completed?.Invoke();
    }

    private static Tween Add(Tween tween)
    {
        s_Running.Value.Add(tween);
        return tween;
    }
}
