namespace Framework;

/// <summary>Plays a sound whenever the animation beside or below it shows a frame that asks for one.</summary>
public sealed class AnimationSoundsManager : Component
{
    private const int PLAY_SOUND_EVENT = 1;
    private const float VOLUME = 0.5f;

    [Authored] public SoundClip? animationSound;
    [Authored] public AnimatedSprite? animatedSprite;

    protected override void OnStart()
    {
        animatedSprite = GetInChildren<AnimatedSprite>();
        if (animatedSprite.Exists())
            animatedSprite.FrameEvent += OnFrameEvent;
    }

    protected override void OnDestroy()
    {
        if (animatedSprite is not null)
            animatedSprite.FrameEvent -= OnFrameEvent;
        animationSound = null;
    }

    private void OnFrameEvent(AnimatedSprite sprite, SpriteClip clip, SpriteFrame frame, int index)
    {
        if (frame.EventNumber == PLAY_SOUND_EVENT)
            AudioManager.Instance?.PlaySFX(animationSound, 0f, VOLUME);
    }
}
