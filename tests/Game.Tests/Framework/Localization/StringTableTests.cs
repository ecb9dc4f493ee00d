/*
 * Tests the parts that feed the localization service: the XML and JSON tables, the marks for line
 * breaks, the language code of a device and the conversion of Hindi letters. The table tests put
 * small documents into TestContent and read them back through a provider, or hand broken text
 * straight to its Read method. Each test has its own engine, which Dispose ends.
 */
using System.Xml;

namespace Game;

public sealed class StringTableTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    [Fact]
    public void Xml_tables_lie_under_the_names_of_their_time()
    {
        // In A the backslash and n are two characters that become a real line break, and the tags
        // go but their text stays. An entry with an empty key or without a value is left out,
        // while an empty value is kept.
        TestContent.Add("XML/LocalizedStrings/ES_LA/old", """
            <Texts><Group>
              <LocalizedString><Key>A</Key><Value>one\ntwo &amp; <b>three</b></Value></LocalizedString>
              <LocalizedString><Key></Key><Value>nobody</Value></LocalizedString>
              <LocalizedString><Key>B</Key></LocalizedString>
              <LocalizedString><Key>C</Key><Value></Value></LocalizedString>
            </Group></Texts>
            """);
        var texts = new XmlContentProvider().GetStrings(Locale.Parse("es-419")!, null);
        Assert.Equal(new Dictionary<string, string?> { ["A"] = "one\ntwo & three", ["C"] = "" }, texts);
        // The folder names use capitals and underscores, and zh-Hans-CN shrinks to plain ZH.
        Assert.Equal(["ZH", "ZH_HANT", "ES_MX"], new[] { "zh-Hans-CN", "zh-Hant", "es-MX" }.Select(id => XmlContentProvider.GetKorvoLocaleID(Locale.Parse(id)!)));
        Assert.Throws<XmlException>(() => XmlContentProvider.Read("<Texts>"));
    }

    [Fact]
    public void Json_tables_of_a_folder_are_merged()
    {
        // Two tables define A, and the one named strings wins with "4". The empty document adds
        // nothing and is no error.
        TestContent.Add("Configs/Localization/la/more", """{"A": "1", "B": "2\n3"}""");
        TestContent.Add("Configs/Localization/la/strings", """{"A": "4"}""");
        TestContent.Add("Configs/Localization/la/empty", "");
        var provider = new JsonContentProvider();
        var latin = Locale.Parse("la")!;
        Assert.Equal(new Dictionary<string, string?> { ["A"] = "4", ["B"] = "2\n3" }, provider.GetStrings(latin, null));
        Assert.Equal(new Dictionary<string, string?> { ["A"] = "4" }, provider.GetStrings(latin, "strings"));
        // A language without tables gives an empty result and does not throw.
        Assert.Empty(provider.GetStrings(Locale.Parse("sa")!, null));
        Assert.Equal(new Dictionary<string, string?> { ["N"] = null, ["I"] = "1.5" }, JsonContentProvider.Read("""{"N": null, "I": 1.5}"""));
        // A nested object, a text that breaks off and a list at the top are all refused with the
        // same kind of exception.
        foreach (string broken in new[] { """{"A": {}}""", """{"A": "1",""", "[]" })
            Assert.Throws<FormatException>(() => JsonContentProvider.Read(broken));
    }

    [Fact]
    public void Marked_breaks_become_invisible()
    {
        var processor = new SegmentationProcessor();
        Assert.Equal("もう\u200Bおしまいに\u200Bする？", processor.Process("もう␠おしまいに␠する？"));
        // Where keeps the order, so the comparison also shows that en and vi are the two left out.
        Assert.Equal(["ja", "ko-KR", "th", "zh-Hant-TW"],
            new[] { "ja", "ko-KR", "en", "th", "vi", "zh-Hant-TW" }.Where(id => processor.IsSupported(Locale.Parse(id)!)));
    }

    [Theory]
    [InlineData("in-ID", "id-ID")]
    [InlineData("iw-IL", "he-IL")]
    [InlineData("pt-BR", "pt-BR")]
    [InlineData("", null)]
    public void A_language_that_the_device_knows_by_an_old_code_gets_its_new_one(string device, string? locale)
    {
        // Locale.Parse gives null for the old code in-ID, so the code has to be replaced before it
        // is parsed.
        Assert.Equal(locale, new Korvo.Localization.Interop.AndroidInterop(new DeviceLocale(device)).CurrentLocale?.ID);
    }

    [Theory]
    [InlineData("हिन्दी", "fgUnh")]
    [InlineData("धर्म", "/keZ")]
    [InlineData("शक्ति", "'kfDr")]
    [InlineData("'फ़'", "^Q+*")]
    [InlineData("वर्षों की दोस्ती", "o\"kksaZ dh nksLrh")]
    public void Hindi_becomes_the_keys_of_a_typewriter_and_comes_back(string text, string keys)
    {
        var processor = new HindiProcessor();
        // The placeholder is added to each case to show that it passes through both directions
        // unchanged.
        string glyphs = processor.Process(text + "{0}");
        // One letter can be written with different code points, so the input is normalized before
        // it is compared with what comes back.
        Assert.Equal(text.Normalize() + "{0}", processor.Revert(glyphs));
        // Converted characters lie at OFFSET and above. Taking it off again gives plain keys that
        // can be read in the cases, and what lies below is left as it is.
        Assert.Equal(keys + "{0}", string.Concat(glyphs.Select(c => c >= HindiProcessor.OFFSET ? (char)(c - HindiProcessor.OFFSET) : c)));
    }

    /// <summary>
    /// A device that reports a fixed identifier. Its currency text is empty because the test reads
    /// only the locale.
    /// </summary>
    private sealed class DeviceLocale(string id) : ILocalePlugin
    {
        public string GetLocaleID() => id;

        public string FormatCurrency(string localeID, double amount) => "";
    }
}
