namespace Framework;

/// <summary>
/// Keeps a decoration alive: plays its idle clip, number 0, again and again with waits between, and now and then another one. Neither may
/// be a looping clip, since those never complete.
/// </summary>
public sealed class AnimationLoopManager : Component
{
    private const string SOUND_EVENT = "triggerSound";
    private const float eyeAnimationWaitTime = 3f;

    [Authored] public AnimatedSprite? loopAnimation;
    [Authored] public LoopType loopType;

    /// <summary>Plays after the first one.</summary>
    [Authored] public int numberOfLoops = 1;
    [Authored] public LoopIntervalType loopIntervalType;
    [Authored] public float fixedWaitTimeBetweenLoop;
    [Authored] public float minWaitTimeBetweenLoop = 2f;
    [Authored] public float maxWaitTimeBetweenLoop = 5f;
    [Authored] public AfterLoopBehaviour afterLoopBehaviour;

    /// <summary>One for each marked frame of a clip, none for a silent one. What is heard is always the first that was played.</summary>
    [Authored] public List<SoundClip?> sfxListToPlayOnAnimationTrigger = [];

    /// <summary>The moving clip.</summary>
    [Authored] public int clipToPlayAfterRandomInterval;
    [Authored] public int minNumberOfLoopsBeforeAnimation = 2;
    [Authored] public int maxNumberOfLoopsBeforeAnimation = 6;

    /// <summary>Waits three seconds more before every play.</summary>
    [Authored] public bool isEyeAnimation;

    private int loop;
    private int loopsDoneBeforeMovingAnimation;
    private bool isFirstTimePlaying = true;
    private int triggerIndex;
    private SoundSource? m_audioSource;
    private bool m_mailShowing;
    private float? m_SecondsToWait;

    public enum LoopType { InfiniteLoop, FixedLoop }

    public enum LoopIntervalType { RandomLoopInterval, FixedLoopInterval }

    public enum AfterLoopBehaviour { Stay, Hide }

    protected override void OnStart()
    {
        loopAnimation?.Completed += AnimationComplete;
        loopAnimation?.FrameEvent += AnimationEventSFX;
        Loop();
    }

    protected override void OnUpdate()
    {
        if ((m_SecondsToWait -= Time.Delta) <= 0f)
            PlayNext();
    }

    protected override void OnDestroy()
    {
        loopAnimation?.Completed -= AnimationComplete;
        loopAnimation?.FrameEvent -= AnimationEventSFX;
        if (sfxListToPlayOnAnimationTrigger.Count > 0)
            AudioManager.Instance?.StopSFX();
        AudioManager.Instance?.RemoveAnimationSFX(m_audioSource);
    }

    /// <summary>Begins the wait for the next play.</summary>
    public void Loop()
    {
        if (loopAnimation is null)
            return;
        m_SecondsToWait = (isEyeAnimation ? eyeAnimationWaitTime : 0f) + (isFirstTimePlaying ? 0f : GetWaitTime());
        if (isFirstTimePlaying && !isEyeAnimation)
            PlayNext();
    }

    public float GetWaitTime()
        => loopIntervalType == LoopIntervalType.FixedLoopInterval ? fixedWaitTimeBetweenLoop : Dice.Range(minWaitTimeBetweenLoop, maxWaitTimeBetweenLoop);

    public void PlayMovingAnimationAtRandom()
    {
        bool isDrawn = Dice.Range(0, maxNumberOfLoopsBeforeAnimation + 1) == maxNumberOfLoopsBeforeAnimation;
        if ((isDrawn && loopsDoneBeforeMovingAnimation >= minNumberOfLoopsBeforeAnimation) || loopsDoneBeforeMovingAnimation > maxNumberOfLoopsBeforeAnimation)
        {
            PlayMovingAnimation();
            loopsDoneBeforeMovingAnimation = 0;
        }
        else
        {
            PlayIdleAnimation();
            loopsDoneBeforeMovingAnimation++;
        }
    }

    public void PlayMovingAnimation() => loopAnimation?.Play(clipToPlayAfterRandomInterval);

    public void PlayIdleAnimation()
    {
        triggerIndex = 0;
        loopAnimation?.Play(0);
    }

    /// <summary>Marked frames are silent until <see cref="MailSent"/>.</summary>
    public void SendMail() => m_mailShowing = true;

    public void MailSent() => m_mailShowing = false;

    public void AnimationComplete(AnimatedSprite sprite, int clipId)
    {
        triggerIndex = 0;
        Show(false);
        if (loopType == LoopType.InfiniteLoop || loop < numberOfLoops)
            Loop();
    }

    public void AnimationEventSFX(AnimatedSprite sprite, SpriteClip clip, SpriteFrame frame, int frameIndex)
    {
        if (frame.Event != SOUND_EVENT || sfxListToPlayOnAnimationTrigger.ElementAtOrDefault(triggerIndex++) is not { } sound)
            return;
        if (!m_audioSource.Exists())
            m_audioSource = AudioManager.Instance?.AddAnimationSFX(sound);
        if (!m_mailShowing)
            m_audioSource?.Play();
    }

    private void PlayNext()
    {
        m_SecondsToWait = null;
        if (isFirstTimePlaying)
        {
            isFirstTimePlaying = false;
            PlayMovingAnimation();
            return;
        }
        Show(true);
        if (clipToPlayAfterRandomInterval != 0)
            PlayMovingAnimationAtRandom();
        else
            PlayIdleAnimation();
        loop++;
    }

    private void Show(bool isShown)
    {
        if (afterLoopBehaviour != AfterLoopBehaviour.Hide || loopAnimation is null)
            return;
        loopAnimation.Stop();
        loopAnimation.Enabled = isShown;
    }
}
