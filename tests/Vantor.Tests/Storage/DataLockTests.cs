namespace Vantor;

public class DataLockTests
{
    [Fact]
    public void A_second_game_waits_for_the_first_and_gives_up_in_the_end()
    {
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        var options = new EngineOptions { DataFolder = folder };
        var first = DataLock.Take(options);
        Assert.NotNull(first);
        Assert.Throws<AlreadyRunningException>(() => DataLock.Take(options, patienceMilliseconds: 0));

        var end = new Thread(() => { Thread.Sleep(100); first.Dispose(); });
        end.Start();
        DataLock.Take(options, patienceMilliseconds: 20_000)!.Dispose();
        end.Join();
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

    [Fact]
    public void Other_users_cannot_look_into_the_data_folder_unless_somebody_has_made_and_named_it()
    {
        if (!OperatingSystem.IsLinux())
        {
            Assert.Skip("The user's usual place can be moved only there.");
            return;
        }
        string home = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home);
        foreach (var (name, isNamed, isThere) in new[] { ("usual", false, true), ("new", false, false), ("named", true, true), ("named and new", true, false) })
        {
            string folder = Path.Combine(home, name);
            if (isThere)
                File.SetUnixFileMode(Directory.CreateDirectory(folder).FullName, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute | UnixFileMode.OtherRead);
            DataLock.Take(new EngineOptions { Title = name, Window = true, DataFolder = isNamed ? folder : "" })!.Dispose();
            Assert.Equal(isNamed && isThere, File.GetUnixFileMode(folder).HasFlag(UnixFileMode.OtherRead));
        }
        Directory.Delete(home, recursive: true);
    }
}
