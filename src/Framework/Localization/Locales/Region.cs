/*
 * Holds the codes of one region, any of which may be missing. The operators and the object
 * overload of Equals hand over to the typed Equals, so the matching rule stands in one place.
 * GetTag and GetHashCode take the first code known, in the order Alpha2, Alpha3, Numeric.
 */
using Alpha2 = Korvo.Localization.Locales.RegionCodes.ISO31662.Alpha2;
using Alpha3 = Korvo.Localization.Locales.RegionCodes.ISO31662.Alpha3;
using Numeric = Korvo.Localization.Locales.RegionCodes.UNM49.Numeric;

namespace Korvo.Localization.Locales;

/// <summary>A country or a larger area by any of its codes. Compared like a <see cref="Language"/>: the one that knows less on the left.</summary>
public readonly struct Region(Alpha2 alpha2, Alpha3 alpha3 = Alpha3.None, Numeric numeric = Numeric.None, string? name = null) : IEquatable<Region>
{
    /// <summary>In English.</summary>
    public string? Name { get; } = name;

    public Alpha2 Alpha2 { get; } = alpha2;
    public Alpha3 Alpha3 { get; } = alpha3;
    public Numeric Numeric { get; } = numeric;

    /// <summary>
    /// Null when no code is known. No C# identifier can start with a digit, so the numeric names
    /// carry a prefix that is cut off here: _419 gives 419.
    /// </summary>
    public string? GetTag()
        => Alpha2 != Alpha2.None ? Alpha2.EnumToString()
            : Alpha3 != Alpha3.None ? Alpha3.EnumToString()
            : Numeric != Numeric.None ? Numeric.EnumToString()[Locale.NUMERIC_PREFIX.Length..]
            : null;

    /// <summary>
    /// One shared code is enough: US with USA equals a region that knows only USA. None never
    /// counts as shared, so a region without codes equals only another without codes.
    /// </summary>
    public bool Equals(Region other)
        => Alpha2 == Alpha2.None && Alpha3 == Alpha3.None && Numeric == Numeric.None
            ? other.Alpha2 == Alpha2.None && other.Alpha3 == Alpha3.None && other.Numeric == Numeric.None
            : (Alpha2 != Alpha2.None && Alpha2 == other.Alpha2)
                || (Alpha3 != Alpha3.None && Alpha3 == other.Alpha3)
                || (Numeric != Numeric.None && Numeric == other.Numeric);

    public override bool Equals(object? obj) => obj is Region other && Equals(other);

    public override int GetHashCode()
        => Alpha2 != Alpha2.None ? HashCode.Combine(Alpha2) : Alpha3 != Alpha3.None ? HashCode.Combine(Alpha3) : HashCode.Combine(Numeric);

    public override string ToString() => $"{nameof(Region)} (Alpha2={Alpha2}, Alpha3={Alpha3}, Name=\"{Name}\", Numeric={Numeric})";

    public static bool operator ==(Region left, Region right) => left.Equals(right);

    public static bool operator !=(Region left, Region right) => !left.Equals(right);
}
