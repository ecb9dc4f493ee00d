/*
 * Pairs an ISO 15924 script code with an optional name and compares by the code alone, so two
 * scripts that differ only in name are equal. The hash rests on the same code.
 */
using Alpha4 = Korvo.Localization.Locales.ScriptCodes.ISO15924.Alpha4;

namespace Korvo.Localization.Locales;

/// <summary>The letters that a language is written with.</summary>
public readonly struct Script(Alpha4 alpha4, string? name = null) : IEquatable<Script>
{
    /// <summary>In English.</summary>
    public string? Name { get; } = name;

    public Alpha4 Alpha4 { get; } = alpha4;

    /// <summary>
    /// Null without a code. Only the first letter stays in upper case, so HANS becomes Hans.
    /// </summary>
    public string? GetTag()
        => Alpha4 == Alpha4.None ? null : Alpha4.EnumToString() is var code ? code[..1] + code[1..].ToLowerInvariant() : null;

    public bool Equals(Script other) => Alpha4 == other.Alpha4;

    public override bool Equals(object? obj) => obj is Script other && Equals(other);

    public override int GetHashCode() => Alpha4.GetHashCode();

    public override string ToString() => $"{nameof(Script)} (Alpha4={Alpha4}, Name=\"{Name}\")";

    public static bool operator ==(Script left, Script right) => left.Equals(right);

    public static bool operator !=(Script left, Script right) => !left.Equals(right);
}
