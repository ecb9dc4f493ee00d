using System.IO.Compression;
using System.Text;

namespace Game;

public sealed class UnzipperTests : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly List<string> m_Completed = [];

    // as the data folder on Linux, it lies under a hidden one
    private readonly string m_Folder = Directory.CreateDirectory(Path.Combine(Folders.Data, ".local", "packs")).FullName;

    public UnzipperTests() => KorvoUnzipper.onUnzipComplete += (path, identifier) => m_Completed.Add($"{Path.GetFileName(path)} {identifier}");

    private string Archive => Path.Combine(m_Folder, "Pack.zip");

    /// <summary>Every file in or beside the target.</summary>
    private IEnumerable<string> Files => Directory.GetFiles(Path.GetDirectoryName(m_Folder)!, "*", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(m_Folder, file).Replace('\\', '/')).Order(StringComparer.Ordinal);

    public void Dispose() => m_Engine.Dispose();

    private void Pack(int bytes, params string[] names)
    {
        using var archive = ZipFile.Open(Archive, ZipArchiveMode.Create);
        foreach (string name in names)
        {
            using var entry = archive.CreateEntry(name, CompressionLevel.NoCompression).Open();
            entry.Write([.. Enumerable.Repeat((byte)'#', bytes)]);
        }
    }

    private void Unzip()
    {
        KorvoUnzipper.Instance.Unzip(Archive, "id");
        m_Engine.Step(30);
    }

    [Fact]
    public void A_file_grows_by_a_few_chunks_a_frame_also_while_the_game_is_paused()
    {
        Pack(10 * 4096, "big");
        PauseManager.Instance.Pause();
        KorvoUnzipper.Instance.Unzip(Archive, "id");
        var chunks = new List<long>();
        for (int frame = 0; frame < 9 && m_Completed.Count == 0; frame++)
        {
            m_Engine.Step();
            chunks.Add(new FileInfo(Path.Combine(m_Folder, "Pack", "big")).Length / 4096);
        }
        Assert.Equal([4, 9, 10], chunks);
        Assert.Equal(["Pack/big"], Files);
        Assert.Throws<ArgumentOutOfRangeException>(() => KorvoUnzipper.Instance.BufferSize = 0);
    }

    [Fact]
    public void Another_program_s_archive_of_its_own_folder_is_not_nested_twice_and_loses_its_litter()
    {
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Pack.zip"), Archive);
        Assert.True(KorvoUnzipper.IsZipFile(Archive));
        Unzip();
        Assert.Equal(["Pack/.keep", "Pack/hats.txt"], Files);
        Assert.Equal(Enumerable.Repeat("hat", 200), File.ReadAllLines(Path.Combine(m_Folder, "Pack", "hats.txt")));
        Assert.Equal(("empty", "Pack.zip id"), (Path.GetFileName(Assert.Single(Directory.GetDirectories(Path.Combine(m_Folder, "Pack")))), Assert.Single(m_Completed)));
        Assert.False(KorvoUnzipper.IsZipFile(Path.Combine(m_Folder, "Pack", ".keep")));
    }

    [Fact]
    public void Nothing_climbs_out()
    {
        Pack(1, "../up", "../Pack2/beside", "..\\back", "a/../../round", "Pack/../prefixed", Path.Combine(m_Folder, "rooted"), "..", "a\\b", "./c");
        Unzip();
        Assert.Equal(["Pack/a/b", "Pack/c"], Files);
    }

    // each letter stands for one byte, and no entry says how its name is written
    [Theory]
    [InlineData("caf\u0082.txt", "caf\u008A.txt")]
    [InlineData("caf\u00C3\u00A9.txt", "caf\u00C3\u00A8.txt")]
    public void Names_in_the_old_code_page_or_in_UTF_8_keep_their_letters(string first, string second)
    {
        using (var archive = ZipFile.Open(Archive, ZipArchiveMode.Create, Encoding.Latin1))
        {
            archive.CreateEntry(first);
            archive.CreateEntry(second);
        }
        Unzip();
        Assert.Equal(["Pack/cafè.txt", "Pack/café.txt"], Files);
    }

    [Theory]
    [InlineData("...zip")]
    [InlineData("..zip")]
    [InlineData(".zip")]
    public void An_archive_whose_name_is_none_for_a_folder_stays_packed(string name)
    {
        Pack(1, "a");
        File.Move(Archive, Path.Combine(m_Folder, name));
        KorvoUnzipper.Instance.Unzip(Path.Combine(m_Folder, name), "id");
        m_Engine.Step(30);
        Assert.Equal([name], Files);
        Assert.Empty(m_Completed);
    }

    [Theory]
    [InlineData("a changed byte")]
    [InlineData("cut off")]
    public void A_damaged_archive_stays_and_is_not_announced(string damage)
    {
        Pack(500, "a");
        byte[] bytes = File.ReadAllBytes(Archive);
        bytes[200] ^= 1;
        File.WriteAllBytes(Archive, damage == "cut off" ? bytes[..300] : bytes);
        Unzip();
        Assert.Empty(m_Completed);
        Assert.Contains(nameof(InvalidDataException), Assert.Single(m_Engine.Lines));
        AssertClosed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stopped_extraction_closes_its_files_and_a_second_unzipper_changes_nothing(bool isDestroyed)
    {
        Pack(100 * 4096, "big");
        var first = KorvoUnzipper.Instance;
        var extraction = first.Unzip(Archive, "id");
        new SceneObject("Second").Add<KorvoUnzipper>().DestroyNow();
        Assert.Same(first, KorvoUnzipper.Instance);
        m_Engine.Step(2);
        if (isDestroyed)
            first.Destroy();
        else
            extraction.Stop();
        m_Engine.Step(30);
        Assert.Empty(m_Completed);
        AssertClosed();
    }

    private void AssertClosed()
    {
        Assert.Contains("Pack.zip", Files);
        foreach (string file in Files)
            File.Open(Path.Combine(m_Folder, file), FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
    }
}
