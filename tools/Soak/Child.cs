/*
 * Plays the game through touches, with chance drawn from a seed so that a run can be repeated as
 * far as the game behaves alike. Play goes from the main menu to the dress-up room, lets Do choose
 * one deed after another, and returns. Deeds end in Tap, Drag or Stretch, which call m_Step
 * between touches so that the game can take them in. Places are measured from the middle of the
 * screen, and only Pixel turns them into screen coordinates.
 */
namespace Soak;

/// <summary>Touches whatever can be touched, as children do, and now and then writes, resizes the window or changes the language.</summary>
internal sealed class Child : IMessageHandler
{
    private static readonly (int Width, int Height)[] s_Windows = [(768, 1024), (600, 800), (1000, 1100), (1536, 2048)];

    /// <summary>The height at which the tray's things lie.</summary>
    private const float ROW = -437f;

    private readonly Random m_Chance;
    /// <summary>
    /// Moves the game on by one frame; whoever makes a child supplies it.
    /// </summary>
    private readonly Action m_Step;
    private readonly HashSet<string> m_Worn = [];

    public Child(int seed, Action step)
    {
        m_Chance = new(seed);
        m_Step = step;
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_AssetTapped);
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_AssetDragged);
    }

    public int PutOn { get; private set; }

    /// <summary>How often she has closed the hub.</summary>
    public int Hubs { get; private set; }

    /// <summary>Different ones.</summary>
    public int Things => m_Worn.Count;

    /// <summary>
    /// Both messages from the constructor arrive here. Either raises PutOn, whatever it carries,
    /// but only a named asset enters m_Worn, where a repeated name counts once.
    /// </summary>
    public void HandleMessage(int msg, object? param)
    {
        PutOn++;
        if (param is SceneAssetData { AssetNameWithIndex: { } name })
            m_Worn.Add(name);
    }

    /// <summary>Patterns of things are kept from their first copy on. After this, nothing has a reason to grow.</summary>
    public static void SeeEverything()
    {
        // The roots are read and thrown away, as only the loading matters. If a template is
        // missing, reading its root throws and ends the run.
        var loader = AssetLoader.Instance;
        foreach (var item in ItemCatalogue.Instance.Items)
        {
            _ = Resources.Load<Template>(loader.GetAssetPath($"Res_{item.Name}", $"{item.Pack}", $"{item.Category}", $"{item.SubCategory}"))!.Root;
            _ = Resources.Load<Template>(loader.GetScrollDataPrefabPath(item.Category, item.SubCategory))!.Root;
        }
        // her room brings its own
        loader.Owner.DestroyNow();
    }

    /// <summary>From the main menu to her room, and back after a while.</summary>
    public void Play(int deeds)
    {
        // Has to start where "Play" can be found, and leaves the game at the main menu for the
        // next call.
        Press("Play", "DressUp");
        for (int i = 0; i < deeds; i++)
        {
            Do();
            Wait(m_Chance.Next(1, 30));
        }
        Press("Home", "MainMenu");
        Wait(60);
        ChangeLanguage();
    }

    public void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            m_Step();
    }

    /// <summary>Until that leads to the other thing; messages that come between are read and put away.</summary>
    public void Press(string button, string wanted)
    {
        // The goal is checked first, so nothing is tapped if it is already there. A try takes up
        // to 39 steps, 9 for the tap and 30 for the wait, besides those spent in the hub.
        for (int tries = 0; !SceneObject.Find(wanted).Exists(); tries++)
        {
            if (tries == 40)
                throw new TimeoutException($"'{button}' doesn't lead to '{wanted}': the screen is {FlowManager.Instance.CurrentView?.Key}.");
            LeaveHub();
            // An open question is answered before the button is tried.
            if (SceneObject.Find("Confirm") is { } answer && answer.Exists())
                Tap(PlaceOf(answer));
            else if (SceneObject.Find(button) is { } thing && thing.Exists())
                Tap(PlaceOf(thing));
            Wait(30);
        }
    }

    private void Do()
    {
        LeaveHub();
        // One roll decides for the whole chain. Without a question or a keyboard, that makes 45%
        // taps, 30% drags away from a thing, 5% drags onto one, 10% swipes along the tray, 7%
        // stretches, 1% new window sizes and 2% blind taps. An open keyboard takes the rolls below
        // 50 for typing.
        int what = m_Chance.Next(100);
        if (SceneObject.Find("Confirm") is { } answer && answer.Exists())
            Tap(PlaceOf(answer));
        else if (ScreenKeyboard.Current is not null && what < 50)
            ScreenKeyboard.Type(m_Chance.Next(5) == 0 ? "あい" : "Hello ");
        else if (what < 45)
            Tap(Touchable());
        else if (what < 75)
            Drag(Touchable(), Anywhere());
        else if (what < 80)
            Drag(Anywhere(), Touchable());
        else if (what < 90)
            Drag(new(m_Chance.Next(-300, 380), ROW), new(m_Chance.Next(-300, 380), ROW));
        else if (what < 97)
            Stretch(Anywhere());
        else if (what < 98)
            Resize();
        else
            Tap(Anywhere());
    }

    /// <summary>Taps around in it for a while, through gates and questions, until she finds its close button.</summary>
    private void LeaveHub()
    {
        if (!KorvoNetworkHubAdService.MoreKorvoHubIsShowing)
            return;
        for (int tries = 0; KorvoNetworkHubAdService.MoreKorvoHubIsShowing; tries++)
        {
            if (tries == 200)
                throw new TimeoutException($"The hub can't be left: the screen is {FlowManager.Instance.CurrentView?.Key}.");
            // "No" comes first, so a question is declined before the hub itself is closed.
            var way = SceneObject.Find("No") ?? SceneObject.Find("Close") ?? SceneObject.Find("CloseHub");
            // Even with a way out in sight, about half of the taps go astray, so that she stays
            // for a while.
            Tap(way.Exists() && m_Chance.Next(2) == 0 ? PlaceOf(way) : Anywhere());
            Wait(20);
        }
        Hubs++;
    }

    private void Resize()
    {
        var (width, height) = s_Windows[m_Chance.Next(s_Windows.Length)];
        ((RasterDisplay)Engine.Current.Display).Resize(width, height);
    }

    /// <summary>One after the other.</summary>
    private void ChangeLanguage()
    {
        var service = CoreServices.Get<ILocalizationService>()!;
        var locales = service.SupportedLocales!.ToList();
        // Wraps around: of three locales, the last (2) leads to (2 + 1) % 3 = 0. One that isn't in
        // the list has index -1 and leads to the first.
        service.Locale = locales[(locales.IndexOf(service.Locale) + 1) % locales.Count]!;
    }

    private static Vector2 PlaceOf(SceneObject thing)
    {
        var place = thing.Transform.Position;
        return new(place.X, place.Y);
    }

    /// <summary>
    /// Stays just inside a screen of 768 by 1024, whose edges lie 384 and 512 from the middle.
    /// </summary>
    private Vector2 Anywhere() => new(m_Chance.Next(-380, 380), m_Chance.Next(-510, 510));

    /// <summary>The middle of something that feels a touch, but for the way out.</summary>
    private Vector2 Touchable()
    {
        // Draws again until one fits. No step is taken meanwhile, so at least one fitting collider
        // must already be running.
        while (true)
        {
            var collider = Colliders.Running[m_Chance.Next(Colliders.Running.Count)];
            var middle = collider.Bounds.Center;
            if (collider.Name != "Home" && MathF.Abs(middle.X) < 384f && MathF.Abs(middle.Y) < 512f)
                return new(middle.X, middle.Y);
        }
    }

    /// <summary>
    /// A drag that goes nowhere: the finger rests for eight steps and is then lifted.
    /// </summary>
    private void Tap(Vector2 place) => Drag(place, place);

    private void Drag(Vector2 from, Vector2 to)
    {
        Press(0, from);
        // The way is cut into eight equal parts with a step before each, so a drag of 80 moves by
        // 10 at a time.
        for (int i = 1; i <= 8; i++)
        {
            m_Step();
            Move(0, Vector2.Lerp(from, to, i / 8f));
        }
        Release(0, to);
        // Lets the game see the finger lifted before the next touch begins.
        m_Step();
    }

    /// <summary>With two fingers.</summary>
    private void Stretch(Vector2 place)
    {
        // The first finger rests while the second moves away from it, from one to 2.75 times this
        // distance, and is lifted at three times.
        var way = new Vector2(m_Chance.Next(-60, 60), m_Chance.Next(-60, 60));
        Press(0, place);
        m_Step();
        Press(1, place + way);
        for (int i = 0; i < 8; i++)
        {
            m_Step();
            Move(1, place + way * (1f + i / 4f));
        }
        Release(0, place);
        m_Step();
        Release(1, place + 3f * way);
        m_Step();
    }

    /// <summary>
    /// On a screen of 768 by 1024, the place (0, 0) becomes (384, 512).
    /// </summary>
    private static Vector2 Pixel(Vector2 place) => place + new Vector2(Screen.Width, Screen.Height) / 2f;

    private static void Press(int finger, Vector2 place) => Touches.Press(finger, Pixel(place).X, Pixel(place).Y);

    private static void Move(int finger, Vector2 place) => Touches.Move(finger, Pixel(place).X, Pixel(place).Y);

    private static void Release(int finger, Vector2 place) => Touches.Release(finger, Pixel(place).X, Pixel(place).Y);
}
