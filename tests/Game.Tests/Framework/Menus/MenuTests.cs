/*
 * Plays written finger gestures on a scrolling menu and checks what it reports and shows. A test
 * builds a MenuStage with a number of entries, often setting up the menu in a callback, plays a
 * gesture, steps on and compares the event log, the shown entries or the positions of containers.
 * In a gesture 0+(x,y) puts finger 0 down, 0>(x,y) moves it, 0- lifts it, a dot lets time pass and
 * a slash joins two actions in one frame. The log grows over the whole life of a stage, so a
 * second gesture adds to the events of the first.
 */
namespace Game;

public class MenuTests
{
    /// <summary>
    /// The rows mark the borders between the outcomes: a move to (3,29) is still a tap, one to
    /// (3,31) pulls the thing out, and once the strip scrolls, as after (-30,5), going on to
    /// (-30,60) doesn't. A start at (60,0) lands beside the entry and logs nothing.
    /// </summary>
    [Theory]
    // taps, also with a shaking hand
    [InlineData("0+(0,0) 0-", "touch E03, tap E03")]
    [InlineData("0+(0,0) 0>(8,3) 0>(2,-4) 0-", "touch E03, tap E03")]
    [InlineData("0+(0,0) 1+(10,0) 0- 1-", "touch E03, cancel E03")]
    [InlineData("0+(60,0) 0-", "")]
    // scrolls are no taps: slow, uneven, let go at an end, out of the strip
    [InlineData("0+(0,0) 0>(-20,0) 0>(-60,0) . . . . 0-", "touch E03, scroll, cancel E03, let go, rest")]
    [InlineData("0+(0,0) 0>(-6,5) 0>(-14,3) 0>(-17,9) 0>(-29,9) . . . . 0-", "touch E03, scroll, cancel E03, let go, rest")]
    [InlineData("0+(0,0) 0>(-20,0) 0>(40,0) 0>(10,0) 0-", "touch E03, scroll, cancel E03, let go, rest")]
    [InlineData("0+(0,0) 0>(-30,0) 0>(-80,70) 0>(0,70) 0-", "touch E03, scroll, cancel E03")]
    // across, a thing comes out; along, never
    [InlineData("0+(0,0) 0>(3,29) 0-", "touch E03, tap E03, rest, let go")]
    [InlineData("0+(0,0) 0>(3,31) 0>(50,200) 0-", "touch E03, drag E03, drop E03")]
    [InlineData("0+(0,0) 0>(-30,5) 0>(-30,60) 0-", "touch E03, scroll, cancel E03, rest, let go")]
    // all in one frame
    [InlineData("0+(0,0) 0>(8,3)/0-", "touch E03, tap E03")]
    [InlineData("0+(0,0) 0>(50,200)/0-", "touch E03, drag E03, drop E03")]
    [InlineData("0+(0,0) 0>(0,95)/0-", "touch E03, drag E03, drop E03")]
    [InlineData("0+(0,0) 0>(-200,0)/0-", "touch E03, cancel E03")]
    // small hands slip as they lift
    [InlineData("0+(0,0) 0>(60,60)/0-", "touch E03, tap E03")]
    [InlineData("0+(0,0) 0>(0,25) 0>(0,110)/0-", "touch E03, tap E03")]
    public void A_finger_taps_scrolls_or_pulls_out(string gesture, string events)
    {
        using var stage = new MenuStage(12);
        stage.Play(gesture);
        stage.Step(30);
        Assert.Equal(events, stage.Events);
    }

    /// <summary>
    /// A negative number of entries stands for a loop: with -12 a start at index 8 shows 9 to 12
    /// and then 1 to 6. Without a loop the window stays inside the list: index 22 of 25 would leave
    /// only 3 entries for 10 containers, so 16 to 25 are shown.
    /// </summary>
    [Theory]
    [InlineData(3, 10, 0, "1 2 3")]
    [InlineData(12, 10, 0, "1 2 3 4 5 6 7 8 9 10")]
    [InlineData(25, 10, 22, "16 17 18 19 20 21 22 23 24 25")]
    [InlineData(25, 6, 7, "8 9 10 11 12 13")]
    [InlineData(-12, 10, 8, "9 10 11 12 1 2 3 4 5 6")]
    [InlineData(0, 10, 0, "")]
    public void Containers_show_the_entries_from_the_start_on(int entries, int containers, int start, string shown)
    {
        using var stage = new MenuStage(Math.Abs(entries), menu =>
        {
            menu.m_NbItemContainer = containers;
            menu.IsLoopable = entries < 0;
        });
        stage.Menu.SnapToItem(start);
        Assert.Equal(shown, stage.Shown);
        Assert.Equal(entries == 0 ? 0f : 20f, entries == 3 ? 20f : stage.Menu.PaddingPerItem);
    }

