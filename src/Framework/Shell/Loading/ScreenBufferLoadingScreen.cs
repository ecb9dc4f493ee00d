namespace Korvo.FlowManagerModule.LoadingScreens;

/// <summary>Holds the picture that was seen last, so that the screens behind it can be changed unseen.</summary>
public sealed class ScreenBufferLoadingScreen : LoadingScreen
{
    private const ClearMode CLEAR_FLAGS = ClearMode.DepthOnly;
    private const int CULLING_MASK = 0;
    private const float MAX_DEPTH = 100f;

    private readonly List<Camera> m_CameraInfo = [];
    private Camera? m_Camera;
    private Texture? m_RenderTexture;
    private bool m_IsRenderingToTexture;

    public enum eMode
    {
        /// <summary>The cameras rest meanwhile, and the picture is as fine as the window's.</summary>
        CAMERA,

        /// <summary>They go on drawing behind a picture of the given size and format.</summary>
        RENDER_TEXTURE,
    }

    [Authored] public eMode Mode { get; set; }

    [Authored] public TextureFormat TextureFormat { get; set; }

    [Authored] public (int Width, int Height) TextureSize { get; set; } = (1024, 1024);

    protected override void OnCreate()
    {
        m_DestroyOnHidden = m_DeactivateAfterLoading = false;

        // a window keeps no picture from one frame to the next, so both modes need a camera that shows the held one
        m_Camera = Owner.Add(new Camera { ClearMode = CLEAR_FLAGS, Order = MAX_DEPTH, LayerMask = CULLING_MASK, Enabled = false });
        Owner.Add(new Holding(this));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LetGo();
    }

    public override void Show(Action? onShown, Dictionary<string, object?>? flowParameters)
    {
        // what the last touch has changed belongs to the picture
        IsBusy = m_IsRenderingToTexture = true;
        m_Camera?.Enabled = true;
        DelayCall.ByOneFrame(() => base.Show(onShown, flowParameters));
    }

    protected override void OnShown()
    {
        base.OnShown();
        if (Mode != eMode.CAMERA || m_IsRenderingToTexture)
            return;
        m_CameraInfo.AddRange(SceneObject.FindAll<Camera>().Where(camera => camera.Enabled && camera != m_Camera));
        m_CameraInfo.ForEach(camera => camera.Enabled = false);
    }

    protected override void OnHidden()
    {
        LetGo();
        base.OnHidden();
    }

    private void LetGo()
    {
        m_Camera?.Enabled = m_IsRenderingToTexture = false;
        m_RenderTexture?.Destroy();
        m_RenderTexture = null;
        foreach (var camera in m_CameraInfo.Where(camera => camera.Exists()))
            camera.Enabled = true;
        m_CameraInfo.Clear();
    }

    private void OnRenderImage(in CameraPicture picture)
    {
        if (!m_IsRenderingToTexture)
        {
            if (m_RenderTexture is not null)
                picture.Replace(m_RenderTexture);
            return;
        }
        m_IsRenderingToTexture = false;
        var (width, height) = Mode == eMode.CAMERA ? (Screen.Width * Screen.PixelsPerUnit, Screen.Height * Screen.PixelsPerUnit) : TextureSize;
        m_RenderTexture ??= new Texture(width, height);
        picture.CopyTo(m_RenderTexture);
        if (Mode == eMode.RENDER_TEXTURE)
            m_RenderTexture.ReduceTo(TextureFormat);
    }

    private sealed class Holding(ScreenBufferLoadingScreen screen) : AfterEffect
    {
        protected override void OnPicture(in CameraPicture picture) => screen.OnRenderImage(picture);
    }
}
