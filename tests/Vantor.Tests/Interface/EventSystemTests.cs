/*
 * Checks how touches, the wheel and keys become events on controls, and how buttons, toggles,
 * sliders and scroll views answer them. Press, Move and Release feed finger 0 and then step one
 * frame, in which the EventSystem hands the events on. Recorder controls made by AddButton write
 * what reaches them into the shared list m_Heard, so the order across several buttons is kept.
 * Heard and Clicks read that list and empty it, so each check sees only what came since the last
 * one.
 */
namespace Vantor;

public sealed class EventSystemTests : IDisposable
{
    private readonly TestEngine m_Game = new();
    private readonly SceneObject m_Canvas;
    private readonly EventSystem m_Events;
    private readonly List<string> m_Heard = [];

    public EventSystemTests()
    {
        new SceneObject("Camera") { Tag = "MainCamera", Transform = { Position = new(0f, 0f, -100f) } }.Add<Camera>();
        m_Canvas = new SceneObject("Canvas").Add<Canvas>().Owner;
        m_Events = new SceneObject("Events").Add<EventSystem>();
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_tap_comes_as_a_whole_also_when_its_handler_switches_the_events_off()
    {
        var button = AddButton("A", 0f);
        // The handler runs in the middle of the release; click and exit must still follow, or the
        // button would be left half released.
        button.WhenUp = () => m_Events.Owner.IsActive = false;
        // a word on it takes the finger for it
        new SceneObject("Word", button.Owner).Add(new Image());
        Tap(0f);
        Assert.Equal("A enter, A down, A select, A up, A click, A exit", Heard());

        // With the events off this tap is lost and not kept for later: after switching on again
        // only the deselect is heard. That also shows that A stayed selected in the meantime.
        Tap(0f);
        Assert.Equal("", Heard());
        m_Events.Owner.IsActive = true;
        Tap(300f);
        Assert.Equal("A deselect", Heard());
    }

    [Fact]
    public void Only_the_topmost_thing_is_touched_and_only_where_it_is_seen()
    {
        AddButton("A", 0f);
        AddButton("B", 10f);
        // C is placed relative to the view, so it spans 45 to 145, but the mask ends at 120: a tap
        // at 125 misses it and one at 110 hits.
        AddButton("C", 75f, new SceneObject("View", m_Canvas).Add(Rectangle.At(20f, 0f, 200f, 100f)).Owner.Add<RectangleMask>().Owner);
        // This canvas stands 5 units nearer to the camera, so D wins over E at the same place
        // although E is made later. Within one canvas the later sibling wins, as B does over A at
        // 10.
        var nearer = new SceneObject("Nearer") { Transform = { Position = new(-200f, 0f, -5f) } }.Add<Canvas>().Owner;
        AddButton("D", 0f, nearer);
        var group = nearer.Add<CanvasGroup>();
        AddButton("E", -200f);

        Tap(10f);
        Tap(125f);
        Tap(-200f);
        Assert.Equal(["B", "D"], Clicks());
        Tap(110f);
        // The group lets touches through, so the next tap reaches E behind it.
        group.BlocksHits = false;
        Tap(-200f);
        Assert.Equal(["C", "E"], Clicks());
    }

    [Fact]
    public void A_finger_that_slides_away_clicks_nothing_and_enters_nothing_else()
    {
        AddButton("A", 0f);
        AddButton("B", 200f);
        Press(0f);
        Move(200f);
        Release(200f);
        // The exit comes while the finger is still down, and the up still goes to A because A took
        // the press. B hears nothing.
        Assert.Equal("A enter, A down, A select, A exit, A up", Heard());
    }

    [Fact]
    public void A_button_that_is_switched_off_under_the_finger_is_not_clicked()
    {
        var button = AddButton("A", 0f);
        Press(0f);
        button.Enabled = false;
        Release(0f);
        Assert.Empty(Clicks());
    }

    [Fact]
    public void A_list_that_follows_the_finger_takes_the_click_away()
    {
        var view = new SceneObject("View", m_Canvas).Add(Rectangle.At(0f, 0f, 200f, 200f)).Owner.Add<ScrollView>();
        // The content spans -700 to 100, so its top meets the top of the view, which is position
        // 1. Of its 800 units 200 are visible, which leaves 600 to scroll.
        view.Content = new SceneObject("Content", view.Owner).Add(Rectangle.At(0f, -300f, 200f, 800f));
        AddButton("A", 0f, view.Content.Owner).Transform.Position = default;
        Assert.Equal(1f, view.VerticalPosition);

        Touches.Press(0, 384f, 512f);
        m_Game.Step();
        for (int i = 1; i <= 10; i++)
        {
            Touches.Move(0, 384f, 512f + i * 12f);
            m_Game.Step();
        }
        // The finger travels 120 units, but the first move of 12 only starts the drag, so the
        // content follows by 108.
        Assert.Equal(1f - 108f / 600f, view.VerticalPosition, 0.001f);
        Touches.Release(0, 384f, 632f);
        m_Game.Step();
        // Once the list has taken over the finger, the button gets its up and exit but no click.
        Assert.Equal("A enter, A down, A select, A up, A exit", Heard());

        float released = view.VerticalPosition;
        m_Game.Run(0.3);
        Assert.True(view.VerticalPosition < released - 0.05f, "it runs on");
        // Pushed far beyond its end, the content must come back to -300, where its top meets the
        // view again.
        view.Content.Transform.LocalPosition += new Vector3(0f, -2000f, 0f);
        m_Game.Run(2);
        Assert.Equal(-300f, view.Content.Transform.LocalPosition.Y, 0.1f);

        EventSystem.TurnWheel(new(384f, 512f), -2f);
        m_Game.Run(1);
        // Two notches move the content by 180 units, from -300 to -120.
        Assert.Equal(-120f, view.Content.Transform.LocalPosition.Y, 0.1f);

        // let go after a rest, it stays
        Press(0f);
        for (int i = 1; i <= 5; i++)
        {
            Touches.Move(0, 384f, 512f + i * 20f);
            m_Game.Step();
        }
        m_Game.Run(1);
        float held = view.VerticalPosition;
        Touches.Release(0, 384f, 612f);
        m_Game.Run(1);
        Assert.Equal(held, view.VerticalPosition, 0.001f);
    }

    [Fact]
    public void A_control_belongs_to_its_first_finger()
    {
        AddButton("A", 0f);
        Press(0f);
        Touches.Press(1, 394f, 512f);
        m_Game.Step();
        Touches.Release(1, 394f, 512f);
        Release(0f);
        // The second finger lands on the same button and lifts first, yet adds no event and does
        // not end the press of the first.
        Assert.Equal("A enter, A down, A select, A up, A click, A exit", Heard());
    }

    [Fact]
    public void A_slider_follows_the_first_small_move()
    {
        var way = new SceneObject("Slider", m_Canvas).Add(Rectangle.At(0f, 0f, 200f, 50f)).Owner;
        way.Add(new Image());
        var slider = way.Add(new Slider { Handle = new SceneObject("Handle", way).Add(Rectangle.At(0f, 0f, 20f, 20f)) });
        Press(0f);
        Move(4f);
        // Unlike the scroll view, the slider swallows no first move: the middle is 0.5, and 4 of
        // 200 units add 0.02.
        Assert.Equal(0.52f, slider.Value, 0.001f);
    }

    [Fact]
    public void Of_a_group_one_is_on_also_while_it_is_hidden()
    {
        var group = new SceneObject("Section", m_Canvas) { IsActive = false }.Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(_ => new SceneObject("Choice", group.Owner).Add(new Toggle { Group = group })).ToList();
        for (int chosen = 0; chosen < 3; chosen++)
        {
            toggles[chosen].IsOn = true;
            // Only the second round shows the section for a moment, so the choice has to hold both
            // with and without the toggles ever becoming active.
            group.Owner.IsActive = chosen == 1;
            group.Owner.IsActive = false;
            Assert.Equal(toggles[chosen], Assert.Single(toggles, toggle => toggle.IsOn));
        }
    }

    [Fact]
    public void A_toggle_that_joins_a_group_while_it_is_on_switches_the_others_off()
    {
        var group = new SceneObject("Section", m_Canvas) { IsActive = false }.Add<ToggleGroup>();
        var first = new SceneObject("A", group.Owner).Add(new Toggle { Group = group, IsOn = true });
        // The order of the initializers matters: this toggle is already on when it gets its group,
        // while the first one is switched on as a member.
        var second = new SceneObject("B", group.Owner).Add(new Toggle { IsOn = true, Group = group });
        Assert.Equal((false, true), (first.IsOn, second.IsOn));

        // a copy of the whole has a group of its own, also before it is seen
        var copies = group.Owner.Duplicate(m_Canvas).GetAllInChildren<Toggle>(includeInactive: true);
        copies[0].IsOn = true;
        Assert.Equal([true, false], copies.Select(copy => copy.IsOn));
        // The values are read from left to right, so second.IsOn is taken before the copy is made.
        // The last entry is negated: the copy of a toggle that is on is on itself.
        Assert.Equal([false, true, false], [first.IsOn, second.IsOn, !second.Owner.Duplicate<Toggle>(group.Owner).IsOn]);
    }

    [Fact]
    public void A_disabled_group_disables_its_controls()
    {
        // Without a fade the tint has its final colour at once and can be compared exactly.
        var button = new SceneObject("Button", m_Canvas).Add(new Image()).Owner.Add(new Button { Colors = ColorBlock.Default with { FadeSeconds = 0f } });
        int clicks = 0;
        button.Clicked += () => clicks++;
        var group = m_Canvas.Add<CanvasGroup>();
        group.IsInteractable = false;
        Tap(0f);
        Assert.Equal((0, ControlState.Disabled, ColorBlock.Default.Disabled), (clicks, button.State, button.Get<Image>()!.Tint));
        group.IsInteractable = true;
        Press(0f);
        Assert.Equal((ControlState.Pressed, ColorBlock.Default.Pressed), (button.State, button.Get<Image>()!.Tint));
        Release(0f);
        Assert.Equal((1, ControlState.Highlighted), (clicks, button.State));
        // No finger is involved here: Enter clicks the button that the touch before has left
        // selected.
        Keys.Press(Key.Enter);
        m_Game.Step();
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on()
    {
        var group = m_Canvas.Add<ToggleGroup>();
        var toggles = new[] { -200f, 0f, 200f }.Select(x =>
            new SceneObject("Toggle", m_Canvas).Add(Rectangle.At(x, 0f, 80f, 80f)).Owner.Add(new Image()).Owner.Add(new Toggle { Group = group, IsOn = x < 0f })).ToArray();
        Tap(0f);
        Assert.Equal([false, true, false], toggles.Select(t => t.IsOn));
        // A second tap would switch the toggle off, but the group keeps its last one on until
        // AllowsNone is set.
        Tap(0f);
        Assert.True(toggles[1].IsOn);
        group.AllowsNone = true;
        Tap(0f);
        Assert.False(toggles[1].IsOn);
    }

    [Fact]
    public void The_keys_stay_within_a_copy()
    {
        var (first, second) = (AddButton("A", 0f), AddButton("B", 200f));
        first.Navigation = new() { Mode = NavigationMode.Explicit, Right = second };
        var copy = m_Canvas.Duplicate();
        // The link must lead to the B inside the copy, not to the one it was copied from.
        Assert.Same(copy.Transform.GetChild(1).Owner.Get<Control>(), copy.GetInChildren<Control>()!.Navigation.Right);
    }

    [Fact]
    public void A_slider_goes_where_the_finger_goes()
    {
        var slider = new SceneObject("Slider", m_Canvas).Add(Rectangle.At(0f, 0f, 200f, 40f)).Owner.Add(new Image()).Owner.Add(new Slider { MaxValue = 10f, TakesWholeNumbers = true });
        slider.Handle = new SceneObject("Handle", slider.Owner).Add(Rectangle.At(0f, 0f, 40f, 40f));
        Press(50f);
        // The finger is at 150 of 200 units, which is 7.5 and rounds to 8. The handle goes to the
        // rounded value, -100 + 0.8 * 200 = 60, and not to the finger.
        Assert.Equal((8f, 60f), (slider.Value, slider.Handle.Transform.Position.X));
        // Far outside the slider the finger still leads it, and the value stops at MaxValue.
        Move(400f);
        Release(400f);
        Assert.Equal(10f, slider.Value);
    }

    /// <summary>
    /// The image gives the button something to hit, and x counts from the middle of the parent.
    /// </summary>
    private Recorder AddButton(string name, float x, SceneObject? parent = null)
    {
        var thing = new SceneObject(name, parent ?? m_Canvas).Add(Rectangle.At(x, 0f, 100f, 100f)).Owner;
        thing.Add(new Image());
        return thing.Add(new Recorder { Heard = m_Heard });
    }

    private void Press(float x)
    {
        Touches.Press(0, 384f + x, 512f);
        m_Game.Step();
    }

    private void Move(float x)
    {
        Touches.Move(0, 384f + x, 512f);
        m_Game.Step();
    }

    private void Release(float x)
    {
        Touches.Release(0, 384f + x, 512f);
        m_Game.Step();
    }

    private void Tap(float x)
    {
        Press(x);
        Release(x);
    }

    private string Heard()
    {
        string heard = string.Join(", ", m_Heard);
        m_Heard.Clear();
        return heard;
    }

    private string[] Clicks()
    {
        // Cuts off the six characters of " click" and leaves the name.
        var clicks = m_Heard.Where(h => h.EndsWith(" click", StringComparison.Ordinal)).Select(h => h[..^6]).ToArray();
        m_Heard.Clear();
        return clicks;
    }

    private sealed class Recorder : Control
    {
        public List<string> Heard = [];
        public Action? WhenUp;

        public override void OnPointerEnter(PointerEvent pointer) => Hear("enter", () => base.OnPointerEnter(pointer));

        public override void OnPointerDown(PointerEvent pointer) => Hear("down", () => base.OnPointerDown(pointer));

        public override void OnPointerUp(PointerEvent pointer) => Hear("up", () => { base.OnPointerUp(pointer); WhenUp?.Invoke(); });

        public override void OnPointerClick(PointerEvent pointer) => Hear("click", () => base.OnPointerClick(pointer));

        public override void OnPointerExit(PointerEvent pointer) => Hear("exit", () => base.OnPointerExit(pointer));

        public override void OnSelect() => Hear("select", base.OnSelect);

        public override void OnDeselect() => Hear("deselect", base.OnDeselect);

        /// <summary>
        /// Notes the event before passing it on, so whatever the base call sets off is listed after
        /// it, as with "down" and then "select".
        /// </summary>
        private void Hear(string what, Action goOn)
        {
            Heard.Add($"{Name} {what}");
            goOn();
        }
    }
}
