using KorvoStudios.Settings.UI;

namespace Game;

/// <summary>The button to the parents' part with pictures of its own.</summary>
public sealed class MirelleDressUpInfoMenuButton : InfoMenuButton
{
    private const int AGE_GATE_BUTTON_DOWN_ID = 1;
    private const int AGE_GATE_BUTTON_UP_ID = 0;

    /// <summary>Has a clip for each picture. None: <see cref="m_AgeGateSpriteObject"/> shows them.</summary>
    [Authored] public AnimatedSprite? m_SpriteAnimation;
    [Authored] public SceneObject? m_AgeGateSpriteObject;
    [Authored] public ClippingShaderManager? m_ClippingShaderManager;

    public override bool OnButtonDown()
    {
        Show(m_ButtonDownSpriteName, AGE_GATE_BUTTON_DOWN_ID);
        return base.OnButtonDown();
    }

    public override void OnButtonUp()
    {
        Show(m_ButtonUpSpriteName, AGE_GATE_BUTTON_UP_ID);
        base.OnButtonUp();
    }

    public override void OnButtonFire()
    {
        Show(m_ButtonUpSpriteName, AGE_GATE_BUTTON_UP_ID);
        base.OnButtonFire();
    }

    private void Show(string clip, int picture)
    {
        if (clip.Length > 0)
        {
            if (m_SpriteAnimation.Exists())
                m_SpriteAnimation.Play(clip);
            else
                m_AgeGateSpriteObject?.Get<AnimatedSprite>()?.SetSprite(picture);
        }
        m_ClippingShaderManager?.RefreshShader();
    }
}