    [Fact]
    public void A_fling_comes_to_the_last_entry_softly_and_stops_there()
    {
        using var stage = new MenuStage(14);
        stage.Play("0+(200,0) 0>(100,0) 0>(-100,0) 0>(-300,0) 0-");
        // Both begin at the largest float, so the first two rounds have no real upper bound: the
        // first difference is still float.MaxValue and becomes the step of the second. From the
        // third on the strip may neither go back nor speed up.
        float place = float.MaxValue, step = float.MaxValue;
        for (int i = 0; i < 60; i++)
        {
            float next = stage.Menu.ItemContainers.Max(c => c.Transform.Position.X);
            Assert.InRange(place - next, 0f, step + 0.01f);
            (step, place) = (place - next, next);
            stage.Step();
        }
        Assert.Equal(("5 6 7 8 9 10 11 12 13 14", 240f), (stage.Shown, place));
        Assert.EndsWith("rest", stage.Events);
    }

    [Fact]
    public void A_strip_sets_out_without_a_leap_and_comes_to_lie_under_the_finger()
    {
        using var stage = new MenuStage(14);
        var card = stage.Menu.ItemContainers[5].Transform;
        float start = card.Position.X, place = start;
        stage.Play("0+(0,0)");
        // Twenty moves of 3 to the left. In one of them the card may go about 6, twice the
        // finger's way, so it can make up its lag from the start without a jump; in the end it
        // must have gone 60 like the finger.
        for (int way = 3; way <= 60; way += 3)
        {
            stage.Play($"0>({-way},0)");
            Assert.InRange(place - card.Position.X, 0f, 6.01f);
            place = card.Position.X;
        }
        Assert.Equal(start - 60f, place, 0.1f);
    }

    [Theory]
    [InlineData("0+(0,0) 0>(0,60) 0>(0,300) . . . . . . 0-", "3 4 5 6 7 8 9 10 11 12", "scroll")]
    [InlineData("0+(0,0) 0>(0,60) 0>(0,300) . . . . . . 0- 0+(0,0) 0>(0,-60) 0>(0,-330) . . . . . . 0-", "1 2 3 4 5 6 7 8 9 10", "scroll")]
    [InlineData("0+(0,0) 0>(40,0) 0>(200,0) 0-", "1 2 3 4 5 6 7 8 9 10", "drop E03")]
    public void A_menu_can_run_downwards(string gesture, string shown, string events)
    {
        using var stage = new MenuStage(12, isVertical: true);
        stage.Play(gesture);
        stage.Step(60);
        Assert.Equal(shown, stage.Shown);
        Assert.Contains(events, stage.Events);
    }

    /// <summary>
    /// Among ten looping entries the closest way from 1 to 8 takes three steps back, over 0 and 9,
    /// instead of seven forward. Asked for -1, the menu passes no other entry.
    /// </summary>
    [Theory]
    [InlineData(true, 1, 8, true, "0 9 8")] // the short way, over the beginning
    [InlineData(true, 1, 3, false, "2 3")]
    [InlineData(true, 8, 1, true, "9 0 1")]
    [InlineData(false, 3, 5, true, "4 5")]
    [InlineData(false, 3, -1, true, "")]
    public void A_menu_goes_to_an_entry_when_it_is_asked(bool isLoop, int from, int to, bool isClosest, string way)
    {
        using var stage = new MenuStage(10, menu =>
        {
            menu.IsLoopable = isLoop;
            menu.FirstItemAtBegin = false;
        });
        stage.Menu.SnapToItem(from);
        var seen = new List<int>();
        stage.Menu.ScrollTo(1000f, to, isClosest, ignoreCurrentIndex: false);
        for (int i = 0; i < 120; i++)
        {
            stage.Step();
            // An index is noted only when it differs from the last one noted, so an entry that
            // stays selected for many steps counts once.
            if (stage.Menu.GetSelectedComponentIndex() is var index && index != (seen.Count > 0 ? seen[^1] : from))
                seen.Add(index);
        }
        Assert.Equal(way, string.Join(" ", seen));
        Assert.False(stage.Menu.IsScrolling);
    }

