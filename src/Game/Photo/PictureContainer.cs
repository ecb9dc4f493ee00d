namespace Game;

/// <summary>Shows the photo on its object's quad of one unit. A camera's covers the bounding box; one from the album is seen whole in it.</summary>
public sealed class PictureContainer : Component
{
    [Authored] public BoxCollider? m_BoundingBox;

    /// <summary>Off: it has no size until it gets a picture.</summary>
    [Authored] public bool m_DisplayOnStart = true;

    /// <summary>For as long as it shows a picture. None: the one that it has.</summary>
    [Authored] public Material? m_CameraTextureMaterial;

    [Authored] public CameraCaptureMask? m_CameraCaptureMask;

    /// <summary>Cameras' pictures lie on their side.</summary>
    [Authored] public bool m_IsPortrait;

    private BoxCollider? m_PictureContainerCollider;
    private bool m_IsInitialized;
    private Texture? m_Picture;

    public Renderer Renderer => Get<Renderer>()!;

    protected override void OnStart()
    {
        Init();
        if (!m_DisplayOnStart && m_Picture is null)
            Transform.LocalScale = Vector3.Zero;
    }

    protected override void OnDestroy() => m_Picture?.Destroy();

    public void Init()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        m_PictureContainerCollider = Get<BoxCollider>();
        if (m_PictureContainerCollider is null || m_BoundingBox is null)
            Dekorvo.LogWarning($"PictureContainer : {BoxFitting.MISSING_BOX}");
    }

    /// <param name="texture">Is the container's from now on.</param>
    /// <param name="deletePreviousTexture">Off: the one before is the caller's again.</param>
    public void SetTexture(Texture texture, bool isFromCamera, bool deletePreviousTexture)
    {
        Transform.LocalEulerAngles = new(0f, 0f, m_IsPortrait && isFromCamera ? 90f : 0f);
        Init();
        if (m_PictureContainerCollider is not null && m_BoundingBox is not null)
        {
            Transform.LocalScale = new((float)texture.Width / texture.Height, 1f, 1f);
            Transform.ScaleTo(m_PictureContainerCollider, m_BoundingBox.Transform.Position, m_BoundingBox.Bounds.Size, covers: isFromCamera);
            m_CameraCaptureMask?.ApplyTiling();
        }
        if (deletePreviousTexture && m_Picture is not null && m_Picture != texture)
        {
            m_Picture.DestroyNow();
            GenericFunctions.UnloadResources();
        }
        if (m_CameraTextureMaterial is not null)
            Renderer.SharedMaterial = m_CameraTextureMaterial;
        Renderer.Material.MainTexture = m_Picture = texture;
    }

    /// <summary>A copy of what lies inside the bounding box, as it is stored: a camera's picture still on its side. None without a picture.</summary>
    public Texture? GetTexture()
    {
        if (!m_Picture.Exists())
            return null;
        var seen = m_BoundingBox is null || m_PictureContainerCollider is null ? Vector3.One : m_BoundingBox.Bounds.Size / m_PictureContainerCollider.Bounds.Size;
        bool isOnItsSide = Math.Abs(Transform.Right.Y) > 0.5f;
        var (x, y, width, height) = m_Picture.MiddleOf(isOnItsSide ? new(seen.Y, seen.X) : new(seen.X, seen.Y));
        var copy = new Texture(width, height);
        copy.CopyFrom(m_Picture, x, y, width, height);
        copy.ReduceTo(TextureFormat.RGB24);
        return copy;
    }
}
