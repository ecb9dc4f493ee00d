namespace Framework;

public static class TappableHubAsset
{
    /// <summary>What was tapped: poster, icon, film, screenshot, banner, logo. The names go into reports and store addresses.</summary>
    public enum eType { None = 0, Img = 1, Ico = 2, Vid = 3, Scr = 4, Ban = 5, Log = 6 }
}

/// <summary>An app's icon with its name. It owns the texture that it is given.</summary>
public class UIIcon : Component
{
    [Authored] public KUIImage? m_IconImage;
    [Authored] public KUIButton? m_Button;
    [Authored] public bool m_IsUserInterestSupported = true;
    [Authored] public TappableHubAsset.eType m_AssetType;
    [Authored] public KUIText? m_AppNameLine1;
    [Authored] public KUIText? m_AppNameLine2;

    /// <summary>Both lines in one, unless the title is split.</summary>
    [Authored] public KUIText? m_AppName;

    protected IconMetadata? m_Metadata;

    private Texture? m_Shown;

    public event Action<IconMetadata?>? ButtonTapped;

    /// <param name="AppAcronym">The app's code.</param>
    /// <param name="AppAssetName">The picture's name.</param>
    /// <param name="AppPosition">Counted from 1.</param>
    public sealed record IconMetadata(string AppNameLine1, string AppNameLine2, string? StoreKey, string AppAcronym, string? AppAssetName,
        Texture? IconTexture, int AppPosition = 1);

    [Authored] public bool SplitTitle { get; set; } = true;

    protected override void OnCreate() => m_Button?.Released += _ => OnIconClicked();

    protected override void OnDestroy()
    {
        m_Shown?.Destroy();
        m_IconImage?.Sprite = null;
    }

    public virtual void SetupIcon(Texture? texture, string? storeKey, string appNameLine1, string appNameLine2, string appName, string? assetName, int position)
    {
        EnableUI();
        m_Metadata = new(appNameLine1, appNameLine2, storeKey, appName, assetName, texture, position);
        SetupIcon();
    }

    /// <summary>Shows what it was last given.</summary>
    public virtual void SetupIcon()
    {
        if (m_Metadata is not { IconTexture: { } texture })
            return;
        Show(texture);
        if (SplitTitle)
        {
            m_AppNameLine1?.SetValue(m_Metadata.AppNameLine1);
            m_AppNameLine2?.SetValue(m_Metadata.AppNameLine2);
        }
        else
        {
            m_AppName?.SetValue($"{m_Metadata.AppNameLine1} {m_Metadata.AppNameLine2}");
        }
    }

    public virtual void EnableUI() => m_IconImage?.Owner.Parent?.IsActive = true;

    public virtual void DisableUI() => m_IconImage?.Owner.Parent?.IsActive = false;

    public virtual void ToggleTouch(bool isEnabled) => m_IconImage?.IsHitTarget = isEnabled;

    /// <summary>Nothing happens for an app that has no page anywhere.</summary>
    public void OnIconClicked()
    {
        if (m_Metadata is not { } icon)
            return;
        var app = KorvoNetworkCreativesConfiguration.GetAppMetadata(icon.AppAcronym);
        if (string.IsNullOrEmpty(icon.StoreKey) && app is not { Url.Length: > 0 })
            return;
        if (!HandleTap(icon, m_AssetType, m_IsUserInterestSupported, icon.IconTexture))
            ButtonTapped?.Invoke(icon);
    }

    /// <summary>
    /// Reports the tap. True when nobody is to be led out: a palm or a stroke has come over it, or the app is only an idea yet, and the
    /// player is asked about it instead.
    /// </summary>
    internal static bool HandleTap(IconMetadata icon, TappableHubAsset.eType type, bool mayAsk, Texture? picture)
    {
        if (!Touches.AreDeliberate)
            return true;
        UserActivity.AddToHubTelemery(UserActivity.CROSS_PROMO_TYPE, type.ToString());
        ReportTap(icon.AppAcronym, icon.AppAssetName);
        if (!mayAsk || KorvoNetworkCreativesConfiguration.GetAppMetadata(icon.AppAcronym) is not { CheckUserInterest: true })
            return false;
        KorvoNetworkHubUserInterestService.PresentPopup(picture, KorvoNetworkHubUserInterestView.eLocation.Hub, type);
        return true;
    }

    internal static void ReportTap(string app, string? creative)
    {
        UserActivity.CreativesTapped(app, creative);
        UserActivity.AddToHubTelemery(UserActivity.APP_NAME, app);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, creative ?? "");
    }

    protected void Show(Texture texture)
    {
        if (m_Shown != texture)
            m_Shown?.Destroy();
        m_IconImage?.SetTexture(m_Shown = texture);
    }
}

/// <summary>An app's logo. The icon that it is given is another tile's, and only goes along to the gate.</summary>
public sealed class UILogo : UIIcon
{
    private Texture? m_LogoTexture;

    public void SetupIcon(Texture iconTexture, Texture logoTexture, string? storeKey, string appName, string? assetName)
    {
        m_LogoTexture = logoTexture;
        SetupIcon(iconTexture, storeKey, "", "", appName, assetName, 1);
    }

    public override void SetupIcon()
    {
        if (m_LogoTexture is null)
            base.SetupIcon();
        else
            Show(m_LogoTexture);
    }
}
