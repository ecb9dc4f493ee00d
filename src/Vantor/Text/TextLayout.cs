using SkiaSharp;

namespace Vantor;

/// <summary>
/// A text set in lines: measured, placed and ready to be drawn again and again. In-world texts and interface
/// texts share it. Measuring alone is cheap; what drawing needs is made by the first drawing after a change.
/// </summary>
public sealed class TextLayout : IDisposable
{
    // in Japanese and Chinese: closing marks, small letters, and the "ー" that makes the letter before it long
    private const string NEVER_FIRST = "、。，．・：；？！…‥ー〜～々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ）］｝〉》」』】〕”’";

    // Shares of the letters' size that bold ones are thicker. The shipped fonts are bold already: more would fill
    // the gaps of a Russian or Chinese letter.
    private const float BOLD = 0.03f;
    private const float BOLD_LIGHT = 0.06f;
    private const float ITALIC = -0.2f;

    private readonly RichText m_Text = new();
    private readonly TextShaper m_Shaper = new();
    private readonly List<TextLine> m_Lines = [];
    private readonly List<GlyphRun> m_Pieces = [];
    private readonly List<(SKTextBlob Letters, Color? Color, float Size, float Thicker)> m_Drawn = [];
    private readonly SKPaint m_Paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private float[] m_Widths = [];
    private SKPoint[] m_Places = [];
    private TextStyle m_Style;

    // the space before the last word, when no line may end there; else -1
    private int m_Joint;
    private bool m_IsDrawable;

    public string Text { get; private set; } = "";

    public TextStyle Style => m_Style;

    /// <summary>The longest line: the sum of its letters' advances, spaces included.</summary>
    public float Width { get; private set; }

    /// <summary>All lines with the room that their font wants above and below; 0 for an empty text.</summary>
    public float Height { get; private set; }

    public IReadOnlyList<TextLine> Lines => m_Lines;

    /// <summary>A word was longer than a line. Chinese and Japanese lines may end after any letter and don't count.</summary>
    public bool BreaksWords { get; private set; }

    private float Shift => m_Style.Alignment switch
    {
        TextAlignment.Center => 0.5f,
        TextAlignment.Right => 1f,
        _ => 0f,
    };

    /// <summary>Lays a text out; the same text in the same style again costs nothing.</summary>
    public void Set(string text, in TextStyle style)
    {
        if (text == Text && style == m_Style)
            return;
        Text = text;
        m_Style = style;
        m_IsDrawable = false;
        m_Text.Read(text, new SpanStyle(style.FontStyle, null, 0f), style.IsRich);
        Lay();
    }

    /// <summary>False for what belongs to the sign before it.</summary>
    public static bool MayBeginLine(char letter) => !NEVER_FIRST.Contains(letter);

    public void Dispose()
    {
        DropDrawn();
        m_Paint.Dispose();
    }

    /// <summary>Draws with the upper left corner of the text at (x, y), y down.</summary>
    /// <param name="color">Of letters that no tag gives a colour.</param>
    /// <param name="tint">Multiplies every colour.</param>
    internal void Draw(SKCanvas canvas, float x, float y, Color color, Color tint, TextContour contour = default)
    {
        if (!m_IsDrawable)
            MakeDrawable();
        x += Width * Shift;
        // all rims first: none may cover the letter before it
        if (contour.Color.A > 0f)
        {
            foreach (var (letters, _, size, thicker) in m_Drawn)
                Draw(canvas, letters, x, y, contour.Color * tint, thicker + contour.Width * size);
        }
        foreach (var (letters, own, _, thicker) in m_Drawn)
            Draw(canvas, letters, x, y, (own ?? color) * tint, thicker);
    }

    private void Lay()
    {
        m_Lines.Clear();
        m_Shaper.Clear();
        (Width, Height, BreaksWords) = (0f, 0f, false);
        if (m_Text.Length == 0)
            return;

        if (m_Widths.Length < m_Text.Length)
            m_Widths = new float[Math.Max(m_Text.Length, m_Widths.Length * 2)];
        Array.Clear(m_Widths, 0, m_Text.Length);

        for (int start = 0; start <= m_Text.Length;)
        {
            int length = m_Text.Letters[start..].IndexOf('\n');
            int end = length < 0 ? m_Text.Length : start + length;
            SetParagraph(start, end);
            start = end + 1;
        }
        for (int i = 0; i < m_Lines.Count; i++)
            m_Lines[i] = m_Lines[i] with { Left = (Width - m_Lines[i].Width) * Shift };
    }

