/*
 * Keeps the input of an atlas build (pictures, groups, densities, settings) beside its results
 * (materials, textures, final size, atlas data). The settings exist twice: as flat m_ fields and
 * in Settings, which CheckSettingsFormat fills from the flat ones. Settings.IsInitialized decides
 * between them, and both Initialize and CheckSettingsFormat set it. Whichever runs first therefore
 * wins: after Initialize the flat fields are no longer read.
 */
namespace Framework;

/// <summary>What a tool needs to build an atlas, and what it has made of it.</summary>
public class KorvoSpriteAtlasBuilder : Component, IStoredAsList
{
    /// <summary>
    /// These constants repeat those of the settings class, so the flat fields below start with the
    /// same values as Settings. An untouched builder thus goes through CheckSettingsFormat without
    /// a change of value.
    /// </summary>
    public const int DEFAULT_PVRTC_EXTRA_PADDING = KorvoSpriteAtlasBuildSettings.DEFAULT_PVRTC_EXTRA_PADDING;
    public const int DEFAULT_MAX_VERTICES_COUNT = KorvoSpriteAtlasBuildSettings.DEFAULT_MAX_VERTICES_COUNT;
    public const float DEFAULT_COLOR_TOLERANCE = KorvoSpriteAtlasBuildSettings.DEFAULT_COLOR_TOLERANCE;
    public const float DEFAULT_ALPHA_TOLERANCE = KorvoSpriteAtlasBuildSettings.DEFAULT_ALPHA_TOLERANCE;
    public const int DEFAULT_TEXTURE_MAXIMUM_SIZE = KorvoSpriteAtlasBuildSettings.DEFAULT_TEXTURE_MAXIMUM_SIZE;

    // where older builders kept their settings; read once, see CheckSettingsFormat
    [Authored] public eShaderType m_ShaderType = eShaderType.BLEND_ALPHA;
    [Authored] public Shader? m_CustomShader;
    [Authored] public bool m_FixBilinearFiltering = true;
    [Authored] public int m_BilinearFilteringPassCount = 1;
    [Authored] public float m_ScaleFactor = 1f;
    [Authored] public ePackingAlgorithm m_PackAlgorithms = ePackingAlgorithm.BOTTOM_LEFT_RULE;
    [Authored] public bool m_UsePVRTC_ExtraPadding;
    [Authored] public int m_PVRTC_ExtraPadding = DEFAULT_PVRTC_EXTRA_PADDING;
    [Authored] public bool m_UseDicing;
    [Authored] public bool m_NormalizeVertices;
    [Authored] public int m_MaxVerticesCount = DEFAULT_MAX_VERTICES_COUNT;
    [Authored] public bool m_DetectIdentical;
    [Authored] public float m_ColorTolerance = DEFAULT_COLOR_TOLERANCE;
    [Authored] public float m_AlphaTolerance = DEFAULT_ALPHA_TOLERANCE;
    [Authored] public bool m_CanCreateMultipleAtlases = true;
    [Authored] public eTextureCompression m_AtlasCompression;
    [Authored] public bool m_AutoSyncFiles = true;
    [Authored] public bool m_UseResolutionInName = true;

    [Authored] public Material[] m_AtlasMaterials = [];
    [Authored] public Texture[]? m_AtlasTextures;

    /// <summary>
    /// The flat fields and the build settings share these enums, so values pass from one to the
    /// other without conversion.
    /// </summary>
    public enum eShaderType { PRE_MULTIPLIED_ALPHA, BLEND_ALPHA, CUSTOM }

    public enum eTextureCompression { UNCOMPRESSED, REDUCED_16BIT, COMPRESSED }

    /// <summary>
    /// Each rule has a bit of its own, so several fit into one value: BEST_AREA_FIT with
    /// BOTTOM_LEFT_RULE is 1 + 8 = 9.
    /// </summary>
    [Flags]
    public enum ePackingAlgorithm { BEST_AREA_FIT = 1, BEST_LONG_SIDE_FIT = 2, BEST_SHORT_SIDE_FIT = 4, BOTTOM_LEFT_RULE = 8 }

    [Authored] public KorvoSpriteAtlasBuilderTextureListContainer TextureInfoContainer { get; set; } = new();
    /// <summary>
    /// Starts with one empty group, so index 0 exists in a new builder.
    /// </summary>
    [Authored] public List<KorvoSpriteAtlasBuilderTextureListContainer> TextureGroupInfoContainers { get; set; } = [new()];
    [Authored] public List<AtlasBuilderResolution> Resolutions { get; set; } = [];
    [Authored] public KorvoSpriteAtlasBuildSettings Settings { get; set; } = new();
    [Authored] public int FinalAtlasWidth { get; set; }
    [Authored] public int FinalAtlasHeight { get; set; }
    [Authored] public float FinalAtlasWastage { get; set; }
    [Authored] public KorvoSpriteAtlasData? AtlasData { get; set; }

    /// <summary>
    /// Counts textures, not materials, and is 0 while no texture array is set.
    /// </summary>
    public int NumberOfAtlases => m_AtlasTextures?.Length ?? 0;

    public void Initialize()
    {
        // Adds one density with the defaults, scale 1 and pages up to 1024, and does so just for
        // an empty list: a second call adds nothing.
        if (Resolutions.Count == 0)
            Resolutions.Add(new());
        Settings.IsInitialized = true;
    }

    /// <summary>
    /// Brings the flat values over before the builder is stored, so what is written has its
    /// Settings filled.
    /// </summary>
    public virtual void OnBeforeSerialize() => CheckSettingsFormat();

    public virtual void OnAfterDeserialize()
    {
    }

    /// <summary>Moves the settings of an older builder into <see cref="Settings"/>, unless those are in use already.</summary>
    public void CheckSettingsFormat()
    {
        // Without this check, each storing would put the flat values back over later edits: a
        // Settings.ScaleFactor changed to 0.5 would return to the 1 in m_ScaleFactor.
        if (Settings.IsInitialized)
            return;
        // Settings without a flat counterpart, such as UseDithering or DiscardColor, are not
        // touched and keep what they hold.
        Settings.ShaderType = m_ShaderType;
        Settings.CustomShader = m_CustomShader;
        Settings.FixBilinearFiltering = m_FixBilinearFiltering;
        Settings.BilinearFilteringPassCount = m_BilinearFilteringPassCount;
        Settings.ScaleFactor = m_ScaleFactor;
        Settings.PackAlgorithms = m_PackAlgorithms;
        Settings.UsePVRTC_ExtraPadding = m_UsePVRTC_ExtraPadding;
        Settings.PVRTC_ExtraPadding = m_PVRTC_ExtraPadding;
        Settings.UseDicing = m_UseDicing;
        Settings.NormalizeVertices = m_NormalizeVertices;
        Settings.MaxVerticesCount = m_MaxVerticesCount;
        Settings.DetectIdentical = m_DetectIdentical;
        Settings.ColorTolerance = m_ColorTolerance;
        Settings.AlphaTolerance = m_AlphaTolerance;
        Settings.CanCreateMultipleAtlases = m_CanCreateMultipleAtlases;
        Settings.AtlasCompression = m_AtlasCompression;
        Settings.AutoSyncFiles = m_AutoSyncFiles;
        Settings.UseResolutionInName = m_UseResolutionInName;
        // Closes the way for later calls; the flat fields keep their values but are not read here
        // again.
        Settings.IsInitialized = true;
    }
}
