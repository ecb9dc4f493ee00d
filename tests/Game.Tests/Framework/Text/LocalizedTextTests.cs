/*
 * Checks that a label shows the words and the font of the current language and follows each change
 * of it. Words stands in for the localization service: a test calls Choose, which raises
 * LocaleUpdated, and the label then asks for its text and font again. The service has to be
 * registered before a label is made.
 */
namespace Game;

public sealed class LocalizedTextTests : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly Words m_Words = new();

    /// <summary>
    /// Field initializers run before the constructor body, so the engine already exists when the
    /// service is registered.
    /// </summary>
    public LocalizedTextTests() => CoreServices.Set<ILocalizationService>(m_Words);

    public void Dispose() => m_Engine.Dispose();

    [Theory]
    [InlineData("HELLO", "Hello")]
    [InlineData("NOTHING", "default")]
    [InlineData("SELF", "default")]
    public void A_label_shows_its_key_or_the_default(string key, string expected)
    {
        var label = Make(key);
        m_Engine.Step();
        Assert.Equal(expected, label.Get<TextMesh>()!.Text);
    }

    [Fact]
    public void Another_language_brings_its_font_and_words_and_going_back_leaves_no_trace()
    {
        var label = Make("HELLO");
        label.Transform.LocalPosition = new(10f, 20f, 0f);
        label.Owner.Add(new LocalizedFontText());
        m_Engine.Step();
        var mesh = label.Get<TextMesh>()!;
        var font = mesh.Font;

        // Several rounds show that nothing builds up: applied to its own result, the scale would
        // give 0.64 in the second round instead of 0.8, and the offset would lift the label from
        // 25 to 30.
        for (int i = 0; i < 3; i++)
        {
            m_Words.Choose("zh");
            Assert.Equal(("您好", m_Words.Chinese.Font, 0.8f), (mesh.Text, mesh.Font, mesh.CharacterSize));
            Assert.Equal(new Vector3(10f, 25f, 0f), label.Transform.LocalPosition);
            m_Words.Choose("en");
            Assert.Equal(("Hello", font, 1f), (mesh.Text, mesh.Font, mesh.CharacterSize));
            Assert.Equal(new Vector3(10f, 20f, 0f), label.Transform.LocalPosition);
        }

        // a size that code asks for holds in every font, also where the box is too small for it
        label.Get<LocalizedFontText>()!.SetCharacterSize(5f);
        Assert.Equal(5f, mesh.CharacterSize);
        m_Words.Choose("zh");
        // The requested 5 is scaled by the font's 0.8, which gives 4.
        Assert.Equal(4f, mesh.CharacterSize);

        // A destroyed label must have let go of LocaleUpdated, or the next change would reach a
        // dead object.
        label.Owner.DestroyNow();
        m_Words.Choose("en");
    }

    private static LocalizedText Make(string key)
    {
        var label = new SceneObject("Label");
        label.Add(new TextMesh());
        label.Add(new BoxCollider { Size = new(300f, 60f, 1f), Center = default });
        return label.Add(new LocalizedText { m_LocalizedKey = key, m_DefaultText = "default" });
    }

    /// <summary>Two languages, one of them with a font of its own.</summary>
    private sealed class Words : ILocalizationService
    {
        public event Action<Locale>? LocaleUpdated;

        public LocalizedFont Chinese { get; } = new(Resources.Load<Font>("Fonts/NotoSansSCBold")!, []) { Scale = 0.8f, Offset = new(0f, 5f, 0f) };
        public Locale? Locale { get; set; } = Locale.Parse("en");
        /// <summary>
        /// Throws, like the GetText overload with a locale, so that a test fails if a label starts
        /// to use it.
        /// </summary>
        public Locale? PreferredLocale { set => throw new NotSupportedException(); }
        public Locale? DefaultLocale => null;
        public IReadOnlyList<Locale?>? SupportedLocales => null;
        public Locale? SystemLocale => null;

        public void Choose(string language)
        {
            // Set before the event is raised, because GetText reads Locale while the handlers run.
            Locale = Locale.Parse(language);
            LocaleUpdated?.Invoke(Locale!);
        }

        public string? FormatCurrency(Locale locale, decimal value) => null;

        public List<Locale> GetFallbacks(Locale locale) => [locale];

        /// <summary>
        /// Null means that the language has no font of its own, and the label goes back to the one
        /// it came with.
        /// </summary>
        public LocalizedFont? GetFont(Locale locale, Font? font) => locale.ID == "zh" ? Chinese : null;

        /// <summary>
        /// "SELF" gets its own key back, as some services do for a missing text. The label must
        /// take that for missing and show its default.
        /// </summary>
        public string? GetText(string key, string? defaultValue) => (key, Locale!.ID) switch
        {
            ("HELLO", "zh") => "您好",
            ("HELLO", _) => "Hello",
            ("SELF", _) => "SELF",
            _ => defaultValue,
        };

        public string? GetText(string key, Locale locale, string? defaultValue) => throw new NotSupportedException();
    }
}
