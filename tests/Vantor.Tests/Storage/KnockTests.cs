namespace Vantor;

public class KnockTests
{
    [Fact]
    public void An_answered_start_knows_it_also_when_the_next_one_knocks()
    {
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        var options = new EngineOptions { DataFolder = folder };
        Knock running = new(options), second = new(options), third = new(options);
        second.Leave();
        Assert.False(second.IsAnswered);
        Assert.True(running.Answer());
        Assert.True(second.IsAnswered);

        third.Leave();
        Assert.Equal((true, false), (second.IsAnswered, third.IsAnswered));
        Assert.True(running.Answer());
        Assert.True(third.IsAnswered);
        Directory.Delete(folder, recursive: true);
    }
}