    private void SetParagraph(int start, int end)
    {
        int firstRun = m_Shaper.Runs.Count;
        int firstGlyph = m_Shaper.Glyphs.Count;
        byte main = m_Shaper.Shape(m_Text, start, end, m_Style.Font, m_Style.Size);
        for (int i = firstGlyph; i < m_Shaper.Glyphs.Count; i++)
            m_Widths[m_Shaper.Glyphs[i].Letter] += m_Shaper.Glyphs[i].Advance;
        if (m_Places.Length < m_Shaper.Glyphs.Count)
            Array.Resize(ref m_Places, Math.Max(m_Shaper.Glyphs.Count, m_Places.Length * 2));

        float limit = m_Style.WrapWidth * 1.0001f;
        m_Joint = -1;
        if (m_Style.Alignment == TextAlignment.Center)
            limit = FindNarrowest(start, end, limit);
        do
        {
            int next = FindLineEnd(start, end, limit, out bool isInside);
            BreaksWords |= isInside && m_Text.Letters[next] is < '\u2E80' or >= '\uAC00' and <= '\uD7A3';
            AddLine(start, FindVisibleEnd(start, next), next, firstRun, main);
            start = next;
        }
        while (start < end);
    }

    /// <summary>
    /// Centred lines leave no word alone on the last one: its last two words stay together, and all take the narrowest width, where
    /// that needs no more lines and breaks no more words.
    /// </summary>
    private float FindNarrowest(int start, int end, float limit)
    {
        var lines = Measure(start, end, limit);
        // where lines end after any sign, as in Chinese, new breaks tear other words: only a very short last line is worse
        if (lines.BreaksInside > 0 && lines.Last >= lines.Longest / 2f)
            return limit;
        m_Joint = start + m_Text.Letters[start..end].TrimEnd(' ').LastIndexOf(' ');
        var joined = Measure(start, end, limit);
        if (joined.Count > lines.Count || joined.BreaksInside > lines.BreaksInside)
            m_Joint = -1;
        else
            lines = joined;
        while (lines.Count > 1)
        {
            float narrower = lines.Longest * 0.999f;
            var next = Measure(start, end, narrower);
            if (next.Count > lines.Count || next.BreaksInside > lines.BreaksInside || next.Longest >= lines.Longest)
                break;
            (lines, limit) = (next, narrower);
        }
        return limit;
    }

    private (int Count, int BreaksInside, float Longest, float Last) Measure(int start, int end, float limit)
    {
        var (count, breaksInside, longest, last) = (0, 0, 0f, 0f);
        for (int next; start < end; start = next)
        {
            next = FindLineEnd(start, end, limit, out bool isInside);
            count++;
            breaksInside += isInside ? 1 : 0;
            last = WidthOf(start, FindVisibleEnd(start, next));
            longest = Math.Max(longest, last);
        }
        return (count, breaksInside, longest, last);
    }

    /// <summary>The spaces at which a line is broken hang over its edge. Those at the end of the text don't: more may follow them.</summary>
    private int FindVisibleEnd(int start, int end)
    {
        int visible = end;
        while (end < m_Text.Length && visible > start + 1 && char.IsWhiteSpace(m_Text.Letters[visible - 1]))
            visible--;
        return visible;
    }

    private float WidthOf(int start, int end)
    {
        float width = 0f;
        for (int i = start; i < end; i++)
            width += m_Widths[i];
        return width;
    }

    /// <param name="isInside">The line ends at no space, but inside a word or between two signs.</param>
    private int FindLineEnd(int start, int end, float limit, out bool isInside)
    {
        isInside = false;
        float width = 0f;
        int space = -1;
        for (int i = start; i < end; i++)
        {
            width += m_Widths[i];
            if (m_Text.Letters[i] == ' ')
            {
                if (i != m_Joint)
                    space = i + 1;
                continue;
            }
            if (width <= limit || i == start)
                continue;
            // a word that no line can hold is broken where this line is full: Chinese has no spaces at all
            if (space > 0 && FitsOneLine(space, end, limit))
                return space;
            // what can't begin the next line takes the sign before it along
            int sign = i;
            while (sign > start && !MayBeginLine(m_Text.Letters[sign]))
                sign--;
            if (sign > start)
                i = sign;
            i = BesideSign(BeforeForeignWord(i, start, end), start, end);
            isInside = i < end;
            return i;
        }
        return end;
    }

    /// <summary>A Latin word among Japanese or Chinese signs stays whole: its beginning, if the place lies in one.</summary>
    private int BeforeForeignWord(int place, int start, int end)
    {
        int first = place, after = place;
        while (first > start && IsLetter(first - 1))
            first--;
        while (after < end && IsLetter(after))
            after++;
        return after > place && first > start && (IsSign(first - 1) || (after < end && IsSign(after))) ? first : place;

        bool IsSign(int i) => m_Text.Letters[i] >= '\u2E80';
        bool IsLetter(int i) => m_Text.Letters[i] != ' ' && !IsSign(i);
    }

    /// <summary>No sign is broken: the place before the one that it lies in, or behind it when the line begins with that.</summary>
    private int BesideSign(int place, int start, int end)
    {
        for (int sign = start, next; sign < place; sign = next)
        {
            next = sign + TextShaper.SignLength(m_Text.Letters[..end], sign);
            if (next > place)
                return sign > start ? sign : next;
        }
        return place;
    }

