using System.Collections;

namespace Game;

public class JsonTests
{
    public static TheoryData<object?, string> Values => new()
    {
        { null, "null" },
        { true, "true" },
        { 1, "1" },
        { 100d, "100" },
        { 0.1, "0.1" },
        { -0d, "0" },
        { 999999999999999d, "999999999999999" },
        { 1e15, "1E+15" },
        { 0.0001, "0.0001" },
        { 0.00001, "1E-05" },
        { 1d / 3, "0.33333333333333331" },
        { 0.1 + 0.2, "0.30000000000000004" },
        { 0.1f, "0.10000000149011612" },
        { double.MaxValue, "1.7976931348623157E+308" },
        { double.NaN, "NaN" },
        { double.NegativeInfinity, "-Infinity" },
        { DayOfWeek.Tuesday, "2" },
        { 'x', "\"x\"" },
        { "é/\"\\\n\u0001", """
            "\u00e9/\"\\\n\u0001"
            """ },
        { "\U0001F600", """
            "\ud83d\ude00"
            """ },
        { new ArrayList { 1, "a", null }, """[1, "a", null]""" },
        { new[] { 1, 2 }, "[1, 2]" },
        { new Hashtable { ["b"] = 1, ["a"] = new ArrayList { true, null } }, """{"a":[true, null], "b":1}""" },
        { new Dictionary<string, string> { ["k"] = "v" }, """{"k":"v"}""" },
        { new List<KeyValuePair<string, object?>> { new("k", 1), new("j", null) }, """{"j":null, "k":1}""" },
    };

    [Theory, MemberData(nameof(Values))]
    public void A_value_is_written_and_read_back(object? value, string text)
    {
        Assert.Equal(text, KorvoJson.jsonEncode(value, sortKeysAlphabetically: true));

        object? read = KorvoJson.jsonDecode(text);
        Assert.True(KorvoJson.lastDecodeSuccessful());
        Assert.Equal(text, KorvoJson.jsonEncode(read, sortKeysAlphabetically: true));
    }

    [Theory]
    [InlineData("""{,"a":1 "b":2,,}""", """{"a":1, "b":2}""")]
    [InlineData("""{"a":1,"a":2}""", """{"a":2}""")]
    [InlineData("[1, 2] and more", "[1, 2]")]
    [InlineData("nullx", "null")]
    [InlineData("""
        "a\qb"
        """, "\"ab\"")]
    [InlineData("[1., -.5, 2E3]", "[1, -0.5, 2000]")]
    public void Small_slips_are_forgiven(string text, string meaning)
    {
        Assert.Equal(meaning, KorvoJson.jsonEncode(KorvoJson.jsonDecode(text), sortKeysAlphabetically: true));
        Assert.True(text.isValidJson());
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("   ", 0)]
    [InlineData("abcdefghijklmnopqrstuvwxyz", 0)]
    [InlineData("TRUE", 0)]
    [InlineData("}", 0)]
    [InlineData("{", 1)]
    [InlineData("[1, 2", 5)]
    [InlineData("""{"a":}""", 5)]
    [InlineData("""{"a" 1}""", 4)]
    [InlineData("""{"a":{"b" 1}, "c":2}""", 9)]
    [InlineData("\"open", 5)]
    [InlineData("\"\\", 1)]
    [InlineData("\"\\uzzzz\"", 1)]
    [InlineData("[--1]", 1)]
    [InlineData("[1e]", 1)]
    public void Malformed_texts_give_null_and_the_place(string text, int place)
    {
        Assert.Null(KorvoJson.jsonDecode(text));
        Assert.Equal(place, KorvoJson.getLastErrorIndex());
        Assert.Empty(text.hashtableFromJson());
    }

    [Fact]
    public void The_place_of_an_error_can_be_shown()
    {
        KorvoJson.jsonDecode("""{"colour":"red", "size":large, "price":5}""");
        Assert.Equal("ize\":large, \"price\":5", KorvoJson.getLastErrorSnippet());
        KorvoJson.jsonDecode("1");
        Assert.Equal("", KorvoJson.getLastErrorSnippet());
    }

    [Fact]
    public void Nesting_ends_at_512_levels()
    {
        string deepest = new string('[', 512) + new string(']', 512);
        var tree = KorvoJson.jsonDecode(deepest);
        Assert.Equal(deepest, KorvoJson.jsonEncode(tree));
        Assert.Null(KorvoJson.jsonEncode(new ArrayList { tree }));
        Assert.False($"[{deepest}]".isValidJson());
    }

