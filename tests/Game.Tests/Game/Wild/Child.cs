using KorvoStudios.Settings.Languages;
using KorvoStudios.Settings.Views.Sections;

namespace Game;

/// <summary>
/// Touches whatever can be touched on every screen, as children do, with a parent who now and then passes a gate. She gets about by
/// taps and keys alone, so a screen that she can't leave is one that a player couldn't. Nothing opens outside the game.
/// </summary>
internal sealed class Child : IMessageHandler
{
    private const string MENU = "MAIN_MENU";
    private const string SETTINGS = "SETTINGS";
    private const string TITLE = "LANDING_PAGE";
    private const int FRAMES_A_LOOK = 5;
    private const int PATIENCE_FRAMES = 450;

    /// <summary>The height at which the things of trays and of the drawer lie.</summary>
    private const float ROW = -437f;

    private static readonly Dictionary<string, string> s_Doors = new() { ["DRESS_UP"] = "Play", ["PHOTO_FUN"] = "Photo", ["STICKER_GAME"] = "StickerGame", [SETTINGS] = "Settings" };
    private static readonly Key[] s_Keys = [Key.Escape, Key.Enter, Key.Up, Key.Down, Key.Left, Key.Right, Key.Space, Key.Digit7];

    private readonly Random m_Chance;
    private readonly Hand m_Hand;
    private readonly TestWebcams m_Webcams = new("front", "back");
    private readonly HashSet<string> m_Worn = [];
    private int m_Frames;
    private int m_Languages;

    /// <summary>Before the game's first frame.</summary>
    /// <param name="step">Lets a thirtieth of a second pass.</param>
    public Child(int seed, Action step)
    {
        m_Chance = new(seed);
        m_Hand = new(() =>
        {
            step();
            if (Engine.Current.IsQuitting)
                throw new InvalidOperationException($"The game has ended on {Whereabouts.Now}.");
            if (++m_Frames % FRAMES_A_LOOK == 0)
                Whereabouts.Look();
        });
        Browser.Opener = _ =>
        {
            Whereabouts.Count("an address");
            return true;
        };
        SystemPopup.Opener = _ => 0;
    }

    public Whereabouts Whereabouts { get; } = new();

    /// <summary>None: the window keeps its size.</summary>
    public Action<Random>? PullAtWindow { get; init; }

    public int PutOn { get; private set; }

    /// <summary>Different ones.</summary>
    public int Things => m_Worn.Count;

    private static string Now => Whereabouts.Now;

    /// <summary>The button that leads to the main menu, on every screen that has one and isn't covered.</summary>
    private static SceneObject? Home
        => SceneObject.Find("Home") is { } home && FlowManager.Instance.CurrentView is { } view && home.Transform.IsChildOf(view.Transform) ? home : null;

    /// <summary>No popup covers it.</summary>
    private static bool IsOnScreen => Now is MENU or TITLE || Home.Exists();

    public void HandleMessage(int msg, object? param)
    {
        PutOn++;
        if (param is SceneAssetData { AssetNameWithIndex: { } name })
            m_Worn.Add(name);
    }

