using System.Globalization;
using HarfBuzzSharp;

namespace Vantor;

/// <summary>How a stretch of a text differs from the rest; no colour and size 0 mean those of the text.</summary>
internal readonly record struct SpanStyle(FontStyle FontStyle, Color? Color, float Size);

/// <summary>
/// A text without its tags: &lt;b&gt;, &lt;i&gt;, &lt;color=#rrggbb&gt;, &lt;size=30&gt; and their ends.
/// Anything else between angle brackets is shown as it stands.
/// </summary>
internal sealed class RichText
{
    private readonly List<char> m_Letters = [];
    private readonly List<int> m_Places = [];
    private readonly List<byte> m_StyleOfLetter = [];
    private readonly List<(string Tag, byte Style)> m_Open = [];

    public ReadOnlySpan<char> Letters => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_Letters);
    public List<SpanStyle> Styles { get; } = [];
    public int Length => m_Letters.Count;

    public int StyleAt(int letter) => m_StyleOfLetter[letter];

    /// <summary>Where a letter, or the end, stands in the text with its tags.</summary>
    public int PlaceOf(int letter) => m_Places[letter];

    public void Read(string text, SpanStyle style, bool withTags)
    {
        m_Letters.Clear();
        m_Places.Clear();
        m_StyleOfLetter.Clear();
        m_Open.Clear();
        Styles.Clear();
        Styles.Add(style);

        byte current = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if (withTags && text[i] == '<' && ReadTag(text, ref i, ref current))
                continue;
            if (text[i] >= TextShaper.FIRST_JOINING && Join(text[i]))
                continue;
            m_Letters.Add(text[i]);
            m_Places.Add(i);
            m_StyleOfLetter.Add(current);
        }
        m_Places.Add(text.Length);
    }

    /// <summary>The fonts have whole letters, while some keyboards and systems write them in parts: Korean ones, or an e and its accent.</summary>
    private bool Join(char part)
    {
        if (m_Letters.Count == 0 || !UnicodeFunctions.Default.TryCompose(m_Letters[^1], part, out int whole) || whole > char.MaxValue)
            return false;
        m_Letters[^1] = (char)whole;
        return true;
    }

    private bool ReadTag(string text, ref int i, ref byte current)
    {
        int end = text.IndexOf('>', i);
        if (end < 0)
            return false;

        var tag = text.AsSpan(i + 1, end - i - 1);
        if (tag.StartsWith("/"))
        {
            // closes the latest tag of its name, also when tags cross
            for (int open = m_Open.Count - 1; open >= 0; open--)
            {
                if (!tag[1..].Equals(m_Open[open].Tag, StringComparison.OrdinalIgnoreCase))
                    continue;
                current = m_Open[open].Style;
                m_Open.RemoveRange(open, m_Open.Count - open);
                i = end;
                return true;
            }
            return false;
        }

        int equals = tag.IndexOf('=');
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim("\"' ");
        string name = (equals < 0 ? tag : tag[..equals]).ToString().ToLowerInvariant();
        if (Change(Styles[current], name, value) is not { } changed || Styles.Count == byte.MaxValue)
            return false;

        m_Open.Add((name, current));
        int known = Styles.IndexOf(changed);
        if (known < 0)
        {
            known = Styles.Count;
            Styles.Add(changed);
        }
        current = (byte)known;
        i = end;
        return true;
    }

    private static SpanStyle? Change(SpanStyle style, string tag, ReadOnlySpan<char> value) => tag switch
    {
        "b" => style with { FontStyle = style.FontStyle | FontStyle.Bold },
        "i" => style with { FontStyle = style.FontStyle | FontStyle.Italic },
        "color" when Color.TryParse(value.ToString(), out var color) => style with { Color = color },
        "size" when float.TryParse(value, CultureInfo.InvariantCulture, out float size) && size is > 0f and < 1000f => style with { Size = size },
        _ => null,
    };
}
