namespace Game;

public sealed class PhotoModeTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData("front", 0, "front")]
    [InlineData("back front", 1, "back")]
    [InlineData("back", 0, "back")]
    [InlineData("front back1 back2", 2, "back2")]
    [InlineData("back1 front back2 back3", 3, "front")]
    public void The_photo_and_the_saved_picture_are_what_she_saw(string cameras, int flips, string inUse)
    {
        var webcams = new TestWebcams(cameras.Split(' '));
        m_Game.GoToPhotoFun();
        for (int i = 0; i < flips; i++)
            m_Game.TapAndWait("Flip");
        Assert.Equal(inUse, webcams.Lit);
        AssertShows(m_Game.Picture(), 1f, inUse);

        m_Game.TapAndWait("Shutter");
        SceneObject.Find("Character")!.IsActive = SceneObject.Find("Stage")!.IsActive = false;
        AssertShows(m_Game.Picture(), 1f, inUse);
        AssertShows(m_Game.Save(), 1f - GameConstants.TRAY_HEIGHT / Screen.Height, inUse);
        Assert.Empty(m_Game.Errors);
    }

    [Theory]
    [InlineData("front", "", "live", "front")]
    [InlineData("", "", "asleep", "")]
    [InlineData("", "plug", "live", "front")]
    [InlineData("", "album pick", "photo", "")]
    [InlineData("", "album pick plug", "photo", "")]
    [InlineData("", "album pick plug retake", "live", "front")]
    [InlineData("front", "shutter", "photo", "")]
    [InlineData("front", "shutter away back", "photo", "")]
    [InlineData("front", "shutter popup close", "photo", "")]
    [InlineData("front", "shutter album cancel", "recapture", "")]
    [InlineData("front", "shutter album pick", "photo", "")]
    [InlineData("front", "shutter retake", "live", "front")]
    [InlineData("front", "shutter retake shutter hat", "photo", "")]
    [InlineData("front", "album", "PHOTO_ALBUM", "")]
    [InlineData("front", "album away back", "PHOTO_ALBUM", "")]
    [InlineData("front", "album cancel", "live", "front")]
    [InlineData("front", "album escape", "live", "front")]
    [InlineData("front", "album unplug cancel", "asleep", "")]
    [InlineData("front", "album pick away back", "photo", "")]
    [InlineData("front", "album leave", "MAIN_MENU", "")]
    [InlineData("front", "popup", "DIALOG_PROMPT", "")]
    [InlineData("front", "popup close", "live", "front")]
    [InlineData("front", "away", "live", "")]
    [InlineData("front", "away back", "live", "front")]
    [InlineData("front", "away minimise back", "live", "")]
    [InlineData("front", "away unplug back", "asleep", "")]
    [InlineData("front", "unplug", "asleep", "")]
    [InlineData("front", "unplug plug", "live", "front")]
    [InlineData("front", "silence wait", "asleep", "")]
    // whoever sat before the first one may be long gone
    [InlineData("front", "album unplug cancel silence another", "waiting", "another")]
    [InlineData("front", "popup unplug close silence another", "waiting", "another")]
    [InlineData("front", "silence away back shutter", "live", "front")]
    [InlineData("front", "away slow back wait ready", "live", "front")]
    [InlineData("front back", "away slow back doze", "waiting", "back")]
    [InlineData("front back", "away ask back doze ready", "live", "front")]
    [InlineData("front", "away busy back", "asleep", "")]
    [InlineData("front", "away busy back away free back", "live", "front")]
    [InlineData("front back", "away busy back", "live", "back")]
    [InlineData("front back", "refuse", "DIALOG_PROMPT", "")]
    [InlineData("front back", "refuse close away back", "asleep", "")]
    [InlineData("front", "home wait", "MAIN_MENU", "")]
    [InlineData("front", "escape wait", "MAIN_MENU", "")]
    public void The_cameras_light_is_on_only_while_its_picture_is_seen(string cameras, string events, string shown, string lit)
    {
        var webcams = new TestWebcams(cameras.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        m_Game.GoToPhotoFun();
        foreach (string happening in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Happen(happening, webcams);
            m_Game.Run(0.6);
        }
        Assert.Equal((shown, lit), (Shown(), webcams.Lit));
        Assert.DoesNotContain(m_Game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal) || line.Contains("Can't trigger", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("front", "Album Close")]
    [InlineData("front back", "Flip Album Close")]
    public void Her_last_live_picture_stays_until_a_camera_has_a_new_one(string cameras, string buttons)
    {
        var webcams = new TestWebcams(cameras.Split(' '));
        m_Game.GoToPhotoFun();

        // a real one takes its time to open
        webcams.IsSilent = true;
        foreach (string button in buttons.Split(' '))
        {
            m_Game.Tap(button);
            for (int frame = 0; frame < 40; frame++, m_Game.Step())
            {
                // beside the album, whose shade lies over it: these cameras see one colour there, and the sleeping one's sky has many
                var edge = m_Game.Picture().GetPixels(2, 300, 1, 400);
                Assert.True(edge.Max(pixel => pixel.R) - edge.Min(pixel => pixel.R) < 0.03f, $"{button}, frame {frame}");
            }
        }
        AssertShows(m_Game.Picture(), 1f, "front");
    }

    [Fact]
    public void A_camera_that_goes_during_the_flash_leaves_its_last_picture()
    {
        var webcams = new TestWebcams("front");
        m_Game.GoToPhotoFun();
        m_Game.Tap("Shutter");
        webcams.Plug();
        m_Game.Run(1.0);
        SceneObject.Find("Character")!.IsActive = SceneObject.Find("Stage")!.IsActive = false;
        AssertShows(m_Game.Picture(), 1f, "front");
    }

    [Fact]
    public void Clothes_in_her_hand_are_as_large_as_on_the_small_doll()
    {
        _ = new TestWebcams("front");
        m_Game.GoToPhotoFun();
        m_Game.TapAndWait("Shutter");
        m_Game.TapAndWait("clothes");
        m_Game.Play("0+(0,-436) 0>(0,-300) 0>(0,0)");
        m_Game.Run(0.5);
        var held = SceneObject.FindFirst<StageSize>()!.Get<SpriteRenderer>()!;
        var (clothing, size) = (held.Sprite, held.Bounds.Size);
        m_Game.Release(0);
        m_Game.Run(0.5);
        var worn = Assert.Single(SceneObject.Find("Character")!.GetAllInChildren<SpriteRenderer>(), picture => picture.Sprite == clothing);
        Assert.Equal(size.Y, worn.Bounds.Size.Y, 0.1f);
    }

    [Fact]
    public void A_refusal_behind_the_loading_screen_is_told_once_that_has_gone()
    {
        _ = new TestWebcams("front") { State = WebcamState.Refused };
        m_Game.GoToPhotoFun();
        Assert.Contains(SceneObject.FindAll<KUIText>(), text => text.Text.Contains("camera is switched off", StringComparison.Ordinal));
    }

    [Fact]
    public void With_a_wrong_class_of_live_picture_the_album_still_works()
    {
        var webcams = new TestWebcams("front");
        Scenes.Register("PhotoFun", () => new WrongScene());
        m_Game.GoToPhotoFun();
        Assert.Equal(("asleep", "", false), (Shown(), webcams.Lit, Engine.Current.IsQuitting));
        Assert.Contains(m_Game.Lines, line => line.Contains("not using the custom class", StringComparison.Ordinal));
        m_Game.OpenAlbum();
        m_Game.Pick();
        Assert.Equal("photo", Shown());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_guide_points_at_the_systems_button_and_goes_with_the_answer(bool isGranted)
    {
        m_Game.GoToMainMenu();
        var device = new UnansweredPermissions(isGranted);
        Permissions.Device = device;
        FlowManager.Instance.TriggerAction("GO_TO_PERMISSIONS_GUIDE");
        m_Game.Run(1.0);
        if (!isGranted)
        {
            var arrow = SceneObject.Find("Arrow")!.Transform;
            Assert.Equal(1f, Vector3.Dot(arrow.Up, Vector3.Normalize(Permissions.NativeOkButtonBounds.Center with { Z = arrow.Position.Z } - arrow.Position)), 0.001f);
            device.Answer!();
            m_Game.Run(1.0);
        }
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    /// <summary>The middle 3 : 4 of what the camera sees, undistorted, and as in a mirror when it faces her.</summary>
    /// <param name="shownHeight">How much of the screen's height the picture holds, from the top.</param>
    private static void AssertShows(Texture picture, float shownHeight, string camera)
    {
        const float CUT_WIDTH = TestWebcams.HEIGHT * 3f / 4f;
        int wrong = 0, all = 0;
        for (float down = 0.22f; down < 0.76f; down += 0.01f)
        {
            for (float across = 0.005f; across < 1f; across += 0.01f, all++)
            {
                float fromMiddle = (across - 0.5f) * (camera == "front" ? -CUT_WIDTH : CUT_WIDTH);
                if (picture.PureAt(across, down / shownHeight) != TestWebcams.Sees(camera, TestWebcams.WIDTH / 2f + fromMiddle, down * TestWebcams.HEIGHT))
                    wrong++;
            }
        }
        Assert.InRange(wrong, 0, all / 100);
    }

    /// <summary>By what is on the screen, and by whether the tray's cloth is.</summary>
    private string Shown()
    {
        if (CurrentView != "PHOTO_FUN")
            return CurrentView ?? "";
        var picture = m_Game.Picture();
        bool hasTray = picture.GetPixel(4, 20) is { R: > 0.5f and < 0.7f, G: < 0.5f, B: > 0.7f };
        bool isMirror = picture.PureAt(0.02f, 0.2f) != 0x00FFFF && picture.GetPixel(4, 600) is { R: 1f, G: 1f };
        return (hasTray, m_Game.Has("Shutter"), m_Game.Has("Album")) switch
        {
            (true, false, false) => SceneObject.FindFirst<RecaptureMenu>()!.IsClosed ? "photo" : "recapture",
            (false, true, true) when isMirror => "live",
            (false, false, true) when !isMirror => "asleep",
            (false, true, true) when !isMirror => "waiting",
            var muddle => muddle.ToString(),
        };
    }

    private void Happen(string happening, TestWebcams webcams)
    {
        Action happen = happening switch
        {
            "shutter" => () => m_Game.Tap("Shutter"),
            "album" => m_Game.OpenAlbum,
            "pick" => () => m_Game.Pick(),
            "cancel" => () => m_Game.Tap("Close"),
            "escape" => Utils.TriggerAndroidBackButton,
            "retake" => Retake,
            "hat" => m_Game.PutOnAHat,
            "home" => () => m_Game.Tap("Home"),
            "leave" => Leave,
            "popup" => GenericFunctions.ShowNoInternetPopup,
            "close" => () => m_Game.Tap("Confirm"),
            "away" or "back" => () => Engine.Current.SetFocus(happening == "back"),
            "minimise" => () => Engine.Current.SetPaused(true),
            "plug" => () => webcams.Plug("front"),
            "unplug" => () => webcams.Plug(),
            "another" => () => webcams.Plug("another"),
            "silence" => () => webcams.IsSilent = true,
            "busy" or "free" => () => webcams.Busy = happening == "busy" ? "front" : "",
            "refuse" => () => webcams.State = WebcamState.Refused,
            "slow" => () => webcams.State = WebcamState.Opening,
            "ask" => () => webcams.State = WebcamState.Asking,
            "ready" => () => webcams.State = WebcamState.Running,
            "wait" => () => m_Game.Run(4.5),
            "doze" => () => m_Game.Run(35),
            _ => throw new ArgumentException(happening),
        };
        happen();

        void Retake()
        {
            m_Game.TapAndWait("camera");
            m_Game.Tap("Retake");
            m_Game.RunUntil(() => !FlowManager.Instance.IsBusy);
            m_Game.Run(1.0);
        }

        void Leave()
        {
            m_Game.Tap("Tile0");
            GameManager.Instance.LoadMainMenu();
            m_Game.Run(4.0);
        }
    }

    private sealed class WrongScene : ISceneLayout
    {
        public void Build()
        {
            new PhotoScene().Build();
            var module = Engine.Current.SceneToBuild.Roots[0].Owner.Get<PhotoModule>()!;
            module.m_CameraTexture = module.Owner.Add<CameraTexture>();
        }
    }

    private sealed class UnansweredPermissions(bool isGranted) : IDevicePermissions
    {
        public Action? Answer { get; private set; }

        public bool AreRequiredGranted => true;

        public bool IsGranted(int kind) => isGranted;

        public void Request(int kind, string objectName, string method) => Answer = () => PluginMessages.Send(objectName, method, "DENIED");
    }
}
