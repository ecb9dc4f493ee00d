using static Framework.KorvoSpriteAnimationClip;

namespace Framework;

/// <summary>Leads an animated sprite through the pictures of its clip. Its kinds say which picture belongs to a time.</summary>
public abstract class KorvoSpriteAnimationBehaviour(KorvoAnimatedSprite animatedSprite, string behaviourName)
{
    protected KorvoSpriteAnimationClip? m_CurrentClip;

    /// <summary>In pictures, not in seconds.</summary>
    protected float m_ClipTime;

    private int m_PreviousFrame = -1;

    /// <summary>Grows with every start and stop: whoever hears of a frame may do either.</summary>
    private int m_Run;

    public bool IsPlaying { get; private set; }
    public bool IsInReverse { get; private set; }
    public string BehaviourName => behaviourName;

    public float ClipTime
    {
        get => m_ClipTime;
        set
        {
            if (m_CurrentClip is not null && Show((int)Math.Clamp(value, 0f, FrameCount - 1)))
                m_ClipTime = value;
        }
    }

    protected int FrameCount => m_CurrentClip!.ClipFrames.Count;

    /// <param name="frame">Shown at once, also in reverse. Below 0: nothing is shown before the first step.</param>
    public virtual void Play(int frame, bool playInReverse)
    {
        m_Run++;
        m_CurrentClip = animatedSprite.CurrentClip;
        m_ClipTime = Math.Max(frame, 0);
        m_PreviousFrame = Math.Max(frame - 1, -1);
        (IsPlaying, IsInReverse) = (true, playInReverse);
        if (frame >= 0)
            SetFrame(frame);
    }

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = true;

    public void Stop()
    {
        m_Run++;
        (IsPlaying, m_PreviousFrame, m_CurrentClip) = (false, -1, null);
    }

    public virtual void Update()
    {
        if (!IsPlaying || m_CurrentClip is null)
            return;
        m_ClipTime += Time.Delta * m_CurrentClip.FPS;
        if (Show(GetNextFrame(out bool isCompleted)) && isCompleted)
            OnAnimationEnded();
    }

    public abstract int GetNextFrame(out bool isCompleted);

    /// <summary>Every frame on the way there raises its event, counted forwards around the clip.</summary>
    public virtual void SetFrame(int nextFrame)
    {
        if (nextFrame == m_PreviousFrame || m_CurrentClip?.ClipFrames is not { } frames)
            return;
        int previous = m_PreviousFrame, run = m_Run;
        m_PreviousFrame = nextFrame;
        animatedSprite.SwitchCollectionAndSprite(frames[nextFrame].SpriteAtlas, frames[nextFrame].SpriteId);
        int last = nextFrame >= previous ? nextFrame : nextFrame + frames.Count;
        for (int i = previous + 1; i <= last && run == m_Run; i++)
        {
            if (frames[i % frames.Count].TriggerEvent)
                animatedSprite.TriggerFrameEvent(i % frames.Count);
        }
    }

    public void OnAnimationEnded()
    {
        Stop();
        animatedSprite.OnAnimationCompleted();
    }

    /// <summary>The frame of the clip time, counted from the one end or the other, round and round.</summary>
    protected int FrameAtTime(bool isBackwards)
    {
        int frame = Math.Max((int)m_ClipTime, 0) % FrameCount;
        return isBackwards ? FrameCount - 1 - frame : frame;
    }

    /// <summary>False: a listener has ended this run.</summary>
    private bool Show(int frame)
    {
        int run = m_Run;
        SetFrame(frame);
        return run == m_Run;
    }
}

public sealed class KorvoSpriteAnimationBehaviourPlayLoop(KorvoAnimatedSprite animatedSprite)
    : KorvoSpriteAnimationBehaviour(animatedSprite, nameof(eWrapMode.LOOP))
{
    public override int GetNextFrame(out bool isCompleted)
    {
        isCompleted = false;
        return FrameAtTime(IsInReverse);
    }
}

public sealed class KorvoSpriteAnimationBehaviourPlayOnce(KorvoAnimatedSprite animatedSprite)
    : KorvoSpriteAnimationBehaviour(animatedSprite, nameof(eWrapMode.ONCE))
{
    // forwards the last frame has its full time; in reverse the clip ends as soon as frame 0 is reached
    public override int GetNextFrame(out bool isCompleted)
    {
        isCompleted = m_ClipTime >= (IsInReverse ? FrameCount - 1 : FrameCount);
        return !isCompleted ? FrameAtTime(IsInReverse) : IsInReverse ? 0 : FrameCount - 1;
    }
}

public sealed class KorvoSpriteAnimationBehaviourSingleFrame(KorvoAnimatedSprite animatedSprite)
    : KorvoSpriteAnimationBehaviour(animatedSprite, nameof(eWrapMode.SINGLE))
{
    public override int GetNextFrame(out bool isCompleted)
    {
        isCompleted = true;
        return 0;
    }
}

/// <summary>There and back, without showing an end twice.</summary>
public sealed class KorvoSpriteAnimationBehaviourPingPong(KorvoAnimatedSprite animatedSprite, bool looping)
    : KorvoSpriteAnimationBehaviour(animatedSprite, looping ? nameof(eWrapMode.PING_PONG) : nameof(eWrapMode.PING_PONG_ONCE))
{
    private bool m_IsGoingForward = true;
    private bool m_HasChangedDirection;

    public override void Play(int frame, bool playInReverse)
    {
        (m_IsGoingForward, m_HasChangedDirection) = (!playInReverse, false);
        base.Play(frame, playInReverse);
    }

    public override int GetNextFrame(out bool isCompleted)
    {
        while (m_ClipTime >= FrameCount)
        {
            isCompleted = !looping && m_HasChangedDirection;
            if (isCompleted)
                return IsInReverse ? FrameCount - 1 : 0;
            (m_IsGoingForward, m_HasChangedDirection) = (!m_IsGoingForward, true);
            m_ClipTime -= Math.Max(FrameCount - 1, 1);
        }
        isCompleted = false;
        return FrameAtTime(!m_IsGoingForward);
    }
}
