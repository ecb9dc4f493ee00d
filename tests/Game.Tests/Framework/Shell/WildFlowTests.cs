using System.Xml.Linq;

namespace Game;

public class WildFlowTests
{
    /// <summary>Every action of the flow, the back key and taps, at any moment: what a child's hands do, and a little more.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(16)]
    public void No_haste_ends_on_a_dead_screen(int seed)
    {
        var chance = new Random(seed);
        using var game = new TestGame();
        game.Run(0.5);
        string[] actions = [.. XElement.Parse(Resources.Load<TextAsset>(FlowManager.DEFAULT_FLOW_RESOURCE_PATH)!.Text).Descendants("action").Select(action => (string)action.Attribute("key")!).Distinct()];
        var done = new List<string>();
        for (int i = 1; i <= 100 && !Engine.Current.IsQuitting; i++)
        {
            int what = chance.Next(10);
            done.Add(what < 4 ? actions[chance.Next(actions.Length)] : what < 6 ? "Escape" : $"{chance.Next(-380, 380)} {chance.Next(-510, 510)}");
            Do(game, done[^1]);
            game.Step(chance.Next(1, 40));
            if (i % 10 == 0)
                AssertIsPlayable(game, string.Join(" | ", done));
        }
        Assert.Empty(game.Errors);
    }

    private static void Do(TestGame game, string deed)
    {
        if (deed == "Escape")
            Utils.TriggerAndroidBackButton();
        else if (deed.Split(' ') is [var x, var y])
            game.Tap(int.Parse(x), int.Parse(y));
        else
            FlowManager.Instance.TriggerAction(deed, FilmActions.ParametersFor(deed));
    }

    private static void AssertIsPlayable(TestGame game, string done)
    {
        // the steps of the start lead on by themselves
        game.Run(3);
        var view = FlowManager.Instance.CurrentView;
        Assert.True(view is { State: View.eStateId.OPENED } && !FlowManager.Instance.IsBusy && TouchManager.Instance is { IsHandlingTouches: true, Enabled: true }, $"{view?.Key} is dead after {done}");
    }
}
