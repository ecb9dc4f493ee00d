namespace Framework;

/// <summary>One picture of an atlas at one resolution, as a mesh whose origin is the picture's anchor.</summary>
public sealed class SpriteData
{
    public string name = "";
    public Vector3[] vertices = [];
    public Vector2[] uvs = [];
    public int[] indices = [0, 3, 1, 2, 3, 0];

    /// <summary>Path of the material of the atlas page; empty: this resolution has no such picture.</summary>
    public string material = "";

    // what the tool that built it has left; the anchor is in the vertices already
    public string sourceTextureGUID = "";
    public KorvoSpriteAtlasBuilderTextureInfo.eSpriteAnchor anchor = KorvoSpriteAtlasBuilderTextureInfo.eSpriteAnchor.MIDDLE_CENTER;
}

/// <summary>One picture of an atlas of the older format, which had one resolution. It is kept for tools, and never drawn.</summary>
public sealed class LegacySpriteData
{
    public string name = "";
    public Vector3[] vertices = [];
    public Vector2[] uvs = [];
    public int[] indices = [0, 3, 1, 2, 3, 0];
    public Material? material;
    public string sourceTextureGUID = "";
}

/// <summary>An atlas at one resolution.</summary>
public sealed class AtlasDataResolution(float scale)
{
    private readonly DictionaryStringSpriteData m_SpriteDataList = [];

    /// <summary>The screen scale that it is made for.</summary>
    public float Scale { get; set; } = scale;

    public DictionaryStringSpriteData SpriteDataList => m_SpriteDataList;

    public void ClearData() => m_SpriteDataList.Clear();

    public override string ToString() => $"@{Scale}x";
}
