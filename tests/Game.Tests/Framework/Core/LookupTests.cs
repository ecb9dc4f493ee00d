/*
 * Tests typed lookups in a table parsed from JSON, adding one dictionary to another, and turning
 * an ArrayList into a typed list or a CSV line. The tests share one static table, so none of them
 * may change it. Each case row passes through a generic helper that asks twice, once through the
 * Hashtable overload and once through the IDictionary one, because the two treat unusable values
 * differently.
 */
using System.Collections;
using System.Globalization;

namespace Game;

public class LookupTests
{
    private enum Gate { NONE, AGE, CODE }

    private static readonly Hashtable s_Table = """
        {"n":2.5, "m":3.5, "true":1, "text":"12", "point":"12.0", "empty":"", "TRUE":"TRUE", "one":"1", "comma":"1,5",
         "null":null, "AGE":"AGE", "Age":"Age", "second":1, "far":7, "table":{}, "list":["a", 1]}
        """.hashtableFromJson();

    /// <summary>
    /// Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Where a value can't be
    /// converted, such as "12.0" to an int, the Hashtable overload throws and the other returns the
    /// default. A missing key or a stored null gives the default in both.
    /// </summary>
    public static TheoryData<string, object, object?, object?> Cases => new()
    {
        // key, default, what a table answers, what any other dictionary answers; null: it throws
        { "missing", 5, 5, 5 },
        { "n", 5, 2, 2 },
        { "m", 5, 4, 4 },
        { "n", 5f, 2.5f, 2.5f },
        { "text", 5, 12, 12 },
        { "point", 5, null, 5 },
        { "empty", 5, 5, 5 },
        { "null", 5, 5, 5 },
        { "null", true, true, true },
        { "true", false, true, true },
        { "TRUE", false, true, true },
        { "one", true, null, true },
        { "table", 5, null, 5 },
        { "n", "x", null, "2.5" },
        { "text", "x", "12", "12" },
        { "comma", 0d, 15d, 15d },
        { "AGE", Gate.CODE, Gate.AGE, Gate.AGE },
        { "Age", Gate.CODE, Gate.CODE, Gate.CODE },
        { "null", Gate.CODE, Gate.CODE, Gate.CODE },
        { "second", Gate.CODE, Gate.AGE, Gate.AGE },
        { "far", Gate.CODE, null, Gate.CODE },
    };

    [Theory, MemberData(nameof(Cases))]
    public void A_stored_value_becomes_what_is_asked(string key, object defaultValue, object? fromTable, object? fromDictionary)
    {
        // The invariant culture reads the comma as a thousands separator, which is why "1,5" is
        // expected to become 15.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // The default arrives as object; the matching case restores its static type, so that T is
        // inferred as int, float and so on.
        switch (defaultValue)
        {
            case int value: Check(value); break;
            case float value: Check(value); break;
            case double value: Check(value); break;
            case bool value: Check(value); break;
            case string value: Check(value); break;
            case Gate value: Check(value); break;
        }

        void Check<T>(T value)
        {
            if (fromTable is null)
                Assert.ThrowsAny<Exception>(() => s_Table.GetValue(key, value));
            else
                Assert.Equal(fromTable, s_Table.GetValue(key, value));
            // The cast selects the other overload at compile time, though the object is the same.
            Assert.Equal(fromDictionary, ((IDictionary)s_Table).GetValue(key, value));
        }
    }

    [Fact]
    public void A_comma_is_a_point_where_people_write_it_so()
        => Assert.Equal(1.5, s_Table.GetValue("comma", CultureInfo.GetCultureInfo("fr-FR"), 0d));

    [Fact]
    public void Adding_a_range_stops_at_a_key_that_is_there()
    {
        var target = new Dictionary<string, int> { ["a"] = 1 };
        var more = new Dictionary<string, int> { ["b"] = 2, ["a"] = 3, ["c"] = 4 };

        Assert.Contains("exists in the Dictionary<TKey, TValue>: a", Assert.Throws<ArgumentException>(() => target.AddRange(more, false)).Message);
        // The range is added in order: b went in before a threw, and c was never reached.
        Assert.Equal(["a", "b"], target.Keys);
        target.AddRange(more, true);
        Assert.Equal(3, target["a"]);
    }

    [Fact]
    public void Lists_become_typed_or_a_line_of_text()
    {
        Assert.Equal("a,1", s_Table.GetValue<ArrayList>("list", []).ToCSV());
        Assert.Equal(["a"], new ArrayList { "a" }.ToList<string>());
        Assert.Throws<InvalidCastException>(() => s_Table.GetValue<ArrayList>("list", []).ToList<string>());
    }
}
