using System.Globalization;
using System.Text.RegularExpressions;

namespace Korvo.Core.Metadata;

/// <summary>The version of a module, as its version file gives it.</summary>
public sealed partial class SerializableVersion
{
    public const string DEV_SUFFIX = "-dev";

    private static readonly char[] s_Separators = ['_', '-'];

    public SerializableVersion()
    {
    }

    public SerializableVersion(Version value)
    {
        ArgumentNullException.ThrowIfNull(value);
        Value = value.ToString();
    }

    /// <summary>Two to four numbers between points; empty when unknown.</summary>
    public string Value { get; private init; } = "";

    public bool IsDev { get; set; }

    /// <summary>What stands before the version of a module that wraps another one's work; empty unless parsed.</summary>
    public string ReleaseVersion { get; private init; } = "";

    public static implicit operator string(SerializableVersion version) => version.ToString();

    public static explicit operator SerializableVersion(Version version) => new(version);

    public static explicit operator Version?(SerializableVersion version) => version.Value == "" ? null : Version.Parse(version.Value);

    /// <summary>Reads texts such as "1.0.4", "1.0.4-dev" and "2_1.0.4", whose last number is the version; 0.0 when there is none.</summary>
    /// <param name="value">The text.</param>
    /// <param name="ignoreSdkVersion">The release version is the second part of the text, not the first.</param>
    public static SerializableVersion Parse(string value, bool ignoreSdkVersion = false)
    {
        ArgumentNullException.ThrowIfNull(value);
        string[] parts = value.Split(s_Separators);
        string candidate = parts[0];
        if (parts.Length > 1)
        {
            foreach (string part in parts)
            {
                string number = int.TryParse(part, CultureInfo.InvariantCulture, out int whole) ? $"{whole}.00" : part;
                if (DigitsAndPoints().IsMatch(number))
                    candidate = number;
            }
        }

        return new SerializableVersion
        {
            Value = (Version.TryParse(candidate, out var version) ? version : new Version()).ToString(),
            IsDev = value.EndsWith(DEV_SUFFIX, StringComparison.Ordinal),
            ReleaseVersion = ignoreSdkVersion && parts.Length > 1 && parts[1] != "" ? parts[1] : parts[0],
        };
    }

    public override string ToString() => IsDev ? Value + DEV_SUFFIX : Value;

    [GeneratedRegex(@"^[\d.]*$")]
    private static partial Regex DigitsAndPoints();
}
