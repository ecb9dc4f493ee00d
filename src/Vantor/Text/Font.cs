namespace Vantor;

/// <summary>A shipped font. Letters that it lacks come from the other shipped fonts, in the order of their file names.</summary>
public sealed class Font : Asset
{
    // the stand-ins are cut larger than the round main font
    private const float STAND_IN_SCALE = 0.9f;

    /// <summary>Makes a key of the digit before it.</summary>
    private const int KEYCAP = 0x20E3;

    private static readonly EngineLocal<Font?> s_Main = new(()
        => Engine.Current.Resources.Sources.OfType<FontFiles>().Single().FirstPath is { } path ? Resources.Load<Font>(path) : null);

    private readonly FontFace m_Face;
    private readonly IReadOnlyList<FontFace> m_StandIns;

    internal Font(FontFace face, IReadOnlyList<FontFace> standIns)
    {
        m_Face = face;
        m_StandIns = standIns;
        Name = Path.GetFileNameWithoutExtension(face.File);
        (Ascent, Descent) = face.Height;
    }

    /// <summary>The game's own: the first shipped font. Texts that name none are set in it.</summary>
    public static Font? Main => s_Main.Value;

    /// <summary>Height of a line above its baseline, for letters of size 1.</summary>
    public float Ascent { get; }

    /// <summary>Depth of a line below its baseline, for letters of size 1.</summary>
    public float Descent { get; }

    internal bool IsLight => m_Face.IsLight;

    /// <summary>Whether the letter, a Unicode code point, shows as itself and not as an empty box.</summary>
    public bool Has(int letter) => TextShaper.IsInvisible(letter) || FaceFor(letter).Has(letter);

    internal FontFace FaceFor(int letter)
    {
        if (m_Face.Has(letter))
            return m_Face;
        foreach (var face in m_StandIns)
        {
            if (face.Has(letter))
                return face;
        }
        return m_Face;
    }

    /// <summary>The first face that has the whole word; or none.</summary>
    /// <param name="withSigns">Else signs and marks may be missing.</param>
    internal FontFace? FaceFor(ReadOnlySpan<char> word, bool withSigns = false)
    {
        if (HasWord(m_Face, word, withSigns))
            return m_Face;
        foreach (var face in m_StandIns)
        {
            if (HasWord(face, word, withSigns))
                return face;
        }
        return null;
    }

    internal float ScaleOf(FontFace face) => face == m_Face ? 1f : STAND_IN_SCALE;

    private static bool HasWord(FontFace face, ReadOnlySpan<char> word, bool withSigns)
    {
        for (int i = 0; i < word.Length; i++)
        {
            int letter = TextShaper.CodeAt(word, i);
            if (letter > char.MaxValue)
                i++;
            bool isWanted = withSigns ? !TextShaper.IsInvisible(letter) : letter is > char.MaxValue or KEYCAP || char.IsLetter((char)letter);
            if (isWanted && !face.Has(letter))
                return false;
        }
        return true;
    }
}
