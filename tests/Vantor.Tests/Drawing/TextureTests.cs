using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Vantor;

public sealed class TextureTests
{
    [Fact]
    public void Pixels_count_from_the_lower_left_and_survive_a_file()
    {
        using var game = new TestEngine();
        var texture = new Texture(3, 2);
        texture.SetPixels([Color.Red, Color.Green, Color.Blue, Color.White, Color.Black, Color.White.WithAlpha(0f)]);
        Assert.Equal((Color.Red, Color.White), (texture.GetPixel(0, 0), texture.GetPixel(0, 1)));

        var read = Texture.FromEncoded(texture.ToPng())!;
        Assert.Equal((3, 2), (read.Width, read.Height));
        Assert.Equal([Color.Green, Color.Blue, Color.Black, Color.Clear], read.GetPixels(1, 0, 2, 2));

        var copy = new Texture(2, 2);
        copy.CopyFrom(read, 2, 0, 5, 5, 0, 1);
        Assert.Equal([Color.Clear, Color.Clear, Color.Blue, Color.Clear], copy.GetPixels());
        Assert.Throws<ArgumentOutOfRangeException>(() => copy.GetPixels(1, 1, 2, 1));
    }

    [Fact]
    public void A_picture_in_another_size_keeps_its_colours()
    {
        using var game = new TestEngine();
        var texture = new Texture(400, 200);
        texture.SetPixels(0, 0, 200, 200, [.. Enumerable.Repeat(Color.Red, 40000)]);
        var small = texture.Resized(20, 10);
        Assert.Equal((Color.Red, Color.Clear), (small.GetPixel(5, 5), small.GetPixel(15, 5)));

        using var encoded = texture.Resized(800, 400).Image.Encode(SKEncodedImageFormat.Jpeg, 90);
        var jpeg = Texture.FromEncoded(encoded.ToArray())!;
        Assert.Equal(new Vector2(800f, 400f), jpeg.Size);
        Assert.True(jpeg.GetPixel(100, 200) is { R: > 0.95f, G: < 0.05f });
    }

    [Fact]
    public void What_is_no_picture_is_none_and_a_damaged_one_stays_drawable()
    {
        using var game = new TestEngine();
        Assert.Null(Texture.FromEncoded([]));
        Assert.Null(Texture.FromEncoded("no picture at all"u8.ToArray()));

        var png = new Texture(50, 50).ToPng();
        Assert.Equal(Color.Clear, Texture.FromEncoded(png[..(png.Length / 2)])!.GetPixel(20, 0));
    }

    [Fact]
    public void A_long_picture_from_outside_is_scaled_down()
    {
        using var game = new TestEngine();
        var texture = new Texture(40, 20);
        texture.SetPixels(0, 0, 20, 20, [.. Enumerable.Repeat(Color.Red, 400)]);
        var small = Texture.FromUntrusted(texture.ToPng(), longestSide: 10)!;
        Assert.Equal((new Vector2(10f, 5f), Color.Red, Color.Clear), (small.Size, small.GetPixel(1, 2), small.GetPixel(8, 2)));
    }

    [Fact]
    public void Textures_that_nobody_holds_give_their_memory_back()
    {
        using var game = new TestEngine();
        var dropped = Enumerable.Range(0, 200).Select(_ =>
        {
            var texture = new Texture(1024, 1024);
            texture.Fill(Color.Red);
            return new WeakReference(texture);
        }).ToList();
        Assert.True(dropped.Count(texture => texture.IsAlive) < 125, "0.8 GB of dropped pictures pile up");
    }

    [Fact]
    public void Content_that_nobody_holds_can_be_let_go()
    {
        using var game = new TestEngine();
        Engine.Current.Resources.Unloads = true;
        var held = Resources.Load<Sprite>("Art/UI/Buttons/home-up")!;
        var dropped = Load();
        Resources.UnloadUnused();
        Assert.False(dropped.IsAlive);
        Assert.Same(held, Resources.Load<Sprite>("Art/UI/Buttons/home-up"));

        // else the test itself would hold it
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Load() => new(Resources.Load<Sprite>("Art/UI/dressing-room"));
    }

    [Theory]
    [InlineData(768, 1024, 1)]
    [InlineData(1000, 1100, 2)]
    [InlineData(2304, 3072, 2)]
    public void Content_pictures_are_shared_and_have_the_windows_density(int width, int height, int density)
    {
        using var game = new TestEngine(new EngineOptions { WindowSize = (width, height) });
        var atlas = Resources.Load<SpriteAtlas>("Art/UI/Buttons")!;
        var sprite = Resources.Load<Sprite>("Art/UI/Buttons/home-up")!;
        Assert.Same(sprite, atlas.Sprites.Single(s => s.Name == "home-up"));
        Assert.Same(sprite.Texture, Resources.Load<Material>("Art/UI/Buttons")!.MainTexture);
        Assert.Null(Resources.Load<Sprite>("Art/UI/Buttons/nothing"));
        Assert.Equal(sprite.Texture.Width * density, sprite.Texture.Image.Width);

        // as when the player pulls at the window's edge; the old picture is shown until the new one is read
        int other = 3 - density;
        ((RasterDisplay)Engine.Current.Display).Resize(768 * other, 1024 * other);
        game.StepUntil(() => sprite.Texture.Image.Width == sprite.Texture.Width * other);
    }

