namespace Framework;

/// <summary>A mesh sprite that plays clips, round and round. It stands still while the game is paused.</summary>
[Requires(typeof(KorvoAnimatedSpritePauseHandler))]
public class KorvoAnimatedSprite : KorvoSprite
{
    private KorvoSpriteAnimationBehaviour? m_CurrentBehaviour;

    [Authored] public KorvoSpriteAnimationData? AnimationData { get; set; }

    /// <summary>None while nothing plays.</summary>
    public KorvoSpriteAnimationClip? CurrentClip { get; private set; }

    public bool IsPlaying => CurrentClip is not null && m_CurrentBehaviour is { IsPlaying: true };

    protected override void OnUpdate() => m_CurrentBehaviour?.Update();

    /// <summary>Shows the clip's first picture at once. An unknown clip ends the one that plays.</summary>
    public void Play(int clipId)
    {
        CurrentClip = AnimationData?.AnimationClips.ElementAtOrDefault(clipId);
        if (CurrentClip is null)
            return;
        m_CurrentBehaviour ??= new KorvoSpriteAnimationBehaviour(this);
        m_CurrentBehaviour.Play(0);
    }

    public void Pause() => m_CurrentBehaviour?.Pause();

    public void Resume() => m_CurrentBehaviour?.Resume();
}
