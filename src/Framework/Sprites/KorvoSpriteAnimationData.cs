namespace Framework;

/// <summary>One picture of a clip.</summary>
public sealed record KorvoSpriteAnimationFrame(KorvoSpriteAtlasData SpriteAtlas, string SpriteName);

/// <summary>Pictures that make up one movement; there is at least one.</summary>
public sealed record KorvoSpriteAnimationClip(string ClipName, IReadOnlyList<KorvoSpriteAnimationFrame> ClipFrames,
    float FPS = KorvoSpriteAnimationClip.DEFAULT_FPS)
{
    public const float DEFAULT_FPS = 24f;
}

/// <summary>The clips that an animated sprite can play.</summary>
public sealed class KorvoSpriteAnimationData : Component
{
    /// <summary>A clip's id is its place here.</summary>
    [Authored] public IReadOnlyList<KorvoSpriteAnimationClip> AnimationClips { get; set; } = [];
}
