namespace Framework;

/// <summary>
/// Draws one named picture of an atlas as a mesh, at the resolution that suits the screen. A name that the atlas doesn't
/// know shows its first picture.
/// </summary>
[Requires(typeof(MeshRenderer))]
public class KorvoSprite : Component, IStoredAsList
{
    public const float DEFAULT_DPI = 132f;
    public const float DEFAULT_SCREEN_SCALE = 1f;

    private const int NO_OLD_ID = -1;

    private static readonly EngineLocal<float> m_CustomScreenScale = new(() => -1f);

    /// <summary>How scenes of the older format name the picture. Nothing is drawn until <see cref="OnBeforeSerialize"/> has made a name of it.</summary>
    [Authored] public int m_SpriteId = NO_OLD_ID;

    [Authored] private KorvoSpriteAtlasData? m_AtlasData;
    [Authored] private Color m_Color = Color.White;
    [Authored] private float m_Alpha = 1f;
    [Authored] private string m_CurrentSprite = "";
    [Authored] private bool m_UseVertexColor = true;

    private SpriteData? m_CurrentSpriteData;
    private string m_CurrentMaterialPath = "";
    private Material? m_CurrentMaterial;
    private Mesh? m_Mesh;
    private Color[] m_MeshColors = [];
    private AtlasDataResolution? m_Resolution;
    private MeshRenderer? m_MeshRenderer;
    private bool m_UsingOriginalMaterial = true;

    /// <summary>Pixels per unit of the screen: as the game sets it, else by the screen's density.</summary>
    public static float ScreenScale
    {
        get => m_CustomScreenScale.Value > 0f ? m_CustomScreenScale.Value : ScreenScaleOf(DeviceInfo.Model, Screen.DotsPerInch);
        set
        {
            if (value <= 0f || value == m_CustomScreenScale.Value)
                return;
            m_CustomScreenScale.Value = value;
            foreach (var sprite in SceneObject.FindAll<KorvoSprite>(includeInactive: true))
                sprite.Refresh(checkForOriginalMaterial: true);
        }
    }

    public bool UseVertexColor
    {
        get => m_UseVertexColor;
        set
        {
            if (m_UseVertexColor == value)
                return;
            m_UseVertexColor = value;
            Clean();
            Build(checkForOriginalMaterial: true);
        }
    }

    public Mesh? SpriteMesh
    {
        get
        {
            if (!m_Mesh.Exists() || m_Mesh.VertexCount == 0)
                Build(checkForOriginalMaterial: true);
            return m_Mesh;
        }
    }

    public KorvoSpriteAtlasData? AtlasData
    {
        get => m_AtlasData;
        set
        {
            if (m_AtlasData == value)
                return;
            m_AtlasData = value;
            m_Resolution = null;
            if (IsAttached)
                Build(checkForOriginalMaterial: true);
        }
    }

    /// <summary>The picture's place in the atlas's names. Unknown numbers are ignored.</summary>
    public int SpriteId
    {
        get => m_AtlasData == null ? 0 : Math.Max(m_AtlasData.IndexOf(m_CurrentSprite), 0);
        set
        {
            if (m_AtlasData != null && value >= 0 && value < m_AtlasData.SpriteCount)
                CurrentSprite = m_AtlasData.Sprites[value];
        }
    }

    public List<SpriteData> SpriteDataList => m_AtlasData?.GetCurrentResolutionSpriteDatas() ?? [];

    public string CurrentSprite
    {
        get => m_CurrentSprite;
        set
        {
            if (m_CurrentSprite == value)
                return;
            m_CurrentSprite = value;
            if (IsAttached)
                Refresh(checkForOriginalMaterial: false);
        }
    }

    public Color color
    {
        get => m_Color;
        set
        {
            if (m_Color == value)
                return;
            m_Color = value;
            m_Alpha = value.A;
            UpdateColors();
        }
    }

    public float Alpha
    {
        get => m_Alpha;
        set
        {
            m_Alpha = value;
            SetAlpha(value);
        }
    }

    /// <summary>Where its materials come from. None: the atlas's bundle, else the game's content.</summary>
    [Authored] public AssetBundle? SourceBundle { get; set; }

