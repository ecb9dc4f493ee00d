using KorvoStudios.Videos.Utilities;

namespace KorvoStudios.Videos.Output.Video;

/// <summary>Where a video's picture goes. It takes the video's shape with the first frame.</summary>
public abstract class VideoTarget : Component
{
    protected FilmAspect m_AspectRatio;
    protected Vector2 m_Size;

    /// <summary>The player is to set itself up anew.</summary>
    public event Action<VideoTarget>? Modified;

    public abstract FilmRenderMode RenderMode { get; }

    public virtual void Resize(Vector2 size, FilmAspect aspectRatio)
    {
        (m_AspectRatio, m_Size) = (aspectRatio, size);
        if (ScalingMethods.GetMethod(aspectRatio) is { } scale)
            SetScaledSize(scale(size, GetTargetSize()));
    }

    public abstract Vector2 GetTargetSize();

    public abstract void SetScaledSize(Vector2 size);

    public void NotifyModified() => Modified?.Invoke(this);
}

/// <summary>Behind or in front of all that the interface's camera sees.</summary>
public sealed class CameraVideoTarget : VideoTarget
{
    /// <summary>Its size is changed: never the main camera, nor that of the interface.</summary>
    [Authored] public Camera? m_Camera;
    [Authored] public float m_CameraAlpha = 1f;
    [Authored] public eCameraPlane m_CameraPlane;

    public enum eCameraPlane { FarClip, NearClip }

    public override FilmRenderMode RenderMode => (FilmRenderMode)m_CameraPlane;

    public Camera? TargetCamera => GetCamera();

    public float TargetCameraAlpha => m_CameraAlpha;

    public Camera? GetCamera() => (CameraManager.Current is { } cameras ? cameras.GUICamera : m_Camera) ?? Camera.Main;

    public override Vector2 GetTargetSize() => m_Camera.Exists() ? new Vector2(2f, 1f) * m_Camera.OrthographicSize : default;

    public override void SetScaledSize(Vector2 size) => m_Camera?.OrthographicSize = size.Y;
}

public sealed class RenderTextureVideoTarget : VideoTarget
{
    [Authored] public Texture? m_Texture;

    public override FilmRenderMode RenderMode => FilmRenderMode.RenderTexture;

    /// <summary>Another one after a change of size: whoever shows it listens to <see cref="VideoTarget.Modified"/>.</summary>
    public Texture? TargetTexture
    {
        get => m_Texture;
        set => SetTargetTexture(value);
    }

    public void SetTargetTexture(Texture? texture)
    {
        m_Texture = texture;
        NotifyModified();
    }

    public override Vector2 GetTargetSize() => m_Texture.Exists() ? m_Texture.Size : default;

    public override void SetScaledSize(Vector2 size)
    {
        var (width, height) = (System.Math.Max((int)size.X, 1), System.Math.Max((int)size.Y, 1));

        // Whole pixels change the shape a little. Without this, each frame would fit the changed shape again, until nothing is left.
        if (!m_Texture.Exists() || (System.Math.Abs(width - m_Texture.Width) <= 1 && System.Math.Abs(height - m_Texture.Height) <= 1))
            return;
        m_Texture.Release();
        SetTargetTexture(new Texture(width, height) { Name = m_Texture.Name });
    }
}

/// <summary>In the place of a texture of a renderer's material.</summary>
public abstract class RendererVideoTarget : VideoTarget
{
    [Authored] public Renderer? m_Renderer;

    public override FilmRenderMode RenderMode => FilmRenderMode.MaterialOverride;

    public Renderer? TargetMaterialRenderer => GetRenderer();

    [Authored] public string TargetMaterialProperty { get; set; } = Material.MAIN_TEXTURE;

    protected Renderer? GetRenderer() => m_Renderer;
}

/// <summary>For a mesh of one by one: its scale is its size.</summary>
public sealed class MeshRendererVideoTarget : RendererVideoTarget
{
    private Transform? m_Transform;

    protected override void OnCreate() => m_Transform = m_Renderer?.Transform;

    public override Vector2 GetTargetSize() => m_Transform?.LocalScale.AsVector2() ?? default;

    public override void SetScaledSize(Vector2 size) => m_Transform?.LocalScale = new(size, m_Transform.LocalScale.Z);
}

/// <summary>For a sprite whose object has a <see cref="Rectangle"/>, which gives the room. Nothing is seen before the first frame.</summary>
public sealed class SpriteRendererVideoTarget : RendererVideoTarget
{
    private Rectangle? m_RectTransform;
    private SpriteRenderer? m_SpriteRenderer;

    protected override void OnCreate()
    {
        (m_RectTransform, m_SpriteRenderer) = (m_Renderer?.Get<Rectangle>(), m_Renderer as SpriteRenderer);
        m_RectTransform?.Transform.LocalScale = Vector3.Zero;
        m_SpriteRenderer?.Sprite = new Sprite(new Texture(1, 1));
    }

    public override Vector2 GetTargetSize() => m_RectTransform?.Size ?? default;

    public override void SetScaledSize(Vector2 size) => m_RectTransform?.Transform.LocalScale = new(size, 0f);
}
