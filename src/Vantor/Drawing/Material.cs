using SkiaSharp;

namespace Vantor;

/// <summary>
/// How a renderer's picture is drawn: texture, colour and the values that its shader's effects read.
/// Renderers may share one; see <see cref="Renderer.Material"/> for one's own.
/// </summary>
public sealed class Material : Asset
{
    public const string MAIN_TEXTURE = "_MainTex";
    public const string COLOR = "_Color";

    private readonly Dictionary<string, float> m_Floats = [];
    private readonly Dictionary<string, Color> m_Colors = [];
    private readonly Dictionary<string, Texture> m_Textures = [];
    private readonly Cutout m_Cutout = new();

    public Material(Shader? shader = null) => Shader = shader ?? Shader.Plain;

    /// <summary>A copy that shares the textures.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        Shader = original.Shader;
        Color = original.Color;
        MainTexture = original.MainTexture;
        TextureScale = original.TextureScale;
        TextureOffset = original.TextureOffset;
        m_Floats = new(original.m_Floats);
        m_Colors = new(original.m_Colors);
        m_Textures = new(original.m_Textures);
    }

    /// <summary>The renderer that has it for itself; none while it may be shared.</summary>
    internal Renderer? User { get; init; }

    public Shader Shader { get; set; }

    public Texture? MainTexture { get; set; }

    /// <summary>How often the texture repeats across a mesh.</summary>
    public Vector2 TextureScale { get; set; } = Vector2.One;

    /// <summary>Where the texture begins, in parts of it.</summary>
    public Vector2 TextureOffset { get; set; }

    /// <summary>Multiplies every pixel.</summary>
    public Color Color { get; set; } = Color.White;

    public bool HasProperty(string name) => Shader.Reads(name);

    /// <summary>0 when it was never set.</summary>
    public float GetFloat(string name) => m_Floats.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => m_Floats[name] = value;

    public void SetColor(string name, Color value)
    {
        if (name == COLOR)
            Color = value;
        else
            m_Colors[name] = value;
    }

    public Texture? GetTexture(string name) => name == MAIN_TEXTURE ? MainTexture : m_Textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? value)
    {
        if (name == MAIN_TEXTURE)
            MainTexture = value;
        else if (value is null)
            m_Textures.Remove(name);
        else
            m_Textures[name] = value;
    }

    protected override void OnUnload() => m_Cutout.Dispose();

    /// <summary>A part of a picture as the mask effect shows it, else the whole picture as it is.</summary>
    internal SKImage Cut(SKImage picture, ref SKRect part)
    {
        if (!Shader.Has(Effects.Mask))
            return picture;
        var mask = GetTexture("_SrcTex") ?? GetTexture("_MaskTex");
        var outline = GetTexture("_OutlineTex");
        return m_Cutout.Of(picture, ref part, mask.Exists() ? mask.Image : null, outline.Exists() ? outline.Image : null);
    }

    internal bool TryGetFloat(string name, out float value) => m_Floats.TryGetValue(name, out value);

    internal bool TryGetColor(string name, out Color value) => m_Colors.TryGetValue(name, out value);
}
