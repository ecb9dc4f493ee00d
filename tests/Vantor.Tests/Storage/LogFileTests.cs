namespace Vantor;

public class LogFileTests
{
    [Fact]
    public void The_newest_lines_are_kept_and_the_files_stay_small()
    {
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        string path = Path.Combine(folder, "log.txt");
        var file = new LogFile(path, limitBytes: 10_000);
        Parallel.For(0, 1000, i => file.Write(new(LogLevel.Info, "Test", $"line {i}")));
        file.Write(new(LogLevel.Error, "Test", "the last one"));

        string[] lines = [.. File.ReadAllLines(Path.Combine(folder, "log.old.txt")), .. ReadShared(path)];
        Assert.EndsWith("Error [Test] the last one", lines[^1]);
        Assert.All(lines, line => Assert.Contains("[Test] ", line));
        Assert.InRange(Directory.GetFiles(folder).Sum(f => new FileInfo(f).Length), 10_000, 21_000);
        Directory.Delete(folder, recursive: true);
    }

    private static string[] ReadShared(string path)
    {
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
    }
}
