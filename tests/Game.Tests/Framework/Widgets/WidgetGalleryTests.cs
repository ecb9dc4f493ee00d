/*
 * Plays gestures on the gallery's widgets and compares what they report, show and where they come
 * to rest. A test turns to its page with TurnTo, then Play finds a widget by name, registers this
 * class as its observer and performs the gesture around the widget's position. Reports are
 * collected in m_Heard in the order they arrive, and Heard joins them into one line to compare.
 * Dispose looks through the game's log, so an error line fails a test whose own checks have
 * passed.
 */
namespace Game;

/// <summary>The widgets as the gallery's pages have them, played by fingers in the whole game.</summary>
public sealed class WidgetGalleryTests : IDisposable, IObserver
{
    private readonly TestGame m_Game = new(start: WidgetGallery.Start);
    private readonly List<string> m_Heard = [];

    public WidgetGalleryTests() => m_Game.Run(0.5);

    /// <summary>
    /// Drops the word Button from the reports, so ButtonDown reads as Down in the expected strings.
    /// </summary>
    private string Heard => string.Join(' ', m_Heard).Replace("Button", "");

    public void Dispose()
    {
        // The lines are gathered before the game is disposed and judged after it, so a failing
        // check cannot leave the game running.
        string[] errors = [.. m_Game.Lines.Where(line => line.StartsWith("Error", StringComparison.Ordinal) || line.Contains("already exists"))];
        m_Game.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>
    /// Floats are rounded to whole numbers: a slider's 59.375 is heard as 59.
    /// </summary>
    void IObserver.OnNotify(ISubject subject, object? args) => m_Heard.Add(args is float value ? $"{MathF.Round(value)}" : $"{args}");

    /// <summary>
    /// In a gesture the digit is the finger; + puts it down, &gt; moves it, - lifts it and a dot
    /// waits. A press alone changes the face but not the state. Two taps lead back to off, and a
    /// finger that slides away before it lifts ends in Cancel and changes nothing.
    /// </summary>
    [Theory]
    [InlineData("Faces", "0+(0,0)", "Down", false, "1")]
    [InlineData("Faces", "0+(0,0) 0-", "Down Fire", true, "1")]
    [InlineData("Faces", "0+(0,0) 0- 0+(0,0) 0-", "Down Fire Down Fire", false, "off")]
    [InlineData("Faces", "0+(0,0) 0>(0,-90) 0-", "Down Up Cancel", false, "off")]
    [InlineData("Clips", "0+(0,0) 0- . . . . . . . . . . . . . . . . . .", "Down Fire", true, "2")]
    [InlineData("Clips", "0+(0,0) 0>(0,-90)", "Down Up", false, "off")]
    public void A_toggle_shows_a_press_and_changes_only_when_it_fires(string name, string gesture, string heard, bool isOn, string face)
    {
        var toggle = Play<UIToggleButton>(name, gesture);
        Assert.Equal((heard, isOn, face), (Heard, toggle.m_ButtonOn, toggle.m_Sprite!.CurrentSprite));
    }

    [Fact]
    public void Of_a_radio_group_one_stays_on_and_all_are_marked_while_one_is_held()
    {
        var group = SceneObject.FindFirst<ToggleButtonGroup>()!;
        group.RegisterObserver(this);
        foreach (string name in new[] { "Radio3", "Radio2", "Radio2" })
            m_Game.Tap(name);
        // The second tap on Radio2 is reported again but does not switch it off, so the group
        // keeps one choice.
        Assert.Equal("3 2 2", Heard);
        Assert.Equal([false, true, false], group.m_ToggleBtnList.Select(toggle => toggle.m_ButtonOn));
        // The finger is left down on purpose, for the marking is checked while one button is held.
        Play<UIToggleButton>("Radio1", "0+(0,0)");
        Assert.All(group.m_ToggleBtnList, toggle => Assert.Equal(BaseTouchable.BaseTouchableState.isDeactive, toggle.m_State));
    }

    /// <summary>
    /// The knob runs from -100 to 100 for values from 0 to 100, so a finger at 60 gives 80 and one
    /// at 300 is held at 100. The presses at 150 and -150 hit the step buttons: one step moves the
    /// knob by 18.75, from 50 to 59.375 or 40.625. Waiting with the finger down adds no second step
    /// here.
    /// </summary>
    [Theory]
    [InlineData("Slider", "0+(-50,0) 0-", "25", -50f, 0f)]
    [InlineData("Slider", "0+(0,0) 0>(60,90) 0>(300,0) 0-", "50 80 100", 100f, 0f)]
    [InlineData("Slider", "0+(150,0) . . 0-", "59", 18.75f, 0f)]
    [InlineData("Slider", "0+(-150,0) 0-", "41", -18.75f, 0f)]
    [InlineData("Upright", "0+(0,-110) 0-", "0", 0f, -95f)]
    public void A_slider_follows_the_finger_and_its_step_buttons(string name, string gesture, string heard, float knobX, float knobY)
    {
        var slider = Play<UISlider>(name, gesture);
        Assert.Equal(heard, Heard);
        Assert.InRange(Vector3.Distance(new(knobX, knobY, 0f), slider.m_Slider!.LocalPosition), 0f, 0.01f);
    }

    [Fact]
    public void A_slider_whose_ends_coincide_stays_as_it_is()
    {
        var slider = new SceneObject("Point").Add(new UISlider { m_MinValue = 1f });
        slider.CurrentValue = 1f;
        slider.UpdateRatio(new() { position = new(10f, 10f) });
        // The ratio must remain a plain number; dividing zero by a span of zero would give NaN.
        Assert.Equal(0.5f, slider.Ratio);
    }

    /// <summary>
    /// A move within the same half is not reported again. Leaving the pad and lifting the finger
    /// both end in NONE with both faces up.
    /// </summary>
    [Theory]
    [InlineData("0+(-60,0) 0>(-50,0)", "LEFT", "back-down back-up")]
    [InlineData("0+(-60,0) 0>(60,0)", "LEFT RIGHT", "back-up back-down")]
    [InlineData("0+(-60,0) 0>(-60,90)", "LEFT NONE", "back-up back-up")]
    [InlineData("0+(60,0) 0-", "RIGHT NONE", "back-up back-up")]
    public void A_finger_slides_from_one_direction_to_the_other(string gesture, string heard, string faces)
    {
        var pad = Play<UIDirectionalButton>("Pad", gesture);
        Assert.Equal((heard, faces), (Heard, $"{pad.m_ButtonLeft!.m_Sprite!.CurrentSprite} {pad.m_ButtonRight!.m_Sprite!.CurrentSprite}"));
    }

    [Theory]
    [InlineData("Dialog", "DIALOG_PROMPT", "Confirm")]
    [InlineData("Message", "USER_INTEREST_POPUP", "MessageOK")]
    public void A_button_opens_a_popup_in_front_of_the_overlay(string button, string view, string answer)
    {
        m_Game.Tap(button);
        m_Game.Run(1);
        Assert.Equal(view, FlowManager.Instance.CurrentView!.Key);
        // A smaller Z lies nearer to the viewer, so the popup's button must have the lower one.
        Assert.True(SceneObject.Find(answer)!.Transform.Position.Z < SceneObject.Find("Overlay(Clone)")!.Transform.Position.Z);
        m_Game.Tap(answer);
        m_Game.Run(1);
        Assert.Equal("SPLASH", FlowManager.Instance.CurrentView!.Key);
    }

    /// <summary>
    /// Longer pulls upwards end on higher numbers, while the long pull downwards ends on Hat 12,
    /// which it can reach only by passing the first hat and going round.
    /// </summary>
    [Theory]
    [InlineData("0+(0,0) 0>(0,50) 0-", "Hat 3")]
    [InlineData("0+(0,0) 0>(0,100) 0-", "Hat 4")]
    [InlineData("0+(0,200) 0>(0,0) 0>(0,-160) 0-", "Hat 12")]
    [InlineData("0+(0,0) 0>(0,70) 0- . . 0+(0,0) 0>(0,5) 0- . 0+(0,0) 0-", "Hat 4")]
    [InlineData("0+(165,0) 0-", "Hat 4")]
    public void The_wheel_never_ends_and_settles_with_a_hat_on_its_line(string gesture, string hat)
    {
        TurnTo(3);
        var wheel = Play<LoopingScrollManager>("Wheel", gesture);
        // Gives the wheel time to glide out and settle before its hat is read.
        m_Game.Run(1.5);
        Assert.Equal((hat, hat), (wheel.GetSelectedComponent()!.Name, Line("LoopingScrollManager")));
        // Settled means exactly on the line, not merely nearer to it than the other hats.
        Assert.Equal(0f, wheel.GetSelectedComponent()!.Transform.LocalPosition.Y, 0.0001f);
        // Five hats are active, 0.6 apart and centred on the line; those further out must be
        // switched off.
        Assert.Equal([-1.2f, -0.6f, 0f, 0.6f, 1.2f], wheel.m_ComponentList.Where(item => item.IsActive).Select(item => MathF.Round(item.Transform.LocalPosition.Y, 2)).Order());
    }

    [Fact]
    public void A_wheel_that_is_held_sounds_until_it_is_gone()
    {
        TurnTo(3);
        var wheel = Play<LoopingScrollManager>("Wheel", "0+(0,0)");
        Assert.True(AudioManager.Instance!.IsLoopingSFXPlaying("Velloway_ScrollingWheel"));
        // No lift follows, so the wheel itself has to stop the looping sound when it goes.
        wheel.Owner.Destroy();
        m_Game.Run(0.5);
        Assert.False(AudioManager.Instance.IsLoopingSFXPlaying("Velloway_ScrollingWheel"));
    }

    // Coasting from 300 units a second goes 110 more.
    [Theory]
    [InlineData("List", "0+(0,0) 0>(0,9) 0-", 0f)]
    [InlineData("List", "0+(0,0) 0>(0,11) 0-", 0f)]
    [InlineData("List", "0+(0,0) 0>(0,11) 0>(0,61) 0-", 160f)]
    [InlineData("List", "0+(0,0) 0>(0,11) 0>(0,61) 0>(0,99)/0-", 160f)]
    [InlineData("List", "0+(0,0) 0>(0,11) 0>(0,61) . . . . . . . 0-", 50f)]
    [InlineData("List", "0+(0,0) 0>(0,11) 0>(0,61) . . 0>(0,63) 0-", 52f)]
    [InlineData("List", "0+(0,0) 0>(0,-20) 0>(0,-100) 0-", 0f)]
    [InlineData("List", "0+(0,-260) 0>(0,-240) 0>(0,400) 0-", 660f)]
    [InlineData("List", "0+(0,0) 1+(0,-200) 0>(0,11) 1>(0,-100) 1>(0,0) 1- 0>(0,61) . . . . . . . 0-", 50f)]
    [InlineData("Rail", "0+(0,0) 0>(-11,0) 0>(-61,40) 0-", 160f)]
    public void A_view_follows_the_first_finger_and_coasts_after_a_flick(string name, string gesture, float way)
    {
        // The first 10 units or so only decide that this is a drag: 9 and 11 move nothing, and
        // from 11 to 61 the content goes 50. With the coasting that makes 160. A finger that rests
        // before it lifts leaves no speed, hence 50 or 52. From -240 to 400 would be 640 and 110
        // more, but the content ends at 660. Pulled the wrong way, it returns to 0.
        TurnTo(3);
        var view = Play<ScrollableView>(name, gesture);
        m_Game.Run(1);
        Assert.Equal(way, Math.Abs(view.GetScrollingObjectTopOrLeft() - view.GetScrollViewTopOrLeft()), 1f);
        // One beginning and one end are heard even when a second finger joins in, for only the
        // first one counts.
        Assert.Equal(["Began", "Ended"], m_Heard.Where(phase => phase != "Moved"));
    }

    [Fact]
    public void Content_that_becomes_shorter_than_the_window_stays_at_the_top()
    {
        TurnTo(3);
        var view = Play<ScrollableView>("List", "0+(0,0) 0>(0,11) 0>(0,200) 0-");
        // Shrinks the content while it is scrolled, so its old place no longer fits the window.
        view.m_ScrollingObject!.Get<BoxCollider>()!.Size = new(320f, 100f, 0f);
        Play<ScrollableView>("List", ". . 0+(0,0) 0>(0,-11) 0>(0,-100) 0-");
        view.MoveWithDelta(0f);
        Assert.Equal(view.GetScrollViewTopOrLeft(), view.GetScrollingObjectTopOrLeft(), 0.01f);
    }

    [Fact]
    public void A_button_in_a_view_stays_clipped_when_pressed_and_fires_only_for_a_tap_on_what_is_seen()
    {
        TurnTo(3);
        var button = SceneObject.Find("RowButton6")!.Get<UIButton>()!;
        int fired = 0;
        button.ButtonFiredResponse += () => fired++;
        // The finger stays down, because the picture has to show the pressed face.
        Play<UIButton>("RowButton6", "0+(0,22)");
        Assert.Equal("accept-down", button.m_Sprite!.CurrentSprite);
        var picture = m_Game.Picture();
        // Above its middle the button is seen, below it the window's edge cuts it off. A pressed
        // sprite drawn without the clipping would be green at both places.
        Assert.Equal((true, false), (IsGreen(14f), IsGreen(-14f)));

        // The lift ends the first press, which fires. The second press lies on the part that is
        // cut off and must not.
        Play<UIButton>("RowButton6", "0- 0+(0,-10) 0-");
        Assert.Equal(1, fired);
        // Moving 12 units is enough to become a scroll, so the count stays at one.
        Play<UIButton>("RowButton6", "0+(0,22) 0>(0,34) 0-");
        Assert.Equal(1, fired);

        m_Game.Tap("RowButton2");
        Assert.Equal("Row 2 fired", Line("ScrollableView"));

        // World units have their origin in the middle of the screen, at pixel 384, 512. Starting
        // at 354 puts the strip of 60 pixels around the button's centre.
        bool IsGreen(float y) => picture.GetPixels((int)button.Transform.Position.X + 354, (int)(button.Transform.Position.Y + y) + 512, 60, 1).Any(pixel => pixel.G > pixel.R + 0.15f);
    }

    [Fact]
    public void Motion_goes_on_after_a_popup_has_switched_its_screen_off()
    {
        TurnTo(2);
        var (pulse, shine) = (SceneObject.FindFirst<AnimationEffects>()!, SceneObject.FindFirst<UIShineEffect>()!.m_Renderer!.Material);
        SceneObject.FindFirst<AnimationLoopManager>()!.loopAnimation!.Completed += (_, clip) => m_Heard.Add($"{clip}");
        m_Game.Run(1.2);
        CoverByDialog();
        var (scales, places) = (new HashSet<float>(), new HashSet<float>());
        // Takes 20 samples over four seconds. Motion that had stopped with the page would give the
        // same values again and again, and the sets would stay small.
        for (int i = 0; i < 20; i++)
        {
            m_Game.Run(0.2);
            scales.Add(pulse.Transform.LocalScale.X);
            places.Add(shine.GetFloat("_ShineLocation"));
        }
        Assert.True(scales.Count > 10 && places.Count > 3 && Heard.StartsWith("1 0", StringComparison.Ordinal), $"{scales.Count} {places.Count} {Heard}");

        // Counts from the open page, so this goes one page on, to the one with the wheel.
        TurnTo(2);
        var wheel = Play<LoopingScrollManager>("Wheel", "0+(0,0) 0>(0,50) 0-");
        // Covers the wheel while it is still between two hats. Once its page is back it must
        // finish the way to the line.
        CoverByDialog();
        m_Game.Run(1);
        Assert.Equal(0f, wheel.GetSelectedComponent()!.Transform.LocalPosition.Y, 0.0001f);
    }

    [Fact]
    public void Playing_sprites_a_gliding_wheel_and_a_coasting_view_make_no_garbage()
    {
        TurnTo(3);
        // With no layer to draw, the cameras add nothing to the memory that is counted.
        SceneObject.FindAll<Camera>().ForEach(camera => camera.LayerMask = 0);
        var clips = new SceneObject("Clips").Add(new KorvoSpriteAnimationData { AnimationClips = [MotionPage.Count(KorvoSpriteAnimationClip.eWrapMode.PING_PONG)] });
        // A high rate makes the sprite change its frame within the few steps that are measured.
        clips.AnimationClips[0].FPS = 64f;
        clips.Owner.Add(new KorvoAnimatedSprite { AnimationData = clips, PlayAutomaticallyOnStart = true });
        var (wheel, view) = (SceneObject.FindFirst<LoopingScrollManager>()!, SceneObject.Find("List")!.Get<ScrollableView>()!);
        // The cell that listens to the view is taken off, so that only the view's own work is
        // measured.
        view.UnregisterObserver(view.GetInParents<Cell>()!);
        wheel.MoveComponentsAnimation(1f);
        view.OnTouchMoved(new() { position = new(0f, 20f) });
        // The step puts time between the two moves, from which the view gets a speed to coast
        // with.
        m_Game.Step();
        view.OnTouchMoved(new() { position = new(0f, 60f) });
        view.OnTouchEnded(default);
        Assert.Equal(0, Garbage.Of(() => m_Game.Step(4)));
        // The distance proves that the view really was coasting while the memory was counted; a
        // view at rest would pass the check for nothing.
        Assert.InRange(view.GetScrollingObjectTopOrLeft() - view.GetScrollViewTopOrLeft(), 140f, 150f);
    }

    [Fact]
    public void Pictures_follow_the_language_and_boxes_their_slider()
    {
        TurnTo(4);
        // There is a German picture but none for French, which falls back to the English one.
        foreach (string line in new[] { "de: hello_DE", "fr: hello_EN" })
        {
            m_Game.Tap("Language");
            Assert.Equal(line, Line("LocalizedSprite"));
        }
        Assert.Equal(("9 × 3 tiles", "6 × 2 tiles"), (Line("AutoTileUV"), Line("KeepTilingRatio")));

        // 1.2 × 180, less two ends of about 20
        Play<UISlider>("Size", "0+(47.5,0) 0-");
        Assert.Equal("180 units", SceneObject.Find("Number")!.Get<TextMesh>()!.Text);
        Assert.InRange(EndOf("Stretched"), 176f, 180f);
        // The tiled box grows by whole pieces of 42, so its end lies at 210 and not at the
        // stretched box's place.
        Assert.Equal(5 * 42f, EndOf("Tiled"), 0.01f);
        // At the slider's lowest value the end must stop at zero and not turn negative.
        Play<UISlider>("Size", "0+(-95,0) 0-");
        Assert.Equal(0f, EndOf("Tiled"), 0.01f);

        static float EndOf(string box) => SceneObject.Find(box)!.Get<ScalableBox>()!.m_RightPiece!.Transform.LocalPosition.X;
    }

    [Fact]
    public void An_upright_box_measures_its_turned_pieces_by_their_height()
    {
        TurnTo(4);
        var box = SceneObject.Find("Tiled")!.Get<ScalableBox>()!;
        box.m_MiddlePiece!.Transform.LocalScale = Vector3.One;
        // After a quarter turn the box's own X axis points up, which is why the check below reads
        // world Y.
        box.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2f);
        // This second box shares the pieces of the first and lays them out vertically.
        box.Owner.Add(new ScalableBox
        {
            m_LeftPiece = box.m_LeftPiece, m_MiddlePiece = box.m_MiddlePiece, m_RightPiece = box.m_RightPiece, m_ExpendAnchor = box.m_ExpendAnchor,
            m_ExpandVertically = true, m_DefaultSize = 180f,
        });
        m_Game.Step(2);
        Assert.Equal(5 * 42f, box.m_RightPiece!.Transform.Position.Y - box.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void A_window_that_hangs_over_the_screens_edge_is_cut_to_it()
    {
        TurnTo(3);
        var view = SceneObject.Find("List")!.Get<ScrollableView>()!;
        // Lifts the window until its upper part passes the screen's edge at 512.
        view.Transform.Position = view.Transform.Position with { Y = 500f };
        float bottom = view.Get<BoxCollider>()!.Bounds.Min.Y;
        view.m_IsClipBoxToScreen = true;
        view.UpdateBoundingBox();
        Assert.Equal(512f, view.GetScrollViewTopOrLeft(), 0.01f);
        // The bottom stays where it was: the box is cut at the top, not pushed down as a whole.
        Assert.Equal(bottom, view.Get<BoxCollider>()!.Bounds.Min.Y, 0.01f);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_loops_marked_frame_sounds_unless_mail_is_being_sent(bool sendsMail, bool sounds)
    {
        TurnTo(2);
        var loop = SceneObject.FindFirst<AnimationLoopManager>()!;
        if (sendsMail)
            loop.SendMail();
        bool heard = false;
        // Asks at the moment of the marked frame, and keeps the answer once it was true, for the
        // clip may be over before the run ends.
        loop.loopAnimation!.FrameEvent += (_, _, _, _) => heard |= SceneObject.FindAll<SoundSource>().Any(source => source.IsPlaying && source.Clip == loop.sfxListToPlayOnAnimationTrigger[0]);
        m_Game.Run(1.2);
        Assert.Equal(sounds, heard);
    }

    [Fact]
    public void The_kits_small_parts_follow_what_they_watch()
    {
        TurnTo(5);
        var (line, tag) = (SceneObject.FindFirst<LineRenderer>()!, SceneObject.FindFirst<ESRBTag>()!.m_Tag!.Owner);
        Assert.InRange(line.Bounds.Size.X, 70f, 90f);
        Assert.Equal((true, "not reachable"), (tag.IsActive, Line("ToggleInternet")));
        // Changes the network under the running page, whose line has to follow without a tap on
        // that widget.
        Network.Kind = NetworkKind.Local;
        foreach (string button in new[] { "Reword", "Rating", "Challenge" })
            m_Game.Tap(button);
        Assert.Equal((220f, false, "reachable"), (MathF.Round(line.Bounds.Size.X), tag.IsActive, Line("ToggleInternet")));
        Assert.Equal([90f, 335f], SceneObject.FindAll<KUIScrollRect>().Select(list => list.Rectangle.Height));

        // With nothing selected, the first arrow key has to find a control by itself.
        EventSystem.Current!.SelectedObject = null;
        m_Game.Hit(Key.Down);
        Assert.Equal("Shapes", EventSystem.Current.SelectedObject?.Name);

        var shake = Play<ShakeButtonEffect>("Shake", "0+(0,0) . .");
        Assert.NotEqual(shake.m_InitialPosition, shake.Transform.LocalPosition);
        m_Game.Play("0- .");
        // The comparison is exact: after the lift no remainder of the shaking may be left.
        Assert.Equal(shake.m_InitialPosition, shake.Transform.LocalPosition);
    }

    /// <summary>
    /// Random fingers have no expected result; the test lives from the log check in Dispose.
    /// </summary>
    [Fact]
    public void Every_page_bears_wild_fingers()
    {
        // The fixed seed repeats the same gestures on each run, so a failure can be played again.
        var chance = new Random(3);
        for (int page = 0; page < 6; page++)
        {
            for (int i = 0; i < 30; i++)
                m_Game.Play($"0+{Place()} 1+{Place()} 0>{Place()}/1- 0-");
            m_Game.Hit(Key.Escape);
            m_Game.Run(0.5);
            // A popup that is still open would cover the Next button.
            if (m_Game.Has("MessageOK"))
                m_Game.Tap("MessageOK");
            m_Game.Run(0.7);
            m_Game.Tap("Next");
        }
        // The sixth tap on Next comes round to the first page, which holds the radio buttons.
        Assert.True(m_Game.Has("Radio1"));

        string Place() => $"({chance.Next(-380, 380)},{chance.Next(-500, 400)})";
    }

    private static string Line(string widget) => SceneObject.Find(widget + "Cell")!.Get<Cell>()!.Line;

    /// <summary>Counted from the page that is open, which is number 1.</summary>
    private void TurnTo(int page)
    {
        for (int i = 1; i < page; i++)
            m_Game.Tap("Next");
        m_Game.Run(page == 3 ? 0.5 : 0.1);
    }

    /// <summary>The gesture's places count from the widget.</summary>
    private T Play<T>(string name, string gesture) where T : Component
    {
        // Registers before the gesture starts, so that the first press is already heard. A widget
        // that is no subject is played all the same.
        var widget = SceneObject.Find(name)!.Get<T>()!;
        (widget as ISubject)?.RegisterObserver(this);
        m_Game.Play(gesture, widget.Transform.Position.AsVector2());
        return widget;
    }

    /// <summary>
    /// Switches the page off, opens a dialog over it and closes that with Escape, then switches the
    /// page on again. Both waits let the dialog come and go first.
    /// </summary>
    private void CoverByDialog()
    {
        var page = SceneObject.Find("Page")!;
        page.IsActive = false;
        new DialogBuilder { MessageText = "Wait" }.ShowDialog();
        m_Game.Run(0.5);
        m_Game.Hit(Key.Escape);
        m_Game.Run(0.5);
        page.IsActive = true;
    }
}
