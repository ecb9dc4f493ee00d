/*
 * Fetches a header picture by language and puts it on the hub. CacheHeader stores the address and
 * starts the download; SetLocalizedHeader looks the texture up under that same address and leaves
 * the current picture alone if there is none yet. It therefore has to be called once the download
 * is done.
 */
using System.Globalization;

namespace Framework;

/// <summary>Fetches the picture above the hub in the player's language, and again when that changes.</summary>
public sealed class LocalizedHeaderRequest
{
    public const string HEADER_FILE_NAME = "Localization/MoreKorvoBanner/MoreKorvoMagic_{0}.png";

    private static readonly EngineLocal<string> s_HeaderRemoteURL = new(() => "");

    public static string HeaderRemoteURL => s_HeaderRemoteURL.Value;

    public void Init()
    {
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated += OnLocaleUpdated;
        CacheHeader();
    }

    public static void CacheHeader()
    {
        // A missing service, locale or tag gives EN. The tag "de" would lead to
        // MoreKorvoMagic_DE.png.
        string language = CoreServices.Get<ILocalizationService>()?.Locale?.Language.GetTag()?.ToUpperInvariant() ?? "EN";
        s_HeaderRemoteURL.Value = KorvoNetworkCreativesConfiguration.HubUIAssetPath + string.Format(CultureInfo.InvariantCulture, HEADER_FILE_NAME, language);
        KorvoNetworkContentProvider.Download([HeaderRemoteURL], null, queueCleanup: false);
    }

    private void OnLocaleUpdated(Locale? locale) => CacheHeader();
}

/// <summary>The picture above the hub: the template's own until one has been fetched.</summary>
public sealed class UIMoreKorvoHeader : Component
{
    [Authored] public KUIImage? m_HeaderImage;

    private Texture? m_Fetched;

    protected override void OnDestroy() => m_Fetched?.Destroy();

    public void ToggleUI(bool isShown) => m_HeaderImage?.Enabled = isShown;

    public void SetLocalizedHeader()
    {
        if (m_HeaderImage is null || KorvoNetworkContentProvider.GetTextureForRemoteURI(LocalizedHeaderRequest.HeaderRemoteURL, CreativeKind.Logo) is not { } texture)
            return;
        // This component owns the texture it fetched and destroys it on replacement. The
        // template's own picture is never held in m_Fetched, so it is left untouched.
        m_Fetched?.Destroy();
        m_HeaderImage.SetTexture(m_Fetched = texture);
    }
}
