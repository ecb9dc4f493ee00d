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

    [Fact]
    public void A_lock_that_nobody_holds_and_nobody_can_open_stops_no_game()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Only administrators make links there.");

        // fails as on a read-only disk: the file is there, and the refusal is not for lack of rights
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        File.CreateSymbolicLink(Path.Combine(folder, "lock"), "gone/lock");
        Assert.Null(DataLock.Take(new EngineOptions { DataFolder = folder }, patienceMilliseconds: 0));
        Directory.Delete(folder, recursive: true);
    }
}
