namespace Vantor;

public sealed class SafeFileTests : IDisposable
{
    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("vantor-test-");

    private string Picture => Path.Combine(m_Folder.FullName, "picture.png");

    public void Dispose() => m_Folder.Delete(recursive: true);

    [Fact]
    public void A_full_disk_leaves_the_old_file_and_nothing_beside_it()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a device that is always full.");
        SafeFile.Write(Picture, "old");
        string full = File.CreateSymbolicLink(Picture + ".new", "/dev/full").FullName;

        // it is left alone while it is another program's, such as another run of this test
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Assert.ThrowsAny<IOException>(() => SafeFile.Write(Picture, "new"));
            return !File.Exists(full);
        }, 20_000));
        Assert.Equal("old", File.ReadAllText(Assert.Single(m_Folder.GetFileSystemInfos()).FullName));
    }

    [Fact]
    public void What_cannot_take_its_place_is_removed()
    {
        Directory.CreateDirectory(Picture);
        Assert.NotNull(Record.Exception(() => SafeFile.Write(Picture, "new")));
        Assert.Empty(m_Folder.GetFiles());
    }

    [Fact]
    public async Task Writers_to_one_path_wait_for_each_other()
    {
        string[] texts = [new('a', 100_000), new('b', 200_000)];
        SafeFile.Write(Picture, texts[0]);
        var writers = Task.WhenAll(texts.Select(text => Task.Run(() =>
        {
            for (int i = 0; i < 100; i++)
                SafeFile.Write(Picture, text);
        })));
        while (!writers.IsCompleted)
            Assert.Contains(SafeFile.Read(Picture, File.ReadAllText), texts);
        await writers;
    }

    /// <summary>As virus scanners do just after each write. Only Windows lets a reader be in the way.</summary>
    [Fact]
    public void What_another_program_reads_for_a_moment_is_replaced_moved_and_deleted_all_the_same()
    {
        string folder = Path.Combine(m_Folder.FullName, "album"), picture = Path.Combine(folder, "picture.png");
        SafeFile.Write(picture, "old");
        foreach (var change in new Action[]
        {
            () => SafeFile.Write(picture, "new"),
            () => SafeFile.WriteAndSetAside(picture, "newest"u8),
            () => SafeFile.Change(folder, from => Directory.Move(from, from + "s")),
            () => SafeFile.Change(folder + "s", album => Directory.Delete(album, recursive: true)),
        })
        {
            var reader = File.OpenRead(Directory.GetFiles(m_Folder.FullName, "picture.png", SearchOption.AllDirectories).Single());
            var end = new Thread(() => { Thread.Sleep(500); reader.Dispose(); });
            end.Start();
            change();
            end.Join();
        }
        Assert.Empty(m_Folder.GetFileSystemInfos());
    }
}
