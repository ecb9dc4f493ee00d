namespace Framework;

/// <summary>How an object stands so many seconds into a clip: moved, turned by degrees, scaled.</summary>
public readonly record struct ClipKey(float Seconds, float X = 0f, float Y = 0f, float Turn = 0f, float Width = 1f, float Height = 1f);

/// <summary>A named movement. It begins wherever the object stands, unless it has a key at 0.</summary>
/// <param name="Name">By which it is played.</param>
/// <param name="Keys">In the order of their times; the last one's is the clip's length.</param>
public sealed record MotionClip(string Name, params ClipKey[] Keys)
{
    public bool Loops { get; init; }

    public float Length => Keys[^1].Seconds;
}

/// <summary>Moves, turns and scales its object by one clip at a time, softly from key to key. The object's own place is its parent's.</summary>
public sealed class ClipPlayer : Component
{
    [Authored] public MotionClip[] m_Clips = [];

    private MotionClip? m_Clip;
    private ClipKey m_Pose = new(0f);
    private ClipKey m_Beginning;
    private float m_Seconds;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool UsesUnscaledTime { get; set; }

    /// <summary>None once it has ended or was stopped.</summary>
    public string? CurrentClip => m_Clip?.Name;

    protected override void OnUpdate()
    {
        if (m_Clip is not { } clip)
            return;
        m_Seconds += UsesUnscaledTime ? Time.UnscaledDelta : Time.Delta;
        if (m_Seconds >= clip.Length && clip is { Loops: true, Length: > 0f })
            (m_Beginning, m_Seconds) = (clip.Keys[^1] with { Seconds = 0f }, m_Seconds % clip.Length);
        Pose(clip);
    }

    /// <summary>In seconds; 0 for a clip that it hasn't got.</summary>
    public float LengthOf(string name) => Find(name)?.Length ?? 0f;

    /// <summary>From its beginning. A clip that it hasn't got changes nothing, and is named in the log.</summary>
    public void Play(string name)
    {
        if (Find(name) is not { } clip)
        {
            Dekorvo.LogWarning(nameof(ClipPlayer), $"'{Name}' has no clip \"{name}\".");
            return;
        }
        (m_Clip, m_Beginning, m_Seconds) = (clip, m_Pose with { Seconds = 0f }, 0f);
        Pose(clip);
    }

    /// <summary>Leaves the object as it stands.</summary>
    public void Stop() => m_Clip = null;

    private MotionClip? Find(string name)
    {
        foreach (var clip in m_Clips)
        {
            if (clip.Name == name)
                return clip;
        }
        return null;
    }

    private void Pose(MotionClip clip)
    {
        int next = 0;
        while (next < clip.Keys.Length && clip.Keys[next].Seconds <= m_Seconds)
            next++;
        if (next == clip.Keys.Length)
            (m_Pose, m_Clip) = (clip.Keys[^1], null);
        else
            m_Pose = Between(next == 0 ? m_Beginning : clip.Keys[next - 1], clip.Keys[next], m_Seconds);
        Transform.LocalPosition = new(m_Pose.X, m_Pose.Y, Transform.LocalPosition.Z);
        Transform.LocalEulerAngles = new(0f, 0f, m_Pose.Turn);
        Transform.LocalScale = new(m_Pose.Width, m_Pose.Height, 1f);
    }

    private static ClipKey Between(ClipKey from, ClipKey to, float seconds)
    {
        float part = (seconds - from.Seconds) / (to.Seconds - from.Seconds);
        part = part * part * (3f - 2f * part);
        return new(seconds, float.Lerp(from.X, to.X, part), float.Lerp(from.Y, to.Y, part), float.Lerp(from.Turn, to.Turn, part),
            float.Lerp(from.Width, to.Width, part), float.Lerp(from.Height, to.Height, part));
    }
}