    [Fact]
    public void What_is_enlarged_is_shown_finer_for_as_long()
    {
        using var game = new TestEngine(TestEngine.FullPicture);
        new SceneObject("Camera").Add<Camera>();
        var thing = new SceneObject("Thing").Add(new SpriteRenderer { Sprite = Resources.Load<Sprite>("Art/UI/menu-top") });
        thing.Transform.Position = new(0f, 0f, 1f);
        var texture = thing.Sprite!.Texture;
        game.Run(1.0);
        Assert.Equal(texture.Width, texture.Image.Width);

        thing.Transform.LocalScale = new(1.3f);
        game.StepUntil(() => texture.Image.Width == 2 * texture.Width);
        Assert.Equal(texture.Width, texture.GetPixels().Length / texture.Height);
        Assert.Equal(2 * texture.Width, texture.Image.Width);

        thing.Owner.Destroy();
        game.StepUntil(() => texture.Image.Width == texture.Width);
    }

    // what has become of the finer file; with a large window it is the first that is read
    [Theory]
    [InlineData("missing", false)]
    [InlineData("zeros", false)]
    [InlineData("zeros", true)]
    [InlineData("half", false)]
    [InlineData("half", true)]
    [InlineData("empty", false)]
    [InlineData("text", true)]
    public void A_picture_stays_when_its_finer_one_cannot_be_read(string finer, bool isWindowLarge)
    {
        using var game = new TestEngine(isWindowLarge ? new EngineOptions { WindowSize = (2 * Screen.Width, 2 * Screen.Height) } : TestEngine.FullPicture);
        var folder = Directory.CreateTempSubdirectory("pictures-");
        string file = Path.Combine(folder.FullName, "red@1x.png"), other = Path.Combine(folder.FullName, "red@2x.png");
        File.WriteAllBytes(file, RedPng(8));
        byte[] whole = RedPng(16);
        if (finer != "missing")
        {
            File.WriteAllBytes(other, finer switch
            {
                "zeros" => new byte[whole.Length],
                "half" => whole[..(whole.Length / 2)],
                "text" => "no picture at all"u8.ToArray(),
                _ => [],
            });
        }
        var texture = new Texture(8, 8, new PictureDensities([file, other], isSheet: false, keepsDecoded: false));
        Assert.Equal(Color.Red, texture.GetPixel(4, 4));
        int looks = 0;
        game.StepUntil(() =>
        {
            texture.ChooseDensity(window: 2);
            Assert.Equal(Color.Red, texture.GetPixel(4, 4));
            looks += game.Lines.Count > 0 ? 1 : 0;
            return looks == 20;
        });
        Assert.Contains(other, Assert.Single(game.Lines), StringComparison.Ordinal);

        // nor does a saved picture, which opens the file anew, show what is left of it
        Assert.Null(texture.Open(2));
        folder.Delete(recursive: true);

        static byte[] RedPng(int side)
        {
            var red = new Texture(side, side);
            red.Fill(Color.Red);
            return red.ToPng();
        }
    }

    [Fact]
    public void A_picture_of_which_no_file_can_be_read_is_empty_and_harms_no_other()
    {
        using var game = new TestEngine();
        Assert.Equal(Color.Clear, new Texture(8, 8, new PictureDensities(["none@1x.png", "none@2x.png"], isSheet: false, keepsDecoded: false)).GetPixel(4, 4));
        Assert.Equal(2, game.Lines.Count);
    }

    [Fact]
    public void A_picture_can_be_copied_into_itself()
    {
        using var game = new TestEngine();
        var texture = new Texture(2, 1);
        texture.SetPixels([Color.Red, Color.Green]);
        texture.CopyFrom(texture, 0, 0, 1, 1, 1, 0);
        Assert.Equal([Color.Red, Color.Red], texture.GetPixels());
    }

    [Fact]
    public void What_is_cut_by_a_mask_goes_with_its_material()
    {
        using var game = new TestEngine();
        Texture picture = new(1024, 1024), outline = new(1024, 1024);
        var dropped = Enumerable.Range(0, 200).Select(_ => new WeakReference(Cut(new Material(new Shader("Masked", Effects.Mask))))).ToList();
        Assert.True(dropped.Count(cut => cut.IsAlive) < 125, "0.8 GB of dropped pictures pile up");

        var material = new Material(new Shader("Masked", Effects.Mask));
        var cut = Cut(material);
        material.DestroyNow();
        Assert.Equal(0, cut.Handle);

        SKImage Cut(Material material)
        {
            material.SetTexture("_OutlineTex", outline);
            var part = SKRect.Create(1024f, 1024f);
            return material.Cut(picture.Image, ref part);
        }
    }

    [Fact]
    public void What_is_cut_by_a_mask_is_kept_also_after_many_others()
    {
        using var game = new TestEngine();
        var material = new Material(new Shader("Masked", Effects.Mask));
        material.SetTexture("_MaskTex", new Texture(8, 8));
        var pictures = Enumerable.Range(0, 50).Select(_ => new Texture(8, 8)).ToList();
        pictures.ForEach(picture => Cut(picture));
        var seen = pictures[^3..].ConvertAll(Cut);
        Assert.Equal(seen, pictures[^3..].ConvertAll(Cut));

        SKImage Cut(Texture picture)
        {
            var part = SKRect.Create(8f, 8f);
            return material.Cut(picture.Image, ref part);
        }
    }
}
