namespace Korvo.FlowManagerModule.LoadingScreens;

/// <summary>Holds the picture that was seen last, so that the screens behind it can be changed unseen.</summary>
public sealed class ScreenBufferLoadingScreen : LoadingScreen
{
    private SpriteRenderer? m_Picture;
    private Texture? m_RenderTexture;

    protected override void OnCreate()
    {
        m_DestroyOnHidden = m_DeactivateAfterLoading = false;
        m_Picture = Owner.Add(new SpriteRenderer { Size = new(Screen.Width, Screen.Height), Enabled = false });
        Owner.Layer = Layers.Find("GUI");
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_RenderTexture?.Destroy();
    }

    public override void Show(Action? onShown, Dictionary<string, object?>? flowParameters)
    {
        // what the last touch has changed belongs to the picture
        IsBusy = true;
        DelayCall.ByOneFrame(() => base.Show(onShown, flowParameters));
    }

    protected override void OnShown()
    {
        var cameras = SceneObject.FindAll<Camera>().Where(camera => camera.Enabled && camera.TargetTexture is null).OrderBy(camera => camera.Order).ToList();
        m_RenderTexture = ImageManager.RenderToTexture(cameras, Screen.Width * Screen.PixelsPerUnit, Screen.Height * Screen.PixelsPerUnit);
        m_Picture!.Sprite = m_RenderTexture is null ? null : new Sprite(m_RenderTexture);
        m_Picture.Enabled = true;
        base.OnShown();
    }

    protected override void OnHidden()
    {
        m_Picture!.Enabled = false;
        m_RenderTexture?.Destroy();
        m_RenderTexture = null;
        base.OnHidden();
    }
}
