using static Framework.KorvoNetworkCreativesConfiguration;
using static Framework.KorvoNetworkHubAdService;

namespace Framework;

/// <summary>What poster and film share: one creative of the featured app is fetched, and shown above its icon, its logo and a button.</summary>
public abstract class MoreKorvoPopupView : MoreKorvoView
{
    [Authored] public UIIcon? m_Icon;
    [Authored] public UILogo? m_Logo;

    /// <summary>Stands where the logo would, for an app that has none.</summary>
    [Authored] public SceneObject? m_AppName;
    [Authored] public KUIButton? m_DownloadButton;

    /// <summary>Covers the poster or film. Both buttons count as taps on the icon.</summary>
    [Authored] public KUIButton? m_TapButton;

    private string? m_AwaitedAddress;

    protected override void OnCreate()
    {
        foreach (var button in new[] { m_DownloadButton, m_TapButton })
            button?.Released += _ => m_Icon?.OnIconClicked();
    }

    /// <summary>A hub is built anew when it is shown: what it has fetched by then stays.</summary>
    public override void CachedAd(CachedAd ad)
    {
        base.CachedAd(ad);
        if (ad.HasCreative)
        {
            CacheSuccess();
            return;
        }
        ad.CreativeURI = ad.App?.SetWeightSelectedURI(GetCreatives(ad.App));
        if (ad.CreativeURI is null)
        {
            Fail();
            return;
        }
        string uri = ad.CreativeURI.BuildAssetURI();
        m_AwaitedAddress = CreativeFiles.Parse(uri)?.AbsoluteUri ?? uri;
        KorvoNetworkContentProvider.DownloadCompleted += OnDownloadEnded;
        KorvoNetworkContentProvider.DownloadFailed += OnDownloadEnded;
        KorvoNetworkContentProvider.Download([uri], null, queueCleanup: false);
    }

    public override void Release()
    {
        base.Release();
        StopAwaiting();
    }

    public override bool ShouldTurnOffKorvoBranding() => CachedAdvertisement?.App is { HideKorvoBranding: true };

    protected abstract ConfigURIs? GetCreatives(AppMetadata app);

    /// <summary>Puts the file into the ad. The callback hears, at once or later, whether it is of any use.</summary>
    protected abstract void TakeCreative(CachedAd ad, string path, Action<bool> onTaken);

    protected override void OnButtonClicked(UIIcon.IconMetadata? icon)
    {
        if (CachedAdvertisement is { App: { } app } ad)
            UIIcon.ReportTap(app.Name, ad.CreativeURI);
        base.OnButtonClicked(icon);
    }

    /// <summary>Icon, logo and buttons. The next popup will feature the next app.</summary>
    protected void LayOutApp(CachedAd ad, AppMetadata app)
    {
        ad.CurrentServingRequest?.SaveAppCyclePosition();
        bool hasUrl = app.Url.Length > 0;
        string? iconName = app.SetWeightSelectedURI(app.IconURIInfo);
        var icon = KorvoNetworkContentProvider.GetTextureForUri(iconName, CreativeKind.Icon);
        m_Icon?.ButtonTapped += OnButtonClicked;
        m_Icon?.SetupIcon(icon, app.StoreKey, app.AppNameLine1, app.AppNameLine2, app.Name, iconName, 1);
        if (hasUrl || icon is null)
            m_Icon?.DisableUI();

        string? logoName = app.SetWeightSelectedURI(app.LogoURIInfo);
        if (m_Logo is not null && icon is not null && KorvoNetworkContentProvider.GetTextureForUri(logoName, CreativeKind.Logo) is { } logo)
        {
            m_Logo.SetupIcon(icon, logo, app.StoreKey, app.Name, logoName);
            m_AppName?.IsActive = false;
        }

        if (m_TapButton is null || m_DownloadButton is null)
            return;
        SetDownloadButtonStatus(m_DownloadButton);
        m_TapButton.Enabled = hasUrl || m_DownloadButton.Owner.IsActive;
        m_Icon?.ToggleTouch(hasUrl);
    }

    /// <summary>Upright, the panel needs less height than the grid does, and the logo is large enough to be tapped.</summary>
    protected void FitUpright(float heightChange)
    {
        var container = Owner.Parent?.Get<UIContentContainer>();
        container?.AdjustPanelHeight(heightChange);
        container?.AdjustBlurbPosition(heightChange);
        m_Logo?.ButtonTapped += OnButtonClicked;
    }

    private void OnDownloadEnded(CachedDownloadRequest request)
    {
        if (request.Address != m_AwaitedAddress || CachedAdvertisement is not { } ad)
            return;
        StopAwaiting();
        if (request is not { Error: null, LocalPath: { } path })
        {
            Fail();
            return;
        }
        TakeCreative(ad, path, isTaken =>
        {
            // the request may have run out of time: the next one for this app finds the film open
            if (!this.Exists())
                return;
            if (!isTaken)
            {
                Fail();
                return;
            }
            if (!request.LoadedFromCache)
                LastDownloadRequest = request;
            CacheSuccess();
        });
    }

    /// <summary>The next try is the next app's, until the campaign is at its beginning again.</summary>
    private void Fail()
    {
        var campaign = CachedAdvertisement?.CurrentServingRequest;
        campaign?.SaveAppCyclePosition();
        if (campaign?.AppIndex == INITIAL_APP_INDEX)
            NoMoreAppsToCache();
        else
            CacheFailed();
    }

    private void StopAwaiting()
    {
        m_AwaitedAddress = null;
        KorvoNetworkContentProvider.DownloadCompleted -= OnDownloadEnded;
        KorvoNetworkContentProvider.DownloadFailed -= OnDownloadEnded;
    }
}
