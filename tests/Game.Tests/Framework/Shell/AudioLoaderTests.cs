namespace Game;

public class AudioLoaderTests
{
    private const string CATALOGUE = """
        <Audio>
          <SFX><button_sound><path>one</path><note/><path>missing</path><path>three</path></button_sound></SFX>
          <VO><mainmenu><prompt><path>hello</path><path>bye</path></prompt></mainmenu></VO>
        </Audio>
        """;

    private static void Register(string path)
        => Resources.Add(path, () => new SoundClip(path, new float[10], channels: 1, frequency: 1000));

    [Fact]
    public void Clips_are_found_by_category_and_voices_follow_the_language()
    {
        using var engine = new TestEngine();
        TestContent.Add(AudioLoader.XML_PATH, CATALOGUE);
        foreach (string path in new[] { "Audio/SFX/one", "Audio/SFX/three", "Audio/VO/en/hello", "Audio/VO/en/bye", "Audio/VO/fr/hello" })
            Register(path);
        var loader = AudioLoader.Instance;

        Assert.Equal("Audio/SFX/three", loader.GetSFXAt("button_sound", 1)?.Name);
        Assert.Null(loader.GetSFXAt("button_sound", 2));
        Assert.Single(engine.Lines, line => line.EndsWith("AudioClip not found Audio/SFX/missing"));
        Assert.Null(loader.GetRandomSFX("nothing"));
        Assert.Contains(engine.Lines, line => line.EndsWith("Audio reference \" nothing\" doesnt exist"));

        // asked before any language is known, and still right afterwards
        Assert.Null(loader.GetVOAt("mainmenu/prompt", 0));
        var words = new Words { Locale = Locale.Parse("en") };
        CoreServices.Set<ILocalizationService>(words);
        Assert.Equal("Audio/VO/en/hello", loader.GetVOAt("mainmenu/prompt", 0)?.Name);
        words.Locale = Locale.Parse("fr");
        Assert.Equal("Audio/VO/fr/hello", loader.GetVOAt("mainmenu/prompt", 0)?.Name);
        Assert.Equal("Audio/VO/en/bye", loader.GetVOAt("mainmenu/prompt", 1)?.Name);

        // the same by path
        Assert.Equal("Audio/VO/fr/hello", AudioManager.Instance!.FindVO("hello", isLocalized: true)?.Name);
        Assert.Equal("Audio/VO/en/bye", AudioManager.Instance.FindVO("bye", isLocalized: true)?.Name);
        Assert.Null(AudioManager.Instance.FindVO("hello", isLocalized: false));
        Assert.Same(loader.GetSFXList("button_sound"), loader.GetSFXList("button_sound"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<Audio><SFX>")]
    public void Without_a_catalogue_everything_is_silent(string? catalogue)
    {
        using var engine = new TestEngine(new EngineOptions { ContentFolder = "no content" });
        if (catalogue is not null)
            TestContent.Add(AudioLoader.XML_PATH, catalogue);
        Assert.Null(AudioLoader.Instance.GetRandomSFX("button_sound"));
        Assert.Null(AudioLoader.Instance.GetVOAt("mainmenu/prompt", 0));
        Assert.Single(engine.Lines, line => line.Contains("Can't load xml sound file"));
    }

    private sealed class Words : ILocalizationService
    {
        public event Action<Locale>? LocaleUpdated { add { } remove { } }

        public Locale? Locale { get; set; }
        public Locale? PreferredLocale { set { } }
        public Locale DefaultLocale { get; } = Locale.Parse("en")!;
        public IReadOnlyList<Locale?>? SupportedLocales => null;
        public Locale? SystemLocale => null;
        public string? FormatCurrency(Locale locale, decimal value) => null;
        public List<Locale> GetFallbacks(Locale locale) => [locale, DefaultLocale];
        public LocalizedFont? GetFont(Locale locale, Font? font) => null;
        public string? GetText(string key, string? defaultValue) => defaultValue;
        public string? GetText(string key, Locale locale, string? defaultValue) => defaultValue;
    }
}
