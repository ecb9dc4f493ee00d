namespace Korvo.Localization.Assets;

/// <summary>The font that some locales need, and how it must be set to look like the one that it stands in for.</summary>
public sealed class LocalizedFont
{
    private readonly List<Locale> m_Locales = [];

    public LocalizedFont()
    {
    }

    public LocalizedFont(Font font, IEnumerable<Locale> locales)
    {
        ArgumentNullException.ThrowIfNull(font);
        Font = font;
        m_Locales.AddRange(locales);
    }

    /// <inheritdoc cref="GetName"/>
    public string Name => GetName();

    public Font? Font { get; set; }

    /// <summary>Added to the position of a text that changes to this font.</summary>
    public Vector3 Offset { get; set; } = Vector3.One;

    /// <summary>Factor for the size of the letters.</summary>
    public float Scale { get; set; } = 1f;

    public IReadOnlyList<Locale> Locales => m_Locales;

    /// <summary>Only texts in these fonts change to this one; none or an empty list: all texts.</summary>
    public IReadOnlyList<Font>? ReplacedFonts { get; init; }

    /// <summary>How tools list it, such as "ru, ja: * → Rounded".</summary>
    public string GetName()
    {
        string locales = m_Locales.Count > 0 ? string.Join(", ", m_Locales.Select(locale => locale.ID)) + ": " : "";
        string replaced = ReplacedFonts is [_, ..] ? string.Join(", ", ReplacedFonts.Select(font => font.Name)) : "*";
        return $"{locales}{replaced} {(Font is null ? "" : "→ " + Font.Name)}";
    }
}
