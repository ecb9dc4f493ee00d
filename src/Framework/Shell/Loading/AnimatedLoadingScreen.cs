using System.Collections;

namespace Framework;

/// <summary>Movements by name. A loading screen plays one of them at a time.</summary>
public abstract class LoadingAnimation : Component
{
    /// <summary>Begins a movement and answers its length in seconds; 0 when there is none of that name.</summary>
    public abstract float Play(string movement);
}

/// <summary>A loading screen that comes, moves for a while, and goes.</summary>
public sealed class AnimatedLoadingScreen : LoadingScreen
{
    [Authored] public string m_ShowAnimation = "Start";
    [Authored] public string m_HideAnimation = "End";
    [Authored] public string m_LoopingAnimation = "Cycle";

    /// <summary>Keeps it from flashing by when there is little to load.</summary>
    [Authored] public int m_MinimumLoops = 1;

    private readonly Timer m_AnimationTimer = new() { IsHandlingPauseManager = true };
    private LoadingAnimation? m_Animation;
    private string m_CurrentAnimation = "";
    private int m_NumberOfLoops;

    protected override void OnCreate()
    {
        m_Animation = GetInChildren<LoadingAnimation>(includeInactive: true);
        if (m_Animation is null)
            Dekorvo.LogWarning(FlowManager.SCRIPT_NAME, $"The loading screen '{Name}' doesn't move: there is no {nameof(LoadingAnimation)} on it or below.");
        m_AnimationTimer.m_OnDone = OnAnimationTimerDone;
    }

    protected override void OnUpdate() => m_AnimationTimer.Update();

    protected override void StartShowSequence()
    {
        m_NumberOfLoops = 0;
        base.StartShowSequence();
    }

    protected override void OnShowSequenceStarted() => PlayAnimation(m_ShowAnimation);

    protected override void OnShown()
    {
        base.OnShown();
        PlayAnimation(m_LoopingAnimation);
    }

    protected override void StartHideSequence() => StartRoutine(HideAfterLoops());

    protected override void OnHidingSequenceStarted() => PlayAnimation(m_HideAnimation);

    private IEnumerator HideAfterLoops()
    {
        while (m_NumberOfLoops < m_MinimumLoops)
            yield return null;
        OnHidingSequenceStarted();
    }

    // without a movement the time is 0, so that the step ends with the next frame
    private void PlayAnimation(string movement)
    {
        m_CurrentAnimation = movement;
        m_AnimationTimer.Start(m_Animation?.Play(movement) ?? 0f);
    }

    private void OnAnimationTimerDone()
    {
        if (m_CurrentAnimation == m_ShowAnimation)
            OnShown();
        else if (m_CurrentAnimation == m_HideAnimation)
            OnHidden();
        else
            OnCycle();
    }

    private void OnCycle()
    {
        m_NumberOfLoops++;
        m_AnimationTimer.Restart();
    }
}
