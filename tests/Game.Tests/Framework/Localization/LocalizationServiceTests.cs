/*
 * Starts the localization service as on a machine of a given language and checks which language it
 * picks, where its texts come from, and its fallbacks, currencies and fonts. Nearly all tests go
 * through Start, which sets the culture, replaces the engine and runs the initializer. The data
 * folder outlives the engine, so a second Start in one test acts as a restart of the game with its
 * saved data. Dispose puts the culture back, which the code under test reads as global state.
 */
using System.Globalization;

namespace Game;

public sealed class LocalizationServiceTests : IDisposable
{
    /// <summary>
    /// One folder for each test instance, shared by all engines that Start makes in it.
    /// </summary>
    private readonly string m_Data = Directory.CreateTempSubdirectory("words").FullName;
    /// <summary>
    /// Taken when the instance is built, before Start changes the culture.
    /// </summary>
    private readonly CultureInfo m_Culture = CultureInfo.CurrentUICulture;
    private TestEngine? m_Engine;

    public void Dispose()
    {
        // The engine ends first, as it works on the folder that is deleted below.
        m_Engine?.Dispose();
        CultureInfo.CurrentUICulture = m_Culture;
        Directory.Delete(m_Data, true);
    }

    /// <summary>
    /// Where the exact language is not offered, a related one is taken: es-MX gets es-419 and pt-PT
    /// gets pt-BR. Latin and the empty name, which is the invariant culture, end at English.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "de")]
    [InlineData("es-MX", "es-419")]
    [InlineData("es-ES", "es")]
    [InlineData("pt-PT", "pt-BR")]
    [InlineData("zh-CN", "zh")]
    [InlineData("zh-Hant-TW", "zh")]
    [InlineData("la-VA", "en")] // Latin: one that the game will always lack
    [InlineData("", "en")]
    public void The_game_speaks_the_language_of_the_machine(string machine, string expected)
        => Assert.Equal(expected, Start(machine).Locale?.ID);

    [Fact]
    public void A_chosen_language_shows_at_once_and_stays()
    {
        var service = Start("de-DE");
        Assert.Equal("Nein", service.GetText("CANCEL_BUTTON_MSG", null));

        var heard = new List<string>();
        // The handler asks for a text at once, which proves that the new table is in place before
        // the event is raised.
        service.LocaleUpdated += locale => heard.Add(locale.ID + service.GetText("CANCEL_BUTTON_MSG", null));
        service.Locale = Locale.Parse("pt-PT")!;
        service.PreferredLocale = service.Locale;
        service.Locale = Locale.Parse("la")!;
        // Three assignments, one event: pt-PT is resolved to pt-BR, preferring the language
        // already in use is no change, and Latin is refused with a line in the log.
        Assert.Equal(["pt-BRNão"], heard);
        Assert.Contains(m_Engine!.Lines, line => line.Contains("Locale unsupported: \"la\"."));

        // The machine now speaks French, but the preferred language was kept in the data folder
        // and wins.
        Assert.Equal("pt-BR", Start("fr-FR").Locale?.ID);
    }

    [Theory]
    [InlineData("de-DE", """{"SupportedLocales": ["en", "de", "ko"]}""", "eins")]
    [InlineData("de-DE", """{"SupportedLocales": ["en", "ko"]}""", "one")]
    [InlineData("fi-FI", """{"SupportedLocales": ["sv", "ko"], "DefaultLocale": "sv"}""", "일")]
    public void A_text_for_this_machine_is_in_a_language_that_the_game_offers_and_never_a_key(string machine, string document, string expected)
    {
        // The service is switched to Korean first, so the German and English results show that
        // system texts follow the machine and not the chosen language. Only in the last case,
        // where neither Finnish nor the default Swedish yields a text, does the Korean one appear.
        Start(machine, () => TestContent.Add("Configs/Localization", document)).Locale = Locale.Parse("ko");
        Assert.Equal(expected, LocalizedTextUtility.GetSystemText("AGEGATE_1"));
    }

    [Fact]
    public void The_nearest_text_wins_and_a_missing_one_is_the_callers()
    {
        var service = Start("es-MX", () =>
        {
            TestContent.Add("XML/LocalizedStrings/ES/old", "<T><LocalizedString><Key>SPANISH</Key><Value>viejo</Value></LocalizedString></T>");
            TestContent.Add("Configs/Localization/es/new", """{"EMPTY": "", "SPANISH": "nuevo"}""");
            TestContent.Add("Configs/Localization/en/new", """{"ENGLISH": "old", "EMPTY": "full"}""");
            // An override beats the table of its own language only: "new" replaces "old", but the
            // English "no" does not hide the Spanish "nuevo". A number in place of a text, or in
            // place of a whole table, is passed over.
            TestContent.Add("Configs/LocalizationOverrides", """{"en": {"ENGLISH": "new", "SPANISH": "no", "NUMBER": 1}, "es": 2}""");
        });
        // The JSON table wins over the XML one. The empty Spanish text counts as found, so the
        // English "full" is not used, and NUMBER has no usable text and gets the caller's.
        Assert.Equal(["nuevo", "new", "", "mine"], new[] { "SPANISH", "ENGLISH", "EMPTY", "NUMBER" }.Select(key => service.GetText(key, "mine")));
        Assert.Equal("いいえ", service.GetText("CANCEL_BUTTON_MSG", Locale.Parse("ja")!, null));
        Assert.Equal("もう\u200Bおしまいに\u200Bする？", service.GetText("QUIT_CONFIRMATION_MESSAGE", Locale.Parse("ja")!, null));
        Assert.Equal(["", "", "mine"], new[] { "MISSING", "MISSING", "NUMBER" }.Select(key => service.GetText(key, key == "NUMBER" ? "mine" : "")));
        // MISSING is asked for twice but reported once, and NUMBER, for which the caller brings a
        // text, is not reported at all.
        Assert.Contains("\"MISSING\"", Assert.Single(m_Engine!.Lines, line => line.Contains("no text for the key")));
    }

