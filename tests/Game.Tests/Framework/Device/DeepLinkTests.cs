using System.Globalization;

namespace Game;

public sealed class DeepLinkTests : IDeepLinkHandler
{
    private static readonly EngineLocal<List<string>> s_Calls = new(() => []);

    [Theory]
    [InlineData("app://pack/12", "pack 12")]
    [InlineData("  APP://Pack/7/?from=mail#top ", "pack 7")]
    [InlineData("""{"url": "app://pack/12"}""", "pack 12")]
    [InlineData("app://pack/3/1.5", "pack 3 at 15 tenths")]
    [InlineData("app://page/a/b%20c/d", "page 'a/b c/d'")]
    [InlineData("app://page", "page ''")]
    [InlineData("app://pack/abc", "TargetParameterCountException: parameters do not match signature for Uri: app://pack/abc")]
    [InlineData("app://pack/1/2/3", "No Handler for app://pack takes 3 parameters!")]
    [InlineData("app://pack/a b", "Received malformed deep link URI (app://pack/a%20b).")]
    [InlineData("app://nothere/1", "Received deep link URI with an unexpected host (app://nothere/1).")]
    [InlineData("other://pack/1", "Received deep link URI with an unexpected scheme (other://pack/1).")]
    [InlineData("""{"link": "app://pack/12"}""", "Invalid Uri Format")]
    public void A_link_calls_its_handler_or_is_refused_in_the_log(string link, string expected)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        using var test = new TestEngine();
        DeepLinkManager.Instance.OpenUri(link);
        Assert.Equal(expected, s_Calls.Value.SingleOrDefault() ?? test.Lines[^1]["Error [DeepLinkHandler] ".Length..]);
    }

    [Fact]
    public void Handlers_that_would_never_be_called_are_named()
    {
        using var test = new TestEngine();
        DeepLinkHandler.Load();
        Assert.Collection(test.Lines,
            line => Assert.EndsWith("app://pack already has a handler which takes 1 parameters! Game.DeepLinkTests:SecondPack will not be called!", line),
            line => Assert.EndsWith("so Game.DeepLinkTests:LatePage will never be called", line),
            line => Assert.Contains("NotStatic in DeepLinkTests uses [DeepLink]", line));
    }

    [Fact]
    public void Links_wait_for_their_manager_and_stay_with_it()
    {
        using var test = new TestEngine(new EngineOptions { Links = ["app://pack/1"] });
        NativeApp.SetListener(new SceneObject("Early").Add<NativePopupProxy>());
        test.Step(3);
        DeepLinkManager.PrewarmInstance();
        test.Step(2);
        Assert.Equal(["pack 1"], s_Calls.Value);

        NativeApp.SetListener(new SceneObject("Late").Add<NativePopupProxy>());
        LeftLinks.Leave(new EngineOptions { DataFolder = Folders.Data, Links = ["app://pack/2", "app://pack/3"] });
        for (int i = 0; i < 2; i++)
        {
            test.Engine.SetFocus(false);
            test.Engine.SetFocus(true);
            test.Step(2);
        }
        Assert.Equal(["pack 1", "pack 2", "pack 3"], s_Calls.Value);
    }

    [DeepLink("app://pack")]
    internal static void Pack(int number) => s_Calls.Value.Add($"pack {number}");

    [DeepLink("app://pack")]
    internal static void SecondPack(string name) => s_Calls.Value.Add(name);

    [DeepLink("app://pack")]
    internal static void PackAt(int number, float size) => s_Calls.Value.Add($"pack {number} at {size * 10f} tenths");

    [DeepLink("app://page", overrideHandlers: true)]
    internal static void Page(string path) => s_Calls.Value.Add($"page '{path}'");

    [DeepLink("app://page")]
    internal static void LatePage() => s_Calls.Value.Add("late");

    [DeepLink("app://nothere")]
    internal void NotStatic(int number) => s_Calls.Value.Add($"{this} {number}");
}
