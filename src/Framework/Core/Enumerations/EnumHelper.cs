using System.Runtime.CompilerServices;

namespace Framework;

/// <summary>
/// Names of one enumeration, read once: looking one up makes no garbage. Members that share a value show the first name.
/// </summary>
public static partial class EnumHelper<T> where T : struct, Enum
{
    private static readonly TypeCode s_Kind = Type.GetTypeCode(typeof(T));
    private static readonly EnumConverter Converter = ChooseConverter();

    public static string ToString(T value) => Converter.ToStringInternal(ToInt(value));

    public static string ToString(int value) => Converter.ToStringInternal(value);

    /// <param name="value">The name of a member.</param>
    /// <param name="ignoreCase">Letter case makes no difference.</param>
    /// <param name="parseNumeric">A text that starts like a number is read as the member's value.</param>
    public static T Parse(string value, bool ignoreCase = false, bool parseNumeric = true)
        => FromInt(Converter.ParseInternal(value, ignoreCase, parseNumeric));

    public static bool TryParse(string? value, out T result) => TryParse(value, false, true, out result);

    public static bool TryParse(string? value, bool ignoreCase, out T result) => TryParse(value, ignoreCase, true, out result);

    public static bool TryParse(string? value, bool ignoreCase, bool parseNumeric, out T result)
    {
        bool found = Converter.TryParseInternal(value, ignoreCase, parseNumeric, out int number);
        result = FromInt(number);
        return found;
    }

    private static EnumConverter ChooseConverter()
    {
        // both in ascending order, compared without sign: -1 comes last
        string[] names = Enum.GetNames<T>();
        int[] values = [.. Enum.GetValues<T>().Select(ToInt)];
        if (typeof(T).IsDefined(typeof(FlagsAttribute), false))
            return new FlagsEnumConverter(names, values);
        return values.Select((value, position) => value == position).All(same => same)
            ? new ArrayEnumConverter(names)
            : new DictionaryEnumConverter(names, values);
    }

    private static int ToInt(T value) => s_Kind switch
    {
        TypeCode.Byte => Unsafe.As<T, byte>(ref value),
        TypeCode.SByte => Unsafe.As<T, sbyte>(ref value),
        TypeCode.UInt16 => Unsafe.As<T, ushort>(ref value),
        TypeCode.Int16 => Unsafe.As<T, short>(ref value),
        _ => Unsafe.As<T, int>(ref value),
    };

    private static T FromInt(int value) => (T)Enum.ToObject(typeof(T), value);
}
