using static Framework.KorvoSpriteAnimationClip;

namespace Framework;

/// <summary>A mesh sprite that plays clips, each in the way that its wrap mode says. It stands still while the game is paused.</summary>
[Requires(typeof(KorvoAnimatedSpritePauseHandler))]
public class KorvoAnimatedSprite : KorvoSprite
{
    /// <summary>May set <see cref="ClipId"/>: then that clip is played instead.</summary>
    public AnimationStartedDelegate? m_AnimationStartedDelegate;
    public AnimationEventDelegate? m_AnimationEventDelegate;

    /// <summary>At a clip's end, and at once for one that can't be played. Not after <see cref="Stop"/>.</summary>
    public AnimationCompletedDelegate? m_AnimationCompleteDelegate;

    [Authored] private KorvoSpriteAnimationData? m_AnimationData;
    [Authored] private int m_ClipId;

    private KorvoSpriteAnimationBehaviour? m_CurrentBehaviour;
    private int m_PlayCount;

    public delegate void AnimationStartedDelegate(KorvoAnimatedSprite sprite, int clipId);

    public delegate void AnimationEventDelegate(KorvoAnimatedSprite sprite, KorvoSpriteAnimationClip clip, KorvoSpriteAnimationFrame frame, int frameIndex);

    public delegate void AnimationCompletedDelegate(KorvoAnimatedSprite sprite, int clipId);

    /// <summary>Other clips begin with their first, unless the sprite is still being made.</summary>
    public KorvoSpriteAnimationData? AnimationData
    {
        get => m_AnimationData;
        set
        {
            if (m_AnimationData == value)
                return;
            m_AnimationData = value;
            ClipId = IsAttached ? 0 : m_ClipId;
        }
    }

    /// <summary>Setting it shows that clip's first picture, and plays nothing.</summary>
    public int ClipId
    {
        get => m_ClipId;
        set
        {
            m_ClipId = value;
            if (Chosen?.ClipFrames is [var first, ..])
                SwitchCollectionAndSprite(first.SpriteAtlas, first.SpriteId);
        }
    }

    [Authored] public bool PlayAutomaticallyOnStart { get; set; }
    [Authored] public bool PlayReverseOnStart { get; set; }

    /// <summary>None while nothing plays.</summary>
    public KorvoSpriteAnimationClip? CurrentClip { get; private set; }

    public bool IsUsingCustomBehaviour { get; private set; }
    public eWrapMode AnimationWrapMode => CurrentClip?.WrapMode ?? eWrapMode.ONCE;
    public bool IsPlaying => CurrentClip is not null && m_CurrentBehaviour is { IsPlaying: true };
    public bool IsReverse => CurrentClip is not null && m_CurrentBehaviour is { IsInReverse: true };

    /// <summary>In pictures, not in seconds.</summary>
    public float ClipTime => m_CurrentBehaviour?.ClipTime ?? 0f;

    private KorvoSpriteAnimationClip? Chosen => m_AnimationData?.AnimationClips.ElementAtOrDefault(m_ClipId);

    protected override void OnStart()
    {
        if (PlayAutomaticallyOnStart)
            Play(m_ClipId, PlayReverseOnStart);
    }

    protected override void OnUpdate() => m_CurrentBehaviour?.Update();

    public void Play(int clipId, bool playInReverse = false) => Play(clipId, 0, playInReverse);

    public void Play(string name, bool playInReverse = false) => PlayFromFrame(name, 0, playInReverse);

    public void PlayFromFrame(int clipId, int frame, bool playInReverse = false) => Play(clipId, frame, playInReverse);

    public void PlayFromFrame(string name, int frame, bool playInReverse = false) => Play(m_AnimationData?.GetClipIdByName(name) ?? -1, frame, playInReverse);

    /// <summary>A clip that is unknown or has no such frame ends the one that plays, and counts as completed.</summary>
    public void Play(int clipId, int frame, bool playInReverse)
    {
        m_PlayCount++;
        m_ClipId = clipId;
        m_AnimationStartedDelegate?.Invoke(this, clipId);
        m_CurrentBehaviour?.Stop();
        if (Chosen is not { } clip || Math.Max(frame, 0) >= clip.ClipFrames.Count)
        {
            OnAnimationCompleted();
            return;
        }
        CurrentClip = clip;
        CreateBehaviour();
        m_CurrentBehaviour!.Play(frame, playInReverse);
    }

    public void Pause() => m_CurrentBehaviour?.Pause();

    public void Resume() => m_CurrentBehaviour?.Resume();

    public void Stop()
    {
        m_CurrentBehaviour?.Stop();
        CurrentClip = null;
    }

    /// <summary>Goes to a place in the clip, 0 to 1.</summary>
    public void SetRatio(float ratio)
    {
        if (CurrentClip is not null)
            m_CurrentBehaviour?.ClipTime = Math.Clamp(ratio, 0f, 1f) * CurrentClip.ClipFrames.Count;
    }

    /// <summary>From the next clip on, whatever its wrap mode.</summary>
    public void SetCustomBehaviourForAllAnimations(KorvoSpriteAnimationBehaviour behaviour) => (m_CurrentBehaviour, IsUsingCustomBehaviour) = (behaviour, true);

    public void RemoveCustomBehaviour()
    {
        if (IsUsingCustomBehaviour)
            (m_CurrentBehaviour, IsUsingCustomBehaviour) = (null, false);
    }

    public void TriggerFrameEvent(int frameIndex)
    {
        if (CurrentClip is { } clip)
            m_AnimationEventDelegate?.Invoke(this, clip, clip.ClipFrames[frameIndex], frameIndex);
    }

    public void OnAnimationCompleted()
    {
        int playCount = m_PlayCount;
        m_AnimationCompleteDelegate?.Invoke(this, m_ClipId);

        // whoever was told may have begun the next one
        if (playCount == m_PlayCount)
            CurrentClip = null;
    }

    public void CreateBehaviour()
    {
        if (!IsUsingCustomBehaviour && IsCurrentBehaviourDifferentThen(AnimationWrapMode.EnumToString()))
            m_CurrentBehaviour = GetBehaviour(AnimationWrapMode);
    }

    public bool IsCurrentBehaviourDifferentThen(string name) => m_CurrentBehaviour?.BehaviourName != name;

    public virtual KorvoSpriteAnimationBehaviour GetBehaviour(eWrapMode wrapMode) => wrapMode switch
    {
        eWrapMode.ONCE => new KorvoSpriteAnimationBehaviourPlayOnce(this),
        eWrapMode.PING_PONG or eWrapMode.PING_PONG_ONCE => new KorvoSpriteAnimationBehaviourPingPong(this, looping: wrapMode == eWrapMode.PING_PONG),
        eWrapMode.SINGLE => new KorvoSpriteAnimationBehaviourSingleFrame(this),
        _ => new KorvoSpriteAnimationBehaviourPlayLoop(this),
    };
}
