using System.Globalization;

namespace Framework;

/// <summary>Makes addresses of the names that documents give pictures and films.</summary>
public static class URIExtensions
{
    private static string? BaseURI => CoreServices.Get<IKorvoNetworkService>() == null ? null : KorvoNetworkService.Configuration?.BaseURI;

    /// <summary>Empty while the network's module isn't running.</summary>
    public static string BuildAssetURI(this string? assetName) => string.Format(CultureInfo.InvariantCulture, BaseURI ?? "", assetName);

    /// <summary>Adds all of the list, not only the chosen one.</summary>
    public static void BuildAssetURI(this ConfigURIs? config, List<string> uris)
    {
        if (config != null && BaseURI != null)
            uris.AddRange(config.Creatives.Select(creative => creative.URI.BuildAssetURI()));
    }
}

public static class GraphicExtensions
{
    /// <summary>All of it, around its middle, a pixel to a unit.</summary>
    public static Sprite SpriteFromTexture(this Texture texture) => new(texture);
}
