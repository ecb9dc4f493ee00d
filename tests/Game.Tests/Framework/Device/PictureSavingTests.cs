/*
 * Tests how NativeImageManager saves pictures into the album's Sharing folder and takes in
 * existing files. The constructor starts an engine on a temporary folder and collects the results
 * in m_Results; they arrive while frames run, so the tests step until one is there. Some tests
 * dispose m_Test early, to play the end of the game or to start another engine on the same folder.
 * Dispose then runs a second time, so disposing an engine twice has to be harmless.
 */
using System.Diagnostics;

namespace Game;

public sealed class PictureSavingTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestEngine m_Test;
    private readonly List<NativeImageManager.eImageSaveResult> m_Results = [];

    public PictureSavingTests()
    {
        m_Test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        NativeImageManager.Instance.ImageSaveResultCallback += m_Results.Add;
    }

    public void Dispose()
    {
        m_Test.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void A_picture_lands_in_the_album_as_it_was_when_it_was_saved()
    {
        var picture = Red();
        NativeImageManager.Instance.SaveImageToLibrary(picture, "Doll_");
        // Painting over and destroying the picture right after the call shows that the manager
        // took the pixels before it returned.
        picture.Fill(Color.White);
        picture.DestroyNow();
        WaitForResult();

        Assert.Equal([NativeImageManager.eImageSaveResult.SUCCESS], m_Results);
        string file = Assert.Single(Directory.GetFiles(Path.Combine(Folders.Album, "Sharing")));
        // Cuts the last seven characters, such as "-07.png", so the comparison does not depend on
        // the second of the save.
        Assert.Equal($"Doll_{Time.LocalNow:yyyy-MM-dd_HH-mm}", Path.GetFileName(file)[..^7]);
        var saved = Texture.FromEncoded(File.ReadAllBytes(file))!;
        Assert.Equal((new Vector2(3f, 2f), Red().GetPixel(0, 0)), (saved.Size, saved.GetPixel(2, 1)));
    }

    [Fact]
    public void A_picture_is_whole_even_when_the_game_is_closed_at_that_moment()
    {
        // A picture this large takes a while to encode and write, so the engine is likely to be
        // disposed in the middle of it.
        NativeImageManager.Instance.SaveImageToLibrary(new Texture(1536, 1728), "Doll");
        string folder = Path.Combine(Folders.Album, "Sharing");
        m_Test.Dispose();
        // Disposing has to wait for the save: one file is there, and it has its final name instead
        // of the ".new" of an unfinished one.
        Assert.EndsWith(".png", Assert.Single(Directory.GetFiles(folder)));
    }

    [Fact]
    public void The_start_after_a_killed_save_gives_a_whole_picture_its_name_and_removes_a_half_one_and_nothing_else()
    {
        const string OURS = "MirelleLanvey_DressUp_ABCDEFGHIJ2026-12-24_18-00-0";
        var png = Red().ToPng();
        string folder = Directory.CreateDirectory(Path.Combine(Folders.Album, "Sharing")).FullName;
        // The first engine ends here so that the files below are in place before the next start
        // looks for them.
        m_Test.Dispose();
        // Leftovers the next start must deal with: a whole picture, one that lacks its last byte
        // and an empty file.
        Dictionary<string, byte[]> files = new()
        {
            [OURS + "1.png.new"] = png,
            [OURS + "2.png.new"] = png[..^1],
            [OURS + "3.png.new"] = [],
        };
        // Files that must survive byte for byte. The whole "4.png.new" stays because its final
        // name is taken; the others have another type, no date, another prefix or are finished
        // already.
        Dictionary<string, byte[]> others = new()
        {
            [OURS + "4.png"] = png,
            [OURS + "4.png.new"] = Red().ToPng(),
            [OURS + "5.jpg.new"] = [1],
            [OURS + "6.png"] = [1],
            ["MirelleLanvey_DressUp_Nora.png.new"] = [1],
            ["Nora2026-12-24_18-00-07.png.new"] = png,
            ["notes.new"] = [1],
        };
        foreach (var (name, content) in files.Concat(others))
            File.WriteAllBytes(Path.Combine(folder, name), content);

        using (var game = new TestGame(m_Folder))
            game.WaitUntil(() => !files.Keys.Any(name => File.Exists(Path.Combine(folder, name))));
        // The whole leftover is now expected under its final name, while the half and the empty
        // one are gone.
        others[OURS + "1.png"] = png;
        Assert.Equal(others.Keys.Order(), Directory.GetFileSystemEntries(folder).Select(Path.GetFileName).Order());
        Assert.All(others, file => Assert.Equal(file.Value, File.ReadAllBytes(Path.Combine(folder, file.Key))));
    }

    [Fact]
    public void The_game_ends_although_the_albums_disk_no_longer_answers()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "It has no pipes among its files.");

        // whoever opens a pipe waits for the one who writes into it
        string pipe = Path.Combine(Directory.CreateDirectory(Path.Combine(Folders.Album, "Sharing")).FullName, "Doll2026-12-24_18-00-01.png.new");
        using (var maker = Process.Start("mkfifo", [pipe]))
            maker.WaitForExit();
        // The pipe looks like an unfinished save, so the work started here gets stuck when it
        // opens the file.
        NativeImageManager.Instance.EndInterruptedSaves("Doll");
        // If Dispose waits for the stuck work, this answer frees it after 20 seconds, and the test
        // fails at the check below instead of hanging for ever.
        using var rescue = new System.Threading.Timer(_ => Answer(), null, TimeSpan.FromSeconds(20), Timeout.InfiniteTimeSpan);

        m_Test.Dispose();
        Assert.True(File.Exists(pipe), "It ended only after an answer, with which the unfinished file goes.");
        // Frees the reader that is still waiting on the pipe.
        Answer();

        // Opening the pipe for writing lets the waiting reader go on, and closing it at once gives
        // that reader an empty file.
        void Answer() => new FileStream(pipe, FileMode.Open, FileAccess.Write, FileShare.ReadWrite).Dispose();
    }

    [Fact]
    public void An_album_that_cannot_be_written_is_reported()
    {
        // A plain file with the folder's name keeps the folder from being made, without any need
        // to change access rights.
        File.WriteAllText(Folders.Pictures, "in the way");
        NativeImageManager.Instance.SaveImageToLibrary(Red(), "Doll");
        WaitForResult();
        Assert.Equal([NativeImageManager.eImageSaveResult.FAILURE], m_Results);
        Assert.Contains(m_Test.Lines, line => line.Contains("cannot be written"));
    }

    [Fact]
    public void No_picture_passes_as_kept_in_a_folder_that_only_stands_in()
    {
        m_Test.Dispose();
        File.WriteAllText(Path.Combine(m_Folder, "file"), "in the way");
        // A folder below a plain file cannot be created, so the engine has to make do with another
        // one. What is written there would not last, and both saves must therefore report failure.
        using var test = new TestEngine(new EngineOptions { DataFolder = Path.Combine(m_Folder, "file", "data") });
        bool? isKept = null;
        CreationPersistencyManager.SaveCreation(null, "stickers", null, null, result => isKept = result);
        // The handler added in the constructor belongs to the first engine's manager, so the new
        // one needs its own.
        NativeImageManager.Instance.ImageSaveResultCallback += m_Results.Add;
        NativeImageManager.Instance.SaveImageToLibrary(Red(), "Doll");
        test.StepUntil(() => isKept is not null && m_Results.Count > 0);
        Assert.Equal((false, NativeImageManager.eImageSaveResult.FAILURE), (isKept, m_Results[0]));
    }

    [Fact]
    public void Without_permission_the_player_is_asked_and_the_picture_waits()
    {
        var strict = new StrictPermissions();
        Permissions.Device = strict;
        var answers = new List<Permissions.eStatusType>();
        NativeImageManager.Instance.OnPhotosAuthorization += answers.Add;
        var picture = Red();
        NativeImageManager.Instance.SaveImageToLibrary(picture, "Doll");
        Assert.Equal((7, nameof(NativeImageManager), "OnAuthorizationCallback"), strict.Asked);
        // The picture and its name are held in the manager while the question is open.
        Assert.Equal((picture, "Doll"), (NativeImageManager.Instance.ImageToSave, NativeImageManager.Instance.ImageToSaveName));

        // Only the exact word counts. Lower case and a number must become UNKNOWN, although
        // Enum.Parse would accept a number.
        foreach (string answer in new[] { "GRANTED", "granted", "2" })
            PluginMessages.Send(strict.Asked.Object, strict.Asked.Method, answer);
        m_Test.Step();
        Assert.Equal([Permissions.eStatusType.GRANTED, Permissions.eStatusType.UNKNOWN, Permissions.eStatusType.UNKNOWN], answers);
        // IsGranted still says no, so even the message GRANTED must not lead to a write.
        Assert.False(Directory.Exists(Folders.Pictures));
    }

    [Theory]
    [InlineData(28)]
    [InlineData(29)]
    public void Only_a_picture_that_is_there_gets_into_the_album(int apiLevel)
    {
        m_Test.Dispose();
        using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder, ApiLevel = apiLevel });
        var manager = NativeImageManager.Instance;
        manager.ImageSaveResultCallback += m_Results.Add;
        // The first file is a real picture, the second has only the name of one, and the third is
        // never made.
        NativeImageManager.SaveImage(Path.Combine(m_Folder, "new", "red.png"), Red());
        Utils.CreateLocalFile("new", "text.png", "no picture");
        foreach (string name in new[] { "red.png", "text.png", "missing.png" })
            manager.ImportImage(Path.Combine(m_Folder, "new", name));
        test.Step(2);
        Assert.Equal("SUCCESS FAILURE FAILURE", string.Join(' ', m_Results));

        // newer systems ask for no permission
        Permissions.Device = new StrictPermissions();
        manager.SaveImageToLibrary(Red(), "Doll");
        // At level 29 the picture is not held back for permission, so ImageToSave is null; at 28
        // it waits there.
        Assert.Equal(apiLevel > 28, manager.ImageToSave is null);
    }

    private static Texture Red()
    {
        var picture = new Texture(3, 2);
        picture.Fill(new Color(1f, 0f, 0f));
        return picture;
    }

    private void WaitForResult()
        => m_Test.StepUntil(() => m_Results.Count > 0);

    /// <summary>
    /// Refuses every permission and remembers the latest request, so a test can send the answer to
    /// the object and method named in it.
    /// </summary>
    private sealed class StrictPermissions : IDevicePermissions
    {
        public (int Kind, string Object, string Method) Asked { get; private set; }

        public bool AreRequiredGranted => false;

        public bool IsGranted(int kind) => false;

        public void Request(int kind, string objectName, string method) => Asked = (kind, objectName, method);
    }
}
