using KorvoStudios.Rendering.ColorRamps;

namespace Game;

public class ColorRampTests
{
    [Fact]
    public void A_ramp_gives_a_picture_its_colours()
    {
        using var engine = new TestEngine();
        var camera = new SceneObject("Camera") { Transform = { Position = new(0f, 0f, -10f) } }.Add(new Camera { ClearColor = Color.Black });
        Shaders.Register();
        var white = new Texture(2, 2);
        white.Fill(Color.White);
        var thing = new SceneObject("Thing") { Transform = { LocalScale = new(2000f, 2000f, 1f) } };
        thing.Add(new MeshRenderer { Mesh = SpriteMeshes.Picture(new Sprite(white)), SharedMaterial = new Material(Shader.Find(Shaders.COLOR_RAMP)) { MainTexture = white } });
        thing.Add(new DynamicColorRamp { Resource = new ColorRampResource { Gradient = new Gradient(new(0f, Color.Blue), new(0.5f, Color.Red), new(1f, Color.Red)) } });
        engine.Step();
        Assert.Equal(Color.Red, ImageManager.RenderToTexture(camera, 4, 4)!.GetPixel(2, 2));
    }

    [Fact]
    public void A_ramp_shows_its_gradient_while_it_is_enabled()
    {
        using var engine = new TestEngine();
        var ramp = new ColorRampResource { Gradient = new Gradient(new(0f, Color.Black), new(1f, Color.White)), Width = 4, Height = 2 };
        var usual = new Material();
        var thing = new SceneObject("Thing");
        var renderer = thing.Add(new SpriteRenderer { SharedMaterial = usual });
        var shown = thing.Add(new DynamicColorRamp { Resource = ramp, TexturePropertyName = Material.MAIN_TEXTURE });

        var greys = renderer.SharedMaterial!.MainTexture!.GetPixels().Select(color => MathF.Round(color.R, 2));
        Assert.Equal([0f, 0.25f, 0.5f, 0.75f, 0f, 0.25f, 0.5f, 0.75f], greys);
        shown.Enabled = false;
        Assert.Same(usual, renderer.SharedMaterial);
    }
}
