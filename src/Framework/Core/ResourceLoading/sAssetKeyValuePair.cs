namespace ResourceAssetLoader;

/// <summary>A template's resource path under a short name.</summary>
/// <param name="key">The short name.</param>
/// <param name="AssetPath">Where the template lies.</param>
/// <param name="PrefixAssetPath">A second path that goes along with it.</param>
public readonly record struct sAssetKeyValuePair(string key, string AssetPath, string PrefixAssetPath);
