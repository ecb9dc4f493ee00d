namespace Vantor;

public sealed class ResourceTests
{
    [Fact]
    public void Files_that_nobody_holds_any_more_are_let_go()
    {
        using var game = new TestEngine();
        Engine.Current.Resources.Unloads = true;
        var held = Resources.Load<Sprite>("Art/UI/splash");
        var dropped = Load("Art/UI/dressing-room");
        Resources.UnloadUnused();
        Assert.False(dropped.IsAlive);
        Assert.Same(held, Resources.Load<Sprite>("Art/UI/splash"));

        // whatever a method has touched may live until it ends: this one has to be another
        static WeakReference Load(string path) => new(Resources.Load<Sprite>(path)!.Texture);
    }

    [Fact]
    public void Of_a_whole_folder_of_pictures_only_those_are_read_that_are_seen()
    {
        var folder = Directory.CreateTempSubdirectory("content-");
        File.WriteAllText(Path.Combine(folder.FullName, "pictures.json"), """
            {"textures": [{"path": "Many/red", "width": 8, "height": 8, "files": ["red.png"], "pictures": []},
                          {"path": "other", "width": 8, "height": 8, "files": ["other.png"], "pictures": []}]}
            """);
        using var game = new TestEngine(new EngineOptions { ContentFolder = folder.FullName });
        var picture = Assert.Single(Resources.LoadAll<Texture>("Many"));

        // one that is loaded by its name is read at once. Neither file is there yet, and whoever misses one says so
        Resources.Load<Texture>("other");
        game.StepUntil(() => game.Lines.Any(line => line.Contains("other.png")));
        Assert.DoesNotContain(game.Lines, line => line.Contains("red.png"));

        var red = new Texture(8, 8);
        red.Fill(Color.Red);
        File.WriteAllBytes(Path.Combine(folder.FullName, "red.png"), red.ToPng());
        Assert.Equal(Color.Red, picture.GetPixel(4, 4));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void What_a_Mac_lays_beside_each_file_on_a_USB_stick_is_no_content()
    {
        var folder = Directory.CreateTempSubdirectory("content-");
        foreach (string path in new[] { "Fonts/ComfortaaBold.ttf", "Texts/en.json" })
        {
            string file = Path.Combine(folder.FullName, path), name = Path.GetFileName(file);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file.Replace(name, "._" + name), [0, 5, 22, 7, 0, 2, 0, 0]);
            if (path.StartsWith("Fonts"))
                File.Copy(Path.Combine(new EngineOptions().FindContent(), path), file);
            else
                File.WriteAllText(file, "{}");
        }
        using (new TestEngine(new EngineOptions { ContentFolder = folder.FullName }))
        {
            Assert.Equal("en", Assert.Single(Resources.LoadAll<TextAsset>("Texts")).Name);
            Assert.True(new SceneObject("text").Add(new TextMesh { Text = "Hello" }).Bounds.Size.X > 0f);
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public void An_asset_that_fails_to_unload_is_logged_and_the_frame_goes_on()
    {
        using var game = new TestEngine();
        var next = new SceneObject("next");
        new Failing { Name = "bad" }.Destroy();
        next.Destroy();
        game.Step();
        Assert.True(next.IsDemolished);
        Assert.Contains(game.Lines, line => line.Contains("'bad'", StringComparison.Ordinal));
    }

    private sealed class Failing : Asset
    {
        protected override void OnUnload() => throw new IOException("no");
    }
}
