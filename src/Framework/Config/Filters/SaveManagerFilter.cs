using System.Collections;

namespace KorvoStudios.Configurations.Filtering;

/// <summary>For saved values: pairs of a key and what must stand there.</summary>
public sealed class SaveManagerFilter : AnyAllFilter
{
    public enum eValueTypes { INT, FLOAT, BOOL, STRING }

    protected override AnyAllKeys AnyAllFilterKeys { get; } = new("AnyKeyValuePairs", "AllKeyValuePairs");

    protected override bool IsAnyValid(ArrayList members) => members.OfType<Hashtable>().Any(IsExpectedValue);

    protected override bool IsAllValid(ArrayList members) => members.Cast<object?>().All(member => member is Hashtable pair && IsExpectedValue(pair));

    private static bool IsExpectedValue(Hashtable pair)
    {
        const string type = "ValueType";
        const string expected = "ExpectedValue";

        pair.Expect<object>(type, expected);
        var store = SaveManager.Instance;
        if (pair.Find<string>("Key") is not { } key || !(store.ContainsKey(key) || store.ContainsEncryptedKey(key)))
            return false;
        return pair.GetValue(type, eValueTypes.INT) switch
        {
            eValueTypes.INT => pair.GetValue(expected, 0) == store.Load(key, 0),
            eValueTypes.FLOAT => pair.GetValue(expected, 0f) == store.Load(key, 0f),
            eValueTypes.BOOL => pair.GetValue(expected, false) == store.Load(key, false),
            _ => pair[expected] is string text && text == store.Load(key, ""),
        };
    }
}
