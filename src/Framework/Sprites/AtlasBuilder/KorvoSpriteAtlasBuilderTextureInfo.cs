namespace Framework;

/// <summary>One picture that goes into an atlas.</summary>
public sealed class KorvoSpriteAtlasBuilderTextureInfo
{
    public KorvoSpriteAtlasBuilderTextureInfo(string texturePath) => TexturePath = texturePath;

    /// <summary>The point of a picture that lies on its object's position.</summary>
    public enum eSpriteAnchor
    {
        TOP_LEFT,
        TOP_CENTER,
        TOP_RIGHT,
        MIDDLE_LEFT,
        MIDDLE_CENTER,
        MIDDLE_RIGHT,
        BOTTOM_LEFT,
        BOTTOM_CENTER,
        BOTTOM_RIGHT,
        CUSTOM,
    }

    /// <summary>Also names the picture: after its file, less the ending wherever that stands in it.</summary>
    public string TexturePath
    {
        get;
        set
        {
            field = value;
            string file = Path.GetFileName(value), ending = Path.GetExtension(value);
            Name = ending.Length > 0 ? file.Replace(ending, "", StringComparison.Ordinal) : file;
        }
    }

    public string Name { get; set; } = "";
    public eSpriteAnchor Anchor { get; set; } = eSpriteAnchor.MIDDLE_CENTER;
    public float CustomAnchorX { get; set; }
    public float CustomAnchorY { get; set; }
    public bool OverlapVertices { get; set; }
    public bool IsEmpty { get; set; }
}
