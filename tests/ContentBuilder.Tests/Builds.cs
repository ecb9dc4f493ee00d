namespace ContentBuilder.Tests;

/// <summary>Builds of a tiny content: one background, one ring to wear, one button.</summary>
public sealed class Builds : IDisposable
{
    private readonly string m_Root = Directory.CreateTempSubdirectory("content").FullName;

    public Builds()
    {
        Write("catalogue.json", """
            [{"pack": "MirellePack", "subCategory": "Backgrounds", "number": 1, "recipe": "backgrounds/sky a=blue"},
             {"pack": "MirellePack", "subCategory": "Jewelry", "number": 1, "recipe": "jewelry/ring a=red"}]
            """);
        Write("art/palettes.json", """{"characters": {}, "hair": {}, "packs": {"MirellePack": {"colors": {"blue": "#0000ff", "red": "#ff0000"}}}}""");
        Write("art/backgrounds/sky.svg", """<?xml version="1.0"?><!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd"><svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 768 1024" width="768" height="1024"><rect width="768" height="1024" fill="{{a}}"/></svg>""");
        Write("art/jewelry/ring.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 640" width="480" height="640"><circle cx="200" cy="300" r="40" fill="none" stroke="{{a}}" stroke-width="8"/></svg>""");
        Write("art/ui/palette.json", """{"colors": {"green": "#00ff00"}}""");
        Write("art/ui/button.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" width="20" height="10" data-slice="4 0 4 0"><rect x="5" width="10" height="10" fill="{{a}}"/></svg>""");
        Write("art/ui/parts.json", """{"atlases": {"Kit": {"go": "button a=green", "stop": "button a=#ff0000"}}, "textures": {}, "pictures": {}}""");
        Write("art/ui/scenes.json", """{"dolls": {}, "pictures": {}}""");
        Write("configs/XML/Flow.xml", "<flow/>");

        // a Mac has laid it there, on a USB stick
        Write("configs/XML/._Flow.xml", "\0");
    }

    private string Output => Path.Combine(m_Root, "out");

    public void Dispose() => Directory.Delete(m_Root, true);

    [Fact]
    public void A_folder_becomes_a_bundle_whose_list_names_the_kinds()
    {
        Write("pack/text/note.txt", "Hello");
        Write("pack/template/hat.png", "");
        Write("pack/._text", "\0");
        Bundle.Pack(Path.Combine(m_Root, "pack"), Output);
        using var archive = System.IO.Compression.ZipFile.OpenRead(Output);
        Assert.Equal("""{"name":"out","assets":[{"name":"hat","kind":"template","file":"template/hat.png"},{"name":"note","kind":"text","file":"text/note.txt"}]}""", Text("bundle.json"));
        Assert.Equal("Hello", Text("text/note.txt"));

        Write("pack/stray.png", "");
        Assert.Throws<ContentException>(() => Bundle.Pack(Path.Combine(m_Root, "pack"), Output + "2"));

        string Text(string file) => new StreamReader(archive.GetEntry(file)!.Open()).ReadToEnd();
    }

    [Fact]
    public void A_title_names_the_letters_that_its_font_lacks()
    {
        Assert.StartsWith("<path d=\"M", TitleLine.Draw("ComfortaaBold.ttf", "Klä ut dig"));
        var error = Assert.Throws<ContentException>(() => TitleLine.Draw("ComfortaaBold.ttf", "Ja 着せ替え着"));
        Assert.StartsWith("has no letter 着 せ 替 え:", error.Message);
    }

