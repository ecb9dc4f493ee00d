namespace Vantor;

/// <summary>What stands on the screen after a frame, by a few telling pixels.</summary>
public sealed class PainterTests : IDisposable
{
    private readonly TestEngine m_Game = new(TestEngine.FullPicture);
    private readonly Camera m_Camera = new SceneObject("Camera").Add(new Camera { ClearColor = Color.Blue });

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Near_things_cover_far_ones_and_later_ones_cover_equals()
    {
        Square(Color.Red, new(0f, 0f, 1f));
        Square(Color.Green, new(50f, 0f, 2f));
        Square(Color.Yellow, new(-50f, 0f, 1f));
        Square(Color.White, new(0f, 0f, -1f)).Name = "Behind the camera";
        Assert.Equal([Color.Yellow, Color.Yellow, Color.Red, Color.Green, Color.Blue], Colors((-90, 0), (-1, 0), (49, 0), (51, 0), (151, 0)));
    }

    [Fact]
    public void Cameras_draw_in_their_order_into_their_viewports_and_see_their_layers()
    {
        Square(Color.Red, new(0f, 0f, 1f));
        Square(Color.Green, new(0f, 0f, 1f)).Owner.Layer = 3;
        m_Camera.LayerMask = 1;
        m_Camera.Order = 1f;
        var corner = new SceneObject("Corner").Add(new Camera { Viewport = new(0f, 0f, 0.5f, 0.5f), OrthographicSize = 256f, Order = 2f, LayerMask = 8, ClearColor = Color.Yellow });
        Assert.Equal([Color.Red, Color.Yellow, Color.Green, Color.Blue], Colors((10, 10), (-10, -10), (-192, -256), (10, -256)));

        corner.ClearMode = ClearMode.DepthOnly;
        Assert.Equal([Color.Red, Color.Green], Colors((-10, -10), (-192, -256)));
    }

    [Fact]
    public void The_screen_stands_in_the_middle_of_any_window_with_bars_beside_it()
    {
        Square(Color.Red, new(0f, 0f, 1f));
        using var window = new RasterDisplay(1000, 512);
        Painter.DrawFrame(window);
        using var pixels = window.Surface.PeekPixels();
        Assert.Equal([Color.Black, Color.Blue, Color.Red, Color.Blue, Color.Black],
            new[] { 300, 310, 500, 690, 700 }.Select(x => pixels.GetPixelColor(x, 256).ToColor()));
    }

    [Fact]
    public void A_camera_draws_into_a_texture_each_frame_or_once()
    {
        var square = Square(Color.Red, new(0f, 0f, 1f));
        m_Camera.TargetTexture = new Texture(100, 50);
        m_Camera.OrthographicSize = 100f;
        m_Game.Step();
        Assert.Equal((Color.Red, Color.Blue), (m_Camera.TargetTexture.GetPixel(50, 25), m_Camera.TargetTexture.GetPixel(10, 25)));

        m_Camera.Enabled = false;
        m_Camera.ClearColor = Color.Clear;
        square.Transform.Position = new(0f, 100f, 1f);
        m_Camera.Render();
        Assert.Equal((Color.Clear, Color.Red), (m_Camera.TargetTexture.GetPixel(50, 20), m_Camera.TargetTexture.GetPixel(50, 40)));
    }

    [Fact]
    public void Effects_clip_cut_grey_and_brighten()
    {
        var half = new Texture(2, 1);
        half.SetPixel(0, 0, Color.White);
        Material(Square(Color.Red, new(0f, 0f, 1f)), Effects.ClipHeight, ("_PositionTop", 20f), ("_PositionBottom", -20f));
        Material(Square(Color.Red, new(200f, 0f, 1f)), Effects.ClipWidth, ("_PositionLeft", 190f), ("_PositionRight", 210f));
        Material(Square(Color.Red, new(-200f, 0f, 1f)), Effects.Mask).SetTexture("_SrcTex", half);
        Material(Square(Color.Red, new(0f, 200f, 1f)), Effects.Greyscale).SetColor("_GrayscaleBaseColor", Color.Green);
        Material(Square(Color.Red, new(200f, 200f, 1f)), Effects.Shine, ("_FlashAmount", 1f));

        Assert.Equal([Color.Red, Color.Blue, Color.Blue], Colors((0, 15), (0, 25), (0, -25)));
        Assert.Equal([Color.Red, Color.Blue, Color.Blue], Colors((205, 0), (215, 0), (185, 0)));
        Assert.Equal([Color.Red, Color.Blue], Colors((-245, 0), (-155, 0)));
        var grey = Colors((0, 200))[0];
        Assert.True(grey is { R: 0f, B: 0f, G: > 0.5f and < 0.7f }, $"a dark red on a black-green-white ramp is {grey}");
        Assert.Equal([Color.White], Colors((200, 200)));
    }

