using SkiaSharp;

namespace Vantor;

/// <summary>Pictures of what a camera sees, whose pixels are made when the game has long gone on.</summary>
public sealed class RecordingTests : IDisposable
{
    private readonly TestEngine m_Game = new();
    private readonly Camera m_Camera = new SceneObject("Camera").Add(new Camera());

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void It_keeps_the_frame_of_a_film_or_a_camera()
    {
        using var pixels = new SKBitmap(new SKImageInfo(100, 100));
        pixels.Erase(SKColors.Red);
        using var frame = SKImage.FromPixels(pixels.Info, pixels.GetPixels());
        Show(new Texture(frame));
        var picture = Record();
        pixels.Erase(SKColors.Lime);
        Assert.Equal(Color.Red, ColorOf(picture));
    }

    [Fact]
    public void It_shows_a_picture_of_the_content_as_it_was_written_to()
    {
        var texture = Resources.Load<Texture>("Art/UI/plain")!;
        Show(texture);
        texture.Fill(Color.Red);
        Assert.Equal(Color.Red, ColorOf(Record()));
    }

    [Fact]
    public void It_has_passed_through_the_cameras_effects()
    {
        var red = new Texture(100, 100);
        red.Fill(Color.Red);
        Show(red);
        m_Camera.Owner.Add<Greyness>();
        var color = ColorOf(Record());
        Assert.Equal((color.R, color.R), (color.G, color.B));
        Assert.Empty(m_Game.Lines);
    }

    private static void Show(Texture texture) => new SceneObject("Thing").Add(new SpriteRenderer { Sprite = new(texture) }).Transform.Position = new(0f, 0f, 1f);

    private static Color ColorOf(Texture picture) => Texture.FromEncoded(picture.ToPngInBackground().Result)!.GetPixel(20, 20);

    private Texture Record() => m_Camera.Record(new(364f, 492f, 40f, 40f), density: 2);

    private sealed class Greyness : AfterEffect
    {
        protected internal override void OnPicture(in CameraPicture picture) => picture.PassThrough(new Material(new Shader("Grey", Effects.Greyscale)));
    }
}
