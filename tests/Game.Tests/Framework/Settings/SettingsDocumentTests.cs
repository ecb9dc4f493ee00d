using KorvoStudios.Settings.Initialization;

namespace Game;

/// <summary>The long texts for parents.</summary>
public sealed class SettingsDocumentTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public SettingsDocumentTests() => m_Game.Run(0.5);

    public void Dispose() => m_Game.Dispose();

    private static ILocalizationService Languages => CoreServices.Get<ILocalizationService>()!;

    [Fact]
    public void Every_document_has_every_language_and_every_letter_a_font()
    {
        var settings = SettingsInitializer.Configuration!;
        var texts = new List<(string Name, string Locale, string Text)> { ("Credits", "every language", settings.Credits) };
        foreach (var locale in Languages.SupportedLocales!.OfType<Locale>())
        {
            Languages.Locale = locale;
            texts.AddRange([
                ("HelpAndFaq", locale.ID, settings.HelpAndFaq),
                ("PrivacyPolicy", locale.ID, settings.PrivacyPolicy),
                ("UserAgreement", locale.ID, settings.UserAgreement)]);
            Assert.All(settings.HowToPlay.SelectMany(pair => new[] { pair.Key, pair.Value }), key => Assert.NotNull(Languages.GetText(key, null)));
        }
        Assert.Equal(7, settings.HowToPlay.Count);

        var faults = new List<string>();
        foreach (var (name, locale, text) in texts)
        {
            // English stands in for what is missing
            string owner = texts.Find(other => other.Text == text).Locale;
            if (text.Length <= 50 || owner != locale)
                faults.Add($"{name} is missing in {locale}, or still that of {owner}");
            var (_, first, model) = texts.Find(other => other.Name == name);
            if (text.Count('\n') != model.Count('\n'))
                faults.Add($"{name} has {text.Count('\n')} lines in {locale}, and {model.Count('\n')} in {first}");
            faults.AddRange(text.EnumerateRunes().Where(rune => rune.Value == '␠' || (rune.Value != '\n' && !Font.Main!.Has(rune.Value)))
                .Distinct().Select(rune => $"{name} has the letter '{rune}' in {locale}, which can't be shown"));
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void The_credits_name_every_library_that_the_engine_uses()
    {
        var libraries = typeof(Engine).Assembly.GetReferencedAssemblies().Select(library => library.Name!.Split('.')[0]).Except(["System", "Microsoft"]).ToList();
        Assert.Contains("SkiaSharp", libraries);
        Assert.All(libraries, library => Assert.Contains(library, SettingsInitializer.Configuration!.Credits, StringComparison.OrdinalIgnoreCase));
    }

    [Theory]
    [InlineData("""{ "en": { "Content": ["a", 7, "b"] }, "pt": { "Content": ["c"] } }""", "a\n\nb\n", "Warning")]
    [InlineData("""{ "pt-BR": { "Content": ["c"] }, "en": { "Content": ["a"] }, "Metadata": { "Version": "1.0" } }""", "c\n", "")]
    [InlineData("""{ "pt-BR": { "Content": "no list" }, "en": { "Content": ["a"] } }""", "former\n", "")]
    [InlineData("""{ "pt-BR": "no table", "en": { "Content": ["a"] } }""", "former\n", "")]
    [InlineData("""{ "pt-BR": { "Content": ["no English"] } }""", "former\n", "")]
    public void A_text_is_found_by_the_exact_locale_or_else_in_English_and_what_cannot_be_read_replaces_none(string document, string expected, string logged)
    {
        SettingsInitializer.Configuration!.m_PrivacyPolicyConfiguration!.LoadFromJsonString("""{ "pt-BR": { "Content": ["former"] }, "en": { "Content": [] } }""");
        Languages.Locale = Locale.Parse("pt-BR");
        SettingsInitializer.Configuration.m_PrivacyPolicyConfiguration.LoadFromJsonString(document);
        m_Game.Lines.Clear();
        Assert.Equal(expected, SettingsInitializer.Configuration.PrivacyPolicy);
        Assert.Equal(logged, string.Join(' ', m_Game.Lines.Select(line => string.Concat(line.TakeWhile(char.IsLetter)))));
    }

    [Fact]
    public void Credits_and_help_skip_what_they_cannot_use_and_tell_only_their_own_listeners()
    {
        var settings = SettingsInitializer.Configuration!;
        var heard = new List<string>();
        settings.Updated += part => heard.Add(part.Key);
        SettingsInitializer.ConfigurationUpdated += _ => heard.Add("screen");
        settings.m_CreditsConfiguration!.LoadFromJsonString("""{ "Credits": [{ "Name": "All", "Children": [{ "Name": "Art", "Entries": ["A", 1, "B"] }, 7] }] }""");
        settings.m_CreditsConfiguration.LoadFromJsonString("""{ "Credits": "none" }""");
        settings.m_HelpConfiguration!.LoadFromJsonString("""
            { "HelpAndFaqUrl": { "DEFAULT": "http://127.0.0.1/help" }, "HowToPlay": [
              { "Question": "z", "Answer": "1", "Platforms": ["IOS", "GOOGLEPLAY"] }, { "Question": "z", "Answer": "2", "Platforms": ["ANDROID"] }, "no table",
              { "Question": "b", "Answer": "3", "Platforms": ["IOS"] }, { "Question": "c", "Answer": "4" }, { "Question": "d", "Answer": 5, "Platforms": ["ANDROID"] },
              { "Question": "a", "Answer": "6", "Platforms": ["ANDROID"] } ] }
            """);
        Assert.Equal("All\n\nArt\nA\nB\n\n\n", settings.Credits);
        Assert.Equal("z1 a6", string.Join(' ', settings.HowToPlay.Select(pair => pair.Key + pair.Value)));
        Assert.EndsWith(".\nhttp://127.0.0.1/help", settings.HelpAndFaq);
        Assert.Contains(m_Game.Lines, line => line.Contains("Attempted to add the same z twice."));
        Assert.Equal(["Credits", "Credits", "Help"], heard);
    }
}
