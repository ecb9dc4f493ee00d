using System.Globalization;
using System.Runtime.CompilerServices;

namespace Framework;

public static class ModuleUtility
{
    private static readonly char[] s_Separators = ['.', '_'];

    /// <summary>1 when the first is the higher version, -1 when it is the lower; missing parts count as 0.</summary>
    public static int CompareVersion(string versionA, string versionB)
    {
        string[] a = versionA.Split(s_Separators);
        string[] b = versionB.Split(s_Separators);
        for (int i = 0; i < Math.Max(a.Length, b.Length); i++)
        {
            string partA = i < a.Length ? a[i] : "0";
            string partB = i < b.Length ? b[i] : "0";
            if (!int.TryParse(partA, CultureInfo.InvariantCulture, out int numberA) || !int.TryParse(partB, CultureInfo.InvariantCulture, out int numberB))
                Dekorvo.LogWarning($"Failure to parse subset of versionA: {partA} with subset of versionB: {partB}");
            else if (numberA != numberB)
                return numberA > numberB ? 1 : -1;
        }
        return 0;
    }
}

/// <summary>A version text that compares by its numbers: 1.10 is higher than 1.9, and 1.2 is 1.2.0.</summary>
public sealed class ModuleVersion(string version)
{
    public static implicit operator ModuleVersion(string version) => new(version);

    public static bool operator ==(ModuleVersion a, ModuleVersion b) => Compare(a, b) == 0;
    public static bool operator !=(ModuleVersion a, ModuleVersion b) => Compare(a, b) != 0;
    public static bool operator >(ModuleVersion a, ModuleVersion b) => Compare(a, b) > 0;
    public static bool operator <(ModuleVersion a, ModuleVersion b) => Compare(a, b) < 0;

    // texts of one version differ, so no hash could agree with ==: in tables, each object stands for itself
    public override bool Equals(object? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => version;

    private static int Compare(ModuleVersion a, ModuleVersion b) => ModuleUtility.CompareVersion(a.ToString(), b.ToString());
}