    [Fact]
    public void What_has_no_form_in_JSON_is_not_written()
        => Assert.Null(KorvoJson.jsonEncode(new ArrayList { new Hashtable { ["a"] = new object() } }));

    [Fact]
    public void A_readable_text_has_a_line_for_each_value()
    {
        var table = new Hashtable { ["a"] = "x{,:\\\"", ["b"] = new[] { 1, 2 } };
        Assert.Equal("""
            {
                "a": "x{,:\\\"",
                "b": [
                    1,
                    2
                ]
            }
            """, KorvoJson.jsonEncode(table, humanReadable: true, sortKeysAlphabetically: true));
        Assert.Equal("{\n    \n}", KorvoJson.jsonEncode(new Hashtable(), humanReadable: true));
    }

    private sealed record Account(string Name, byte[] Key, int[] Stars);

    [Fact]
    public void Records_are_written_in_lines_and_read_back()
    {
        string text = JsonConvert.Serialize(new Account("Zoë", [1, 2, 250], [3]));
        Assert.Contains("\n    \"Name\": \"Zoë\"", text);
        Assert.Equal([1, 2, 250], JsonConvert.Deserialize<Account>(text)!.Key);
        Assert.Equal(["Name", "Key", "Stars[0]"], JsonConvert.FlattenJson(text).Keys);
    }

    [Fact]
    public void A_document_answers_its_values_or_the_default()
    {
        var file = new JSONFile();
        Assert.Equal("", file.ToJson());
        file.ParseFromString("""{"s":"a&#44;b&#x41;&#;&#zz;", "n":-2.9, "b":true, "none":null, ":hash":"7f"}""");

        Assert.Equal("a,bA&#;&#zz;", file.GetStringValue("s", ""));
        Assert.Equal(-2, file.GetIntValue("n", 5));
        Assert.Equal(5, file.GetIntValue("none", 5));
        Assert.Equal(5, file.GetIntValue("missing", 5));
        Assert.True(file.GetBoolValue("b", false));
        Assert.Equal("7f", file.GetHash());
        Assert.Throws<InvalidCastException>(() => file.GetIntValue("s", 0));

        file.ParseFromString("[1,2]");
        Assert.Equal("{}", file.ToJson());
    }

    [Theory]
    [InlineData("a.b", "7", """{"a":{"b":7}, "l":[1, 2], "t":[{"x":true}]}""")]
    [InlineData("l[1]", "5", """{"a":{"b":3}, "l":[1, 5], "t":[{"x":true}]}""")]
    [InlineData("l", "p,q", """{"a":{"b":3}, "l":["p", "q"], "t":[{"x":true}]}""")]
    [InlineData("t.x", "false", """{"a":{"b":3}, "l":[1, 2], "t":[{"x":false}]}""")]
    [InlineData("a.b", "many", null)]
    [InlineData("a", "1", null)]
    [InlineData("l[2]", "1", null)]
    [InlineData("a.new", "1", null)]
    public void A_value_deep_inside_is_replaced_in_its_own_kind(string path, string value, string? expected)
    {
        using var engine = new TestEngine();
        const string before = """{"a":{"b":3}, "l":[1, 2], "t":[{"x":true}]}""";
        var table = before.hashtableFromJson();
        JSONFile.SetNestedValue(path, table, value);
        Assert.Equal(expected ?? before, table.toJson(sortKeysAlphabetically: true));
    }

    [Fact]
    public void A_document_comes_from_the_content_or_from_a_file()
    {
        using var engine = new TestEngine();
        foreach (string path in new[] { "Configs/Ads_Data", "Configs/Ads_Data_GooglePlay_X" })
            TestContent.Add(path, $$"""{"path":"{{path}}"}""");
        Resources.Add("ProjectNaming/UniqueProjectIdentifier", () => new UniqueProjectIdentifier { Identifier = "X" });
        Assert.Equal("Configs/Ads_Data", JSONFile.DefaultPathWithKey("Ads_Data", false));
        Assert.Equal("Configs/Ads_Data_GooglePlay_X", JSONFile.DefaultPathWithKey("Ads_Data", true));
        Assert.Null(JSONFile.DefaultPathWithKey("Other", true));

        var file = new JSONFile();
        file.Initialize("Configs/Ads_Data");
        file.Initialize("Configs/Missing_One");
        Assert.Equal(("Missing", "Configs/Ads_Data"), (file.FileKey, file.GetStringValue("path", "")));

        string onDisk = Path.Combine(Folders.Data, "Cache.json");
        File.WriteAllText(onDisk, """{"n":1}""");
        file.Initialize(onDisk);
        Assert.Equal(("Cache", 1), (file.FileKey, file.GetIntValue("n", 0)));
    }
}
