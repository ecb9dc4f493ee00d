using System.Globalization;
using static Game.CreationPersistencyManager;

namespace Game;

public sealed class CreationTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    private static string Root => Path.Combine(Utils.PersistentDataPath(), "StickerGame/Creations");

    public void Dispose() => m_Engine.Dispose();

    // A letter is the creation in that slot, "-" a missing folder. Other folders follow by name.
    [Theory]
    [InlineData("Unfinished=n", "")]
    [InlineData("abc Unfinished=n", "abc")]
    [InlineData("abcn", "abcn")]
    [InlineData("abcdefghijkl Unfinished=n", "abcdefghijkl")]
    [InlineData("abcdefghijkln", "bcdefghijkln")]
    [InlineData("-bcdefghijkln Removed=a", "bcdefghijkln")]
    [InlineData("bcde-fghijkln Removed=a", "bcdefghijkln")]
    [InlineData("bcdefghijkl-n Removed=a", "bcdefghijkln")]
    [InlineData("bcdefghijkln Removed=a", "bcdefghijkln")]
    [InlineData("ab- 2.Replaced=c Unfinished=n", "abc")]
    [InlineData("abn 2.Replaced=c", "abn")]
    [InlineData("-a--b", "ab")]
    public void After_a_kill_at_any_step_of_a_save_the_last_creation_is_whole(string left, string slots)
    {
        foreach (string word in left.Split(' '))
            if (word.Split('=') is [var name, var creation])
                Lay(name, creation);
            else
                Lay(word);

        Assert.Equal(slots.Length > 0, StickerGameCreationData.LoadDataFromLastCreationSlot());
        Assert.Equal(string.Concat(slots.TakeLast(1)), StickerGameCreationData.CreationAsXML);
        Assert.Equal(slots, Slots());
        Save("z");
        Assert.Equal(string.Concat((slots + "z").TakeLast(12)), Slots());
    }

    [Fact]
    public void Saves_in_one_frame_get_a_slot_each_and_the_twelve_newest_stay()
    {
        foreach (char creation in "abcdefghijklmno")
            Save($"{creation}");
        Assert.Equal("defghijklmno", Slots());
        Assert.False(StickerGameCreationData.SaveDataInFirstEmptyCreationSlot(removeOlderWhenFull: false));
        Assert.Equal((12, 11), (GetFirstEmptyCreationSlot(), GetLastCreationSlot()));

        DeleteCreationToDisk(4);
        StickerGameCreationData.SaveData(1);
        Assert.Equal("dofgijklmno", Slots());
    }

    [Fact]
    public void A_save_that_fails_costs_no_older_creation()
    {
        Lay("abcdefghijkl");
        File.WriteAllText(Path.Combine(Root, "Unfinished"), "in the way");
        bool? isSaved = null;
        StickerGameCreationData.SaveDataInFirstEmptyCreationSlot(removeOlderWhenFull: true, done => isSaved = done);
        m_Engine.WaitUntil(() => isSaved != null);
        Assert.Equal((false, "abcdefghijkl"), (isSaved, Slots()));
    }

    [Fact]
    public void Pictures_are_taken_at_the_call_and_a_damaged_one_counts_as_none()
    {
        var red = StickerGameCreationData.BackgroundTexture = StickerGameCreationData.CreationThumbnailAsTexture = new Texture(8, 6);
        red.Fill(Color.Red);
        Save("a");
        StickerGameCreationData.Clear();
        m_Engine.Step();
        Assert.False(red.Exists());
        StickerGameCreationData.LoadData(0);
        Assert.Equal(Color.Red, StickerGameCreationData.BackgroundTexture!.GetPixel(7, 5));

        byte[] png = File.ReadAllBytes(GetCreationBackgroundFilePath(0));
        const int COLOR_TYPE = 25, RGB = 2;
        Assert.Equal(RGB, png[COLOR_TYPE]);
        File.WriteAllBytes(GetCreationBackgroundFilePath(0), png[..^25]);
        StickerGameCreationData.LoadData(0);
        Assert.Equal((null, 8), (StickerGameCreationData.BackgroundTexture, StickerGameCreationData.CreationAsTexture!.Width));
    }

    [Fact]
    public void Single_files_are_written_by_carriers_that_go_afterwards()
    {
        SaveCreationThumbnailToDisk(3, null);
        Assert.False(IsCreationDirectoryExisting(3));
        SaveCreationXMLToDisk(3, "ä");
        SaveCreationThumbnailToDisk(3, new Texture(4, 3));
        SaveCreationBackgroundToDisk(3, new Texture(4, 3));
        SaveCreationThumbnailToDisk(3, null);
        Assert.NotNull(SceneObject.Find("CreationPersistencyManager_3"));
        m_Engine.WaitUntil(() => SceneObject.Find("CreationPersistencyManager_3") is null);
        Assert.Equal(["CreationBackground.png", "CreationXML.xml"], Directory.GetFiles(Path.Combine(Root, "3")).Select(Path.GetFileName).Order());
        Assert.Equal("ä"u8.ToArray(), File.ReadAllBytes(GetCreationXMLFilePath(3)));
    }

    private static void Save(string creation)
    {
        StickerGameCreationData.CreationAsXML = creation;
        Assert.True(StickerGameCreationData.SaveDataInFirstEmptyCreationSlot(removeOlderWhenFull: true));
    }

    private static void Lay(string slots)
    {
        for (int slot = 0; slot < slots.Length; slot++)
            if (slots[slot] != '-')
                Lay(slot.ToString(CultureInfo.InvariantCulture), $"{slots[slot]}");
    }

    private static void Lay(string folder, string creation) => SafeFile.Write(Path.Combine(Root, folder, "CreationXML.xml"), creation);

    /// <summary>There must be no other folders.</summary>
    private static string Slots()
    {
        string slots = string.Concat(Enumerable.Range(0, 13).Select(GetCreationXML));
        Assert.Equal(Enumerable.Range(0, slots.Length).Select(slot => $"{slot}").Order(), Directory.GetDirectories(Root).Select(Path.GetFileName).Order());
        return slots;
    }
}
