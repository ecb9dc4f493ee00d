/*
 * Counts time in pictures and, while playing, has each Update show the one that it has reached,
 * looping at the clip's end.
 */
namespace Framework;

/// <summary>Leads an animated sprite through the pictures of its clip.</summary>
public sealed class KorvoSpriteAnimationBehaviour(KorvoAnimatedSprite animatedSprite)
{
    private float m_ClipTime; // in pictures, not in seconds

    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Needs a current clip that has this frame: only Update wraps.
    /// </summary>
    public void Play(int frame)
    {
        m_ClipTime = frame;
        IsPlaying = true;
        SetFrame(frame);
    }

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = true;

    public void Update()
    {
        if (!IsPlaying || animatedSprite.CurrentClip is not { } clip)
            return;
        m_ClipTime += Time.Delta * clip.FPS;
        // The time itself isn't wrapped: 12.5 with 10 pictures gives 2.
        SetFrame((int)m_ClipTime % clip.ClipFrames.Count);
    }

    private void SetFrame(int frame)
    {
        var (atlas, sprite) = animatedSprite.CurrentClip!.ClipFrames[frame];
        animatedSprite.SwitchCollectionAndSprite(atlas, sprite);
    }
}
