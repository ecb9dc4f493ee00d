/*
 * Measures how much memory the album and the photo screen take with costly picture files. Report
 * gives PeakMemory the method Play and a folder, then Compare puts one file at a time there and
 * has it measured. Play copies that file into the player's pictures, opens and leaves the album
 * several times, and picks a photo twice. The file's ending carries the expected outcome from
 * Report to Play, which throws if the album shows another number of photos.
 */
using static Game.CostlyPhotos;

namespace Bench;

/// <summary>The memory of the album and the photo screen, with the costliest files of every format: some that just fit, and some that don't.</summary>
internal sealed class AlbumBench : PlayedGame
{
    private const int COPIES = 6;

    // the end of a file's name says what must become of it
    private const string OPENS = ".opens";
    private const string IS_LEFT_OUT = ".left-out";

    private static List<AlbumTile> Tiles => SceneObject.FindAll<AlbumTile>();

    public static void Report()
    {
        var folder = Directory.CreateTempSubdirectory("album-");
        var memory = new PeakMemory("album and photo", Play, folder.FullName);
        // A zTXt chunk holds a keyword, a zero byte, a zero for the packing method and then the
        // packed text. One unpacks to 7.9 million letters, so a hundred of them make about 800 MB.
        byte[] small = Jpeg(64, 64), text = Chunk("zTXt", [.. "Comment\0\0"u8, .. Packed(7_900_000, (byte)'a')]);
        Compare("JPEGs of 3 KB that claim 10900 × 10900", Jpeg(10900, 10900, mostScanBytes: 3000), IS_LEFT_OUT);
        Compare("progressive JPEGs that are as large", Jpeg(10900, 10900), IS_LEFT_OUT);
        Compare("the same with a scan for each colour", Jpeg(10900, 10900, isProgressive: false), IS_LEFT_OUT);
        Compare("progressive, 48 megapixels", Jpeg(8000, 6000, brightness: 0x22), OPENS);
        Compare("progressive, 50 megapixels in full colour", Jpeg(8160, 6144), OPENS);
        // The notes go behind the first two bytes, the marker that starts a JPEG. A segment's
        // length has 16 bits, so 100 MB need many segments: 2000 of 50,000 bytes.
        Compare("JPEGs with 100 MB of notes", [.. small[..2], .. Enumerable.Repeat(Segment(0xE1, new byte[50_000]), 2000).SelectMany(note => note), .. small[2..]], OPENS);
        Compare("interlaced PNGs of 16 bits, 25 megapixels", Png(5000, 16), OPENS);
        Compare("interlaced PNGs, 64 megapixels", Png(8000, 8), IS_LEFT_OUT);
        Compare("PNGs with 800 MB of packed text", Png(64, 8, Enumerable.Repeat(text, 100)), OPENS);
        Compare("PNGs with an unknown chunk of 30 MB", Png(64, 8, Chunk("prVt", new byte[30 << 20])), OPENS);
        Compare("lossless WebPs, 49 megapixels", Webp(7000, codeGroups: 2), OPENS);
        Compare("lossless WebPs, 119 megapixels", Webp(10900, codeGroups: 2), IS_LEFT_OUT);
        Compare("lossless WebPs with 65,536 groups of codes", Webp(1024, codeGroups: 65536), IS_LEFT_OUT);
        folder.Delete(recursive: true);

        void Compare(string name, byte[] content, string ending)
        {
            string file = Path.Combine(folder.FullName, "photo" + ending);
            File.WriteAllBytes(file, content);
            memory.Compare(name, folder.FullName);
            // The file goes before the next comparison, because Play takes whatever lies in the
            // folder.
            File.Delete(file);
        }
    }

    /// <summary>She opens the album again and again while it is still at work, and picks the first picture, twice.</summary>
    private static void Play(string folder)
    {
        using var game = new AlbumBench();
        Directory.CreateDirectory(Folders.Pictures);
        string[] files = Directory.GetFiles(folder);
        foreach (string file in files)
        {
            // The number in front keeps the copies apart, as in 0photo.opens, and leaves the
            // ending for the album's files as it was.
            for (int copy = 0; copy < COPIES; copy++)
                File.Copy(file, Path.Combine(Folders.Pictures, copy + Path.GetFileName(file)));
        }
        game.Run(seconds: 1);
        FlowManager.Instance.TriggerAction("GO_TO_PHOTO_FUN");
        game.Run(seconds: 3);

        for (int visit = 0; visit < 3; visit++)
        {
            game.Open();
            GenericFunctions.TriggerCloseFlowAction();
            game.RunUntil(() => FlowManager.Instance.CurrentView?.Key == "PHOTO_FUN");
        }
        // One file that opens gives 6 expected photos, one that is left out gives 0.
        int expected = COPIES * files.Count(file => file.EndsWith(OPENS, StringComparison.Ordinal));
        for (int pick = 0; pick < 2; pick++)
        {
            game.Open();
            game.RunUntil(() => Tiles.TrueForAll(tile => tile.m_Image!.Sprite is not null));
            // The album also lists backgrounds, which are no photos of hers and would spoil the
            // count.
            int shown = SceneObject.FindFirst<AlbumGrid>()!.Pictures.Count(picture => !picture.IsBackground);
            Touches.Press(0, 170f, 720f);
            Touches.Release(0, 170f, 720f);
            game.RunUntil(() => FlowManager.Instance.CurrentView?.Key != "PHOTO_ALBUM");
            game.Run(seconds: 1);
            // A wrong count or a wrong screen stops the bench, so that no figure is reported for a
            // run that skipped the costly work.
            if (shown != expected || FlowManager.Instance.CurrentView?.Key != "PHOTO_FUN")
                throw new InvalidOperationException($"The album showed {shown} photos for {expected}, and her pick led to {FlowManager.Instance.CurrentView?.Key}.");
        }
    }

    private void Open()
    {
        // The photo screen must be showing, since its view is what opens the album.
        SceneObject.FindFirst<PhotoModeView>()!.RequestPermission();
        RunUntil(() => Tiles.Count > 0);
        Run(seconds: 1);
    }

    private void RunUntil(Func<bool> isSo)
    {
        // One step is taken before the first question, so an action just triggered gets a frame to
        // begin. The steps go on while the flow is busy, even if the condition already holds.
        do
            Step();
        while (!isSo() || FlowManager.Instance.IsBusy);
    }
}
