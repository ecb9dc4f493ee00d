namespace Vantor;

/// <summary>A text in its area.</summary>
public class Label : Graphic, ILayoutElement
{
    private readonly TextLayout m_Layout = new();
    private readonly TextLayout m_Measure = new();
    private (string Text, FontData Style, Vector2 Area) m_Fitted = ("", new(), default);
    private int m_FittedSize;

    [Authored] public virtual string Text { get; set => Change(ref field, value); } = "";

    [Authored] public FontData FontData { get; set => Change(ref field, value); } = new();

    /// <summary>A rim around the letters.</summary>
    [Authored] public TextContour Contour { get; set; }

    public Font? Font
    {
        get => FontData.Font ?? Font.Main;
        set => FontData = FontData with { Font = value };
    }

    /// <summary>The size in which the text is shown now.</summary>
    public int ShownSize
    {
        get
        {
            Lay();
            return m_FittedSize;
        }
    }

    /// <summary>Of the longest line, as laid out in the present area.</summary>
    public float ShownWidth => Lay().Width;

    /// <summary>As laid out in the present area; each line knows where it begins in the text.</summary>
    public IReadOnlyList<TextLine> Lines => Lay().Lines;

    /// <summary>Width of the longest line when none is broken.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).Width;

    /// <summary>Height of all lines in the present width.</summary>
    public float PreferredHeight => HeightAt(FontData.BestFit ? FontData.MaxSize : FontData.Size);

    /// <summary>Height of all lines in the present width, if the letters had that size.</summary>
    public float HeightAt(int size)
    {
        m_Measure.Set(Font.Exists() ? Text : "", StyleFor(size, FontData.Wraps ? Rectangle.Width : float.PositiveInfinity));
        return m_Measure.Height;
    }

    protected internal override void OnDestroy()
    {
        m_Layout.Dispose();
        m_Measure.Dispose();
    }

    internal override void Draw(in DrawContext context, Color tint)
    {
        var layout = Lay();
        tint *= Tint * (Material?.Color ?? Color.White);
        if (layout.Height == 0f || tint.A <= 0f)
            return;
        var area = Rectangle.Area;
        int anchor = (int)FontData.Alignment;
        float left = area.Left + (area.Width - layout.Width) * (anchor % 3) / 2f;
        float top = (layout.Height - area.Height) * (anchor / 3) / 2f + area.Top;
        context.Enter(Transform.LocalToWorld);
        if (FontData.Truncates && layout.Height > area.Height)
            context.Canvas.ClipRect(new(-1e5f, -area.Top, 1e5f, -area.Top + LastWholeLine(layout, area.Height)));
        layout.Draw(context.Canvas, left, -top, Color, tint, Contour);
    }

    private static float LastWholeLine(TextLayout layout, float height)
    {
        float line = layout.Height / layout.Lines.Count;
        return MathF.Floor(height / line + 0.01f) * line;
    }

    private TextLayout Measure(float width)
    {
        m_Measure.Set(Font.Exists() ? Text : "", StyleFor(FontData.BestFit ? FontData.MaxSize : FontData.Size, width));
        return m_Measure;
    }

    // the same text in the same style costs nothing, so nobody has to remember what has changed
    private TextLayout Lay()
    {
        var size = Rectangle.Size;
        if (!FontData.BestFit)
            m_FittedSize = FontData.Size;
        else if (m_Fitted != (Text, FontData, size))
        {
            m_Fitted = (Text, FontData, size);
            m_FittedSize = FindSize(size);
        }
        m_Layout.Set(Font.Exists() ? Text : "", StyleFor(m_FittedSize, FontData.Wraps ? size.X : float.PositiveInfinity));
        return m_Layout;
    }

    private int FindSize(Vector2 area)
    {
        int low = Math.Max(1, FontData.MinSize), high = Math.Max(low, FontData.MaxSize);
        while (low < high)
        {
            int size = (low + high + 1) / 2;
            m_Measure.Set(Font.Exists() ? Text : "", StyleFor(size, FontData.Wraps ? area.X : float.PositiveInfinity));
            bool fits = m_Measure.Width <= area.X + 0.01f && m_Measure.Height <= area.Y + 0.01f && !m_Measure.BreaksWords;
            (low, high) = fits ? (size, high) : (low, size - 1);
        }
        return low;
    }

    private TextStyle StyleFor(int size, float width) => new(Font!, size, FontData.FontStyle, FontData.IsRich,
        (TextAlignment)((int)FontData.Alignment % 3), FontData.LineSpacing, width);
}
