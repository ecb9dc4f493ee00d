namespace Game;

public class UtilsTests
{
    [Fact]
    public void Kept_and_shipped_files_are_found_by_their_names()
    {
        using var engine = new TestEngine();
        Assert.Equal("", Utils.RetrieveLocalFile("notes", "one.txt"));
        Assert.True(Utils.CreateLocalFile("notes", "one.txt", "Grüße"));
        Assert.Equal((true, "Grüße"), (Utils.HasInternalFile("notes", "one.txt"), Utils.RetrieveLocalFile("notes", "one.txt")));

        Assert.True(Utils.FileExistsInStreamingAssets("XML/Flow.xml", addPrefix: true));
        Assert.False(Utils.FileExistsInStreamingAssets("XML/Flow.xml", addPrefix: false));
        Assert.Contains("Flow.xml", Utils.GetAndroidAssets("XML")!);
        Assert.Null(Utils.GetAndroidAssets("NoSuchFolder"));
    }

    [Theory]
    [InlineData("Flow.xml", "XML", true)]
    [InlineData("Flow.xml", "XML/../XML", false)]
    [InlineData("../XML/Flow.xml", "Configs", false)]
    [InlineData("passwd", "/etc", false)]
    [InlineData("Missing.xml", "XML", false)]
    public void A_shipped_file_is_copied_unless_its_name_leads_out_of_its_folder(string name, string folder, bool isCopied)
    {
        using var engine = new TestEngine();
        string copy = Utils.MoveFileFromApkToDisk(name, folder, Path.Combine(Folders.Data, "copies"));
        Assert.Equal(isCopied ? [copy] : [], Directory.GetFiles(Folders.Data, "*", SearchOption.AllDirectories));
        Assert.Equal(isCopied, copy.Length > 0);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Clearing_the_data_spares_all_that_the_game_has_not_saved_for_itself(bool isInternal)
    {
        string[] spared = ["taxes.txt", "files/letter.txt", "files/StickerGame/Creations/0/CreationXML.xml", "Pictures/Vantor/Sharing/doll.png"];
        var folder = Directory.CreateTempSubdirectory("game-test-");
        using (var game = new TestGame(folder.FullName))
        {
            game.Run(1.0);
            foreach (string file in isInternal ? [.. spared, ".KorvoGameFiles/internaldevice.json"] : spared)
                Utils.CreateLocalFile("", file, "mine");
            SaveManager.Instance.AddEncryptedKey("secret");
            SaveManager.Instance.Save("secret", 1);
            SaveManager.Instance.Save("plain", 1);
            Utils.ClearData();
            Assert.Equal(isInternal, Engine.Current.IsQuitting);
        }
        using (var game = new TestGame(folder.FullName))
        {
            SaveManager.Instance.AddEncryptedKey("secret");
            Assert.Equal((isInternal, isInternal ? 0 : 2), (Device.IsInternal, SaveManager.Instance.Load("secret", 0) + SaveManager.Instance.Load("plain", 0)));
            Assert.All(spared, file => Assert.True(Utils.HasInternalFile("", file)));
        }
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("true", "doll", "https://example.org/doll", 1)]
    [InlineData("false", "doll", "https://example.org/doll", 0)]
    [InlineData("true", "", "https://example.org/doll", 0)]
    [InlineData("true", "doll", "", 0)]
    public void A_store_is_opened_for_a_named_product_while_there_is_internet(string isReachable, string product, string address, int opened)
    {
        using var engine = new TestEngine();
        int count = 0;
        Browser.Opener = _ => ++count > 0;
        _ = KorvoInternetReachability.Instance;
        PluginMessages.Send(nameof(KorvoInternetReachability), "InternetIsReachableCallback", isReachable);
        engine.Step();
        Utils.OpenStore(product, address);
        Assert.Equal(opened, count);
    }
}
