namespace Vantor;

public class DataLockTests
{
    [Fact]
    public async Task A_second_game_waits_for_the_first_and_gives_up_in_the_end()
    {
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        var options = new EngineOptions { DataFolder = folder };
        var first = DataLock.Take(options);
        Assert.NotNull(first);
        Assert.Throws<AlreadyRunningException>(() => DataLock.Take(options, patienceMilliseconds: 0));

        var second = Task.Run(() => DataLock.Take(options, patienceMilliseconds: 20_000), TestContext.Current.CancellationToken);
        first.Dispose();
        (await second)!.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
