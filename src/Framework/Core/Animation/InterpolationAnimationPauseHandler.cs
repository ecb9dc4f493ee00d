namespace Framework;

/// <summary>Holds an animation while the game is paused. One that begins during the pause moves: it belongs to what paused the game.</summary>
[OnePerObject]
public sealed class InterpolationAnimationPauseHandler : PausableBehaviour
{
    protected override void OnPaused() => Get<InterpolationAnimation>()?.Pause(true);

    protected override void OnResumed() => Get<InterpolationAnimation>()?.Pause(false);
}