    [Theory]
    [InlineData(84, 84, 40f)]
    [InlineData(84, 300, 40f)]
    [InlineData(300, 82, 40f)]
    [InlineData(84, 84, 0f)]
    public void The_outline_of_a_stretched_sprite_is_whole_and_has_no_notch(int width, int height, float upperBorder)
    {
        var square = Square(Color.Red, new(0f, 0f, 1f));
        for (int i = 0; i < 96 * 96; i++)
            square.Sprite!.Texture.SetPixel(2 + i % 96, 2 + i / 96, Color.White);
        square.Sprite = new Sprite(square.Sprite!.Texture) { Border = new(40f, upperBorder, 40f, upperBorder) };
        square.Size = new(width, height);
        Assert.Equal([Color.Red, Color.Red, Color.Red, Color.Red, Color.White, Color.Blue],
            Colors((-width / 2, 0), (width / 2 - 1, 0), (0, height / 2), (0, 1 - height / 2), (0, 0), (width / 2, 0)));
    }

    [Fact]
    public void Pictures_kept_ready_look_like_fresh_ones_and_frames_make_no_garbage()
    {
        var texture = new Texture(64, 64);
        texture.SetPixels([.. Enumerable.Range(0, 64 * 64).Select(i => new Color(i % 64 / 64f, i / 4096f, 0.5f, i % 7 / 6f))]);
        for (int i = 0; i < 40; i++)
        {
            var sprite = Square(Color.White, new(i % 8 * 90.3f - 300f, i / 8 * 90.7f - 300f, 1f));
            sprite.Sprite = new Sprite(texture) { Border = new(8f, 8f, 8f, 8f) };
            sprite.Transform.LocalEulerAngles = new(0f, i % 5 * 45f, i % 3 * 20f);
            sprite.Transform.LocalScale = new(0.5f + i / 30f, 1.1f, 1f);
            sprite.Color = new(1f, 1f - i / 50f, 1f, i % 2 == 0 ? 1f : 0.6f);
            sprite.Size = i % 4 == 0 ? new(80f, 30f) : null;
        }
        var fresh = Picture();
        m_Game.Step(5);
        var kept = Picture();
        Assert.True(fresh.Zip(kept).Average(p => Math.Abs(p.First - p.Second)) < 0.2, "kept pictures differ");

        Assert.Equal(0, Garbage.Of(() => m_Game.Step(20)));
    }

    [Fact]
    public void A_renderer_that_fails_is_named_once_and_the_others_are_drawn()
    {
        new SceneObject("Broken").Add(new BrokenRenderer());
        Square(Color.Red, new(0f, 0f, 1f));
        Assert.Equal([Color.Red], Colors((0, 0)));
        m_Game.Step(3);
        Assert.Contains("'Broken'", Assert.Single(m_Game.Lines));
    }

    private static SpriteRenderer Square(Color color, Vector3 position)
    {
        var texture = new Texture(100, 100);
        texture.Fill(color);
        var square = new SceneObject(color.ToString()).Add(new SpriteRenderer { Sprite = new Sprite(texture) });
        square.Transform.Position = position;
        return square;
    }

    private static Material Material(Renderer renderer, Effects effects, params (string Name, float Value)[] values)
    {
        Shader.Register(effects.ToString(), effects);
        renderer.Material = new Material(Shader.Find(effects.ToString()));
        foreach (var (name, value) in values)
            renderer.Material.SetFloat(name, value);
        return renderer.Material;
    }

    private Color[] Colors(params (int X, int Y)[] points)
    {
        m_Game.Step();
        using var pixels = m_Game.Engine.Display.Surface.PeekPixels();
        return [.. points.Select(p => pixels.GetPixelColor(384 + p.X, 512 - p.Y).ToColor())];
    }

    private byte[] Picture()
    {
        m_Game.Step();
        using var pixels = m_Game.Engine.Display.Surface.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }

    private sealed class BrokenRenderer : Renderer
    {
        public override Bounds Bounds => default;

        internal override void Draw(in DrawContext context) => throw new InvalidDataException("no picture");
    }
}