    public MeshRenderer MeshRenderer => m_MeshRenderer ??= Owner.GetOrAdd<MeshRenderer>();

    public AtlasDataResolution? Resolution => m_Resolution ??= GetResolution(getDefaultResolution: false);

    /// <summary>The box around it in the world.</summary>
    public Bounds Bounds => MeshRenderer.Bounds;

    protected override void OnCreate()
    {
        if (!m_Mesh.Exists() || m_Mesh.VertexCount == 0)
            Build(checkForOriginalMaterial: true);
    }

    protected override void OnDestroy()
    {
        m_AtlasData = null;
        m_CurrentMaterialPath = "";
        m_MeshColors = [];
        m_Resolution = null;
        m_Mesh = null;
    }

    /// <summary>One phone has a fine screen, but too little memory for fine pictures.</summary>
    public static float ScreenScaleOf(string deviceModel, float dotsPerInch)
        => deviceModel.Contains("iPhone4", StringComparison.OrdinalIgnoreCase) ? DEFAULT_SCREEN_SCALE : dotsPerInch / DEFAULT_DPI;

    /// <summary>None when the game has no shader of that name.</summary>
    public static Shader? FindShader(string name) => Shader.Find(name);

    public virtual void OnBeforeSerialize()
    {
        if (m_SpriteId >= 0 && m_AtlasData is { CreatedVersion.Length: > 0 } && m_SpriteId < m_AtlasData.SpriteCount)
            (m_CurrentSprite, m_SpriteId) = (m_AtlasData.GetSpriteDataByIndex(m_SpriteId).name, NO_OLD_ID);
    }

    public virtual void OnAfterDeserialize()
    {
    }

    /// <summary>Does nothing: a material that the game put there is the game's to take away.</summary>
    public void RevertToOriginalMaterial()
    {
    }

    public virtual void Refresh(bool checkForOriginalMaterial)
    {
        m_Resolution = null;
        Build(checkForOriginalMaterial);
    }

    public virtual void SwitchSprite(string name) => SpriteId = GetSpriteIdFromName(name);

    public int GetSpriteIdFromName(string name) => m_AtlasData == null ? 0 : Math.Max(m_AtlasData.IndexOf(name), 0);

    /// <summary>Nothing changes on the screen until a sprite is set.</summary>
    public virtual void SwitchCollection(KorvoSpriteAtlasData newAtlas)
    {
        SourceBundle = newAtlas.SourceBundle;
        if (m_AtlasData == newAtlas)
            return;
        m_AtlasData = newAtlas;
        m_SpriteId = NO_OLD_ID;
        m_CurrentSprite = "";
        m_Resolution = null;
    }

    public void SwitchCollectionAndSprite(KorvoSpriteAtlasData newAtlas, int newSpriteId)
    {
        SwitchCollection(newAtlas);
        SpriteId = newSpriteId;
    }

    public void SwitchCollectionAndSprite(KorvoSpriteAtlasData newAtlas, string newSpriteName)
    {
        SwitchCollection(newAtlas);
        SpriteId = GetSpriteIdFromName(newSpriteName);
    }

    /// <summary>The largest resolution that has the picture and is not too large for the screen, else the smallest.</summary>
    public AtlasDataResolution? GetResolution(bool getDefaultResolution)
    {
        var resolutions = m_AtlasData?.Resolutions ?? [];
        var chosen = resolutions.Count == 0 ? null : resolutions[^1];
        if (getDefaultResolution)
            return chosen;
        for (int i = resolutions.Count - 1; i >= 0; i--)
        {
            if (!AtlasDataExists(resolutions[i]))
                continue;
            if (ScreenScale < resolutions[i].Scale)
                break;
            chosen = resolutions[i];
        }
        return chosen;
    }

    public bool AtlasDataExists(AtlasDataResolution? resolution)
        => resolution != null && resolution.SpriteDataList.TryGetValue(m_CurrentSprite, out var data) && data.material.Length > 0;

