namespace Framework;

/// <summary>Holds a sprite's clip while the game is paused. One that stood still before stays so afterwards.</summary>
[OnePerObject]
public sealed class KorvoAnimatedSpritePauseHandler : PausableBehaviour
{
    private bool m_IsPaused;

    protected override void OnPaused()
    {
        if (Get<KorvoAnimatedSprite>() is not { IsPlaying: true } sprite)
            return;
        sprite.Pause();
        m_IsPaused = true;
    }

    protected override void OnResumed()
    {
        if (m_IsPaused)
            Get<KorvoAnimatedSprite>()?.Resume();
        m_IsPaused = false;
    }
}
