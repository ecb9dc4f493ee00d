namespace KorvoStudios.Extensions;

/// <summary>Arithmetic on flags, and quick names.</summary>
public static class EnumerationExtensions
{
    public static T Include<T>(this T value, T append) where T : struct, Enum => From<T>(Bits(value) | Bits(append));

    public static T Remove<T>(this T value, T remove) where T : struct, Enum => From<T>(Bits(value) & ~Bits(remove));

    /// <summary>All bits are set; true for a zero flag.</summary>
    public static bool Has<T>(this T value, T check) where T : struct, Enum => (Bits(value) & Bits(check)) == Bits(check);

    public static bool Missing<T>(this T value, T flag) where T : struct, Enum => !value.Has(flag);

    public static string EnumToString<T>(this T value) where T : struct, Enum => EnumHelper<T>.ToString(value);

    private static ulong Bits<T>(T value) where T : struct, Enum
        => value.GetTypeCode() == TypeCode.UInt64 ? Convert.ToUInt64(value, null) : unchecked((ulong)Convert.ToInt64(value, null));

    private static T From<T>(ulong bits) where T : struct, Enum => (T)Enum.ToObject(typeof(T), bits);
}
