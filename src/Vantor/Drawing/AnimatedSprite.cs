namespace Vantor;

/// <summary>One picture of a clip. With an event, the sprite's listeners hear of it when it is shown.</summary>
public sealed record SpriteFrame(Sprite Sprite, string Event = "", int EventNumber = 0);

/// <summary>Frames that belong together: one movement, or one face of a thing.</summary>
public sealed record SpriteClip(string Name, IReadOnlyList<SpriteFrame> Frames, float FramesPerSecond = 24f, bool IsLooping = false)
{
    public SpriteClip(string name, params ReadOnlySpan<Sprite> sprites) : this(name, [.. sprites.ToArray().Select(s => new SpriteFrame(s))])
    {
    }
}

/// <summary>A sprite that can show any of its pictures, and play clips of them.</summary>
public sealed class AnimatedSprite : SpriteRenderer
{
    private SpriteClip? m_Clip;
    private int m_ClipId;
    private float m_Frame;
    private int m_Shown;

    /// <summary>A picture's id is its place here.</summary>
    [Authored] public IReadOnlyList<Sprite> Sprites { get; set; } = [];

    /// <summary>A clip's id is its place here.</summary>
    [Authored] public IReadOnlyList<SpriteClip> Clips { get; set; } = [];

    public bool IsPlaying => m_Clip is not null;

    /// <summary>A clip has reached its last frame; its id comes with it. Not raised by looping clips and by <see cref="Stop"/>.</summary>
    public event Action<AnimatedSprite, int>? Completed;

    /// <summary>A frame with an event is shown; its place in the clip comes with it.</summary>
    public event Action<AnimatedSprite, SpriteClip, SpriteFrame, int>? FrameEvent;

    protected internal override void OnUpdate()
    {
        if (m_Clip is not { } clip)
            return;
        m_Frame += Time.Delta * clip.FramesPerSecond;
        while (ReferenceEquals(m_Clip, clip) && m_Shown < (int)m_Frame)
        {
            if (m_Shown + 1 < clip.Frames.Count)
                Show(clip, m_Shown + 1);
            else if (clip.IsLooping)
            {
                m_Frame -= clip.Frames.Count;
                Show(clip, 0);
            }
            else
            {
                m_Clip = null;
                Completed?.Invoke(this, m_ClipId);
            }
        }
    }

    /// <summary>Shows the clip's first frame at once and goes on from there. An unknown clip keeps what is shown.</summary>
    public void Play(int id)
    {
        if (id < 0 || id >= Clips.Count || Clips[id].Frames.Count == 0)
            return;
        m_Frame = 0f;
        m_Clip = Clips[id];
        m_ClipId = id;
        Show(m_Clip, 0);
    }

    public void Play(string clip)
    {
        for (int i = 0; i < Clips.Count; i++)
        {
            if (Clips[i].Name == clip)
            {
                Play(i);
                return;
            }
        }
    }

    /// <summary>The frame that is shown stays.</summary>
    public void Stop() => m_Clip = null;

    /// <summary>Shows one picture and ends a clip. An unknown picture changes nothing.</summary>
    public void SetSprite(int id)
    {
        if (id < 0 || id >= Sprites.Count)
            return;
        Stop();
        Sprite = Sprites[id];
    }

    public void SetSprite(string name)
    {
        for (int i = 0; i < Sprites.Count; i++)
        {
            if (Sprites[i].Name == name)
            {
                SetSprite(i);
                return;
            }
        }
    }

    private void Show(SpriteClip clip, int index)
    {
        var frame = clip.Frames[index];
        m_Shown = index;
        Sprite = frame.Sprite;
        if (frame.Event.Length > 0 || frame.EventNumber != 0)
            FrameEvent?.Invoke(this, clip, frame, index);
    }
}
