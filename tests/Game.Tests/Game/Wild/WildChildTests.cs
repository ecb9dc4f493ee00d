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
        var child = new Child(seed: 1, () => game.RunOnline(2 * TestEngine.FRAME));
        if (hasServers)
            Network.Kind = NetworkKind.Local;
        child.Arrive(deeds: 20);

        // other threads have a say in what she meets, so no seed is sure to get everywhere at once
        string[] wanted = hasServers ? Whereabouts.WithServers : Whereabouts.Alone;
        for (int round = 0; round < 12 && wanted.Except(child.Whereabouts.Reached.Keys).Any(); round++)
            child.Play(deeds: 15);
        Assert.Empty(wanted.Except(child.Whereabouts.Reached.Keys));
        Assert.DoesNotContain(game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Warning", StringComparison.Ordinal));
    }
}
