using System.Globalization;
using HarfBuzzSharp;

namespace Vantor;

/// <summary>Letters that are drawn with one face, in one direction and style. Their glyphs are in the order of drawing.</summary>
/// <param name="IsLight">Has room for a good deal of boldness.</param>
internal readonly record struct GlyphRun(
    int Start, int End, FontFace Face, float Size, int Style, byte Level, bool IsLight, int FirstGlyph, int GlyphCount);

/// <summary>Turns letters into glyphs, run by run.</summary>
internal sealed class TextShaper
{
    /// <summary>No letter before it joins the one that it follows.</summary>
    internal const char FIRST_JOINING = '\u0300';

    // one for all: the library frees nothing that is merely dropped, and a text that was never shown hears nothing of its end
    [ThreadStatic]
    private static HarfBuzzSharp.Buffer? s_Buffer;

    private readonly List<FontFace> m_Faces = [];
    private readonly List<Script> m_Scripts = [];
    private byte[] m_Levels = [];

    public List<GlyphRun> Runs { get; } = [];
    public List<Glyph> Glyphs { get; } = [];

    /// <summary>Shapes one paragraph (without its line feed) and answers its own direction level.</summary>
    public byte Shape(RichText text, int start, int end, Font font, float size)
    {
        var letters = text.Letters[start..end];
        if (m_Levels.Length < letters.Length)
            m_Levels = new byte[Math.Max(letters.Length, m_Levels.Length * 2)];
        byte main = TextDirection.Resolve(letters, m_Levels);
        FindScripts(letters);
        FindFaces(letters, font);

        for (int from = 0, to; from < letters.Length; from = to)
        {
            int style = text.StyleAt(start + from);
            for (to = from + 1; to < letters.Length; to++)
            {
                if (m_Faces[to] != m_Faces[from] || m_Levels[to] != m_Levels[from]
                    || m_Scripts[to] != m_Scripts[from] || text.StyleAt(start + to) != style || HasCloseDot(letters[to]) != HasCloseDot(letters[from]))
                    break;
            }
            float wanted = text.Styles[style].Size > 0f ? text.Styles[style].Size : size;
            Add(text, start, from, to, m_Faces[from], wanted * font.ScaleOf(m_Faces[from]), style);
        }
        return main;
    }

    public void Clear()
    {
        Runs.Clear();
        Glyphs.Clear();
    }

    private void Add(RichText text, int start, int from, int to, FontFace face, float size, int style)
    {
        int first = Glyphs.Count;
        var letters = text.Letters[(start + from)..(start + to)];
        if (m_Levels[from] % 2 == 0 && IsSimple(letters, m_Scripts[from]))
        {
            for (int i = 0; i < letters.Length; i++)
            {
                int letter = CodeAt(letters, i);
                var (id, advance) = IsInvisible(letter) ? default : face.GlyphOf(letter);
                // what no font has is left out: an empty box would look broken
                if (id != 0)
                    Glyphs.Add(new Glyph(id, start + from + i, advance * size, 0f, 0f));
                if (letter > char.MaxValue)
                    i++;
            }
        }
        else
        {
            var buffer = s_Buffer ??= new();
            buffer.ClearContents();
            buffer.Flags = BufferFlags.DoNotInsertDottedCircle;
            // the whole text goes along, since the shape of an Arabic letter depends on its neighbours
            buffer.AddUtf16(text.Letters, start + from, to - from);
            buffer.Direction = m_Levels[from] % 2 == 0 ? Direction.LeftToRight : Direction.RightToLeft;
            buffer.Script = m_Scripts[from];
            buffer.GuessSegmentProperties();
            face.Shape(buffer, size, Glyphs);
        }
        Runs.Add(new GlyphRun(start + from, start + to, face, size, style, m_Levels[from], face.IsLight && !HasCloseDot(letters[0]), first, Glyphs.Count - first));
    }

