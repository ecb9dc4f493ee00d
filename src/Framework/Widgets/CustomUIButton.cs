namespace Framework;

/// <summary>A flow button whose face is one of the engine's animated sprites, and may be clipped.</summary>
public class CustomUIButton : ActionUIButton
{
    private const int UP_SPRITE = 0, DOWN_SPRITE = 1;

    /// <summary>Plays the clips that are named like the button's two faces.</summary>
    [Authored] public AnimatedSprite? m_AnimatedSprite;

    /// <summary>Else the animated sprite on this shows its first picture, and its second while the button is down.</summary>
    [Authored] public SceneObject? m_AgeGateSpriteObject;
    [Authored] public ClippingShaderManager? m_ClippingShaderManager;

    public override bool OnButtonDown()
    {
        // one that takes no finger would never hear of its end
        if (IsActive() && m_IsEnabled)
            Show(m_ButtonDownSpriteName, DOWN_SPRITE);
        return base.OnButtonDown();
    }

    public override void OnButtonUp()
    {
        Show(m_ButtonUpSpriteName, UP_SPRITE);
        base.OnButtonUp();
    }

    public override void OnButtonFire()
    {
        Show(m_ButtonUpSpriteName, UP_SPRITE);
        base.OnButtonFire();
    }

    public override void OnButtonCancel()
    {
        Show(m_ButtonUpSpriteName, UP_SPRITE);
        base.OnButtonCancel();
    }

    private void Show(string clip, int spriteId)
    {
        if (clip.Length > 0 && m_AnimatedSprite is not null)
            m_AnimatedSprite.Play(clip);
        else if (clip.Length > 0)
            m_AgeGateSpriteObject?.Get<AnimatedSprite>()?.SetSprite(spriteId);
        m_ClippingShaderManager?.RefreshShader();
    }
}
