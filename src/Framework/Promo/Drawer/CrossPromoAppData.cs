namespace Framework;

/// <summary>One app of the drawer. It knows only its code, and asks the creatives for everything else.</summary>
public sealed class CrossPromoAppData(string appAcronym)
{
    public KorvoNetworkCreativesConfiguration.AppMetadata? AppMetadata => KorvoNetworkCreativesConfiguration.GetAppMetadata(appAcronym);

    public string? StoreKey => AppMetadata?.StoreKey;

    public string? AppFullTitle => AppMetadata?.Title;

    /// <summary>None before <see cref="CalculateWeightedCreative"/>, and for an app without icons.</summary>
    public string? TrayIconImagePath => AppMetadata?.IconURI;

    public bool CheckUserInterest => AppMetadata?.CheckUserInterest == true;

    public void CalculateWeightedCreative() => AppMetadata?.IconURIInfo?.CalculateWeightedCreative();
}

/// <summary>How the download of one picture stands.</summary>
public sealed class CrossPromoImageData(CrossPromoImageData.eDownloadResult result, string url, string filename)
{
    public enum eDownloadResult { NONE = 0, SUCCESS = 1, ERROR = 2 }

    /// <summary>None until it has come.</summary>
    public Texture? Image { get; set; }

    public eDownloadResult Result { get; set; } = result;

    public string Url { get; set; } = url;

    public string Filename { get; set; } = filename;

    public bool IsDownloading { get; set; }

    public bool IsQueued { get; set; }
}