    [Fact]
    public void Pictures_keep_their_place_and_get_a_touch_shape()
    {
        var textures = Build();

        var ring = Assert.Single(textures["Prefabs/Res/MirellePack/Accessories/Jewelry/Res_MirellePack_Accessories_Jewelry_01"].Pictures);
        Assert.Equal((155, 255, 90, 90), (ring.Left, ring.Top, ring.Width, ring.Height)); // 88 wide, a free unit around it
        Assert.Equal([200, 300], ring.Pivot!);
        Assert.InRange(ring.Outline!.Length, 16, 80);
        Assert.All(ring.Outline.Chunk(2), p => Assert.InRange(Math.Sqrt(Math.Pow(p[0] - 200, 2) + Math.Pow(p[1] - 300, 2)), 42, 52));

        var sky = Assert.Single(textures["Prefabs/Res/MirellePack/Backgrounds/Backgrounds/Res_MirellePack_Backgrounds_Backgrounds_01"].Pictures);
        Assert.Equal((0, 0, 768, 1024), (sky.Left, sky.Top, sky.Width, sky.Height));

        var buttons = textures["Art/UI/Kit"].Pictures;
        Assert.Equal(["Art/UI/Kit/go", "Art/UI/Kit/stop"], buttons.Select(b => b.Path));
        Assert.Equal([4, 0, 4, 0], buttons[0].Border!);
    }

    [Fact]
    public void Only_what_changed_is_made_again_and_what_is_gone_goes()
    {
        var first = Build();
        var old = DateTime.UtcNow.AddHours(-1);
        foreach (var file in Directory.EnumerateFiles(Output, "*", SearchOption.AllDirectories))
            File.SetLastWriteTimeUtc(file, old);

        Write("art/palettes.json", File.ReadAllText(Path.Combine(m_Root, "art/palettes.json")).Replace("#ff0000", "#ee0000"));
        File.Delete(Path.Combine(m_Root, "configs/XML/Flow.xml"));
        var second = Build(Path.Combine(m_Root, ".")); // the same folder under another name

        var made = Directory.EnumerateFiles(Output, "*", SearchOption.AllDirectories).Where(f => File.GetLastWriteTimeUtc(f) > old.AddMinutes(1))
            .Select(f => Path.GetFileName(f).Split('.')[0]).Distinct();
        Assert.Equal(["Jewelry", "Res_MirellePack_Accessories_Jewelry_01", "pictures"], made.Order(StringComparer.Ordinal));
        Assert.False(File.Exists(Path.Combine(Output, "XML/Flow.xml")));
        Assert.False(File.Exists(Path.Combine(Output, first["Art/Icons/Jewelry"].Files[0])));
        Assert.True(File.Exists(Path.Combine(Output, second["Art/Icons/Jewelry"].Files[0])));
    }

    [Theory]
    [InlineData("art/jewelry/ring.svg", null, "catalogue.json", "asks for the drawing")]
    [InlineData("art/jewelry/ring.svg", "<svg viewBox=\"0 0 9 9\">{{b}}</svg>", "catalogue.json", "gives no value for {{b}}")]
    [InlineData("art/jewelry/ring.svg", "<svg viewBox=\"0 0 9 9\">\n<path d=\"M0 0</svg>", "ring.svg", "is no valid SVG")]
    [InlineData("art/jewelry/ring.svg", "<svg viewBox=\"0 0 9 9\"/><svg/>", "catalogue.json", "is no valid SVG")]
    [InlineData("art/ui/parts.json", """{"atlases": {"Kit": {"go": "button a=grene"}}, "textures": {}, "pictures": {}}""", "parts.json", "'grene' is no colour of the palette, which has ")]
    [InlineData("configs/XML/Flow.xml", "<flow>", "Flow.xml", "cannot be read")]
    public void A_broken_file_is_named_and_the_former_result_stays(string file, string? text, string blamed, string fault)
    {
        Build();
        var index = File.ReadAllText(Path.Combine(Output, TextureIndex.FileName));
        if (text is null)
            File.Delete(Path.Combine(m_Root, file));
        else
            Write(file, text);

        var error = Assert.Throws<ContentException>(() => Build());

        Assert.EndsWith(blamed, error.File);
        Assert.Contains(fault, error.Message);
        Assert.Equal(index, File.ReadAllText(Path.Combine(Output, TextureIndex.FileName)));
    }

    private Dictionary<string, Texture> Build(string? content = null)
    {
        new Build(content ?? m_Root, Output).Run();
        return TextureIndex.Read(Path.Combine(Output, TextureIndex.FileName));
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(m_Root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
