namespace Vantor;

/// <summary>What stands on the screen after a frame, by a few telling pixels.</summary>
public sealed class PainterTests : IDisposable
{
    private readonly TestEngine m_Game = new();
    private readonly Camera m_Camera = new SceneObject("Camera").Add(new Camera { ClearColor = Color.Blue });

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Near_things_cover_far_ones_and_later_ones_cover_equals()
    {
        Square("Near", Color.Red, new(0f, 0f, 1f));
        Square("Far", Color.Green, new(50f, 0f, 2f));
        Square("Later", Color.Yellow, new(-50f, 0f, 1f));
        Square("Behind the camera", Color.White, new(0f, 0f, -1f));

        Assert.Equal([Color.Yellow, Color.Yellow, Color.Red, Color.Green, Color.Blue], Colors((-90, 0), (-1, 0), (49, 0), (51, 0), (151, 0)));
    }

    private static SpriteRenderer Square(string name, Color color, Vector3 position)
    {
        var texture = new Texture(100, 100);
        texture.Fill(color);
        var square = new SceneObject(name).Add(new SpriteRenderer { Sprite = new Sprite(texture) });
        square.Transform.Position = position;
        return square;
    }

    private Color[] Colors(params (int X, int Y)[] points)
    {
        m_Game.Step();
        using var pixels = m_Game.Engine.Display.Surface.PeekPixels();
        return [.. points.Select(p => pixels.GetPixelColor(384 + p.X, 512 - p.Y).ToColor())];
    }
}