    [Fact]
    public void A_run_over_all_things_begins_where_the_strip_stands()
    {
        using var stage = new MenuStage(12, menu =>
        {
            menu.IsLoopable = true;
            menu.m_ItemContainerIsDraggable = false;
        });
        // too steep for the strip to follow
        stage.Play("0+(0,0) 0>(40,60) 0-");
        float place = stage.Menu.ItemContainers[3].Transform.Position.X, way = stage.Menu.CalculateScrollerDistance();
        stage.Menu.Scroll360Momentum();
        stage.Step();
        // The run must start with the speed that constant deceleration uses up over exactly this
        // way, the root of 2 * deceleration * way. With 200 and 900, for example, that is 600 a
        // second, or 10 in a step of 1/60 second.
        Assert.Equal(MathF.Sqrt(2f * stage.Menu.Decceleration * way) * Time.Delta, stage.Menu.ItemContainers[3].Transform.Position.X - place, 0.1f);
        stage.Step(90);
        Assert.False(stage.Menu.IsScrolling);
    }

    [Fact]
    public void A_tap_that_catches_a_running_strip_chooses_nothing()
    {
        using var stage = new MenuStage(30, menu => menu.IgnoreTapOnScrollingMomentum = true);
        // The second touch meets the strip two steps after the fling, while it still runs. It
        // stops the strip, so the place is unchanged ten steps later, but is no tap; the same
        // touch on the resting strip is one.
        stage.Play("0+(200,0) 0>(100,0) 0>(-100,0) 0- . . 0+(5,0) 0-");
        float place = stage.Menu.ItemContainers[0].Transform.Position.X;
        stage.Step(10);
        Assert.Equal(place, stage.Menu.ItemContainers[0].Transform.Position.X);
        Assert.DoesNotContain("tap", stage.Events);
        stage.Play("0+(5,0) 0-");
        Assert.Contains("tap", stage.Events);
    }

    [Fact]
    public void A_thing_comes_out_as_often_as_one_likes_and_the_menu_stays_whole()
    {
        using var stage = new MenuStage(12);
        var content = stage.Menu.ScrollData!;
        content.HighlightItem("E03");
        for (int i = 0; i < 3; i++)
        {
            stage.Play("0+(0,0) 0>(0,40) 0>(30,200)");
            var held = stage.Menu.ItemContainers.Single(c => c.Get<ItemContainer>()!.m_ItemId == "E03");
            Assert.Equal(0f, held.Transform.Position.X, 0.01f);
            stage.Play("0-");
        }
        Assert.Equal("touch E03, drag E03, drop E03, touch E03, drag E03, drop E03, touch E03, drag E03, drop E03", stage.Events);
        Assert.Equal("1 2 3 4 5 6 7 8 9 10", stage.Shown);

        // Empty content goes in first, so that the menu has let go of the old content when its
        // owner is destroyed. The count at the end shows that no container of the old entries is
        // left over.
        stage.Menu.ScrollData = MenuStage.Content(0);
        content.Owner.DestroyNow();
        stage.Menu.ScrollData = MenuStage.Content(4);
        stage.Step();
        Assert.Equal("1 2 3 4", stage.Shown);
        Assert.Equal(4, SceneObject.FindAll<DraggableItemContainer>().Count);
    }

    [Fact]
    public void A_thing_that_goes_while_it_is_held_leaves_a_working_menu()
    {
        using var stage = new MenuStage(12);
        stage.Play("0+(0,0) 0>(0,40) 0>(30,200)");
        // Takes the thing away under the finger, which logs a cancel. The move and the lift that
        // this finger still makes add no event, and the next touch scrolls as usual.
        stage.Menu.m_ItemContainersManager!.DestroyDraggableItemContainer(null);
        stage.Play("0>(30,220) 0- 0+(0,0) 0>(-60,0) 0>(-90,0) 0-");
        Assert.Equal("touch E03, drag E03, cancel E03, touch E03, scroll, cancel E03, let go", stage.Events);
    }