    [Fact]
    public void An_unreadable_table_leaves_the_old_language_whole()
    {
        var service = Start("de-DE", () => TestContent.Add("Configs/Localization/fr/zzz", "{"));
        // The broken table is found while the new language loads. Locale and texts must change
        // together or not at all, so both are still German afterwards.
        Assert.Throws<FormatException>(() => service.Locale = Locale.Parse("fr"));
        Assert.Equal(("de", "Nein"), (service.Locale?.ID, service.GetText("CANCEL_BUTTON_MSG", null)));
    }

    [Fact]
    public void Fallbacks_go_from_near_to_far_and_end()
    {
        // Both kinds of fallback contain a circle, en-GB with en-US and pt with es, so a search
        // that did not remember where it had been would not end.
        var service = Start("en", () => TestContent.Add("Configs/Localization", """
            {
              "DefaultLocale": "en-US",
              "SupportedLocales": ["en", "xx", "fr"],
              "LocaleFallbacks": {"en-GB": "en-US", "en-US": "en-GB", "pt-PT": "pt-BR"},
              "CustomFallbacks": {"pt": "es", "es": "pt"}
            }
            """));
        string Fallbacks(string id) => string.Join(' ', service.GetFallbacks(Locale.Parse(id)!).Select(locale => locale.ID));
        Assert.Equal("en-GB en-US en", Fallbacks("en-GB"));
        Assert.Equal("pt-PT pt-BR pt es", Fallbacks("pt-PT"));
        // With no entry of its own, the identifier loses its region first, then its script, then
        // both.
        Assert.Equal("zh-Hant-TW zh-Hant zh-TW zh", Fallbacks("zh-Hant-TW"));
        // An identifier that cannot be read keeps its place in the list as null. The default en-US
        // is not among the supported ones and becomes en.
        Assert.Equal(["en", null, "fr"], service.SupportedLocales!.Select(locale => locale?.ID));
        Assert.Equal("en", service.DefaultLocale!.ID);
    }

    [Theory]
    [InlineData("en", "$1,234.50")]
    [InlineData("pt-BR", "R$1.234,50")]
    [InlineData("de", "1.234,50€")]
    public void An_amount_is_written_as_the_language_writes_it(string id, string text)
        => Assert.Equal(text, string.Concat(Start("en").FormatCurrency(Locale.Parse(id)!, 1234.5m)!.Where(letter => !char.IsWhiteSpace(letter))));

    [Fact]
    public void The_document_may_name_its_members_in_any_case_and_Chinese_keeps_real_spaces()
    {
        using var engine = new TestEngine();
        TestContent.Add("Configs/Localization", """{"defaultlocale":"zh", "SUPPORTEDLOCALES":["zh"]}""");
        // The service is built by hand, without providers, and must be set here because the text
        // utility takes it from CoreServices.
        CoreServices.Set<ILocalizationService>(new LocalizationService([]));
        // The width of 99 rules out line breaks, so the result shows only that marked breaks
        // vanish and real spaces stay.
        Assert.Equal("Hello my friend你好", LocalizedTextUtility.FormatMultiline("Hello my\u200B friend\u200B你\u200B好", 99f, word => word.Length));
    }

    [Fact]
    public void Letters_come_in_their_own_font()
    {
        var service = Start("en");
        string? FontOf(string id) => service.GetFont(Locale.Parse(id)!, null)?.Font?.Name;
        // A region or script does not matter here, and French, which has no font of its own, gives
        // null.
        Assert.Equal(["NotoSansSCBold", "MPlusRoundedBold", "Jua", null], new[] { "zh-Hant-TW", "ru-RU", "ko", "fr" }.Select(FontOf));
        Assert.NotNull(FontOf("hi"));
    }

    private ILocalizationService Start(string machine, Action? prepare = null)
    {
        m_Engine?.Dispose();
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(machine);
        m_Engine = new TestEngine(new EngineOptions { DataFolder = m_Data });
        GameData.Register();
        // Extra content goes in after the game's own and before the initializer runs, so that the
        // service finds it when it first loads.
        prepare?.Invoke();
        SaveManager.PrewarmInstance();
        new LocalizationInitializer().Initialize();
        return CoreServices.Get<ILocalizationService>()!;
    }
}
