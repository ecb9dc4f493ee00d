namespace Game;

/// <summary>What small hands do without meaning it must change nothing, and whoever plays quickly must not notice that.</summary>
public sealed class SmallHandsTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    // "Name" taps a thing and waits, "(x,y)*7" taps on there, four times a second, and all else is a gesture of one or more fingers
    [Theory]
    [InlineData("DRESS_UP", "", "(0,-385)*5")]
    [InlineData("DRESS_UP", "", "(76,-454)*8")]
    [InlineData("DRESS_UP", "", "0+(-304,-385) 0- . 0+(0,-385) 0- . 0+(-304,-385) 0- . 0+(0,-385) 0-")]
    [InlineData("DRESS_UP", "characters", "0+(310,-470) 0>(210,-445) 0>(110,-420) 0>(10,-395) . 0-")]
    [InlineData("DRESS_UP", "", "1+(-326,342) . . . . . . . . . . . . . . . 1-")]
    [InlineData("DRESS_UP", "", "0+(-225,-150) 0>(-225,-240) . . 0>(-225,-250) . 0-")]
    [InlineData("PHOTO_FUN", "camera", "(215,-385)*30")]
    [InlineData("PHOTO_FUN", "camera", "0+(0,-424) 1+(70,-400) . 1- 0-")]
    [InlineData("PHOTO_FUN", "", "1+(-326,342) . 0+(-225,-150) 0>(-225,-100) 0>(-225,-150) 0- . 1-")]
    [InlineData("STICKER_GAME", "", "1+(-90,-420) . 0+(0,224) 0>(20,224) 0>(0,224) 0- . . 1-")]
    [InlineData("STICKER_GAME", "", "0+(0,190) 1+(0,260) 0>(0,60) 0>(0,-60) 0>(0,-125) . 1- 0-")]
    [InlineData("STICKER_GAME", "", "0+(-90,-420) 0>(100,-350) 0>(200,-200) 0>(0,-380) 0>(-90,-420) . 0-")]
    public void Nothing_of_hers_is_lost(string screen, string way, string gesture)
    {
        GoTo(screen);
        foreach (string name in way.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            m_Game.TapAndWait(name);
        m_Game.Run(1.0);
        string made = Describe();
        Play(gesture);
        m_Game.Run(2.0);
        Assert.Equal((screen, made), (FlowManager.Instance.IsViewOnTheStack(screen) ? screen : "", Describe()));
    }

    [Fact]
    public void Who_taps_on_for_the_way_back_doesnt_end_among_the_friends()
    {
        m_Game.GoToDressUp();
        m_Game.TapAndWait("clothes");
        m_Game.Run(0.5);
        Play("(-325,-420)*4");
        m_Game.Run(1.0);
        Assert.True(AssetsSelector.Instance.IsOpened);
    }

    // the way back lies beside the picture that brought her there
    [Fact]
    public void Who_didnt_mean_the_friends_goes_back_at_once()
    {
        m_Game.GoToDressUp();
        m_Game.Tap("characters");
        m_Game.Run(0.7);
        m_Game.TapAndWait("Back");
        Assert.True(AssetsSelector.Instance.IsOpened);
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.8)]
    [InlineData(1.3)]
    public void Who_taps_until_the_sticker_game_comes_finds_her_picture_in_it(double pause)
    {
        GoTo("STICKER_GAME");
        m_Game.Tap("Save");
        m_Game.Run(2.0);
        string made = Describe();
        m_Game.Tap("Home");
        m_Game.RunUntil(() => FlowManager.Instance is { CurrentView.Key: "MAIN_MENU", IsBusy: false });
        m_Game.Run(1.0);
        Play("(115,-392)*30", pause);
        Assert.Equal(made, Describe());
    }

    [Fact]
    public void Who_taps_until_she_sees_herself_has_taken_no_photo()
    {
        var webcams = new TestWebcams("front");
        m_Game.GoToMainMenu();
        Play("(-70,-374)*30");
        m_Game.Run(1.0);
        Assert.True(m_Game.Has("Shutter"));
        m_Game.TapAndWait("Shutter");
        Assert.False(m_Game.Has("Shutter"));
        GC.KeepAlive(webcams);
    }

    // seconds from one tap to the next
    [Theory]
    [InlineData("decorations", 0.3, "(-207,-437)|(-87,-437)", 1)]
    [InlineData("decorations", 0.6, "(-207,-437)|(-87,-437)|(-87,-437)", 3)]
    [InlineData("", 0.7, "(304,-385)|(-207,-437)", 1)]
    [InlineData("accessories", 0.65, "(-330,-436)|(304,-385)|(33,-437)", 1)]
    [InlineData("decorations", 0.3, "(-110,-317)|(-207,-437)", 1)]
    [InlineData("decorations", 0.3, "(-207,-450) 0>(-207,-410) 0>(-207,-370)", 1)]
    public void Quick_taps_that_are_meant_all_count(string way, double pause, string taps, int things)
    {
        m_Game.GoToDressUp();
        if (way.Length > 0)
            m_Game.TapAndWait(way);
        m_Game.Run(0.5);
        foreach (string place in taps.Split('|'))
        {
            m_Game.Play($"0+{place} . . 0-");
            m_Game.Run(pause);
        }
        m_Game.Run(1.0);
        Assert.Equal(things, SceneObject.FindFirst<DraggableObjectsManager>()!.TotalDraggablesCount);
    }

    private void GoTo(string screen)
    {
        if (screen == "STICKER_GAME")
        {
            m_Game.GoToMainMenu();
            m_Game.Tap("StickerGame");
            m_Game.RunUntil(() => FlowManager.Instance is { CurrentView.Key: "STICKER_GAME", IsBusy: false });
            m_Game.Run(1.0);
            m_Game.Tap(-294f, -257f);
            m_Game.Run(1.0);
            return;
        }
        if (screen == "DRESS_UP")
            m_Game.GoToDressUp();
        else
        {
            _ = new TestWebcams("front");
            m_Game.GoToPhotoFun();
            m_Game.Run(1.0);
            m_Game.TapAndWait("Shutter");
            m_Game.Run(1.0);
        }
        m_Game.TapAndWait("decorations");
        m_Game.Tap(-207f, -437f);
        m_Game.Run(1.0);
        m_Game.TapAndWait("Back");
    }

    private void Play(string gesture, double pause = 0.2)
    {
        if (!gesture.Contains('*'))
        {
            m_Game.Play(gesture.Replace(" .", " . . . . . . . . . . . . . . ."));
            return;
        }
        var (place, times) = (gesture.Split('*')[0], int.Parse(gesture.Split('*')[1]));
        for (int i = 0; i < times; i++)
        {
            m_Game.Play($"0+{place} . . . . 0-", new(i % 3 * 6f, i % 2 * -8f));
            m_Game.Run(pause);

            // the album's pictures come when the disk likes
            m_Game.WaitUntil(() => SceneObject.FindAll<AlbumTile>().TrueForAll(tile => tile.m_Image!.Sprite is not null));
        }
    }

    /// <summary>What the doll wears, what is around her, and everything on the stage.</summary>
    private static string Describe() => string.Join(' ',
    [
        .. SceneObject.FindAll<AssetsContainer>().Where(container => container.Transform.ChildCount > 0).Select(container => container.Transform.GetChild(0).Owner.Name),
        .. SceneObject.FindAll<DraggableObject>().Select(thing => thing.AssetNameWithIndex),
        .. SceneObject.FindAll<Sticker>().Select(sticker => sticker.Get<DroppedItem>()!.ItemId),
    ]);
}
