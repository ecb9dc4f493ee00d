namespace Vantor;

/// <summary>The point of a text that lies on its object's position.</summary>
public enum TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>
/// Shows a text in the world. Letters of font size 40 and character size 1 are 40 units high. The box around it is
/// as wide as its longest line, spaces included, and as high as its lines, whatever letters they hold.
/// </summary>
public sealed class TextMesh : Renderer
{
    private readonly TextLayout m_Layout = new();

    [Authored] public string Text { get; set; } = "";

    /// <summary><see cref="Font.Main"/> unless set.</summary>
    [Authored] public Font? Font { get => field ?? Font.Main; set; }

    [Authored] public int FontSize { get; set; } = 40;

    [Authored] public float CharacterSize { get; set; } = 1f;

    [Authored] public FontStyle FontStyle { get; set; }

    [Authored] public Color Color { get; set; } = Color.White;

    [Authored] public TextContour Contour { get; set; }

    [Authored] public TextAnchor Anchor { get; set; }

    /// <summary>Of the lines among each other.</summary>
    [Authored] public TextAlignment Alignment { get; set; }

    /// <summary>Tags are obeyed, not shown.</summary>
    [Authored] public bool IsRich { get; set; } = true;

    public override Bounds Bounds
    {
        get
        {
            var layout = Lay();
            var size = new Vector2(layout.Width, layout.Height) * CharacterSize;
            var corner = Corner(layout);
            return new Rect(corner.X, corner.Y - size.Y, size.X, size.Y).ToWorld(Transform.LocalToWorld);
        }
    }

    protected internal override void OnDestroy() => m_Layout.Dispose();

    internal override void Draw(in DrawContext context)
    {
        var layout = Lay();
        if (layout.Height == 0f)
            return;
        var corner = Corner(layout);
        context.Enter(Transform.LocalToWorld);
        context.Canvas.Translate(corner.X, -corner.Y);
        context.Canvas.Scale(CharacterSize);
        layout.Draw(context.Canvas, 0f, 0f, Color, SharedMaterial?.Color ?? Color.White, Contour);
    }

    // the same text in the same style costs nothing, so nobody has to remember what has changed
    private TextLayout Lay()
    {
        var font = Font;
        m_Layout.Set(font.Exists() ? Text : "", new TextStyle(font!, FontSize, FontStyle, IsRich, Alignment));
        return m_Layout;
    }

    // the upper left one, in units of the object
    private Vector2 Corner(TextLayout layout)
        => new Vector2(-layout.Width * ((int)Anchor % 3) / 2f, layout.Height * ((int)Anchor / 3) / 2f) * CharacterSize;
}
