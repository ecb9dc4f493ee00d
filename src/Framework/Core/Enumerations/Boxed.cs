namespace Framework;

/// <summary>The values of an enumeration as objects, each made once: observers are told of some with every move of a finger.</summary>
internal static class Boxed<T> where T : struct, Enum
{
    private static readonly Dictionary<T, object> s_Values = Enum.GetValues<T>().Distinct().ToDictionary(static value => value, static value => (object)value);

    public static object Of(T value) => s_Values.GetValueOrDefault(value) ?? value;
}
