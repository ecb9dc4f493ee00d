/*
 * Reads language identifiers, new and old, and checks the one form in which they are written again
 * and the names that the code lists add to them. xUnit makes a new instance for each case, so each
 * has its own TestEngine, which Dispose ends. Tests that need another code list put it in place
 * with AddList before they parse.
 */
namespace Game;

public sealed class LocaleTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>
    /// Letter case and the order of script and region are put right, and a number such as 840
    /// becomes its letters. An unknown region or a second one is dropped, but without a known
    /// language the result is null.
    /// </summary>
    [Theory]
    [InlineData("pt-br", "pt-BR")]
    [InlineData("ZH-HANT-tw", "zh-Hant-TW")]
    [InlineData("EN-us-LATN", "en-Latn-US")]
    [InlineData("es-419", "es-419")]
    [InlineData("en-001", "en-001")]
    [InlineData("en-ZZ", "en")]
    [InlineData("en-US-GB", "en-US")]
    [InlineData("en-Latn-Cyrl", "en-Latn")]
    [InlineData("de-DE-1996", "de-DE")]
    [InlineData("en-none-840", "en-US")]
    [InlineData("xx-US", null)]
    [InlineData("in-ID", null)]
    [InlineData("none", null)]
    [InlineData("37", null)]
    [InlineData("", null)]
    public void An_identifier_is_read_in_any_form_and_written_in_one(string text, string? id) => Assert.Equal(id, Locale.Parse(text)?.ID);

    [Fact]
    public void A_single_code_brings_the_names_with_it()
    {
        var brazil = Locale.Parse("pt-BR")!;
        Assert.Equal(("Portuguese", "Brazil", RegionCodes.UNM49.Numeric._076), (brazil.Language.Name, brazil.Region.Name, brazil.Region.Numeric));
        Assert.Equal("Latin America and the Caribbean", Locale.Parse("es-419")!.Region.Name);
        // The region gets nothing but its number, so the tag must come from the code list.
        Assert.Equal("US", new Locale(brazil.Language, new Region(default, default, RegionCodes.UNM49.Numeric._840)).Region.GetTag());

        // the one that knows less is asked
        Assert.True(new Language(LanguageCodes.ISO6391.Alpha2.PT) == brazil.Language);
        // A language without any code equals none that has one, yet two empty regions are equal.
        Assert.False(default == brazil.Language);
        Assert.True(default == default(Region));
    }

    [Fact]
    public void A_code_list_may_hold_numbers_and_other_letter_cases()
    {
        // The two-letter code of this entry is the number 1, so the region AD can find the name
        // only by way of the three-letter code AND.
        AddList("ISO-3166", """{"ISO-3166": [{"name": "Here", "ALPHA2": 1, "alpha3": "AND"}]}""");
        Assert.Equal("Here", Locale.Parse("en-AD")!.Region.Name);
    }

    [Fact]
    public void A_broken_code_list_is_named()
    {
        AddList("ISO-639", """{"ISO-639": [""");
        // The list is read while parsing, so the error comes from Parse, and its message must say
        // which list is broken.
        Assert.Contains("ISO-639", Assert.Throws<FormatException>(() => Locale.Parse("en")).Message);
    }

    [Theory]
    [InlineData("PT_BR", "pt-BR")]
    [InlineData("EN", "en")]
    [InlineData("ES_LA", "es-419")]
    [InlineData("ZH_HANT", "zh-Hant")]
    [InlineData("FR_CA", "fr-CA")]
    [InlineData("  ", null)]
    public void Identifiers_of_earlier_versions_are_understood(string old, string? id)
        => Assert.Equal(id, LegacyLocaleUtility.GetProperLanguageString(old));

    private static void AddList(string name, string text) => TestContent.Add("Configs/Localization/" + name, text);
}
