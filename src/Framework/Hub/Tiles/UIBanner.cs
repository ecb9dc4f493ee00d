namespace Framework;

/// <summary>An app's wide picture with its icon. It owns the banner's texture.</summary>
public sealed class UIBanner : Component
{
    [Authored] public KUIImage? m_IconImage;
    [Authored] public KUIImage? m_BannerImage;
    [Authored] public KUIButton? m_Button;
    [Authored] public TappableHubAsset.eType m_AssetType = TappableHubAsset.eType.Ban;

    private UIIcon.IconMetadata? m_Metadata;
    private Texture? m_BannerTexture;

    public event Action<UIIcon.IconMetadata?>? ButtonTapped;

    protected override void OnCreate() => m_Button?.Released += _ => OnIconClicked();

    protected override void OnDestroy()
    {
        m_BannerTexture?.Destroy();
        m_BannerImage?.Sprite = null;
    }

    public void SetupBanner(Texture? iconTexture, Texture? bannerTexture, string? storeKey, string bannerName, string? assetName)
    {
        m_BannerTexture = bannerTexture;
        SetupBanner(new("", "", storeKey, bannerName, assetName, iconTexture));
    }

    public void SetupBanner(UIIcon.IconMetadata metadata)
    {
        m_Metadata = metadata;
        m_IconImage?.SetTexture(metadata.IconTexture);
        m_BannerImage?.SetTexture(m_BannerTexture);
    }

    public void OnIconClicked()
    {
        if (m_Metadata is { } icon && !UIIcon.HandleTap(icon, m_AssetType, mayAsk: true, m_BannerTexture))
            ButtonTapped?.Invoke(icon);
    }
}
