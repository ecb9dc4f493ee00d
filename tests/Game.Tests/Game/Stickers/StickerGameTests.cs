using System.Globalization;
using static Game.StickerScreen;

namespace Game;

public sealed class StickerGameTests : IDisposable
{
    private readonly StickerScreen m_Screen = new();

    private TestGame Game => m_Screen.Game;

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void A_child_sticks_a_picture_together_and_finds_it_again_the_next_day()
    {
        var culture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            m_Screen.TapCard(0);
            Assert.InRange(Vector2.Distance(PlaceOf(Stickers[0]), new(0f, 224f)), 0f, 36f);
            m_Screen.Pull(1, new(-220.5f, 100f));
            m_Screen.LetGo();
            Game.Play("0+(-220,100) 1+(-120,100) . 1>(-130,220) . 1- 0-");
            Game.Run(0.5);
            Assert.Equal((1.5, 53.0), (Math.Round(Stickers[0].Transform.LocalScale.X, 2), Math.Round(Stickers[0].Transform.EulerAngles.Z)));

            m_Screen.Tap("tab-Shoes");
            m_Screen.Pull(1, new(250f, 60f));
            m_Screen.LetGo();
            Assert.Equal(3, Stickers.Count);
            m_Screen.Drag(PlaceOf(Stickers[0]), Bin);
            Assert.Equal([PUPPY, KITTEN], Ids);

            var meadow = Look();
            m_Screen.Tap("ChooseBackground");
            var picture = Look();
            Assert.True(Difference(meadow, picture) > 0.02f);
            string text = Stage.CreationToXML();

            // she closes the game at once
            Game.Tap("Save");
            Assert.Empty(m_Screen.Complaints);
            m_Screen.Restart();
            Assert.Equal(text, Stage.CreationToXML());
            Assert.InRange(Difference(picture, Look()), 0f, 0.001f);
            Assert.InRange(Difference(picture, StickerGameCreationData.CreationAsTexture!.GetPixels()), 0f, 0.001f);

            // it goes on growing from the size that it had, and no further than ever
            Game.Play("0+(-220,100) 1+(-120,100) . 1>(-100,100) .");
            Assert.Equal(1.8, Stickers[0].Transform.LocalScale.X, 2);
            Game.Play("1>(200,100) . 1- 0-");
            Assert.Equal(2.0, Stickers[0].Transform.LocalScale.X, 2);
            Assert.Empty(m_Screen.Complaints);
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void The_house_leads_to_the_menu_and_its_button_back_here_while_the_music_plays_on()
    {
        m_Screen.TapCard(0);
        m_Screen.Tap("ChooseBackground");
        Game.Tap("Save");
        Game.Tap("Home");
        Game.Run(3.0);
        Game.Tap("StickerGame");
        for (int i = 0; i < 200; i++, Game.Step())
            Assert.True(AudioManager.Instance!.IsPlayingMusic);
        Assert.Equal([KITTEN], Ids);
        Assert.NotNull(StickerGameCreationData.BackgroundTexture);
        Assert.Empty(m_Screen.Complaints);
    }

    [Fact]
    public void Every_entry_of_every_tab_gives_a_sticker_that_is_held_by_its_middle()
    {
        var tabs = Tabs.m_SubjectsList.Cast<StickerTab>().ToList();
        Assert.Equal(StickerSource.Kinds.Select(kind => ItemCatalogue.Instance.Items.Count(item => item.SubCategory == kind)),
            tabs.Select(tab => tab.m_ScrollData!.ComponentList.Count));
        Assert.All(tabs, tab => Assert.NotEmpty(tab.m_ScrollData!.ComponentList));
        foreach (var entry in tabs.SelectMany(tab => tab.m_ScrollData!.ComponentList))
        {
            var sticker = Put(entry.ItemId, 0f, 0f);
            var (shape, seen) = (sticker.Get<PolygonCollider>()!.Bounds, sticker.GetInChildren<SpriteRenderer>()!.Sprite!.Shape);
            Assert.Equal(entry.ItemId, Ids[0] + "_Icon");
            Assert.True(shape.Size.X > 0.7f * seen.Width && shape.Size.Y > 0.7f * seen.Height && seen.Center.Length() < 30f, $"{entry.ItemId}: {shape} around {seen}");
            Stage.RemoveAllStickers();
        }
    }

    [Fact]
    public void What_is_pulled_out_stays_under_a_resting_finger_while_the_panels_make_way_for_the_bin()
    {
        var bin = SceneObject.Find("Bin")!.Get<HighlightableButton>()!;
        Assert.True(bin.m_Sprite!.Bounds.Max.Y < -512f);
        m_Screen.Pull(2, new(100f, -200f));
        var pulled = SceneObject.FindAll<DraggableItemContainer>().Single(container => container.HasBeenCloned);
        Assert.Equal((new Vector2(100f, -200f), Vector3.One), (PlaceOf(pulled), pulled.Transform.LossyScale));
        Assert.Equal((true, true, Bin, "bin-open"), (Tabs.IsHidden, AreButtonsAway, PlaceOf(bin), bin.m_Sprite.CurrentSprite));

        // it doesn't shut before the sticker is in
        Game.Release(0);
        Game.StepUntil(() => !Game.Has("Vanishing"));
        Assert.Equal("bin-open", bin.m_Sprite.CurrentSprite);
        Game.Run(0.4);
        Assert.Equal((0, false, false, "bin"), (Stickers.Count, Tabs.IsHidden, AreButtonsAway, bin.m_Sprite.CurrentSprite));
        m_Screen.TapCard(2);
        Assert.Single(Stickers);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pull_that_is_broken_off_places_nothing_and_the_panels_come_back(bool isPaused)
    {
        m_Screen.Pull(0, new(0f, 200f));
        if (isPaused)
        {
            Engine.Current.SetPaused(true);
            Engine.Current.SetPaused(false);
        }
        else
            Touches.List.CancelAll();
        Game.Run(0.5);
        Assert.Equal((0, false, false), (Stickers.Count, Tabs.IsHidden, AreButtonsAway));

        m_Screen.LetGo();
        m_Screen.Pull(0, new(0f, 200f));
        Assert.True(AreButtonsAway);
        m_Screen.LetGo();
        Assert.Equal([KITTEN], Ids);
    }

    [Fact]
    public void The_panels_come_back_when_the_held_sticker_is_wiped()
    {
        m_Screen.TapCard(0);
        Game.Play("0+(0,224) .");
        SceneObject.FindFirst<StickerGameModuleExample>()!.ClearScene();
        Game.Run(0.5);
        Assert.Equal((0, false), (Stickers.Count, AreButtonsAway));
    }

    [Fact]
    public void A_double_tap_on_a_tab_means_that_tab_and_the_next_one_sends_the_panel_away()
    {
        Game.Tap(0f, -138f);
        Game.Run(0.3);
        Game.Tap(0f, -138f);
        Game.Run(0.7);
        Assert.False(Tabs.IsHidden);
        Game.Tap(0f, -138f);
        Assert.True(Tabs.IsHidden);
    }

    [Fact]
    public void The_chosen_tab_sends_the_panel_away_and_the_first_one_calls_it_back_with_its_row_in_place()
    {
        m_Screen.Tap("tab-Objects");
        Assert.Equal(("tab-Objects-active", 0f), (Tabs.m_SelectedStickerTab!.m_Sprite!.CurrentSprite, Tabs.m_SelectedStickerTab.Transform.LocalPosition.Z));
        Game.Drag(Card(5), Card(0));
        Assert.True(Tabs.m_ScrollItemController!.IsScrollingMomentum);
        Game.Tap("tab-Objects");
        var row = Row();
        Game.Run(1.0);
        Assert.True(Tabs.IsHidden);
        Tabs.Show();
        Game.Run(1.0);
        Assert.All(row.Zip(Row()), place => Assert.Equal(place.First, place.Second, 0.1f));

        m_Screen.Tap("tab-Objects");
        m_Screen.Tap("tab-SubCharacters");
        m_Screen.TapCard(1);
        Assert.Equal([PUPPY], Ids);

        static List<float> Row() => [.. Tabs.m_ScrollItemController!.ItemContainers.Select(place => place.Transform.LocalPosition.X)];
    }

    [Theory]
    [InlineData(500f, 200f)]
    [InlineData(-383f, 511f)]
    [InlineData(0f, -100f)]
    public void A_sticker_that_is_let_go_at_an_edge_stays_in_the_picture(float x, float y)
    {
        m_Screen.Pull(0, new(x, y));
        m_Screen.LetGo();
        AssertWithinReach(Stickers.Single());
        m_Screen.Drag(PlaceOf(Stickers[0]), new(x, y));
        AssertWithinReach(Stickers.Single());
    }

    [Theory]
    // made bigger, with one finger far down, and the other one lifts first
    [InlineData("0+(0,200) 1+(0,240) 0>(0,0)/1>(0,300) 0>(0,-250)/1>(0,480) 1- . 0-", true)]
    // beside a thumb that rests on the cloth
    [InlineData("1+(370,-400) 0+(0,224) 0>(50,100) 0-/1-", true)]
    [InlineData("1+(370,-400) 0+(0,224) 0>(0,-200) 0>(0,-400) 0-/1-", false)]
    public void With_two_fingers_on_the_glass_a_sticker_goes_only_where_she_carries_it(string gesture, bool stays)
    {
        StickerScreen.Put(StickerScreen.KITTEN);
        m_Screen.Game.Step();
        Game.Play(gesture);
        Game.Run(0.5);
        Assert.Equal(stays ? 1 : 0, Stickers.Count);
    }

    [Theory]
    [InlineData("0+(66,-257) 0>(70,-215) . 0-")]
    [InlineData("0+(66,-257) 0>(60,-299) . 0-")]
    public void A_card_is_tapped_also_by_a_finger_that_smears(string gesture)
    {
        Game.Play(gesture);
        Game.Run(0.5);
        Assert.Single(Stickers);
    }

    [Fact]
    public void A_sticker_that_is_let_go_in_full_swing_sticks_where_the_finger_left_it()
    {
        Game.Play("0+(-294,-257) 0>(-200,250)/0- .");
        Assert.Equal(new(-200f, 250f), PlaceOf(Stickers.Single()));
        Game.Play("0+(-200,250) 0>(200,50)/0- .");
        Assert.Equal(new(200f, 50f), PlaceOf(Stickers.Single()));
    }

    [Fact]
    public void No_touch_reaches_the_part_of_a_sticker_under_the_cloth()
    {
        Put(KITTEN, 0f, 0f, size: 2f);
        Game.Step();
        Game.Play("0+(0,-90)");
        Assert.Null(Stage.Held);
        Game.Play("0- 0+(0,0)");
        Assert.NotNull(Stage.Held);
    }

    [Fact]
    public void Every_press_brings_another_background_and_wiping_brings_the_meadow_back()
    {
        Engine.Current.Resources.Unloads = true;
        var meadow = Look();
        var before = meadow;
        for (int i = 0; i < 15; i++)
        {
            Game.Tap("ChooseBackground");
            var now = Look();
            Assert.True(Difference(before, now) > 0.02f);
            before = now;
            Resources.UnloadUnused();
        }
        m_Screen.TapCard(0);
        m_Screen.Tap("Clear");
        Assert.Equal(meadow, Look());
    }

    [Fact]
    public void What_she_does_right_after_the_press_does_not_change_what_is_kept()
    {
        m_Screen.TapCard(0);
        m_Screen.Tap("ChooseBackground");
        var picture = Look();
        Game.Play("0+(-270,-420)/1+(-90,-420) 0-/1- 0+(90,-420) 0-");
        Assert.True(CreationPersistencyManager.IsCreationDirectoryExisting(0));
        Game.Run(2.0);
        Assert.InRange(Difference(picture, Look()), 0f, 0.001f);
        Assert.Empty(m_Screen.Complaints);
    }

    [Fact]
    public void One_creation_is_saved_at_a_time_and_one_for_a_double_click()
    {
        var buttons = SceneObject.FindFirst<StickerGameModuleExample>()!;
        Game.Tap("Save");
        buttons.SaveScene();
        Game.WaitUntil(() => IsHeard("shutter"));
        Game.Tap("Save");
        m_Screen.Restart();
        Assert.Equal(0, CreationPersistencyManager.GetLastCreationSlot());
    }

    [Fact]
    public void A_save_that_fails_says_so_without_a_shutter_and_leaves_the_older_picture()
    {
        m_Screen.TapCard(0);
        m_Screen.Tap("Save");
        File.WriteAllText(CreationPersistencyManager.GetCreationDirectoryPath(CreationPersistencyManager.GetLastCreationSlot() + 1)[..^1], "in the way");
        Game.Run(2.0);
        m_Screen.TapCard(1);
        Game.Tap("Save");
        Game.WaitUntil(() => IsHeard("shutter") || Game.Has("Confirm"));
        Assert.False(IsHeard("shutter"));
        Game.Run(1.0);
        float dimming = SceneObject.FindFirst<Dimming>()!.Transform.Position.Z;
        Assert.All(SceneObject.Find("Controls")!.GetAllInChildren<Renderer>(), control => Assert.True(control.Transform.Position.Z > dimming));
        m_Screen.Tap("Confirm");
        Assert.Equal([PUPPY, KITTEN], Ids);
        m_Screen.Tap("Load");
        Assert.Equal([KITTEN], Ids);
    }

    [Fact]
    public void Each_of_twelve_tapped_kittens_is_seen()
    {
        for (int i = 0; i < 12; i++)
            m_Screen.TapCard(0);
        var places = Stickers.ConvertAll(PlaceOf);
        Assert.Equal(12, places.Count);
        Assert.All(places, place => Assert.True(places.Count(other => Vector2.Distance(place, other) < 80f) == 1, $"Another one lies on that at {place}."));
        Assert.All(Stickers, AssertWithinReach);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<Stickers>")]
    [InlineData("<Stickers><Sticker id=\"MirellePack_EnvironmentalElements_SubCharacters_01\"/></Stickers>")]
    public void The_album_button_takes_nothing_away_when_it_has_nothing_to_give(string? kept)
    {
        if (kept is not null)
            CreationPersistencyManager.SaveCreationXMLToDisk(0, kept);
        m_Screen.TapCard(0);
        m_Screen.TapCard(1);
        m_Screen.Tap("ChooseBackground");
        var picture = Look();
        m_Screen.Tap("Load");
        Assert.Equal([PUPPY, KITTEN], Ids);
        Assert.Equal(picture, Look());
        Assert.False(IsHeard("sparkle"));

        // what the disk has lost, this run still remembers
        m_Screen.Tap("Save");
        Directory.Delete(CreationPersistencyManager.GetCreationDirectoryPath(CreationPersistencyManager.GetLastCreationSlot()), recursive: true);
        m_Screen.TapCard(2);
        m_Screen.Tap("Load");
        Assert.Equal([PUPPY, KITTEN], Ids);
        Assert.Equal(picture, Look());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Whatever_three_fingers_do_a_tab_and_every_sticker_stay_within_reach(int seed)
    {
        var random = new Random(seed);
        var fingers = new WildFingers(random, oftenLetGo: 2 + seed, Game.Press, Game.Move, Game.Release);
        for (int round = 0; round < 12; round++)
        {
            for (int i = 0; i < 3 && Stage.CanAddStickers(SHEET); i++)
                Put(PUPPY, random.Next(-300, 300), random.Next(0, 400));
            for (int step = 0; step < 60; step++)
            {
                // never on the house, which ends it all
                fingers.DoSomething(new(random.Next(-384, 384), random.Next(2) == 0 ? random.Next(-320, -200) : random.Next(-512, 390)));
                Game.Step(random.Next(6));
            }
            fingers.LetGo();
            Game.Run(3.0);

            Assert.Empty(m_Screen.Complaints);
            Assert.False(AreButtonsAway);
            Assert.DoesNotContain(SceneObject.FindAll<DraggableItemContainer>(), container => container.HasBeenCloned);
            Assert.All(Stickers, AssertWithinReach);
            Assert.Equal(Enumerable.Range(0, Stickers.Count), Stickers.Select(sticker => (int)sticker.Transform.Position.Z));
            Assert.InRange(SceneObject.Find("tab-SubCharacters")!.Transform.Position.X, -250.1f, 330.1f);
        }

        m_Screen.Tap("Clear");
        m_Screen.Tap("tab-SubCharacters");
        if (Tabs.IsHidden)
            m_Screen.Tap("tab-SubCharacters");
        m_Screen.Tap("tab-Hats");
        m_Screen.Tap("tab-SubCharacters");
        m_Screen.TapCard(0);
        Assert.Equal([KITTEN], Ids);
    }

    private static void AssertWithinReach(Sticker sticker)
    {
        var middle = sticker.Get<Collider>()!.Bounds.Center;
        Assert.True(middle is { X: > -325f and < 325f, Y: > -5f and < 453f }, $"A sticker lies at {middle}.");
    }

    /// <summary>The picture as its thumbnail would show it.</summary>
    private static Color[] Look() => StickerGameManager.Instance!.RenderToTexture(StickerGameManager.Instance.m_CreationCamera, 256, 192, useMipmaps: true)!.GetPixels();

    private static float Difference(Color[] a, Color[] b) => a.Zip(b, (p, q) => Math.Abs(p.R - q.R) + Math.Abs(p.G - q.G) + Math.Abs(p.B - q.B)).Average() / 3f;
}
