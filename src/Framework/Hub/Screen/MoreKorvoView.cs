using static Framework.KorvoNetworkHubAdService;

namespace Framework;

/// <summary>One section of the hub. It gets its ad while it is inactive, says when it has what it needs, and is laid out when the hub shows.</summary>
public class MoreKorvoView : SubjectObserver
{
    public const int INITIAL_APP_INDEX = 0;

    private static readonly EngineLocal<CachedDownloadRequest?> s_LastDownloadRequest = new();
    private static readonly EngineLocal<List<string>> s_BannerItems = new(() => []);

    public event Action<UIIcon.IconMetadata?>? ButtonTapped;

    public event Action? OnCachedAdSuccess;

    /// <summary>Another app may still do.</summary>
    public event Action? OnCachedAdFailed;

    /// <summary>No app is left to try.</summary>
    public event Action? ClearCache;

    /// <summary>Of the last poster or film that wasn't on the disk already.</summary>
    public static CachedDownloadRequest? LastDownloadRequest
    {
        get => s_LastDownloadRequest.Value;
        protected set => s_LastDownloadRequest.Value = value;
    }

    public CachedAd? CachedAdvertisement { get; private set; }

    /// <summary>Apps that a view shows as banners, and the grid therefore leaves out.</summary>
    protected static List<string> BannerItems => s_BannerItems.Value;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Release();
    }

    public virtual void CachedAd(CachedAd ad) => CachedAdvertisement = ad;

    public virtual void CreateLayout(CachedAd ad)
    {
    }

    /// <summary>Ends all listening and telling. May come twice.</summary>
    public virtual void Release()
    {
        BannerItems.Clear();
        OnCachedAdSuccess = OnCachedAdFailed = ClearCache = null;
    }

    /// <summary>Seconds until the hub can be closed.</summary>
    public virtual float CloseButtonTimer() => 0f;

    public virtual bool ShouldTurnOffInGameCameras() => false;

    public virtual bool ShouldTurnOffKorvoBranding() => false;

    public virtual bool ShouldCheckForAspect() => true;

    protected virtual void SetDownloadButtonStatus(KUIButton downloadButton)
    {
        if (string.IsNullOrEmpty(CachedAdvertisement?.App?.StoreKey))
            downloadButton.Owner.IsActive = false;
    }

    protected virtual void OnButtonClicked(UIIcon.IconMetadata? icon) => ButtonTapped?.Invoke(icon);

    protected void CacheSuccess() => OnCachedAdSuccess?.Invoke();

    protected void CacheFailed() => OnCachedAdFailed?.Invoke();

    protected void NoMoreAppsToCache() => ClearCache?.Invoke();
}

/// <summary>All apps of the campaign, each as its icon with its name.</summary>
public sealed class MoreKorvoHubIcons : MoreKorvoView
{
    [Authored] public Template? m_IconTemplate;
    [Authored] public SceneObject? m_IconsContainer;

    public enum eIconSize { SMALL = 0, LARGE = 1 }

    [Authored] public eIconSize IconSize { get; set; }

    /// <summary>Ready at once: the icons came at the start. Without any there would be an empty box.</summary>
    public override void CachedAd(CachedAd ad)
    {
        base.CachedAd(ad);
        if ((ad.CurrentServingRequest?.Apps ?? []).Any(HasIcon))
            CacheSuccess();
        else
            NoMoreAppsToCache();
    }

    public override void CreateLayout(CachedAd ad)
    {
        // an app whose icon is missing keeps its number
        int position = BannerItems.Count;
        foreach (string code in ad.CurrentServingRequest?.Apps ?? [])
        {
            if (KorvoNetworkHubCampaignConfiguration.GetAppMetadata(code) is not { } app || BannerItems.Contains(code))
                continue;
            position++;
            string? name = app.SetWeightSelectedURI(app.IconURIInfo);
            if (m_IconTemplate is null || KorvoNetworkContentProvider.GetTextureForUri(name, CreativeKind.Icon) is not { } texture)
                continue;
            var tile = m_IconTemplate.Instantiate<UIIcon>(m_IconsContainer);
            tile.ButtonTapped += OnButtonClicked;
            tile.SetupIcon(texture, app.StoreKey, app.AppNameLine1, app.AppNameLine2, app.Name, name, position);
            UserActivity.CreativesDisplayed(app.Name, name, clear: false);
        }
    }

    private static bool HasIcon(string code) => KorvoNetworkHubCampaignConfiguration.GetAppMetadata(code)?.IconURIInfo is { } icons
        && Array.Exists(icons.Creatives, icon => KorvoNetworkContentProvider.HasFileForUri(icon.URI));
}