    /// <summary>Lets go of the atlas; the picture stays until another one is set.</summary>
    public virtual void Unload(bool resourceUnload)
    {
        if (resourceUnload && m_CurrentMaterial.Exists())
        {
            m_CurrentMaterial.MainTexture?.Destroy();
            m_CurrentMaterial.Destroy();
        }
        m_AtlasData = null;
        m_CurrentMaterial = null;
        m_Resolution = null;
        m_CurrentSpriteData = null;
        m_CurrentMaterialPath = "";
    }

    /// <summary>Notes whether the renderer still shows the atlas's material or one that the game put there.</summary>
    public void CheckForOriginalMaterial() => m_UsingOriginalMaterial = IsCurrentMaterialOriginal();

    public virtual void Clean()
    {
        m_Mesh?.DestroyNow();
        m_Mesh = null;
        m_MeshColors = [];
        MeshRenderer.Mesh = null;
        MeshRenderer.SharedMaterial = null;
        m_Resolution = null;
    }

    public virtual void Build(bool checkForOriginalMaterial)
    {
        if (m_SpriteId != NO_OLD_ID)
            return;
        PreBuild();
        if (m_AtlasData == null || m_CurrentSpriteData == null)
            return;
        if (!m_Mesh.Exists())
            MeshRenderer.Mesh = m_Mesh = new Mesh();
        m_Mesh.Vertices = m_CurrentSpriteData.vertices;
        m_Mesh.TextureCoordinates = m_CurrentSpriteData.uvs;
        m_Mesh.Triangles = m_CurrentSpriteData.indices;
        if (m_UseVertexColor && m_MeshColors.Length != m_Mesh.VertexCount)
            m_MeshColors = new Color[m_Mesh.VertexCount];
        UpdateColors();
        if (checkForOriginalMaterial)
            CheckForOriginalMaterial();
        UpdateMaterial();
    }

    protected virtual void PreBuild()
    {
        if (m_AtlasData == null)
            return;
        if (m_AtlasData.SpriteCount > 0 && m_AtlasData.IndexOf(m_CurrentSprite) < 0)
            m_CurrentSprite = m_AtlasData.Sprites[0];
        m_CurrentSpriteData = Resolution?.SpriteDataList[m_CurrentSprite];
    }

    /// <summary>A material that the game put there stays; only its texture follows the sprite.</summary>
    protected virtual void UpdateMaterial()
    {
        var material = GetMaterial(m_CurrentSpriteData!.material);
        var shown = MeshRenderer.SharedMaterial;
        if (shown == null || m_UsingOriginalMaterial)
            MeshRenderer.SharedMaterial = material;
        else if (material != null && shown != material && shown.MainTexture != material.MainTexture)
            (SourceBundle is null ? MeshRenderer.Material : shown).MainTexture = material.MainTexture;
    }

    protected virtual void UpdateColors()
    {
        if (m_Mesh == null || m_MeshColors.Length == 0)
            return;
        Array.Fill(m_MeshColors, m_Color);
        m_Mesh.Colors = m_MeshColors;
    }

    protected virtual void SetAlpha(float alpha)
    {
        m_Color = m_Color.WithAlpha(alpha);
        UpdateColors();
    }

    protected virtual bool IsCurrentMaterialOriginal()
    {
        if (m_AtlasData == null || GetResolution(getDefaultResolution: true) is not { } resolution)
            return true;
        return MeshRenderer.SharedMaterial == null
            || (resolution.SpriteDataList.TryGetValue(m_CurrentSprite, out var data) && MeshRenderer.SharedMaterial == GetMaterial(data.material));
    }

    protected Material? GetMaterial(string resourcesPath)
    {
        SourceBundle ??= m_AtlasData?.SourceBundle;
        if (resourcesPath == m_CurrentMaterialPath)
            return m_CurrentMaterial;
        m_CurrentMaterialPath = resourcesPath;
        if (SourceBundle is null)
            m_CurrentMaterial = Resources.Load<Material>(resourcesPath);
        else if (SourceBundle.LoadAsset<Material>(Path.GetFileNameWithoutExtension(resourcesPath)) is { } material)
        {
            // a bundle brings only the shader's name
            material.Shader = FindShader(material.Shader.Name) ?? material.Shader;
            m_CurrentMaterial = material;
        }
        return m_CurrentMaterial;
    }
}
