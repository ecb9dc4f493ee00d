namespace Game;

/// <summary>
/// A child who taps and presses keys at random, with a parent who now and then passes a gate for her. Every address that opens, and
/// every entry into the settings, must have a gate of its own that has just ended with success.
/// </summary>
internal sealed class WildVisitor
{
    private const float STRAIGHT_AFTER_SECONDS = 0.5f;
    private const int MOVES_A_VISIT = 30;

    private static readonly Key[] s_Keys = [Key.Escape, Key.Enter, Key.Enter, Key.Up, Key.Down, Key.Left, Key.Right, Key.Space, Key.Digit1, Key.Digit7];

    private readonly TestGame m_Game;
    private readonly Random m_Random;
    private readonly List<string> m_Opened = [];
    private readonly List<string> m_Unguarded = [];
    private float m_PassedAt = float.NegativeInfinity;

    public WildVisitor(TestGame game, int seed)
    {
        (m_Game, m_Random) = (game, new(seed));
        Browser.Opener = Open;
        new SceneObject("Guard").Add(new Guard(this)).Owner.KeepAcrossScenes();
    }

    /// <summary>Answers what was opened, in order: addresses, and "SETTINGS".</summary>
    /// <param name="goToStart">Brings the game to where the road begins, from wherever she has got to.</param>
    /// <param name="doors">Names of the objects that begin the road; she likes these best.</param>
    public List<string> Visit(int visits, Action goToStart, params string[] doors)
    {
        for (int visit = 0; visit < visits; visit++)
        {
            goToStart();
            for (int move = 0; move < MOVES_A_VISIT; move++)
                Move(doors);
            m_Game.Run(1.2);
        }
        Assert.Empty(m_Unguarded);
        Assert.Empty(m_Game.Errors);
        return m_Opened;
    }

    /// <summary>Comes back until chance has taken her down the whole road.</summary>
    /// <param name="goal">Ends the address, or is "SETTINGS".</param>
    /// <param name="goToStart">As above.</param>
    /// <param name="doors">As above.</param>
    public void VisitUntil(string goal, Action goToStart, params string[] doors)
    {
        for (int visit = 0; visit == 0 || !m_Opened.Exists(opened => opened.EndsWith(goal, StringComparison.Ordinal)); visit++)
        {
            Assert.True(visit < 50, $"She never got to {goal}.");
            Visit(1, goToStart, doors);
        }
    }

    private void Move(string[] doors)
    {
        var view = FlowManager.Instance.CurrentView;
        var controls = view?.GetAllInChildren<Control>() ?? [];
        var door = doors.Select(SceneObject.Find).OfType<SceneObject>().OrderBy(_ => m_Random.Next()).FirstOrDefault();
        switch (m_Random.Next(10))
        {
            // ending the game needs no gate, but would end the test
            case var _ when view is DialogPromptView { m_Message.LocalizationKey: "QUIT_CONFIRMATION_MESSAGE" }:
                m_Game.Hit(Key.Escape);
                break;
            case < 2 when Parent.IsGateOpen && Parent.Gate.Keypad!.IsInteractable && Parent.Gate.GetUserInput() == "":
                var keys = Parent.KeysFor(isRight: true);
                m_Game.Run(0.7);

                // a screen that was asked for earlier may take the gate away meanwhile
                foreach (string key in keys.TakeWhile(m_Game.Has))
                    m_Game.Tap(key);
                m_Game.Run(1.2);
                break;
            case < 4 when door is not null && !Parent.IsGateOpen:
                door.GetInParents<ScrollView>()?.Reveal(door.Get<Rectangle>()!);
                m_Game.Run(0.5);
                if (m_Game.Has(door.Name))
                    m_Game.Tap(door.Name);
                break;
            case < 7 when controls.Count > 0 && controls[m_Random.Next(controls.Count)].Transform.Position is var place:
                m_Game.Tap(place.X, place.Y);
                break;
            case < 9:
                m_Game.Tap(m_Random.Next(-384, 384), m_Random.Next(-512, 512));
                break;
            default:
                m_Game.Hit(s_Keys[m_Random.Next(s_Keys.Length)]);
                break;
        }
        m_Game.Step(m_Random.Next(20));
    }

    private bool Open(string what)
    {
        (Time.UnscaledNow - m_PassedAt <= STRAIGHT_AFTER_SECONDS ? m_Opened : m_Unguarded).Add(what);
        m_PassedAt = float.NegativeInfinity;
        return true;
    }

    private sealed class Guard(WildVisitor visitor) : Component, IObserver
    {
        private readonly HashSet<View> m_Seen = [];

        protected internal override void OnLateUpdate()
        {
            if (FlowManager.IsInstanceNull || FlowManager.Instance.CurrentView is not { } view || !m_Seen.Add(view))
                return;
            if (view.Key == "SETTINGS")
                visitor.Open(view.Key);
            if (view is AgeGateView)
                view.RegisterObserver(this);
        }

        // before the gate's caller hears of it. The questions for the rules of advertising accept a child's true answer.
        public void OnNotify(ISubject subject, object? args)
        {
            if (subject is AgeGateView { State: View.eStateId.CLOSING, m_AgeGate: { Result: AgeGate.eResult.SUCCESS } gate }
                && gate.Challenge is not (MixedAudienceChallenge or BirthYearChallenge { MixedAudienceChallenge: true }))
                visitor.m_PassedAt = Time.UnscaledNow;
        }
    }
}
