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
