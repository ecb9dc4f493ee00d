namespace Vantor;

/// <summary>What the game relies on, without any device: the engine's clock moves the sounds.</summary>
public class SoundSourceTests
{
    // 2 seconds, so that 1 second is its middle
    private static SoundClip MakeClip(string name = "clip") => new(name, new float[2 * 1000], channels: 1, frequency: 1000);

    [Fact]
    public void A_copy_plays_the_same_clip_by_itself()
    {
        using var test = new TestEngine();
        var source = new SceneObject("source").Add(new SoundSource { Clip = MakeClip() });
        source.Play();
        var copy = source.Owner.Duplicate<SoundSource>();
        Assert.False(copy.IsPlaying);
        copy.Play();
        source.Stop();
        Assert.True(copy.IsPlaying);
    }

    [Theory]
    [InlineData("", false, 0f)]
    [InlineData("play", true, 0f)]
    [InlineData("play wait", true, 1f)]
    [InlineData("play wait stop", false, 0f)]
    [InlineData("play wait wait wait", false, 0f)]
    [InlineData("play wait pause wait", false, 1f)]
    [InlineData("play wait pause wait unpause", true, 1f)]
    [InlineData("play wait pause wait play", true, 1f)]
    [InlineData("play wait pause stop unpause", false, 0f)]
    [InlineData("play wait play", true, 0f)]
    [InlineData("unpause wait", false, 0f)]
    [InlineData("pause unpause", false, 0f)]
    [InlineData("middle", false, 1f)]
    [InlineData("middle play", true, 1f)]
    [InlineData("middle play wait wait", false, 0f)]
    [InlineData("middle play wait wait play", true, 0f)]
    [InlineData("play middle", true, 1f)]
    [InlineData("loop play wait wait wait", true, 1f)]
    [InlineData("fast play half", true, 1f)]
    [InlineData("mute play wait", true, 1f)]
    [InlineData("later wait", true, 0f)]
    [InlineData("later wait wait", true, 1f)]
    [InlineData("play wait other", false, 0f)]
    [InlineData("play wait same", true, 1f)]
    [InlineData("oneshot wait", true, 0f)]
    [InlineData("oneshot wait pause", false, 0f)]
    [InlineData("oneshot wait pause wait wait unpause", true, 0f)]
    [InlineData("oneshot wait wait half", false, 0f)]
    [InlineData("oneshot stop", false, 0f)]
    [InlineData("loop oneshot wait wait half", false, 0f)]
    [InlineData("play wait off", false, 0f)]
    [InlineData("off play", false, 0f)]
    [InlineData("nothing play", false, 0f)]
    public void A_source_follows_its_rules(string steps, bool isPlaying, float seconds)
    {
        using var test = new TestEngine();
        var clip = MakeClip();
        var source = new SceneObject("source").Add(new SoundSource { Clip = clip });
        foreach (string step in steps.Split(' '))
        {
            switch (step)
            {
                case "play": source.Play(); break;
                case "later": source.PlayDelayed(1f); break;
                case "oneshot": source.PlayOneShot(clip); break;
                case "stop": source.Stop(); break;
                case "pause": source.Pause(); break;
                case "unpause": source.Unpause(); break;
                case "loop": source.Loop = true; break;
                case "mute": source.Mute = true; break;
                case "fast": source.Pitch = 2f; break;
                case "middle": source.Position = 1f; break;
                case "same": source.Clip = clip; break;
                case "other": source.Clip = MakeClip("other"); break;
                case "nothing": source.Clip = null; break;
                case "off": source.Owner.IsActive = false; break;
                case "wait": test.Run(1.0); break;
                case "half": test.Run(0.5); break;
            }
        }
        Assert.Equal(isPlaying, source.IsPlaying);
        Assert.Equal(seconds, source.Position, 0.002f);
    }
}
