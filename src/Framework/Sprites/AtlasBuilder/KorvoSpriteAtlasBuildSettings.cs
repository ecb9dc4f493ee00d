/*
 * Holds the choices for an atlas build as plain public fields and turns them into JSON and back.
 * Reading goes by reflection over those fields, so a new public field is stored, read and copied
 * with no further code. CopyFrom and Copy take the same way through the text, which makes the
 * field names part of the stored format: a renamed field no longer finds its old value.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using static Framework.KorvoSpriteAtlasBuilder;

namespace Framework;

/// <summary>How an atlas is built.</summary>
public sealed class KorvoSpriteAtlasBuildSettings
{
    public const string DEBUG_TAG = nameof(KorvoSpriteAtlasBuildSettings);
    public const int DEFAULT_PVRTC_EXTRA_PADDING = 9;
    public const int DEFAULT_MAX_VERTICES_COUNT = 2;
    public const float DEFAULT_COLOR_TOLERANCE = 0.02f;
    public const float DEFAULT_ALPHA_TOLERANCE = 0.05f;
    public const int DEFAULT_TEXTURE_MAXIMUM_SIZE = AssetResolution.DEFAULT_TEXTURE_MAXIMUM_SIZE;

    /// <summary>
    /// IncludeFields is needed because the settings are fields, which the serializer skips by
    /// default. The converter puts a shader into the text as its name.
    /// </summary>
    private static readonly JsonSerializerOptions s_Json = new() { IncludeFields = true, Converters = { new ShaderByName() } };

    public eShaderType ShaderType = eShaderType.BLEND_ALPHA;
    public Shader? CustomShader;
    public bool FixBilinearFiltering = true;
    public int BilinearFilteringPassCount = 1;
    public float ScaleFactor = 1f;
    public ePackingAlgorithm PackAlgorithms = ePackingAlgorithm.BOTTOM_LEFT_RULE;
    public bool DiscardPaddedTransparency = true;
    public bool UsePVRTC_ExtraPadding;
    public int PVRTC_ExtraPadding = DEFAULT_PVRTC_EXTRA_PADDING;
    public bool UseDicing;
    public bool NormalizeVertices;
    public int MaxVerticesCount = DEFAULT_MAX_VERTICES_COUNT;
    public bool DetectIdentical;
    public float ColorTolerance = DEFAULT_COLOR_TOLERANCE;
    public float AlphaTolerance = DEFAULT_ALPHA_TOLERANCE;
    public bool CanCreateMultipleAtlases = true;
    public eTextureCompression AtlasCompression;
    public bool UseDithering;
    public Color DiscardColor = new(1f, 0f, 1f);
    public Color DiscardColorTolerance = Color.Clear;
    public bool AutoSyncFiles = true;
    public bool UseDiscardColor;
    public bool UseResolutionInName = true;
    public bool OverlapVertices = true;
    public bool DeleteSourceTextures;
    public bool UseSpriteGroups;
    public bool IsInitialized;

    public static string SerializeToJson(KorvoSpriteAtlasBuildSettings settings) => JsonSerializer.Serialize(settings, s_Json);

    /// <summary>Overwrites what the text names. A text that can't be read is logged and changes nothing.</summary>
    public static void DeserializeJson(string json, KorvoSpriteAtlasBuildSettings settings)
    {
        try
        {
            // Parsed into loose elements first, to learn which names the text holds; a field it
            // leaves out keeps its value. The text "null" gives no dictionary and counts as empty.
            var named = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(json) ?? [];
            // ToList converts the values before the first one is set. With a good ScaleFactor and
            // a broken MaxVerticesCount the exception comes here, and ScaleFactor keeps its old
            // value too. Names must match in case; unknown ones are passed over.
            var values = typeof(KorvoSpriteAtlasBuildSettings).GetFields().Where(field => !field.IsStatic && named.ContainsKey(field.Name))
                .Select(field => (Field: field, Value: named[field.Name].Deserialize(field.FieldType, s_Json))).ToList();
            foreach (var (field, value) in values)
                field.SetValue(settings, value);
        }
        catch (JsonException e)
        {
            LogError($"The settings cannot be read: {e.Message}");
        }
    }

    public static void LogError(string message) => Dekorvo.LogError(DEBUG_TAG, message);

    /// <summary>
    /// Takes over IsInitialized as well, so a copy of settings in use counts as in use.
    /// </summary>
    public void CopyFrom(KorvoSpriteAtlasBuildSettings other) => DeserializeJson(SerializeToJson(other), this);

    public KorvoSpriteAtlasBuildSettings Copy()
    {
        var copy = new KorvoSpriteAtlasBuildSettings();
        copy.CopyFrom(this);
        return copy;
    }

    private sealed class ShaderByName : JsonConverter<Shader>
    {
        /// <summary>
        /// A name that Shader.Find doesn't know gives null. A null in the text doesn't come here:
        /// the serializer handles it itself, and CustomShader becomes null.
        /// </summary>
        public override Shader? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            => reader.GetString() is { } name ? Shader.Find(name) : Shader.Plain;

        public override void Write(Utf8JsonWriter writer, Shader value, JsonSerializerOptions options) => writer.WriteStringValue(value.Name);
    }
}
