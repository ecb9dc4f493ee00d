/*
 * Plays one clip when its button is pressed and another when it is released, after the base effect
 * has handled the event. An unset clip, or a missing AudioManager, means silence, not an error.
 */
namespace KorvoStudios.KorvoUI;

public sealed class SoundButtonEffect : KUIButtonEffect
{
    [Authored] public SoundClip? PressedSoundEffect { get; set; }

    [Authored] public SoundClip? ReleasedSoundEffect { get; set; }

    public static void PlaySoundEffect(SoundClip? clip)
    {
        if (clip is not null)
            AudioManager.Instance?.PlayUISFX(clip, true);
    }

    protected override void OnButtonPressed(IKUIButton button)
    {
        base.OnButtonPressed(button);
        PlaySoundEffect(PressedSoundEffect);
    }

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        PlaySoundEffect(ReleasedSoundEffect);
    }
}
