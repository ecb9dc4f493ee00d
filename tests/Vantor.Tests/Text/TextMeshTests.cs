using SkiaSharp;

namespace Vantor;

public sealed class TextMeshTests : IDisposable
{
    private readonly TestEngine m_Game = new(TestEngine.FullPicture);

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Its_box_is_right_at_once_and_also_on_inactive_objects()
    {
        var text = new SceneObject("Label") { IsActive = false }.Add(new TextMesh { Text = "a" });
        float letter = text.Bounds.Size.X;
        float line = text.Bounds.Size.Y;
        text.Text = "aa\naaa\n";
        text.CharacterSize = 0.5f;
        text.Transform.LocalScale = new Vector3(4f, 2f, 1f);
        Assert.Equal(letter * 3f * 2f, text.Bounds.Size.X, 0.01f);
        Assert.Equal(line * 3f, text.Bounds.Size.Y, 0.01f);
        text.Text = "";
        Assert.Equal(Vector3.Zero, text.Bounds.Size);
    }

    [Theory]
    [InlineData(TextAnchor.UpperLeft, 1, -1)]
    [InlineData(TextAnchor.UpperCenter, 0, -1)]
    [InlineData(TextAnchor.MiddleCenter, 0, 0)]
    [InlineData(TextAnchor.MiddleRight, -1, 0)]
    [InlineData(TextAnchor.LowerRight, -1, 1)]
    public void The_anchor_lies_on_the_objects_position_and_letters_lie_in_the_box(TextAnchor anchor, int x, int y)
    {
        new SceneObject("Camera").Add(new Camera { ClearColor = Color.Black });
        var text = new SceneObject("Label").Add(new TextMesh { Text = "HH\nHHHHH", Anchor = anchor, CharacterSize = 2f });
        text.Transform.Position = new Vector3(20f, 30f, 1f);
        var box = text.Bounds;
        Assert.Equal(new Vector3(20f + x * box.Extents.X, 30f + y * box.Extents.Y, 1f), box.Center);

        m_Game.Step();
        using var pixels = m_Game.Engine.Display.Surface.PeekPixels();
        var drawn = new List<Vector2>();
        for (int i = 0; i < 768 * 1024; i++)
        {
            if (pixels.GetPixelColor(i % 768, i / 768) != SKColors.Black)
                drawn.Add(new Vector2(i % 768 - 384, 512 - i / 768));
        }
        Assert.InRange(drawn.Min(p => p.X), box.Min.X, box.Min.X + 15f);
        Assert.InRange(drawn.Max(p => p.X), box.Max.X - 15f, box.Max.X);
        Assert.InRange(drawn.Min(p => p.Y), box.Min.Y, box.Min.Y + 30f);
        Assert.InRange(drawn.Max(p => p.Y), box.Max.Y - 30f, box.Max.Y);
    }
}
