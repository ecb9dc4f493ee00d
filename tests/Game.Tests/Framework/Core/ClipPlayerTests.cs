namespace Game;

public sealed class ClipPlayerTests
{
    [Fact]
    public void A_clip_begins_where_the_last_has_left_the_object_and_ends_on_its_last_key_or_loops()
    {
        using var engine = new TestEngine();
        var player = new SceneObject("Thing").Add(new ClipPlayer
        {
            m_Clips = [new("Go", new(0f, X: 10f), new(1f, X: 30f, Width: 2f)), new("Swing", new(1f, X: -30f), new(2f)) { Loops = true }],
        });
        var places = new List<float>();
        void Run(double seconds)
        {
            engine.Run(seconds);
            places.Add(MathF.Round(player.Transform.LocalPosition.X));
        }

        player.Play("Go");
        Run(0);
        Run(0.5);
        Run(2);
        Assert.Equal((null, 2f), (player.CurrentClip, player.Transform.LocalScale.X));
        player.Play("Swing");
        Run(0);
        Run(1);
        player.Play("Unknown");
        Run(1.5);
        player.Stop();
        Run(1);
        Assert.Equal([10f, 20f, 30f, 30f, -30f, -15f, -15f], places);
    }
}
