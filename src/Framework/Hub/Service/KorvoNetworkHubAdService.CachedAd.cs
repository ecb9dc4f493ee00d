using static Framework.KorvoNetworkCreativesConfiguration;

namespace Framework;

public sealed partial class KorvoNetworkHubAdService
{
    public readonly record struct sVideo(string? Path, VideoResource? VideoResource, bool IsReady);

    public readonly record struct sImage(string? Path, Texture? Texture, bool IsReady);

    public readonly record struct sBanner(string? Path, Texture? Texture, bool IsReady);

    public readonly record struct sIcon(string? Path, Texture? Texture, bool IsReady);

    /// <summary>One hub that is prepared or shown. It owns its textures.</summary>
    public sealed class CachedAd
    {
        public sVideo Video { get; set; }
        public sImage Image { get; set; }
        public sBanner Banner { get; set; }
        public sIcon Icon { get; set; }

        /// <summary>The name of the poster or film that was picked: the one that is fetched, shown and reported.</summary>
        public string? CreativeURI { get; set; }

        public AdConfig.AdEntry AdEntry { get; set; } = AdConfig.AdEntry.Empty;

        /// <summary>The featured one; none when the creatives don't know it.</summary>
        public AppMetadata? App { get; set; }
        public UIIcon.IconMetadata? TappedIcon { get; set; }
        public KorvoNetworkHubCampaignConfiguration.LocationEntry? CurrentServingRequest { get; set; }
        public int NbDownloadTapped { get; set; }
        public KorvoNetworkHubLayoutConfiguration.Layout? Layout { get; set; }

        /// <summary>Where a tap leads. In the grid that is not the featured app.</summary>
        public AppMetadata? TappedApp => TappedIcon is null ? App : GetAppMetadata(TappedIcon.AppAcronym);

        /// <summary>The grid needs nothing but the icons, which come at the start.</summary>
        public bool HasCreative => Image.IsReady || Video.IsReady || Layout?.Name == eLayout.LargeIcons;

        public void Release()
        {
            Image.Texture?.Destroy();
            Icon.Texture?.Destroy();
            Banner.Texture?.Destroy();
        }
    }
}