    // spaces and signs go with the letters before them, those at the start with the first letters
    private void FindScripts(ReadOnlySpan<char> letters)
    {
        m_Scripts.Clear();
        var current = Script.Common;
        for (int i = 0; i < letters.Length; i++)
        {
            var own = ScriptOf(CodeAt(letters, i));
            if (own != Script.Common && current == Script.Common)
            {
                for (int before = 0; before < i; before++)
                    m_Scripts[before] = own;
            }
            if (own != Script.Common)
                current = own;
            m_Scripts.Add(current);
            if (char.IsHighSurrogate(letters[i]) && i + 1 < letters.Length)
            {
                m_Scripts.Add(current);
                i++;
            }
        }
    }

    // A word is set in the first face that has all its letters: two styles within one word look like a mistake.
    private void FindFaces(ReadOnlySpan<char> letters, Font font)
    {
        m_Faces.Clear();
        for (int from = 0, to; from < letters.Length; from = to)
        {
            for (to = from + 1; to < letters.Length; to++)
            {
                if (m_Scripts[to] != m_Scripts[from] || char.IsWhiteSpace(letters[to]) != char.IsWhiteSpace(letters[from]))
                    break;
            }
            var word = letters[from..to];
            var common = font.FaceFor(word);
            for (int i = 0, next; i < word.Length; i = next)
            {
                next = i + SignLength(word, i);
                int letter = CodeAt(word, i);
                bool clings = IsInvisible(letter) || char.GetUnicodeCategory(word[i]) == UnicodeCategory.NonSpacingMark;
                var face = clings && m_Faces.Count > 0 ? m_Faces[^1]
                    : common is not null && common.Has(letter) ? common : font.FaceFor(word[i..next], withSigns: true) ?? font.FaceFor(letter);
                for (int part = i; part < next; part++)
                    m_Faces.Add(face);
            }
        }
    }

    internal static int CodeAt(ReadOnlySpan<char> letters, int i)
        => char.IsHighSurrogate(letters[i]) && i + 1 < letters.Length && char.IsLowSurrogate(letters[i + 1])
            ? char.ConvertToUtf32(letters[i], letters[i + 1])
            : letters[i];

    /// <summary>How many characters make what is seen as one: a letter may carry marks, and an emoji be a whole family.</summary>
    internal static int SignLength(ReadOnlySpan<char> letters, int i)
        => i + 1 == letters.Length || (letters[i] < FIRST_JOINING && letters[i + 1] < FIRST_JOINING) ? 1 : StringInfo.GetNextTextElementLength(letters[i..]);

    internal static bool IsInvisible(int letter)
        => letter is < ' ' or 0xAD or >= 0x200B and <= 0x200F or >= 0x2060 and <= 0x2064 or >= 0xFE00 and <= 0xFE0F or 0xFEFF
            or >= 0xD800 and <= 0xDFFF or >= 0xE0020 and <= 0xE007F;

    private static Script ScriptOf(int letter)
    {
        if (letter < 0x300)
            return letter < 0x80 && !char.IsAsciiLetter((char)letter) || !char.IsLetter((char)letter) ? Script.Common : Script.Latin;
        var script = UnicodeFunctions.Default.GetScript(letter);
        // Japanese mixes its three scripts within a word
        if (script == Script.Hiragana || script == Script.Katakana)
            return Script.Han;
        return script == Script.Inherited || script == Script.Unknown ? Script.Common : script;
    }

    /// <summary>Bold in full, the dot would grow into its bar.</summary>
    private static bool HasCloseDot(char letter) => letter is '!' or '¡';

    private static bool IsOpen(Script script)
        => script == Script.Common || script == Script.Latin || script == Script.Greek || script == Script.Cyrillic;

    private static bool IsSimple(ReadOnlySpan<char> letters, Script script)
    {
        if (!IsOpen(script) && script != Script.Han && script != Script.Hangul)
            return false;
        for (int i = 0, length; i < letters.Length; i += length)
        {
            length = SignLength(letters, i);
            if (length > (CodeAt(letters, i) > char.MaxValue ? 2 : 1))
                return false;
        }
        return true;
    }
}
