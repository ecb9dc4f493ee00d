namespace Game;

public sealed class KitScreenTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public KitScreenTests() => m_Game.Run(1);

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Everything_on_a_kit_screen_answers_to_a_finger()
    {
        KitScreen.Open(m_Game);
        var (music, volume) = (Find<KUIToggleSwitch>("Switch"), Find<KUISlider>("Slider"));
        m_Game.Tap("Switch");
        Assert.True(music.IsOn);
        m_Game.Drag(new(-100f, -86f), new(200f, -86f));
        Assert.InRange(volume.Value, 0.7f, 1f);

        m_Game.Tap(0f, 112f);
        m_Game.Run(0.5);
        m_Game.Tap("LANGUAGE_NAME_FR");
        Assert.True(Find<KUIToggleButton>("LANGUAGE_NAME_FR").IsOn);
        var list = SceneObject.FindFirst<KUIScrollRect>()!;
        m_Game.Drag(new(0f, -200f), new(0f, 100f));
        Assert.True(list.VerticalPosition < 0.9f && Find<KUIToggleButton>("LANGUAGE_NAME_FR").IsOn);

        m_Game.Tap("Home");
        m_Game.Run(3);
        Assert.Equal("MAIN_MENU", FlowManager.Instance.CurrentView?.Key);
        Assert.DoesNotContain(m_Game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void In_every_language_the_words_find_room()
    {
        KitScreen.Open(m_Game);
        foreach (string locale in KitScreen.Locales)
        {
            CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
            m_Game.Step();
            foreach (var text in SceneObject.FindAll<KUIText>().Where(text => text.FontData.BestFit))
                Assert.True(text.ShownSize >= 18 || text.ShownSize == text.FontData.MaxSize, $"{text.Value} is tiny in {locale}: {text.ShownSize}.");
        }
    }

    private static T Find<T>(string name) where T : class => SceneObject.Find(name)!.Get<T>()!;
}
