/*
 * Downloads asset bundles from a local test server and checks what is handed out, kept on the disk
 * or refused. Pack builds a zip archive in memory, the server publishes it, and Download starts
 * the loader's routine and asks for assets while it is under way. The loader answers through its
 * two static events, which the constructor writes into m_Heard, so the tests compare one list of
 * successes and failures in order.
 */
using System.IO.Compression;
using System.Text;

namespace Game;

public sealed class BundleTests : IDisposable
{
    private const string HAT = "MirellePack_Accessories_Hats_99";
    /// <summary>
    /// The hat's file climbs out of the archive with ../ and still has to load, as it is the name
    /// of an entry and not a path on the disk.
    /// </summary>
    private const string LIST = $$"""{"assets": [{"name": "{{HAT}}", "kind": "template", "file": "../hat.png"}, {"name": "Note", "kind": "text", "file": "note"}]}""";

    private readonly TestServer m_Server = new();
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Heard = [];

    public BundleTests()
    {
        m_Game.Run(0.5);
        BundledAssetsLoader.m_AssetImportSuccessful += (_, name, asset) => m_Heard.Add($"{name}: {asset?.GetType().Name}");
        BundledAssetsLoader.m_AssetImportFailed += (_, name, _) => m_Heard.Add($"{name} failed");
    }

    private static BundledAssetsLoader Loader => BundledAssetsLoader.Instance;

    public void Dispose()
    {
        m_Game.Dispose();
        m_Server.Dispose();
    }

    [Fact]
    public void What_is_asked_for_during_a_download_reaches_its_container_and_outlives_the_bundle()
    {
        m_Server.PublishContent("hats.zip", Pack(LIST));
        var container = new SceneObject("Container");
        // Asks for the hat before there is a bundle; the container must be filled later, when the
        // import succeeds.
        AssetLoader.Instance.LoadAsset(new(DLCPacksManager.DLCPacks.MirellePack, AssetsManager.AssetsSubCategories.Hats, 99) { AssetContainer = container });
        BundledAssetsLoader.m_AssetImportSuccessful += AssetLoader.Instance.AssetImportSuccess;

        Download(HAT, "Note", "Missing");
        // A name the bundle does not hold is reported as a success without an asset, which leaves
        // the type empty.
        Assert.Equal([$"{HAT}: Template", "Note: TextAsset", "Missing: "], m_Heard);
        Assert.Empty(AssetBundle.Loaded);
        // The pixel is read after the bundle is gone, so the texture must not depend on it.
        Assert.Equal(Color.Red, container.GetInChildren<SpriteRenderer>()!.Sprite!.Texture.GetPixel(1, 1));

        // the copy on the disk serves until it is cleaned away
        m_Heard.Clear();
        m_Server.IsDown = true;
        Download("");
        Loader.CleanBundleCache();
        Download("");
        Loader.ImportAssetWithCallback("hats", HAT);
        // With the server down the first try is served from the disk. Once the cache is cleaned,
        // the download fails, and so does a later request for the hat.
        Assert.Equal([": Template", " failed", $"{HAT} failed"], m_Heard);
        Assert.False(Loader.HasAssetsToLoadForBundle("hats"));
    }

    [Theory]
    [InlineData("absent")]
    [InlineData("cut")]
    [InlineData("foreign")]
    [InlineData("huge")]
    [InlineData("[]")]
    [InlineData("""{"assets": [{"name": "Hat"}]}""")]
    [InlineData("""{"assets": [{"name": "Hat", "kind": "text", "file": "/etc/passwd"}]}""")]
    public void A_bad_bundle_ends_in_one_failure(string fault)
    {
        // Cutting 30 bytes takes away the end of the zip, where its directory is closed. The huge
        // bundle holds 257 megabytes of zeros, which pack into a small download and grow only when
        // unpacked. Other faults are used as the list itself.
        byte[]? file = fault switch
        {
            "absent" => null,
            "cut" => Pack(LIST)[..^30],
            "foreign" => "<html>Please log in</html>"u8.ToArray(),
            "huge" => Pack(LIST, emptyMegabytes: 257),
            _ => Pack(fault),
        };
        if (file is not null)
            m_Server.PublishContent("hats.zip", file);
        Download(HAT);
        // The bundle fails as a whole and is heard once, without the name of the hat that was
        // asked for.
        Assert.Equal([" failed"], m_Heard);
        Assert.DoesNotContain(m_Game.Lines, line => line.Contains("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void An_asset_with_a_changed_byte_is_not_handed_out()
    {
        // Stored without compression, the note's megabyte makes up nearly the whole file, so the
        // byte in the middle belongs to it. One flipped bit breaks its checksum, while the hat
        // stays intact.
        byte[] file = Pack(LIST, emptyMegabytes: 1, CompressionLevel.NoCompression);
        file[file.Length / 2] ^= 1;
        m_Server.PublishContent("hats.zip", file);
        Download("Note", HAT);
        Assert.Equal(["Note failed", $"{HAT}: Template"], m_Heard);
    }

    private static byte[] Pack(string list, int emptyMegabytes = 0, CompressionLevel level = CompressionLevel.Fastest)
    {
        var hat = new Texture(4, 4);
        hat.Fill(Color.Red);
        using var packed = new MemoryStream();
        // The archive writes its directory when it is disposed, so the inner block must end before
        // the bytes are taken. The memory stream can still be copied after that.
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create))
        {
            foreach (var (name, data, times) in new[] { ("bundle.json", Encoding.UTF8.GetBytes(list), 1), ("../hat.png", hat.ToPng(), 1), ("note", new byte[1 << 20], emptyMegabytes) })
            {
                // An entry must be closed before the next one is opened, which the using does at
                // the end of each round. Zero rounds leave an empty note.
                using var entry = archive.CreateEntry(name, level).Open();
                for (int i = 0; i < times; i++)
                    entry.Write(data);
            }
        }
        return packed.ToArray();
    }

    private void Download(params string[] wanted)
    {
        // Counted before the routine starts, since an answer may come at once. The wait ends with
        // the first new one, so the others of the same call have to arrive along with it.
        int before = m_Heard.Count;
        Loader.StartRoutine(Loader.DownloadBundleAndLoadAsset("hats", m_Server.Address + "/content/hats.zip", 1, ""));
        foreach (string name in wanted)
            Loader.ImportAssetWithCallback("hats", name);
        m_Game.WaitUntil(() => m_Heard.Count > before);
    }
}