    /// <summary>Through the opening film and over the title page, which come only once, to the main menu.</summary>
    public void Arrive(int deeds)
    {
        GoTo(TITLE);
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_AssetTapped);
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_AssetDragged);
        m_Hand.Wait(150);
        for (int i = 0; i < deeds && FlowManager.Instance.IsViewOnTheStack(TITLE); i++)
            Do();
        GoTo(MENU);
    }

    /// <summary>From the main menu to every screen, and back.</summary>
    public void Play(int deeds)
    {
        Visit("DRESS_UP", 2 * deeds);
        Visit("PHOTO_FUN", deeds);
        Visit("STICKER_GAME", deeds);
        Visit(MENU, deeds / 3);
        Visit(SETTINGS, deeds / 3);
        TryEveryRow();
        GoTo(MENU);
        m_Hand.Wait(60);
    }

    /// <summary>Plays on each screen, and from wherever that has brought her gets home by the back key alone.</summary>
    public void PlayAndEscape(int deeds)
    {
        foreach (string screen in new[] { MENU, "DRESS_UP", MENU, "PHOTO_FUN", MENU, "STICKER_GAME" })
        {
            if (screen == MENU)
                TapImpatiently();
            Visit(screen, deeds);
            EscapeHome();
        }
    }

    /// <summary>She doesn't wait for the grid but tries the next button, and takes the grid whenever it comes.</summary>
    private void TapImpatiently()
    {
        GoTo(MENU);
        Await(() => KorvoNetworkHubButtonManager.Instance.IsKorvoNetworkHubButtonVisible());
        m_Hand.Tap("HubButtonFace");
        m_Hand.Tap(m_Chance.Next(2) == 0 ? "Privacy" : "Settings");
        Await(() => Whereabouts.IsHubInFront);
        m_Hand.Wait(15);
        m_Hand.Tap("Tile(Clone)");
        EscapeHome();

        void Await(Func<bool> isSo)
        {
            for (int frames = 0; frames < PATIENCE_FRAMES && !isSo(); frames++)
                m_Hand.Wait(1);
        }
    }

    private void EscapeHome()
    {
        for (int tries = 0; Now != MENU || FlowManager.Instance.IsBusy; tries++)
        {
            if (tries == 20)
                throw new TimeoutException($"Escape doesn't lead home from '{Now}'.");

            // the one thing that wants an answer
            if (Now == "USER_INTEREST_POPUP")
                Leave();
            else
                m_Hand.Hit(Key.Escape);
            m_Hand.Wait(30);
        }
        if (TouchManager.Instance is not { Enabled: true, IsHandlingTouches: true })
            throw new InvalidOperationException("She is at home, and touches are off.");
    }

    private void Visit(string screen, int deeds)
    {
        GoTo(screen);
        for (int i = 0; i < deeds; i++)
        {
            if (!FlowManager.Instance.IsViewOnTheStack(screen))
                GoTo(screen);
            Do();
        }
    }

    private void GoTo(string screen)
    {
        for (int tries = 0; Now != screen || FlowManager.Instance.IsBusy; tries++)
        {
            if (tries == 100)
                throw new TimeoutException($"She is stuck on '{Now}' on her way to {screen}, among {string.Join(", ", SceneObject.FindAll<Control>().Select(control => control.Name))}.");
            if (FlowManager.IsInstanceNull || FlowManager.Instance.IsBusy || Now == "VIDEO_PLAYER")
                m_Hand.Wait(10);
            else if (Parent.IsGateOpen && screen == SETTINGS && FlowManager.Instance.IsViewOnTheStack(MENU) && !KorvoNetworkHubAdService.MoreKorvoHubIsShowing)
                PassGate();
            else if (Now == MENU)
                m_Hand.Tap(s_Doors[screen]);
            else if (Now == TITLE)
                m_Hand.Tap("ContinueButton");
            else
                Leave();
            m_Hand.Wait(20);
        }
    }

    private void Leave()
    {
        if (Whereabouts.IsHubInFront)
            m_Hand.Tap("CloseHub");
        else if (Parent.IsGateOpen || ScreenKeyboard.Current is not null)
            m_Hand.Hit(Key.Escape);
        else if (Home.Exists())
            m_Hand.Tap(Home);
        else if (m_Hand.Tap("No"))
            m_Hand.Wait(90); // she is thanked, and a new answer would begin the thanks anew
        else if (FlowManager.Instance.CurrentView?.GetAllInChildren<Control>().FindAll(control => control.Name is "Cancel" or "Close" or "Confirm") is [_, ..] answers)
            m_Hand.Tap(answers.MinBy(answer => answer.Name, StringComparer.Ordinal)!.Owner); // "Confirm" last: it may lead further
    }

    private void PassGate()
    {
        if (Parent.Gate.Keypad is not { IsInteractable: true })
            return;

        // where she has typed already the answer is wrong, and the next one right
        foreach (string key in Parent.KeysFor(isRight: true))
            m_Hand.Tap(key);
        m_Hand.Wait(30);
    }

    /// <summary>The parent's turn, who leaves the game in the next language.</summary>
    private void TryEveryRow()
    {
        GoTo(SETTINGS);
        foreach (string row in SceneObject.FindAll<SettingsSection>().Select(section => section.Name).ToList())
        {
            if (SceneObject.Find(row)?.GetInChildren<Control>() is not { } control)
                continue;
            m_Hand.Tap(control.Owner);
            Whereabouts.Count($"row {row}");
            m_Hand.Wait(10);
            if (Parent.IsGateOpen)
                PassGate();
            GoTo(SETTINGS);
        }
        var service = CoreServices.Get<ILocalizationService>()!;
        for (int tries = 0; tries < 5; tries++)
        {
            if (SceneObject.FindAll<LanguageToggleButton>() is [_, ..] languages)
            {
                // in her first round through all of them
                for (int last = m_Languages == 0 ? languages.Count : m_Languages; m_Languages <= last; m_Languages++)
                {
                    m_Hand.Tap(SceneObject.FindAll<LanguageToggleButton>()[m_Languages % languages.Count].Owner);
                    m_Hand.Wait(10);
                    Whereabouts.Count($"language {service.Locale?.ID}");
                }
                return;
            }
            m_Hand.Tap(SceneObject.FindFirst<LanguageSection>()!.GetInChildren<Control>()!.Owner);
            m_Hand.Wait(30);
        }
        throw new TimeoutException("The list of languages doesn't open.");
    }

    private void Do()
    {
        int what = m_Chance.Next(100);
        bool isCovered = !IsOnScreen;

        // to end the game is her right, but would end the play
        if (FlowManager.Instance.CurrentView is DialogPromptView { m_Message.LocalizationKey: "QUIT_CONFIRMATION_MESSAGE" })
            Leave();
        else if (isCovered && m_Chance.Next(Now == "DIALOG_PROMPT" ? 2 : 5) == 0)
            Leave();
        else if (Parent.IsGateOpen && m_Chance.Next(2) == 0)
            PassGate();
        else if (ScreenKeyboard.Current is not null && what < 50)
            ScreenKeyboard.Type(m_Chance.Next(5) == 0 ? "あい" : "Hello ");
        else if (what < 8)
            TapFavourite();
        else if (what < 48 || (isCovered && what < 75))
            m_Hand.Tap(Touchable());
        else if (what < 72)
            m_Hand.Drag(Touchable(), Anywhere());
        else if (what < 77)
            m_Hand.Drag(Anywhere(), Touchable());
        else if (what < 86)
            m_Hand.Drag(new(m_Chance.Next(-300, 380), ROW), new(m_Chance.Next(-300, 380), ROW));
        else if (what < 92)
            m_Hand.Stretch(Anywhere(), new(m_Chance.Next(-60, 60), m_Chance.Next(-60, 60)));
        else if (what < 93)
            PullAtWindow?.Invoke(m_Chance);
        else if (what < 94)
            m_Webcams.Plug([.. new[] { "front", "back" }.Where(_ => m_Chance.Next(4) > 0)]);
        else if (what < 97)
            m_Hand.Hit(s_Keys[m_Chance.Next(s_Keys.Length)]);
        else
            m_Hand.Tap(Anywhere());
        m_Hand.Wait(m_Chance.Next(1, 30));
    }

    /// <summary>What leads further draws her eye.</summary>
    private void TapFavourite()
    {
        string[] favourites = ["HubButtonFace", "Album", "RecaptureAlbum", "Shutter", "Save", "AppIcon"];
        m_Chance.Shuffle(favourites);
        m_Hand.Tap(favourites);
    }

    private Vector2 Anywhere() => new(m_Chance.Next(-380, 380), m_Chance.Next(-510, 510));

    /// <summary>The middle of something that feels a touch, but for the way out.</summary>
    private Vector2 Touchable()
    {
        var places = SceneObject.FindAll<Control>().Select(control => (control.Name, Middle: control.Transform.Position))
            .Concat(IsOnScreen ? Colliders.Running.Select(collider => (collider.Name, Middle: collider.Bounds.Center)) : [])
            .Where(place => place.Name is not ("Home" or "ContinueButton") && MathF.Abs(place.Middle.X) < 384f && MathF.Abs(place.Middle.Y) < 512f).ToList();
        return places.Count > 0 && places[m_Chance.Next(places.Count)].Middle is var middle ? new(middle.X, middle.Y) : Anywhere();
    }
}
