namespace Framework;

/// <summary>One picture of a clip, and what the sprite's listeners are told when it comes.</summary>
public sealed class KorvoSpriteAnimationFrame
{
    private string m_SpriteName = "";

    public KorvoSpriteAnimationFrame(KorvoSpriteAtlasData atlas, int spriteId)
    {
        SpriteAtlas = atlas;
        SpriteId = spriteId;
    }

    public KorvoSpriteAnimationFrame(KorvoSpriteAtlasData atlas, string spriteName) => (SpriteAtlas, m_SpriteName) = (atlas, spriteName);

    public KorvoSpriteAnimationFrame(KorvoSpriteAnimationFrame source) : this(source.SpriteAtlas, "") => CopyFrom(source);

    public KorvoSpriteAtlasData SpriteAtlas { get; set; }
    public bool TriggerEvent { get; set; }
    public string EventInfo { get; set; } = "";
    public int EventInt { get; set; }
    public float EventFloat { get; set; }

    /// <summary>The frame keeps the picture's name, so it outlasts another order of the atlas. Unknown numbers are ignored.</summary>
    public int SpriteId
    {
        get => Math.Max(SpriteAtlas.IndexOf(m_SpriteName), 0);
        set => m_SpriteName = SpriteAtlas.Sprites.ElementAtOrDefault(value) ?? m_SpriteName;
    }

    public void CopyFrom(KorvoSpriteAnimationFrame source)
    {
        (SpriteAtlas, m_SpriteName) = (source.SpriteAtlas, source.m_SpriteName);
        (TriggerEvent, EventInfo, EventInt, EventFloat) = (source.TriggerEvent, source.EventInfo, source.EventInt, source.EventFloat);
    }
}

/// <summary>Pictures that make up one movement.</summary>
public sealed class KorvoSpriteAnimationClip(string name = "", IEnumerable<KorvoSpriteAnimationFrame>? frames = null)
{
    public const float DEFAULT_FPS = 24f;

    public enum eWrapMode { LOOP, ONCE, PING_PONG, PING_PONG_ONCE, SINGLE }

    public List<KorvoSpriteAnimationFrame> ClipFrames { get; } = [.. frames ?? []];
    public string ClipName { get; set; } = name;
    public float FPS { get; set; } = DEFAULT_FPS;
    public eWrapMode WrapMode { get; set; }

    // for tools that edit clips; playing goes by neither
    public int LoopIndexStart { get; set; }
    public int NumberOfFrameToIncrementBy { get; set; } = 1;

    /// <summary>Seconds.</summary>
    public float ClipLength => ClipFrames.Count / FPS;
}

/// <summary>The clips that an animated sprite can play.</summary>
public sealed class KorvoSpriteAnimationData : Component
{
    /// <summary>A clip's id is its place here.</summary>
    [Authored] public IReadOnlyList<KorvoSpriteAnimationClip> AnimationClips { get; init; } = [];

    /// <summary>-1 when no clip has that name.</summary>
    public int GetClipIdByName(string name)
    {
        for (int i = 0; i < AnimationClips.Count; i++)
        {
            if (AnimationClips[i].ClipName == name)
                return i;
        }
        return -1;
    }
}
