/*
 * Shows one of two textures on the button's renderer: the pushed one while a claimed press is
 * held, the idle one otherwise. OnCreate keeps the starting position and scale for Init, and
 * OnStart loads both textures and shows the idle face. The button events then go through Show,
 * which changes the flag and the texture together.
 */
namespace Framework;

/// <summary>A button whose two faces are whole textures on its own renderer.</summary>
public sealed class NativeMoviePlayerSkipButton : UIButton
{
    public const string IDLE_TEXTURE = "SkipButton_Big";
    public const string PUSHED_TEXTURE = "SkipButtonPushed_Big";
    public const string SHADER = "Unlit/Transparent";

    /// <summary>Where the game keeps the two textures, with its closing slash.</summary>
    [Authored] public string m_TextureFolder = "";

    private Renderer? m_Renderer;
    private Texture? m_IdleTexture;
    private Texture? m_PushedTexture;
    private bool m_IsButtonDown;
    private Vector3 m_DefaultLocalPosition;
    private Vector3 m_DefaultLocalScale;

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_DefaultLocalPosition, m_DefaultLocalScale) = (Transform.LocalPosition, Transform.LocalScale);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_IdleTexture = Resources.Load<Texture>(m_TextureFolder + IDLE_TEXTURE);
        m_PushedTexture = Resources.Load<Texture>(m_TextureFolder + PUSHED_TEXTURE);
        m_Renderer = Get<Renderer>();
        // Without the shader the renderer keeps the material it has. This comes before Show, which
        // writes the texture into whichever material is there.
        if (Shader.Find(SHADER) is { } shader)
            m_Renderer?.Material = new Material(shader);
        Show(isDown: false);
    }

    /// <summary>
    /// Needs OnCreate to have run; until then the stored scale is zero, and the button would shrink
    /// to nothing.
    /// </summary>
    public void Init(bool isVisible)
    {
        (Transform.LocalPosition, Transform.LocalScale) = (m_DefaultLocalPosition, m_DefaultLocalScale);
        Owner.IsActive = isVisible;
    }

    public override bool OnButtonDown()
    {
        bool isClaimed = base.OnButtonDown();
        // A press that the base does not claim keeps the idle face, and a repeated one does not
        // set the texture again.
        if (isClaimed && !m_IsButtonDown)
            Show(isDown: true);
        return isClaimed;
    }

    public override void OnButtonUp()
    {
        Show(isDown: false);
        base.OnButtonUp();
    }

    // a press that skips nothing yet must not leave it pushed
    public override void OnButtonFire()
    {
        Show(isDown: false);
        base.OnButtonFire();
    }

    public override void OnButtonCancel()
    {
        Show(isDown: false);
        base.OnButtonCancel();
    }

    private void Show(bool isDown)
    {
        m_IsButtonDown = isDown;
        m_Renderer?.Material.MainTexture = isDown ? m_PushedTexture : m_IdleTexture;
    }
}
