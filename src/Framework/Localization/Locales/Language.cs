/*
 * Holds up to three ISO codes and a name for one language, and compares languages by the codes
 * they share. Parsed text supplies only the two-letter code; ReferenceData uses the equality here
 * to find the entry with the remaining codes, and Locale builds its ID from GetTag. The name plays
 * no part in equality.
 */
using Alpha2 = Korvo.Localization.Locales.LanguageCodes.ISO6391.Alpha2;
using Alpha3B = Korvo.Localization.Locales.LanguageCodes.ISO6392.Alpha3B;
using Alpha3T = Korvo.Localization.Locales.LanguageCodes.ISO6392.Alpha3T;

namespace Korvo.Localization.Locales;

/// <summary>
/// A language by any of its codes. One equals another when a code that it has is the other's as well, so "a == b"
/// may hold where "b == a" doesn't: put the one that knows less on the left.
/// </summary>
public readonly struct Language : IEquatable<Language>
{
    public Language(Alpha2 alpha2, Alpha3B alpha3B = Alpha3B.None, Alpha3T alpha3T = Alpha3T.None, string? name = null)
    {
        // A default value bypasses this constructor and so has no code at all; GetTag and Equals
        // both allow for that.
        if (alpha2 == Alpha2.None && alpha3B == Alpha3B.None && alpha3T == Alpha3T.None)
            throw new ArgumentException("A language needs a code.", nameof(alpha2));
        (Alpha2, Alpha3B, Alpha3T, Name) = (alpha2, alpha3B, alpha3T, name);
    }

    /// <summary>In English.</summary>
    public string? Name { get; }

    public Alpha2 Alpha2 { get; }
    public Alpha3B Alpha3B { get; }
    public Alpha3T Alpha3T { get; }

    /// <summary>
    /// The two-letter code goes first, so a language with "de", "ger" and "deu" is tagged "de".
    /// Null means no code, which Locale turns into an empty tag.
    /// </summary>
    public string? GetTag()
        => Alpha2 != Alpha2.None ? Alpha2.EnumToString().ToLowerInvariant()
            : Alpha3B != Alpha3B.None ? Alpha3B.EnumToString().ToLowerInvariant()
            : Alpha3T != Alpha3T.None ? Alpha3T.EnumToString().ToLowerInvariant()
            : null;

    /// <summary>
    /// One shared code is enough, and None never counts as shared; a value without codes equals
    /// only another such value. Swapping the sides doesn't change the result, but equality doesn't
    /// carry over: one with only Alpha2 and one with only Alpha3B can both equal a full entry and
    /// still differ from each other.
    /// </summary>
    public bool Equals(Language other)
        => Alpha2 == Alpha2.None && Alpha3B == Alpha3B.None && Alpha3T == Alpha3T.None
            ? other.Alpha2 == Alpha2.None && other.Alpha3B == Alpha3B.None && other.Alpha3T == Alpha3T.None
            : (Alpha2 != Alpha2.None && Alpha2 == other.Alpha2)
                || (Alpha3B != Alpha3B.None && Alpha3B == other.Alpha3B)
                || (Alpha3T != Alpha3T.None && Alpha3T == other.Alpha3T);

    public override bool Equals(object? obj) => obj is Language other && Equals(other);

    public override int GetHashCode()
        => Alpha2 != Alpha2.None ? HashCode.Combine(Alpha2) : Alpha3B != Alpha3B.None ? HashCode.Combine(Alpha3B) : HashCode.Combine(Alpha3T);

    public override string ToString() => $"{nameof(Language)} (Alpha2={Alpha2}, Alpha3B={Alpha3B}, Alpha3T={Alpha3T}, Name=\"{Name}\")";

    public static bool operator ==(Language left, Language right) => left.Equals(right);

    public static bool operator !=(Language left, Language right) => !left.Equals(right);
}
