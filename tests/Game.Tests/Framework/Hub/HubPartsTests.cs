using static Game.HubGame;

namespace Game;

/// <summary>What the hub offers to other layouts, and this game's own don't use.</summary>
public sealed class HubPartsTests
{
    [Theory]
    [InlineData("RAN", false)]
    [InlineData("BAL", true)]
    public void A_banner_passes_its_tap_on_or_asks_and_takes_its_picture_with_it(string app, bool asks)
    {
        using var hub = new HubGame();
        hub.Show("TestHubButton");
        var place = Hub.m_LayoutContainer!.AddArea("Banner", Rectangle.At(0f, 0f, 600f, 200f));
        var banner = place.Add(new UIBanner { m_BannerImage = place.Add<KUIImage>(), m_Button = place.Add<KUIButton>() });
        var (icon, picture) = (new Texture(8, 8), new Texture(24, 8));
        string? tapped = null;
        banner.ButtonTapped += tile => tapped = tile?.AppAcronym;
        banner.SetupBanner(icon, picture, "key", app, app + "_banner_wide.png");
        Assert.Same(picture, banner.m_BannerImage!.Sprite!.Texture);

        hub.Game.Step();
        hub.Tap("Banner");
        Assert.Equal((asks ? null : app, asks), (tapped, FlowManager.Instance.CurrentView is KorvoNetworkHubUserInterestView));
        Assert.Equal("Ban", UserActivity.GetValueForKey(UserActivity.CROSS_PROMO_TYPE));

        Hub.OnClosePressed();
        hub.AssertGone();
        Assert.Equal((true, false), (icon.Exists(), picture.Exists()));
    }

    [Fact]
    public void A_loader_takes_its_screen_below_itself_and_says_when_it_has_none()
    {
        using var game = new TestGame();
        var loader = new SceneObject("Loader") { Transform = { LocalScale = new(2f) } }.Add<PlayerScreenLoader>();
        loader.Setup();
        Assert.Contains(game.Lines, line => line.Contains("Player screen is null"));

        var screen = loader.PlayableScreen = new SceneObject("Screen").Add<UIScreen>();
        loader.Setup();
        Assert.Equal((loader.Transform, Vector3.One, Vector3.One), (screen.Transform.Parent, screen.Transform.LocalScale, screen.Transform.LocalPosition));
    }
}
