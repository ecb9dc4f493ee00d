using static Korvo.Advertisements.AdConfig;

namespace Game;

public sealed class HubCampaignTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public HubCampaignTests() => m_Game.StepUntil(() => KorvoNetworkService.User is not null);

    public void Dispose() => m_Game.Dispose();

    private static KorvoNetworkHubCampaignConfiguration.LocationEntry Read(string campaign, string document = "")
    {
        var configuration = DynamicConfiguration.Create<KorvoNetworkHubCampaignConfiguration>();
        configuration.LoadFromJsonString($"{{{document} 'Campaigns': {{'Test': {{{campaign}}}}}}}".Replace('\'', '"'));
        return configuration.GetLocationByType("Test")!;
    }

    [Theory]
    [InlineData("", "'Apps':['A','OWN','B']", "A B")]
    [InlineData("'ShowInstalledApps':true,", "'Apps':['OWN','A','B']", "A B OWN")]
    [InlineData("'ShowInstalledApps':true, 'ReprioritizeInstalledApps':false,", "'Apps':['OWN','A','B']", "OWN A B")]
    [InlineData("", "'Apps':['PIN','A','B']", "A B PIN")]
    [InlineData("", "'Apps':['A','B','C','D','E','F','PIN']", "A B C D PIN E F")]
    [InlineData("", "'Apps':['PIN','OWN','A','B','C'], 'MaxNbIconToShow':3", "A B C")]
    [InlineData("", "'Apps':['A'], 'MaxNbIconToShow':-1", "")]
    [InlineData("", "'Apps':null", "Default")]
    [InlineData("", "'Locations':['Launch']", "")]
    public void A_campaign_offers_its_apps_in_order(string document, string campaign, string apps)
    {
        KorvoNetworkService.User!.UserTelemetry.ListOfInstalledApps = "OWN,OTHER";
        KorvoNetworkInitializer.Settings.PinnedAppCode = "PIN";
        Assert.Equal(apps, string.Join(' ', Read(campaign, document).Apps));
    }

    [Theory]
    [InlineData("resumecycle", "B C A B", "B")]
    [InlineData("SessionCycle", "B C A B", "A")]
    [InlineData("NoCycle", "A A A A", "A")]
    [InlineData("Odd", "A A A A", "A")]
    public void The_featured_app_goes_round(string cycle, string featured, string afterRestart)
    {
        string table = $"'CycleType':'{cycle}', 'Apps':['A','B','C']";
        var campaign = Read(table);
        Assert.Equal(featured.Split(' '), Enumerable.Range(0, 4).Select(_ =>
        {
            campaign.SaveAppCyclePosition();
            return campaign.GetApp();
        }).ToList());
        Assert.Equal(afterRestart, Read(table).GetApp());
        Assert.Equal("A", Read($"'CycleType':'{cycle}', 'Apps':['A']").GetApp());
    }

    [Theory]
    [InlineData("Launch", AdType.Interstitial, eLayout.ImagePopup)]
    [InlineData("Launch", AdType.HubButton, eLayout.LargeIcons)]
    [InlineData("Launch", AdType.Reward, eLayout.VideoPopup)]
    [InlineData("Own", AdType.Video, eLayout.LargeIcons)]
    public void Each_kind_of_request_has_its_layout_unless_its_place_has_its_own(string location, AdType type, eLayout expected)
    {
        var own = KorvoNetworkHubLayoutConfiguration.TargetedLocation.FromHashtable("""{"Location":"Own", "SupportedLayouts":["LargeIcons"]}""".hashtableFromJson());
        var layouts = new KorvoNetworkHubLayoutConfiguration { TargetedLocations = [new("Own", [eLayout.ImagePopup]), own] };
        Assert.Equal(expected, layouts.GetRandomLayout(new() { Location = location }, type).Name);
    }

    [Theory]
    [InlineData("app_icon_square.png", "app_icon", "square.png")]
    [InlineData("wide_RAN_poster_wide.png", "RAN_poster_wide", "wide.png")]
    [InlineData("app_icon.png", null, null)]
    [InlineData("app_icon_.png", "app_icon__png", null)]
    public void Reports_name_a_creative_without_its_format(string name, string? shortened, string? format)
        => Assert.Equal((shortened, format), (UserActivity.RemoveFormat(name), UserActivity.GetValueForKey("creative_format")));

    [Theory]
    [InlineData("Portrait/_3x4")]
    [InlineData("Landscape/_4x3")]
    public void Every_layout_has_its_templates(string folder)
    {
        Assert.NotNull(Resources.Load<Template>($"Prefabs/Hub/{folder}/KorvoNetworkHubMoreKorvo")?.Root.Get<KorvoNetworkHubMoreKorvo>());
        Assert.All(Enum.GetValues<eLayout>().SelectMany(layout => new KorvoNetworkHubLayoutConfiguration().GetLayoutFromType(layout).Sections),
            section => Assert.NotNull(Resources.Load<Template>($"Prefabs/Layouts/{folder}/{section}")?.Root.Get<MoreKorvoView>()));
    }
}
