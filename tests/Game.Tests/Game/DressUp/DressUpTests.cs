namespace Game;

public sealed class DressUpTests : IDisposable
{
    private const float ROW = -437f;
    private const float FIRST_THING = -207f;
    private const float THING_WIDTH = 120f;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestGame m_Game;

    public DressUpTests()
    {
        m_Game = new TestGame(m_Folder);
        m_Game.GoToDressUp();
    }

    public void Dispose()
    {
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    private static List<DraggableItemContainer> Held => SceneObject.FindAll<DraggableItemContainer>().FindAll(container => container.HasBeenCloned);

    private static int OnStage => SceneObject.FindFirst<DraggableObjectsManager>()!.TotalDraggablesCount;

    [Fact]
    public void A_child_makes_a_picture_and_keeps_it()
    {
        Open("backgrounds");
        TapThing(2);
        Open("clothes");
        TapThing(1);
        Open("accessories");
        TapThing(0);
        m_Game.Run(0.6);

        // let go in the frame right after the last move
        PullOut(1, new(250f, 200f));
        Open("text-bubbles");
        PullOut(0, new(-200f, 300f));
        ScreenKeyboard.Type("Me");
        m_Game.Step(2);
        Assert.True(IsWriting());
        Open("decorations");
        Assert.False(IsWriting());
        Assert.Equal(3, OnStage);

        var before = m_Game.Picture();
        m_Game.Tap("Save");
        string folder = Path.Combine(Folders.Album, "Sharing");
        m_Game.StepUntil(() => m_Game.Has("DialogPrompt"));
        var saved = Texture.FromEncoded(File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder))))!;
        Assert.Equal(new Vector2(1536f, 1728f), saved.Size);

        // as it was on the screen: the wall, the doll's face, the dropped hat; without the buttons in the corners and the tray below
        foreach (var place in new Vector2[] { new(-350f, 100f), new(0f, 200f), new(250f, 200f), new(-200f, 330f), new(0f, -330f) })
            Assert.Equal(0f, Difference(Screen(before, place), Saved(place)), 0.1f);
        Assert.True(Difference(Screen(before, new(-326f, 490f)), Saved(new(-326f, 490f))) > 0.3f);

        static bool IsWriting() => SceneObject.FindAll<MirelleUITextField>().Exists(field => field.IsEditingText);

        Color Saved(Vector2 place) => saved.GetPixel((int)(2f * (place.X + 384f)), (int)(2f * (place.Y + 352f)));
    }

    [Fact]
    public void What_changes_after_the_press_is_not_in_the_picture_and_its_art_is_fine()
    {
        var camera = SceneObject.Find("PictureCamera")!.Get<Camera>()!;
        var area = GenericFunctions.GetAreaToRender(camera);
        var drawnAtOnce = GenericFunctions.RenderToTexture(camera, 1536, 2048, new(0f, 2f * area.Y, 1536f, 2f * area.Height)).GetPixels();
        var recorded = camera.Record(area, density: 2);

        foreach (var thing in SceneObject.FindAll<SpriteRenderer>())
            thing.Sprite?.Texture.DestroyNow();
        var saving = recorded.ToPngInBackground();
        recorded.DestroyNow();
        Assert.InRange(drawnAtOnce.Zip(Decode(saving).GetPixels(), (a, b) => Math.Abs(a.G - b.G)).Average(), 0f, 0.001f);

        static Texture Decode(Task<byte[]> png) => Texture.FromEncoded(png.Result)!;
    }

    [Fact]
    public void A_popup_hides_the_tray_and_gives_it_back_as_it_was()
    {
        Open("accessories");
        Assert.Equal(3, Tabs());
        GenericFunctions.ShowKorvoMessageBox("Hello");
        m_Game.Run(1.0);
        Assert.Equal((0, false), (Tabs(), m_Game.Has("Home")));
        GenericFunctions.TriggerCloseFlowAction();
        m_Game.Run(1.0);
        Assert.Equal((3, true), (Tabs(), m_Game.Has("Home")));

        // a tray in mid-slide goes on
        m_Game.Tap("Back");
        m_Game.Run(0.2);
        GenericFunctions.ShowKorvoMessageBox("Hello");
        m_Game.Run(1.0);
        GenericFunctions.TriggerCloseFlowAction();
        m_Game.Run(1.0);
        Assert.True(AssetsSelector.Instance.IsOpened);
        Open("clothes");
        Assert.Equal(5, Tabs());

        static int Tabs() => SceneObject.FindAll<SubCategoryButton>().Count;
    }

    [Fact]
    public void What_she_carries_to_the_bin_lies_before_the_tray_but_not_before_a_popup()
    {
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        var (place, layer) = (bubble.Transform.Position, bubble.Layer);
        var lid = SceneObject.FindFirst<TrayBin>()!.m_Open!;
        m_Game.Press(0, new(place.X, place.Y));
        m_Game.Step();
        m_Game.Move(0, new(0f, -330f));
        m_Game.Step(2);
        Assert.Equal((false, false), (layer == bubble.Layer, lid.IsActive));

        // let go there, it would fall in
        m_Game.Move(0, new(0f, -400f));
        m_Game.Step(2);
        Assert.True(lid.IsActive);
        GenericFunctions.ShowKorvoMessageBox("Your picture is saved!");
        m_Game.Run(1.0);
        Assert.Equal(layer, bubble.Layer);
    }

    [Fact]
    public void The_tray_opens_what_was_pressed_and_marks_what_she_wears()
    {
        Open("clothes");
        Assert.Equal("-", Marked());
        TapTab(2);
        Assert.Equal("MirellePack_Clothes_Dresses_01", Marked());
        TapThing(3);
        Assert.Equal("MirellePack_Clothes_Dresses_04", Marked());
        TapTab(0);
        TapThing(1);
        Assert.Equal("MirellePack_Clothes_Tops_02", Marked());
        m_Game.Run(0.4);
        m_Game.Tap("Restart");
        m_Game.Step(2);
        Assert.Equal("-", Marked());

        // nothing happens to who presses while the tray slides
        m_Game.Tap("Back");
        m_Game.Run(0.1);
        m_Game.Tap("Back");
        m_Game.Run(1.0);
        Assert.True(AssetsSelector.Instance.IsOpened);

        static string Marked() => SceneObject.FindAll<ItemContainer>().Find(c => c.ScrollDataItem is { ItemIsHighlighted: true })?.m_ItemId ?? "-";
    }

    [Fact]
    public void Starting_anew_empties_the_picture_and_home_leads_out_once()
    {
        Open("decorations");
        TapThing(1);
        m_Game.Run(0.7);
        PullOut(2, new(200f, 0f));
        Assert.Equal(2, OnStage);

        // what the doll says is thrown away like anything else, and comes back to where it was
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        var (place, size) = (bubble.Transform.Position, bubble.Transform.LocalScale);
        m_Game.Drag(new(place.X, place.Y), new(0f, -400f));
        Assert.Equal((false, 2), (bubble.Exists(), OnStage));
        m_Game.Run(0.4);
        m_Game.Tap("Restart");
        m_Game.Step();
        bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        Assert.Equal((0, place, size), (OnStage, bubble.Transform.Position, bubble.Transform.LocalScale));

        m_Game.Run(0.4);
        m_Game.Tap("Home");
        TapThing(0);
        m_Game.Run(0.1);
        Assert.Equal(0, OnStage);
        m_Game.Run(5.0);
        Assert.Equal("MAIN_MENU", CurrentView);
        m_Game.Tap("Play");
        m_Game.Run(6.0);
        Assert.Equal("DRESS_UP", CurrentView);
        Open("decorations");
        TapThing(1);
        m_Game.Run(0.7);
        Assert.Equal(1, OnStage);
        Assert.Empty(m_Game.Complaints);
    }

    [Theory]
    [InlineData(0.0)]
    [InlineData(0.3)]
    public void Who_also_presses_the_back_key_on_the_way_home_can_go_on_playing(double secondsLater)
    {
        m_Game.Tap("Home");
        m_Game.Run(secondsLater);
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
        m_Game.Run(6.0);
        Assert.Equal("MAIN_MENU", CurrentView);
        m_Game.Tap("Play");
        m_Game.Run(6.0);
        Assert.Equal("DRESS_UP", CurrentView);
    }

    [Fact]
    public void A_failed_save_is_told_even_when_the_screen_is_changing()
    {
        GameManager.Instance.LoadMainMenu();
        GenericFunctions.ShowSaveFailedPopup();
        m_Game.Run(5.0);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        m_Game.Tap("Confirm");
        m_Game.Run(0.5);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void A_message_that_comes_on_the_way_home_can_be_closed_and_the_way_goes_on()
    {
        m_Game.Tap("Home");
        m_Game.Step(2);
        GenericFunctions.ShowKorvoMessageBox("Your picture is saved!");
        m_Game.Run(4.0);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        m_Game.Tap("Confirm");
        m_Game.Run(0.5);
        Assert.Equal("DRESS_UP", CurrentView);
        m_Game.Run(5.0);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Theory]
    [InlineData("0+(-207,-437) 0-/1+(-207,-437) 1-")]
    [InlineData("1+(0,900) 0+(-207,-437) 0- 1-")]
    public void A_tap_counts_whatever_the_other_hand_begins_meanwhile(string gesture)
    {
        Open("accessories");
        m_Game.Play(gesture);
        m_Game.Run(1.0);
        Assert.Equal(1, OnStage);
    }

    [Theory]
    [InlineData("accessories", "Tab1")]
    [InlineData("text-bubbles", "Tab1")]
    [InlineData("decorations", "Back")]
    public void A_tapped_thing_arrives_whatever_is_pressed_meanwhile(string category, string pressed)
    {
        Open(category);
        TapThing(1);
        m_Game.Tap(pressed);
        m_Game.Run(1.0);
        Assert.Equal(1, OnStage);
    }

    [Fact]
    public void What_is_let_go_in_full_swing_lies_where_the_finger_left_it()
    {
        Open("decorations");
        m_Game.Play(FormattableString.Invariant($"0+({FIRST_THING + THING_WIDTH},{ROW}) 0>(-200,250)/0- ."));
        var thing = Assert.Single(SceneObject.FindAll<DraggableObject>(), thing => thing.AssetNameWithIndex.Length > 0);
        Assert.InRange(Vector2.Distance(new(-200f, 250f), thing.Transform.Position.AsVector2()), 0f, 3f);
        m_Game.Play("0+(-200,250) 0>(200,50)/0- .");
        Assert.InRange(Vector2.Distance(new(200f, 50f), thing.Transform.Position.AsVector2()), 0f, 3f);
    }

    [Fact]
    public void Each_hand_keeps_what_it_holds_until_it_lets_go()
    {
        Open("accessories");
        Hold(1, 1, new(-200f, 200f));
        Hold(2, 2, new(200f, 200f));
        var ear = new Ear();
        m_Game.Release(1);
        m_Game.Run(0.5);
        Assert.Equal((1, 1, GameMessageIds.Msg_AssetBeginDrag), (OnStage, Held.Count, ear.Last));
        m_Game.Release(2);
        m_Game.Run(0.5);
        Assert.Equal((2, 0, GameMessageIds.Msg_AssetDragged), (OnStage, Held.Count, ear.Last));

        // in the same frame, and while another thing is on its way
        Hold(1, 1, new(-200f, 0f));
        Hold(2, 2, new(200f, 0f));
        TapThing(0);
        m_Game.Release(1);
        m_Game.Release(2);
        m_Game.Run(1.0);
        Assert.Equal((5, 0), (OnStage, Held.Count));
    }

    [Theory]
    [InlineData("0- rest 1-")]
    [InlineData("1- rest 0-")]
    public void Both_hands_can_take_the_same_card_also_if_one_only_smears_over_it(string end)
    {
        Open("accessories");
        int cards = SceneObject.FindAll<ItemContainer>().Count;
        m_Game.Play($"0+(-87,-437) 0>(-87,-382) rest 1+(-87,-437) 1>(-87,-387) 1>(100,0) . {end}");
        m_Game.Run(1.0);
        Assert.Equal((2, cards), (OnStage, SceneObject.FindAll<ItemContainer>().Count));
    }

    [Fact]
    public void What_is_held_stays_under_its_finger_and_stays_what_it_is_while_the_other_hand_presses_and_scrolls()
    {
        var finger = new Vector2(-200f, 200f);
        Open("accessories");
        Hold(1, 1, finger);
        var held = Assert.Single(Held);
        var place = held.Transform.Position;
        m_Game.Tap("Back");
        m_Game.Run(0.2);
        Assert.Equal(place, held.Transform.Position);
        m_Game.Run(0.5);
        Open("clothes");
        TapTab(4);
        m_Game.Drag(new(300f, ROW), new(0f, ROW));
        Assert.Equal(place, held.Transform.Position);

        m_Game.Move(1, finger + new Vector2(50f, 0f));
        m_Game.Step();
        Assert.Equal(place.X + 50f, held.Transform.Position.X, 0.1f);
        m_Game.Release(1);
        m_Game.Run(0.5);
        Assert.Equal("MirellePack_Accessories_Hats_02", Assert.Single(SceneObject.FindAll<DraggableObject>(), thing => thing.AssetNameWithIndex.Length > 0).AssetNameWithIndex);
    }

    [Fact]
    public void One_picture_is_saved_at_a_time_and_after_a_failure_the_next()
    {
        File.WriteAllText(Folders.Pictures, "in the way");
        foreach (bool isInTheWay in new[] { true, false, false })
        {
            if (!isInTheWay && File.Exists(Folders.Pictures))
                File.Delete(Folders.Pictures);
            StaticMenu.Instance.RequestPermission();
            StaticMenu.Instance.RequestPermission();
            m_Game.StepUntil(() => m_Game.Has("DialogPrompt"));
            m_Game.Run(0.5);
            m_Game.Tap("Confirm");
            m_Game.Run(1.0);
        }
        Assert.Equal(2, Directory.GetFiles(Path.Combine(Folders.Album, "Sharing")).Length);
    }

    [Fact]
    public void A_picture_that_cannot_be_saved_says_so()
    {
        File.WriteAllText(Folders.Pictures, "in the way");
        m_Game.Tap("Save");
        m_Game.StepUntil(() => m_Game.Has("DialogPrompt"));
        m_Game.Run(0.5);
        Assert.Contains("couldn’t be saved", ((DialogPromptView)FlowManager.Instance.CurrentView!).m_Message!.Value);
        Assert.Single(m_Game.Errors);
    }

    [Fact]
    public void The_greeting_keeps_clear_of_all_hair_and_behind_all_things_and_begins_anew_without_its_keyboard()
    {
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        var place = bubble.Transform.Position;
        float widest = ItemCatalogue.Instance.Items.Where(item => item.SubCategory == AssetsManager.AssetsSubCategories.HairStyles)
            .SelectMany(item => new[] { item.ArtworkPath, item.ArtworkPath + "_Back" }).Max(path => Resources.Load<Sprite>(path)?.Shape.Right ?? 0f);
        Assert.InRange(bubble.Get<Collider>()!.Bounds.Min.X, 1.1f * widest, 384f - bubble.Get<Collider>()!.Bounds.Size.X);

        Open("decorations");
        PullOut(0, new(place.X, place.Y));
        m_Game.Tap(place.X, place.Y);
        PullOut(1, new(-200f, 0f));
        Assert.Equal([-15f, -5f, -4f], SceneObject.FindAll<DraggableObject>().Select(thing => thing.Transform.LocalPosition.Z).Order());

        m_Game.Run(0.4);
        m_Game.Tap("Restart");
        m_Game.Tap(place.X, place.Y);
        m_Game.Run(0.4);
        Assert.True(bubble.GetInChildren<MirelleUITextField>()!.IsEditingText);
        m_Game.Tap("Restart");
        ScreenKeyboard.Type("A");
        m_Game.Step(2);
        Assert.Equal("Hello!", bubble.GetInChildren<MirelleUITextField>()!.Text);
    }

    [Fact]
    public void What_is_touched_while_the_tray_slides_leaves_row_and_tabs_in_order()
    {
        m_Game.Tap("clothes");
        m_Game.Run(0.15);
        m_Game.Play("0+(300,-437) 0>(270,-437) . . . . . . . . . . . . 0>(280,-437) . . . . . . . . . . . . 0>(380,-437) . . . 0-");
        m_Game.Run(1.5);
        Assert.Equal(FIRST_THING, SceneObject.FindAll<ItemContainer>().Min(place => place.Transform.Position.X), 1f);

        m_Game.Tap("Back");
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_SelectedASubCategory, SceneObject.Find("Tab2")!.GetInChildren<SubCategoryButton>());
        m_Game.Run(0.6);
        Open("accessories");
        Assert.Equal(0, SceneObject.FindAll<SubCategoriesTab>().MaxBy(tab => tab.Transform.LocalPosition.Y)!.m_TabIndex);
    }

    [Fact]
    public void Every_banner_is_seen_to_its_ends_beside_the_buttons()
    {
        var (buttons, place) = (SceneObject.Find("StaticMenu")!, SceneObject.Find("Banners")!);
        var withButtons = Top();
        buttons.IsActive = false;
        var bare = Top();
        var covered = Changed(withButtons);
        Assert.NotEmpty(covered);
        foreach (var banner in ItemCatalogue.Instance.Items.Where(item => item.SubCategory == AssetsManager.AssetsSubCategories.Banners))
        {
            var thing = Resources.Load<Template>(banner.ArtworkPath)!.Instantiate(place)!;
            // the end of a paintbrush touches one of them
            Assert.InRange(Changed(Top()).Intersect(covered).Count(), 0, 100);
            thing.DestroyNow();
        }

        Color[] Top() => m_Game.Picture().GetPixels(0, 824, 768, 200);
        List<int> Changed(Color[] picture) => [.. Enumerable.Range(0, bare.Length).Where(i => Difference(picture[i], bare[i]) > 0.1f)];
    }

    [Fact]
    public void Nothing_is_left_of_a_room_that_the_child_has_left()
    {
        Engine.Current.Resources.Unloads = true;
        Open("decorations");
        TapThing(1);
        Open("text-bubbles");
        PullOut(0, new(-200f, 300f));
        Open("clothes");
        TapThing(1);
        var room = Remember("DressUp");
        m_Game.Run(0.4);
        m_Game.Tap("Home");
        m_Game.Run(7.0);
        m_Game.Tap("Play");
        m_Game.Run(6.0);
        Open("clothes");
        TapThing(2);

        Resources.UnloadUnused();
        Assert.Empty(room.Where(thing => thing.Memory.IsAlive).Select(thing => thing.Name));
        Assert.True(room.Count > 100);

        // whatever a method has touched may live until it ends: this one has to be another
        static List<(string Name, WeakReference Memory)> Remember(string screen)
            => [.. SceneObject.Find(screen)!.GetAllInChildren<Component>(includeInactive: true).Select(part => (part.Name, new WeakReference(part.Owner)))];
    }

    private void Open(string category)
    {
        if (AssetsSelector.Instance.IsClosed)
        {
            m_Game.Tap("Back");
            m_Game.Run(0.6);
        }
        m_Game.Tap(category);
        m_Game.Run(0.8);
    }

    private void TapTab(int index)
    {
        m_Game.Tap($"Tab{index}");
        m_Game.Run(0.5);
    }

    private void TapThing(int place)
    {
        m_Game.Tap(FIRST_THING + place * THING_WIDTH, ROW);
        m_Game.Run(0.1);
    }

    private void PullOut(int place, Vector2 to)
    {
        m_Game.Drag(new(FIRST_THING + place * THING_WIDTH, ROW), to);
        m_Game.Run(0.1);
    }

    /// <summary>Pulls a thing straight out of the row and on to that place. The finger stays down.</summary>
    private void Hold(int finger, int place, Vector2 to)
    {
        var card = new Vector2(FIRST_THING + place * THING_WIDTH, ROW);
        m_Game.Press(finger, card);
        m_Game.Step();
        foreach (var next in new[] { card + new Vector2(0f, 50f), to })
        {
            m_Game.Move(finger, next);
            m_Game.Step();
        }
        m_Game.Run(0.5);
    }

    private static Color Screen(Texture picture, Vector2 place) => picture.GetPixel((int)(place.X + 384f), (int)(place.Y + 512f));

    private static float Difference(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);

    private sealed class Ear : IMessageHandler
    {
        public int Last;

        public Ear() => GameMessaging.Instance.AddHandler(this, [GameMessageIds.Msg_AssetBeginDrag, GameMessageIds.Msg_AssetDragged]);

        public void HandleMessage(int msg, object? param) => Last = msg;
    }
}
