namespace Framework;

/// <summary>The pictures of an atlas by name, and their meshes for each resolution that the atlas was made in.</summary>
public class KorvoSpriteAtlasData : Component
{
    public const int INVALID_RESOLITION_INDEX = -1;

    // read only once made, so copies of a sprite may share them
    [Authored] private AtlasDataResolution[] m_Resolutions = [];
    [Authored] private string[] m_Sprites = [];
    [Authored] private string m_AtlasName = "";
    private int m_CurrentResolutionIndex = INVALID_RESOLITION_INDEX;

    public string AtlasName
    {
        get => m_AtlasName;
        set => m_AtlasName = value;
    }

    /// <summary>Where its materials come from. None: the game's content.</summary>
    [Authored] public AssetBundle? SourceBundle { get; set; }

    /// <summary>Of the tools that made it and that built it last; empty for the older format.</summary>
    [Authored] public string CreatedVersion { get; init; } = "";
    [Authored] public string GeneratedVersion { get; init; } = "";

    [Authored] public List<LegacySpriteData> LegacySpriteDataList { get; set; } = [];

    public int SpriteCount => m_Sprites.Length;

    /// <summary>Largest scale first; the last one is the default.</summary>
    public IReadOnlyList<AtlasDataResolution> Resolutions
    {
        get => m_Resolutions;
        init => m_Resolutions = [.. value];
    }

    /// <summary>A sprite's id is its place here.</summary>
    public IReadOnlyList<string> Sprites
    {
        get => m_Sprites;
        init => m_Sprites = [.. value];
    }

    public List<SpriteData> SpriteDataList => GetCurrentResolutionSpriteDatas();

    /// <summary>The atlas of a built texture, shared by all sprites that draw from it. Throws when there is none.</summary>
    public static KorvoSpriteAtlasData Load(string path)
        => Resources.Load<Template>(path)?.Root.Get<KorvoSpriteAtlasData>()
            ?? throw new ArgumentException($"There is no atlas '{path}': its pictures belong into content/art/ui.");

    public SpriteData GetSpriteDataByIndex(int index) => GetSpriteDataByIndex(m_Resolutions.Length - 1, index);

    public SpriteData GetSpriteDataByIndex(int resolution, int index)
        => m_Resolutions.Length == 0 ? new SpriteData() : m_Resolutions[resolution].SpriteDataList[m_Sprites[index]];

    public virtual SpriteData GetCurrentResolutionSpriteDataByIndex(int index)
    {
        if (m_CurrentResolutionIndex == INVALID_RESOLITION_INDEX)
            m_CurrentResolutionIndex = GetCurrentResolutionIndex();
        return GetSpriteDataByIndex(m_CurrentResolutionIndex, index);
    }

    public virtual List<SpriteData> GetCurrentResolutionSpriteDatas()
        => m_Resolutions.Length == 0 ? [] : [.. m_Resolutions[GetCurrentResolutionIndex()].SpriteDataList.KorvoSpriteDictionaryData.Values];

    /// <summary>The largest resolution that is not too large for the screen.</summary>
    public virtual int GetCurrentResolutionIndex()
    {
        int index = m_Resolutions.Length - 1;
        for (int i = index; i >= 0 && KorvoSprite.ScreenScale >= m_Resolutions[i].Scale; i--)
            index = i;
        return index;
    }

    internal int IndexOf(string sprite) => Array.IndexOf(m_Sprites, sprite);
}
