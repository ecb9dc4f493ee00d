/*
 * Shows the featured app's creative as a still picture. The base class downloads the file and
 * hands it to TakeCreative, which loads it into the ad; CreateLayout later puts that texture on
 * the image.
 */
using static Framework.KorvoNetworkHubAdService;

namespace Framework;

/// <summary>The featured app's poster.</summary>
public class MoreKorvoImagePopupView : MoreKorvoPopupView
{
    [Authored] public KUIImage? m_StaticImage;

    public override void CreateLayout(CachedAd ad)
    {
        if (ad.App is not { } app)
            return;
        LayOutApp(ad, app);
        m_StaticImage?.SetTexture(ad.Image.Texture);
        UserActivity.CreativesDisplayed(app.Name, ad.CreativeURI, clear: false);
    }

    protected override ConfigURIs? GetCreatives(KorvoNetworkCreativesConfiguration.AppMetadata app) => app.ImageURIInfo;

    protected override void TakeCreative(CachedAd ad, string path, Action<bool> onTaken)
    {
        var texture = KorvoNetworkContentProvider.LoadTexture(path);
        // The answer comes before this method returns. A file that yields no texture reports
        // false, and the base class counts the app as failed.
        ad.Image = new(path, texture, IsReady: texture is not null);
        onTaken(ad.Image.IsReady);
    }
}

public sealed class MoreKorvoPortraitImagePopupView : MoreKorvoImagePopupView
{
    public const float CONTENT_SCREEN_OFF_POSITION = -308f;

    public override void CreateLayout(CachedAd ad)
    {
        // Done first, so the panel is adjusted even when the ad has no app.
        FitUpright(CONTENT_SCREEN_OFF_POSITION);
        base.CreateLayout(ad);
    }
}
