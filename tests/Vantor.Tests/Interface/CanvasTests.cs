/*
 * Checks what the canvas really draws, how labels pick their font size, and that a steady screen
 * allocates nothing. Paint hangs a coloured image under a parent, a step of the engine draws the
 * frame, and Colors reads pixels back from the display surface. Colors sees the last drawn frame,
 * so a change needs a step before it shows there.
 */
namespace Vantor;

public sealed class CanvasTests : IDisposable
{
    private readonly TestEngine m_Game = new(TestEngine.FullPicture);
    private readonly SceneObject m_Canvas;

    public CanvasTests()
    {
        new SceneObject("Camera") { Tag = "MainCamera", Transform = { Position = new(0f, 0f, -100f) } }.Add<Camera>();
        m_Canvas = new SceneObject("Canvas").Add(new Canvas { Mode = CanvasMode.Camera }).Owner;
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Children_lie_on_their_parents_within_masks_and_groups()
    {
        var red = Paint("Red", m_Canvas, Rectangle.Fill(), Color.Red);
        var mask = Paint("Green", red.Owner, Rectangle.At(100f, 0f, 100f, 100f), Color.Green).Owner.Add<RectangleMask>();
        var blue = Paint("Blue", mask.Owner, Rectangle.At(40f, 0f, 100f, 100f), Color.Blue);
        m_Game.Step();
        // Green spans x 50 to 150. Blue is centred at 100 + 40 and spans 90 to 190, but the mask
        // cuts it at 150, so 160 shows red again.
        Assert.Equal([Color.Red, Color.Green, Color.Blue, Color.Red], Colors((-380, 500), (60, 0), (140, 0), (160, 0)));

        blue.Owner.Add(new CanvasGroup { Alpha = 0f });
        red.CrossFade(Color.Black, 1f);
        m_Game.Step(33);
        // asking for sizes early hurries nothing
        for (int i = 0; i < 10; i++)
            InterfaceLayout.UpdateNow();
        Assert.Equal([Color.Green], Colors((140, 0)));
        Assert.Equal(0.5f, Colors((0, 0))[0].R, 0.02f);
        // The fade tints the image's own colour: black darkens it and white gives the plain red
        // back. With zero seconds it is complete after one step.
        red.CrossFade(Color.White, 0f);
        m_Game.Step();
        Assert.Equal([Color.Red], Colors((0, 0)));

        // a shape cuts by its picture: the left half of this one is empty
        var half = new Texture(2, 1);
        half.SetPixel(1, 0, Color.White);
        mask.Destroy();
        mask.Get<Image>()!.Sprite = new Sprite(half);
        mask.Owner.Add(new Mask { ShowsGraphic = false });
        blue.Get<CanvasGroup>()!.Alpha = 1f;
        // Blue now reaches well past the mask on both sides, so its visible edges come from the
        // mask alone: 60 lies in the empty half, 140 in the white half and 160 outside.
        blue.Rectangle.Size = new(400f);
        m_Game.Step(2);
        Assert.Equal([Color.Red, Color.Blue, Color.Red], Colors((60, 0), (140, 0), (160, 0)));
    }

    [Fact]
    public void A_stretched_picture_has_no_seams()
    {
        var sprite = new Sprite(new Texture(30, 30)) { Border = new(10f, 10f, 10f, 10f) };
        sprite.Texture.Fill(Color.White);
        // At height 30 from -14.5 to 15.5, the inner borders lie at -4.5 and 5.5 and cut through
        // pixel rows, where a gap between the slices would let the background through.
        Paint("White", m_Canvas, Rectangle.At(0f, 0.5f, 200f, 30f), Color.White).Sprite = sprite;
        // Here the middle slice is stretched from 10 to 65, between borders at 68 and 133.
        Paint("Wide", m_Canvas, Rectangle.At(0f, 100.5f, 200f, 85f), Color.White).Sprite = sprite;
        // what stands still is drawn in another way after a while
        for (int i = 0; i < 4; i++)
        {
            m_Game.Step();
            Assert.All(Colors([.. Enumerable.Range(-13, 26).Concat(Enumerable.Range(60, 80)).Select(y => (0, y))]), color => Assert.Equal(Color.White, color));
        }
    }

    [Theory]
    [InlineData("Two short words", 200f, 100f, 38, 2)]
    [InlineData("Unbreakable", 200f, 100f, 29, 1)]
    [InlineData("Three words here", 100f, 60f, 17, 2)]
    [InlineData("No room at all", 10f, 10f, 10, 10)]
    public void A_text_shrinks_until_it_fits_without_breaking_words(string text, float width, float height, int size, int lines)
    {
        var label = new SceneObject("Label", m_Canvas).Add(Rectangle.At(0f, 0f, width, height)).Owner
            .Add(new Label { Text = text, FontData = new() { BestFit = true, MinSize = 10, MaxSize = 40 } });
        // The size stays within MinSize and MaxSize. In the 10 x 10 case nothing fits even at 10,
        // so the lower limit wins and the words are broken after all, giving ten lines for four
        // words.
        Assert.Equal((size, lines), (label.ShownSize, label.Lines.Count));
    }

    [Fact]
    public void A_steady_screen_makes_no_garbage()
    {
        var list = new SceneObject("List", m_Canvas).Add(new ColumnLayout()).Owner.Add<ScrollView>();
        list.Owner.Add<RectangleMask>();
        for (int i = 0; i < 10; i++)
        {
            var row = Paint("Row", list.Owner, Rectangle.At(0f, 0f, 300f, 50f), Color.White);
            row.Owner.Add(new LayoutElement { PreferredHeight = 50f });
            row.Owner.Add(new Button());
            new SceneObject("Label", row.Owner).Add(Rectangle.Fill()).Owner.Add(new Label { Text = "Row", FontData = new() { BestFit = true }, Contour = new(Color.Black) });
        }
        new SceneObject("Events").Add<EventSystem>();
        m_Game.Step(5);
        // The first five frames let the screen settle. Garbage.Of then runs the 20 frames ten
        // times and keeps the lowest count, so this fails only if every round allocates.
        Assert.Equal(0, Garbage.Of(() => m_Game.Step(20)));
    }

    private static Image Paint(string name, SceneObject parent, Rectangle place, Color color)
        => new SceneObject(name, parent).Add(place).Owner.Add(new Image { Color = color });

    /// <summary>
    /// Points count from the middle of the picture with y upwards, while pixels count from the top
    /// left with y downwards: (140, 0) reads pixel (524, 512).
    /// </summary>
    private Color[] Colors(params (int X, int Y)[] points)
    {
        using var pixels = m_Game.Engine.Display.Surface.PeekPixels();
        return [.. points.Select(p => pixels.GetPixelColor(384 + p.X, 512 - p.Y).ToColor())];
    }
}
