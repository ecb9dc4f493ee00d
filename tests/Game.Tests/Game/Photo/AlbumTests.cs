using System.Buffers.Binary;
using static SkiaSharp.SKEncodedImageFormat;

namespace Game;

public sealed class AlbumTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    // the quarters as they must be seen, row by row
    [Theory]
    [InlineData(1, "RGBW")]
    [InlineData(2, "GRWB")]
    [InlineData(3, "WBGR")]
    [InlineData(4, "BWRG")]
    [InlineData(5, "RBGW")]
    [InlineData(6, "BRWG")]
    [InlineData(7, "WGBR")]
    [InlineData(8, "GWRB")]
    public void A_photo_stands_as_the_camera_was_held(int orientation, string quarters)
    {
        // in a PNG the note may stand before the pixels or behind them, and in either order of bytes
        byte[] png = PhotoGame.Quarters(Png), lowFirst = [.. "II"u8, 42, 0, 8, 0, 0, 0, 1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, (byte)orientation, 0, 0, 0, 0, 0, 0, 0];
        byte[][] files =
        [
            Turned(orientation),
            [.. png[..33], .. CostlyPhotos.Chunk("eXIf", Exif(orientation)), .. png[33..]],
            [.. png[..^12], .. CostlyPhotos.Chunk("eXIf", lowFirst), .. png[^12..]],
        ];
        Assert.All(files, file =>
        {
            var photo = Load(PhotoGame.Put("held", file), new(24))!;
            Assert.Equal((quarters, orientation < 5 ? new Vector2(24f, 16f) : new(16f, 24f)), (QuartersOf(photo, new(0f, 0f, 1f, 1f)), photo.Size));

            // as the pictures that a server sends
            var sent = Texture.FromUntrusted(file, longestSide: 24)!;
            Assert.Equal((quarters, photo.Size), (QuartersOf(sent, new(0f, 0f, 1f, 1f)), sent.Size));
        });
    }

    // asked for as a thumbnail: what she sees in the album, she must be able to pick
    [Theory]
    [InlineData("progressive, 48 megapixels", true)]
    [InlineData("progressive, 119 megapixels", false)]
    [InlineData("progressive, fits only when small", false)]
    [InlineData("progressive, cut off", false)]
    [InlineData("progressive, without an end", true)]
    [InlineData("without an end", true)]
    [InlineData("without its last bytes", false)]
    [InlineData("webp without its last byte", true)]
    [InlineData("progressive, only claims its size", false)]
    [InlineData("a scan for each colour", true)]
    [InlineData("a scan for each colour, 119 megapixels", false)]
    [InlineData("interlaced, 30 megapixels of 16 bits", false)]
    [InlineData("png with a damaged note", true)]
    [InlineData("lossless", true)]
    [InlineData("lossless, 119 megapixels", false)]
    [InlineData("lossless, 2,000 groups of codes", true)]
    [InlineData("lossless, 65,536 groups of codes", false)]
    public void Only_a_whole_picture_whose_decoding_fits_into_memory_opens(string kind, bool opens)
        => Assert.Equal(opens, Load(PhotoGame.Put("photo", Content(kind)!), new(172)) is not null);

    [Fact]
    public void The_page_stays_under_her_finger_while_unreadable_files_leave_it()
    {
        byte[] photo = PhotoGame.Quarters(Jpeg), cut = Content("cut-off")!;
        for (int age = 0; age < 40; age++)
            PhotoGame.Put($"{age}.jpg", age is >= 15 and < 24 ? cut : photo, age);
        m_Game.GoToPhotoFun();
        m_Game.OpenAlbum();
        var grid = SceneObject.FindFirst<AlbumGrid>()!;
        var page = grid.m_View!.Content!.Transform;

        m_Game.Press(0, new(0f, -350f));
        MoveTo(-350f);
        MoveTo(-300f);
        float top = page.Position.Y;
        MoveTo(0f);
        m_Game.WaitUntil(() => grid.Pictures.Count(picture => !picture.IsBackground) == 31);
        MoveTo(300f);
        Assert.Equal(600f, page.Position.Y - top, 0.5f);

        void MoveTo(float y)
        {
            m_Game.Move(0, new(0f, y));
            m_Game.Step(2);
        }
    }

    // what is in the file by the time she picks it; the part of the saved picture that the photo fills
    [Theory]
    [InlineData("turned", "BRWG", 0.125f, 0f)]
    [InlineData("png", "RGBW", 0f, 0.2037f)]
    [InlineData("webp", "RGBW", 0f, 0.2037f)]
    [InlineData("cut-off", null, 0f, 0f)]
    [InlineData("empty", null, 0f, 0f)]
    [InlineData("text", null, 0f, 0f)]
    [InlineData("huge header", null, 0f, 0f)]
    [InlineData("deleted", null, 0f, 0f)]
    public void A_picked_file_is_seen_whole_or_leaves_her_picture_as_it_was(string kind, string? quarters, float left, float top)
    {
        _ = new TestWebcams("front");
        string file = PhotoGame.Put("Lena's secret.jpg", Turned(1));
        m_Game.GoToPhotoFun();
        m_Game.TapAndWait("Shutter");
        m_Game.PutOnAHat();
        m_Game.OpenAlbum();
        File.Delete(file);
        if (Content(kind) is { } content)
            File.WriteAllBytes(file, content);
        m_Game.Pick();

        Assert.Equal(quarters is null ? ("DIALOG_PROMPT", 1) : ("PHOTO_FUN", 0), (CurrentView, SceneObject.FindFirst<DraggableObjectsManager>()!.TotalDraggablesCount));
        Assert.DoesNotContain(m_Game.Lines, line => line.Contains("secret", StringComparison.Ordinal));
        if (quarters is null)
        {
            m_Game.TapAndWait("Confirm");
            Assert.Equal(TestWebcams.BLUE, m_Game.Picture().PureAt(0.35f, 0.625f));
            m_Game.OpenAlbum();
            return;
        }
        SceneObject.Find("Character")!.IsActive = SceneObject.Find("Stage")!.IsActive = false;
        Assert.Equal(quarters, QuartersOf(m_Game.Save(), new(left, top, 1f - 2f * left, 1f - 2f * top)));
    }

    [Fact]
    public void The_page_has_its_cards_before_its_pictures_are_found()
    {
        m_Game.GoToPhotoFun();
        m_Game.Tap("Album");
        m_Game.RunUntil(() => m_Game.Has("PhotoAlbum"));
        Assert.NotEmpty(SceneObject.FindAll<AlbumTile>());
    }

    [Fact]
    public void The_picked_picture_takes_the_albums_place_and_no_frame_shows_the_camera_between_the_two()
    {
        m_Game.GoToPhotoFun();
        m_Game.OpenAlbum();
        m_Game.Tap("Tile0");
        m_Game.WaitUntil(() => !m_Game.Has("PhotoAlbum"));
        Assert.True(SceneObject.FindFirst<PictureContainer>()!.Renderer.Enabled);
    }

    // one finger, a palm, slow hands, and a thumb that only lies there
    [Theory]
    [InlineData(1, 0.3, 1)]
    [InlineData(2, 0.3, 0)]
    [InlineData(1, 2.0, 1)]
    [InlineData(1, 4.0, 0)]
    public void Only_a_tap_picks_a_picture(int fingers, double seconds, int picks)
    {
        m_Game.GoToPhotoFun();
        m_Game.OpenAlbum();
        SceneObject.FindFirst<AlbumGrid>()!.Picked += _ => picks--;
        for (int finger = 0; finger < fingers; finger++)
            m_Game.Press(finger, new(200f * finger, 0f));
        m_Game.Run(seconds);
        for (int finger = 0; finger < fingers; finger++)
            m_Game.Release(finger);
        m_Game.Step(2);
        Assert.Equal(0, picks);
    }

    [Fact]
    public void What_is_hidden_or_only_linked_stays_out_of_the_grid()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows lets only administrators make symbolic links, and a dot hides nothing there.");
        string[] shown = ["plain.jpg", "St. Mary's Library/reading.jpg"];
        string[] kept = ["Photos Library.photoslibrary/originals", "Old.migratedphotolibrary/Masters", "iPhoto Library/Originals"];
        foreach (string name in (string[])[.. shown, ".hidden.jpg", ".hidden/photo.jpg", "../outside/photo.jpg", .. kept.Select(folder => folder + "/deleted.jpg")])
            PhotoGame.Put(name, PhotoGame.Quarters(Jpeg));
        Directory.CreateSymbolicLink(Path.Combine(Folders.Pictures, "linked"), Path.Combine(Folders.Data, "outside"));
        File.CreateSymbolicLink(Path.Combine(Folders.Pictures, "link.jpg"), Path.Combine(Folders.Data, "outside", "photo.jpg"));

        m_Game.GoToPhotoFun();
        m_Game.OpenAlbum();
        var grid = SceneObject.FindFirst<AlbumGrid>()!;
        m_Game.WaitUntil(() => grid.Pictures.Any(picture => !picture.IsBackground));
        Assert.Equal(shown, grid.Pictures.Where(picture => !picture.IsBackground).Select(picture => Path.GetRelativePath(Folders.Pictures, picture.File)));
    }

    [Fact]
    public void The_grid_holds_her_newest_photos_and_then_the_backgrounds()
    {
        byte[] photo = PhotoGame.Quarters(Jpeg);
        string[] wanted = ["a/b/c/deep.txt", .. Enumerable.Range(0, 298).Select(number => $"holiday/{number}.jpg")];
        foreach (var (age, name) in wanted.Append("too old.jpg").Index())
            PhotoGame.Put(name, photo, hoursOld: 1 + age);
        PhotoGame.Put("a/b/c/d/too deep.jpg", photo);
        PhotoGame.Put("text.jpg", Content("text")!);
        PhotoGame.Put("cut.jpg", Content("cut-off")!);

        m_Game.GoToPhotoFun();
        m_Game.OpenAlbum();
        var grid = SceneObject.FindFirst<AlbumGrid>()!;
        m_Game.WaitUntil(() => grid.Pictures.First().File.EndsWith("deep.txt", StringComparison.Ordinal));
        Assert.Equal(wanted, grid.Pictures.TakeWhile(picture => !picture.IsBackground).Select(picture => Path.GetRelativePath(Folders.Pictures, picture.File).Replace('\\', '/')));

        // neither a drag nor the tap that stops its gliding picks anything
        int picks = 0;
        grid.Picked += _ => picks++;
        m_Game.Drag(new(0f, -300f), new(0f, 200f));
        m_Game.Run(0.2);
        m_Game.Tap(0f, 0f);
        Assert.InRange(grid.m_View!.VerticalPosition, 0.5f, 0.98f);
        Assert.Equal(0, picks);

        // at the end lie the backgrounds, which fill the picture
        grid.m_View.VerticalPosition = 0f;
        m_Game.Run(0.4);
        m_Game.Tap(0f, 0f);
        m_Game.WaitUntil(() => SceneObject.FindFirst<PictureContainer>()!.Renderer.Enabled);
        Assert.Equal(new Vector2(768f, 864f), Vector2.Round(SceneObject.FindFirst<PictureContainer>()!.Renderer.Bounds.Size.AsVector2()));
    }

    private static byte[]? Content(string kind) => kind switch
    {
        "turned" => Turned(6),
        "png" => PhotoGame.Quarters(Png),
        "webp" => PhotoGame.Quarters(Webp),
        "cut-off" => PhotoGame.Quarters(Jpeg, 1200, 800)[..^3000],
        "empty" => [],
        "text" => "a letter to Grandma"u8.ToArray(),
        "huge header" => WithSides(20_000),
        "progressive, 48 megapixels" => CostlyPhotos.Jpeg(8000, 6000, brightness: 0x22),
        "progressive, 119 megapixels" => CostlyPhotos.Jpeg(10900, 10900),
        "progressive, fits only when small" => CostlyPhotos.Jpeg(8000, 6700),
        "progressive, without an end" => [.. CostlyPhotos.Jpeg(800, 600)[..^2], .. CostlyPhotos.Segment(0xDA, [1, 1, 0, 1, 63, 0]), .. new byte[1000]],
        "without an end" => PhotoGame.Quarters(Jpeg)[..^2],
        "without its last bytes" => PhotoGame.Quarters(Jpeg)[..^20],
        "webp without its last byte" => PhotoGame.Quarters(Webp)[..^1],
        "progressive, cut off" => CostlyPhotos.Jpeg(800, 600)[..^2],
        "progressive, only claims its size" => CostlyPhotos.Jpeg(4000, 3000, mostScanBytes: 3000),
        "a scan for each colour" => CostlyPhotos.Jpeg(800, 600, isProgressive: false),
        "a scan for each colour, 119 megapixels" => CostlyPhotos.Jpeg(10900, 10900, isProgressive: false),
        "interlaced, 30 megapixels of 16 bits" => CostlyPhotos.Png(5500, 16),
        "png with a damaged note" => CostlyPhotos.Png(64, 8, CostlyPhotos.Chunk("eXIf", Exif(6)[..15])),
        "lossless" => PhotoGame.Quarters(Webp, quality: 100),
        "lossless, 119 megapixels" => CostlyPhotos.Webp(10900),
        "lossless, 2,000 groups of codes" => CostlyPhotos.Webp(256, codeGroups: 2000),
        "lossless, 65,536 groups of codes" => CostlyPhotos.Webp(1024, codeGroups: 65536),
        _ => null,
    };

    private static byte[] Turned(int orientation)
    {
        byte[] jpeg = PhotoGame.Quarters(Jpeg);
        return [.. jpeg[..2], .. CostlyPhotos.Segment(0xE1, [.. "Exif\0\0"u8, .. Exif(orientation)]), .. jpeg[2..]];
    }

    private static byte[] Exif(int orientation) => [.. "MM"u8, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, (byte)orientation, 0, 0, 0, 0, 0, 0];

    private static byte[] WithSides(ushort pixels)
    {
        byte[] jpeg = PhotoGame.Quarters(Jpeg);
        var sides = jpeg.AsSpan(jpeg.AsSpan().IndexOf((byte[])[0xFF, 0xC0]) + 5);
        BinaryPrimitives.WriteUInt16BigEndian(sides, pixels);
        BinaryPrimitives.WriteUInt16BigEndian(sides[2..], pixels);
        return jpeg;
    }

    /// <summary>Looks just inside the corners of a part of the picture.</summary>
    private static string QuartersOf(Texture picture, Rect part)
        => string.Concat(Enumerable.Range(0, 4).Select(i => picture.PureAt(part.X + part.Width * (0.03f + 0.94f * (i % 2)), part.Y + part.Height * (0.03f + 0.94f * (i / 2))) switch
        {
            0xFF0000 => 'R',
            0x00FF00 => 'G',
            0x0000FF => 'B',
            0xFFFFFF => 'W',
            _ => '?',
        }));

    private Texture? Load(string file, PhotoShape shape)
    {
        var loading = PhotoLibrary.Load(file, shape, CancellationToken.None);
        m_Game.WaitUntil(() => loading.IsCompleted);
        return loading.Result;
    }
}