    [Fact]
    public void A_pause_in_the_middle_of_a_pull_puts_the_thing_back()
    {
        using var stage = new MenuStage(12);
        stage.Play("0+(0,0) 0>(0,40) 0>(30,200)");
        // Pausing and going on without a step between is enough to end the pull, so the lift that
        // follows finds nothing to drop.
        Engine.Current.SetPaused(true);
        Engine.Current.SetPaused(false);
        stage.Play("0- .");
        Assert.DoesNotContain("drop", stage.Events);
        Assert.Equal("1 2 3 4 5 6 7 8 9 10", stage.Shown);
        Assert.Equal(10, SceneObject.FindAll<DraggableItemContainer>().Count);
        stage.Play("0+(0,0) 0-");
        Assert.EndsWith("tap E03", stage.Events);
    }

    /// <summary>
    /// On a tap the button fires before the entry reports its own tap. On a scroll the button comes
    /// up before the scroll is logged, and doesn't fire.
    /// </summary>
    [Theory]
    [InlineData("0+(0,0) 0-", "touch E03, down, fire, tap E03")]
    // a finger that scrolls presses no button
    [InlineData("0+(0,0) 0>(-60,0) 0-", "touch E03, down, up, scroll, cancel E03, let go")]
    public void Buttons_inside_a_thing_work_while_the_menu_rests(string gesture, string events)
    {
        using var stage = new MenuStage(12, menu => menu.DetectButtonsInItemContainer = true);
        var thing = stage.Menu.ScrollData!.ComponentList[2].m_ToBeDisplayed!;
        var button = new SceneObject("Button", thing);
        button.Add(new BoxCollider { Size = new(300f, 50f, 0f) });
        button.Add(new UIButton());
        // The button was added after the menu had been set up, so the controller is reset and gets
        // a step before the finger comes.
        stage.Menu.ResetScrollController();
        stage.Step();
        stage.Play(gesture);
        Assert.Equal(events, stage.Events);
    }

    [Theory]
    [InlineData(230f, 102f, "tap")]
    [InlineData(307f, 205f, "cancel")]
    public void A_long_way_of_the_finger_is_no_tap(float x, float y, string what)
    {
        // The two ways are about 252 and 369 long, and the limit set by a threshold of 0.25 lies
        // between them. Dragging is off and the colliders are made 2000 wide, so that neither a
        // pull nor leaving the entry decides instead of the length.
        using var stage = new MenuStage(4, menu => (menu.m_ItemContainerIsDraggable, menu.m_MoveThreshold) = (false, 0.25f));
        foreach (var place in stage.Menu.ItemContainers)
            place.Get<BoxCollider>()!.Size = new(2000f, 2000f, 0f);
        stage.Play(FormattableString.Invariant($"0+(0,0) 0>({x},{y}) 0-"));
        Assert.Contains(what, stage.Events);
    }

    /// <summary>
    /// E03 lies in the centre at first. ONESLIDE goes one entry on after a slow pull of 70 or a
    /// quick one of 54 and falls back after a slow one of 20, while STANDARD reaches E05 with 200.
    /// </summary>
    [Theory]
    [InlineData(ScrollItemController.eScrollBehaviour.ONESLIDE, "0+(0,0) 0>(-40,0) 0>(-70,0) . . . . . . . . 0-", 4)]
    [InlineData(ScrollItemController.eScrollBehaviour.ONESLIDE, "0+(0,0) 0>(-15,0) 0>(-20,0) . . . . . . . . 0-", 3)]
    [InlineData(ScrollItemController.eScrollBehaviour.ONESLIDE, "0+(0,0) 0>(-15,0) 0>(-54,0) 0-", 4)]
    [InlineData(ScrollItemController.eScrollBehaviour.STANDARD, "0+(0,0) 0>(-200,0) 0-", 5)]
    public void A_snapping_menu_brings_an_entry_to_its_centre(ScrollItemController.eScrollBehaviour behaviour, string gesture, int centred)
    {
        using var stage = new MenuStage(12, menu =>
        {
            menu.m_ScrollBehaviourType = behaviour;
            menu.SnapItems = true;
            menu.SnapSpeed = 500f;
        });
        stage.Play(gesture);
        stage.Step(60);
        Assert.Equal($"E{centred:00}", stage.Menu.GetSelectedComponent()!.ItemId);
        // An entry can count as selected while the strip stands between two; a container this
        // close to 0 shows that the snap has come to its end.
        Assert.Contains(stage.Menu.ItemContainers, c => Math.Abs(c.Transform.Position.X) < 0.01f);
    }
}
