using System.Globalization;

namespace Framework;

/// <summary>One density in which an atlas is built. Two are equal when their scales are, and the larger one sorts first.</summary>
public class AssetResolution : IComparable<AssetResolution>
{
    public const int DEFAULT_TEXTURE_MAXIMUM_SIZE = 1024;
    public const int DEFAULT_DICING_SIZE = 64;

    /// <summary>Only a value above 0 is taken.</summary>
    public float Scale { get; set => field = value > 0f ? value : field; } = 1f;

    /// <summary>The longest side of a page, in pixels.</summary>
    public int MaxAtlasSize { get; set; } = DEFAULT_TEXTURE_MAXIMUM_SIZE;

    /// <summary>The side of a tile, in pixels. Only a value above 1 is taken.</summary>
    public int DicingSize { get; set => field = value > 1 ? value : field; } = DEFAULT_DICING_SIZE;

    public bool IsEnabled { get; set; } = true;

    public static bool operator ==(AssetResolution? a, AssetResolution? b) => a?.Scale == b?.Scale;

    public static bool operator !=(AssetResolution? a, AssetResolution? b) => !(a == b);

    public virtual int CompareTo(AssetResolution? other) => other is null ? 1 : other.Scale.CompareTo(Scale);

    // in lists and tables each one stays itself, whatever scale it is given
    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => base.GetHashCode();

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"@{Scale}x");
}

/// <summary>A density, with what its last build has made.</summary>
public sealed class AtlasBuilderResolution : AssetResolution
{
    public List<AtlasBuilderResolutionAtlas> Atlases { get; } = [];

    public float Reuse { get => float.IsNaN(field) ? 0f : field; set; }

    public List<string> Textures { get; } = [];

    public List<List<string>> TextureGroups { get; } = [];

    public bool IsFoldout { get; set; }
}

/// <summary>One page of a build.</summary>
/// <param name="Wastage">Per cent of it that stayed empty.</param>
public sealed record AtlasBuilderResolutionAtlas(float Wastage, int Width, int Height)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Width} x {Height}, {Wastage:0.00}% of wastage");
}
