namespace Game;

public sealed class WildChildTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void She_gets_to_every_screen_and_away_from_it_and_nothing_complains(bool hasServers)
    {
        using var server = hasServers ? new TestServer() : null;
        using var game = new TestGame(servers: server?.Servers, showsFilm: true);
        Engine.Current.Resources.Unloads = true;
        var child = new Child(seed: 1, () => game.RunOnline(2 * TestEngine.FRAME));
        if (hasServers)
            Network.Kind = NetworkKind.Local;
        child.Arrive(deeds: 20);

        // other threads have a say in what she meets, so no seed is sure to get everywhere at once
        string[] wanted = hasServers ? Whereabouts.WithServers : Whereabouts.Alone;
        for (int round = 0; round < 12 && wanted.Except(child.Whereabouts.Reached.Keys).Any(); round++)
            child.Play(deeds: 15);
        Assert.Empty(wanted.Except(child.Whereabouts.Reached.Keys));
        Assert.Empty(game.Complaints);
    }

    [Theory]
    [InlineData("slow")]
    [InlineData("failing")]
    [InlineData("gone")]
    public void Whatever_becomes_of_the_server_touches_stay_on_and_escape_leads_home(string trouble)
    {
        const int STEPS_UNTIL_ANSWERS = 240;

        using var hub = new HubGame(server => server.Publish("Settings", """{"PrivacyPolicyUrl": {"DEFAULT": "$ADDRESS/privacy"}}"""));
        var (game, answers, steps) = (hub.Game, new TaskCompletionSource(), 0);
        game.RunOnlineUntil(() => game.Has("AppIcon"));
        hub.Server.IsDown = trouble == "gone";
        hub.Server.Order("/", trouble == "failing" ? 500 : 0, trouble == "slow" ? answers.Task : null);
        var child = new Child(seed: 2, Step);
        child.Arrive(deeds: 0);
        for (int round = 0; round < 2; round++)
            child.PlayAndEscape(deeds: 10);
        Assert.Contains(Whereabouts.GRID, child.Whereabouts.Reached.Keys);
        Assert.Empty(game.Errors);

        // a slow server is slow by the game's clock
        void Step()
        {
            if (trouble != "slow")
                game.RunOnline(2 * TestEngine.FRAME);
            else if (++steps % STEPS_UNTIL_ANSWERS > 0)
                game.Run(2 * TestEngine.FRAME);
            else
            {
                answers.SetResult();
                game.RunOnline(2 * TestEngine.FRAME);
                hub.Server.Order("/", delay: (answers = new()).Task);
            }
        }
    }
}