    private bool FitsOneLine(int word, int end, float limit)
    {
        float width = 0f;
        for (int i = word; i < end && m_Text.Letters[i] != ' ' && width <= limit; i++)
            width += m_Widths[i];
        return width <= limit;
    }

    private void AddLine(int start, int visible, int next, int firstRun, byte main)
    {
        float size = start == visible ? SizeAt(Math.Min(start, m_Text.Length - 1)) : 0f;
        for (int i = start; i < visible; i++)
            size = Math.Max(size, SizeAt(i));

        var font = m_Style.Font;
        float ascent = font.Ascent * size;
        float height = (font.Ascent + font.Descent) * size;
        float baseline = m_Lines.Count == 0 ? ascent : Height + ascent + height * (m_Style.LineSpacing - 1f);
        Height = baseline + font.Descent * size;

        float width = PlaceGlyphs(start, visible, baseline, firstRun, main);
        Width = Math.Max(Width, width);
        m_Lines.Add(new TextLine(m_Text.PlaceOf(start), m_Text.PlaceOf(next), 0f, width, baseline));
    }

    private float SizeAt(int letter)
    {
        float own = m_Text.Styles[m_Text.StyleAt(letter)].Size;
        return own > 0f ? own : m_Style.Size;
    }

    // Runs are in the order of reading; a line draws them in the order that their directions ask for.
    private float PlaceGlyphs(int start, int end, float baseline, int firstRun, byte main)
    {
        m_Pieces.Clear();
        byte highest = main;
        for (int i = firstRun; i < m_Shaper.Runs.Count; i++)
        {
            var run = m_Shaper.Runs[i];
            if (run.End <= start || run.Start >= end)
                continue;
            m_Pieces.Add(run);
            highest = Math.Max(highest, run.Level);
        }
        for (byte level = highest; level > 0; level--)
        {
            for (int from = 0, to; from < m_Pieces.Count; from = to + 1)
            {
                for (to = from; to < m_Pieces.Count && m_Pieces[to].Level >= level;)
                    to++;
                m_Pieces.Reverse(from, to - from);
            }
        }

        float width = WidthOf(start, end);
        // places count from the line that all lines are aligned to, so that none moves when a longer one follows
        float x = -width * Shift;
        foreach (var run in m_Pieces)
        {
            for (int i = run.FirstGlyph; i < run.FirstGlyph + run.GlyphCount; i++)
            {
                var glyph = m_Shaper.Glyphs[i];
                if (glyph.Letter < start || glyph.Letter >= end)
                    continue;
                m_Places[i] = new SKPoint(x + glyph.OffsetX, baseline + glyph.OffsetY);
                x += glyph.Advance;
            }
        }
        return width;
    }

    private void Draw(SKCanvas canvas, SKTextBlob letters, float x, float y, Color color, float thicker)
    {
        m_Paint.ColorF = new SKColorF(color.R, color.G, color.B, color.A);
        m_Paint.Style = thicker > 0f ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        m_Paint.StrokeWidth = thicker;
        canvas.DrawText(letters, x, y, m_Paint);
    }

    private void MakeDrawable()
    {
        DropDrawn();
        for (int i = 0; i < m_Text.Styles.Count; i++)
        {
            AddDrawn(i, isLight: false);
            AddDrawn(i, isLight: true);
        }
        m_IsDrawable = true;
    }

    private void AddDrawn(int number, bool isLight)
    {
        var style = m_Text.Styles[number];
        using var builder = new SKTextBlobBuilder();
        foreach (var run in m_Shaper.Runs)
        {
            if (run.Style == number && run.IsLight == isLight && run.GlyphCount > 0)
                AddLetters(builder, run, (style.FontStyle & FontStyle.Italic) != 0);
        }

        // the light font is thickened a little also where it stands in for another one: it would look thin beside that
        bool isBold = (style.FontStyle & FontStyle.Bold) != 0;
        float thicker = isBold ? (isLight ? BOLD_LIGHT : BOLD) : isLight && !m_Style.Font.IsLight ? BOLD : 0f;
        float size = style.Size > 0f ? style.Size : m_Style.Size;
        if (builder.Build() is { } letters)
            m_Drawn.Add((letters, style.Color, size, thicker * size));
    }

    private void AddLetters(SKTextBlobBuilder builder, in GlyphRun run, bool italic)
    {
        using var font = new SKFont(run.Face.Typeface, run.Size)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            SkewX = italic ? ITALIC : 0f,
        };
        var ids = new ushort[run.GlyphCount];
        for (int i = 0; i < ids.Length; i++)
            ids[i] = m_Shaper.Glyphs[run.FirstGlyph + i].Id;
        builder.AddPositionedRun(ids, font, m_Places.AsSpan(run.FirstGlyph, run.GlyphCount));
    }

    private void DropDrawn()
    {
        foreach (var (letters, _, _, _) in m_Drawn)
            letters.Dispose();
        m_Drawn.Clear();
    }
}
