/*
 * Plays the kit screen inside the whole game with taps, drags and arrow keys, and checks what its
 * controls show afterwards. The constructor runs the game for a second before a test opens the
 * screen, and Dispose ends that game, so no test sees another's screen. Controls are looked up by
 * the name of their scene object through Find, and Press returns the name that is selected once a
 * key has done its work. The waits between an action and its check give slides, openings and
 * scrolling their time.
 */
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
        // The finger ends well to the right, so the value must land in the upper part of the
        // range; the exact value is left open.
        m_Game.Drag(new(-100f, -86f), new(200f, -86f));
        Assert.InRange(volume.Value, 0.7f, 1f);

        // Opens a section by its place on the screen. The half second lets it unfold, since its
        // language buttons can be tapped only where they come to rest.
        m_Game.Tap(0f, 112f);
        m_Game.Run(0.5);
        m_Game.Tap("LANGUAGE_NAME_FR");
        m_Game.Run(0.2);
        var french = Find<KUIToggleButton>("LANGUAGE_NAME_FR");
        // A toggle button that is on keeps the pressed tint after the finger has gone.
        Assert.Equal((true, KUIView.ParseStyleResource(null)!.ToggleButtonColors.Pressed), (french.IsOn, french.TargetGraphic!.Tint));
        var list = SceneObject.FindFirst<KUIScrollRect>()!;
        // A pull of 300 units upwards scrolls away from the top, where the position is 1. It must
        // not count as a tap, so the chosen language stays on.
        m_Game.Drag(new(0f, -200f), new(0f, 100f));
        Assert.True(list.VerticalPosition < 0.9f && french.IsOn);

        m_Game.Tap("Home");
        m_Game.Run(3);
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Empty(m_Game.Errors);
    }

    [Fact]
    public void A_switch_that_is_hidden_while_it_slides_shows_where_it_stands()
    {
        KitScreen.Open(m_Game);
        var toggle = Find<KUIToggleSwitch>("Switch");
        var knob = toggle.m_StateIndicator!.Transform;
        float off = knob.Position.X;
        m_Game.Tap("Switch");
        // The order matters: the switch is hidden in mid slide, set back while hidden, and only
        // then shown. The knob must stand exactly where it began, not where the broken slide left
        // it.
        toggle.Owner.IsActive = false;
        toggle.IsOn = false;
        toggle.Owner.IsActive = true;
        m_Game.Run(1);
        Assert.Equal(off, knob.Position.X);
    }

    [Fact]
    public void In_every_language_the_words_find_room()
    {
        KitScreen.Open(m_Game);
        foreach (string locale in KitScreen.Locales)
        {
            CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
            m_Game.Step();
            // Text with best fit may shrink to find room. It passes at 18 or more, or at its own
            // maximum when that is smaller: a label with a maximum of 16 must be shown at 16.
            foreach (var text in SceneObject.FindAll<KUIText>().Where(text => text.FontData.BestFit))
                Assert.True(text.ShownSize >= 18 || text.ShownSize == text.FontData.MaxSize, $"{text.Value} is tiny in {locale}: {text.ShownSize}.");
        }
    }

    [Fact]
    public void An_open_section_is_as_high_as_its_words_in_every_language()
    {
        KitScreen.Open(m_Game);
        m_Game.Tap(0f, 12f);
        m_Game.Run(0.5);
        var text = Find<KUIText>("Text");
        var heights = new HashSet<float>();
        foreach (string locale in KitScreen.Locales)
        {
            CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
            // The new words have to pass through the layout before the heights are read.
            m_Game.Step(3);
            var content = text.Owner.Parent!.Get<Rectangle>()!;
            // The content is 56 units higher than its words, so words of 100 units need 156; the
            // section around it has to take the same height.
            Assert.Equal(text.PreferredHeight + 56f, content.Height, 0.1f);
            Assert.Equal(content.Height, content.Owner.Parent!.Get<Rectangle>()!.Height, 0.1f);
            heights.Add(content.Height);
        }
        // More than one height proves that the section was measured anew for the languages and did
        // not keep its first size.
        Assert.True(heights.Count > 1 && heights.Max() < 200f);
    }

    [Fact]
    public void Arrow_keys_steer_everything()
    {
        KitScreen.Open(m_Game);
        Assert.Equal("", Press(Key.Enter));
        Assert.Equal("Home", Press(Key.Down));
        Assert.Equal("Header", Press(Key.Down));
        Press(Key.Up);
        Assert.Equal("Switch", Press(Key.Up));
        Press(Key.Enter);
        Assert.True(Find<KUIToggleSwitch>("Switch").IsOn);

        // with a section open, the next one lies below the screen's edge
        Press(Key.Down);
        Press(Key.Down);
        Press(Key.Enter);
        // The limit of ten presses turns a selection that never reaches the slider into a failed
        // check instead of an endless loop.
        for (int i = 0; i < 10 && Selected != "Slider"; i++)
            Press(Key.Down);
        Press(Key.Right);
        var volume = Find<KUISlider>("Slider");
        // One press to the right adds a tenth and leaves the slider selected, so the key steers
        // the value and not the selection.
        Assert.Equal((0.1f, "Slider"), (volume.Value, Selected));
        Assert.True(volume.Transform.Position.Y > -400f, "the list has come after");
        Assert.Equal(Color.White, SceneObject.FindFirst<SelectionFrame>()!.Color);
        // A finger on the screen hides the frame that the keys had brought up.
        m_Game.Tap(0f, 480f);
        Assert.Equal(Color.Clear, SceneObject.FindFirst<SelectionFrame>()!.Color);
    }

    [Fact]
    public void The_list_comes_to_a_control_that_lies_far_down()
    {
        KitScreen.Open(m_Game);
        var list = SceneObject.FindFirst<KUIScrollRect>()!;
        var scroller = list.Owner.Parent!.Add<KUIAutoScroller>();
        scroller.ScrollToPosition(SceneObject.Find("More 5")!.Transform);
        m_Game.Run(0.3);
        // Halfway through, the list must be on its way: neither still at the top nor already
        // jumped to its goal.
        Assert.InRange(list.VerticalPosition, 0.1f, 0.5f);
        m_Game.Run(0.3);
        Assert.Equal(scroller.GetVerticalNormalizedPosition(SceneObject.Find("More 5")!.Transform), list.VerticalPosition, 0.01f);
        scroller.ScrollToPosition(SceneObject.Find("Music")!.Transform);
        m_Game.Run(0.6);
        Assert.Equal(1f, list.VerticalPosition);
    }

    private static string Selected => EventSystem.Current?.SelectedObject?.Name ?? "";

    /// <summary>
    /// Holds the key for one frame, then waits 0.6 seconds so that a list which scrolls to the new
    /// selection has come to rest.
    /// </summary>
    private string Press(Key key)
    {
        Keys.Press(key);
        m_Game.Step();
        Keys.Release(key);
        m_Game.Run(0.6);
        return Selected;
    }

    private static T Find<T>(string name) where T : class => SceneObject.Find(name)!.Get<T>()!;
}
