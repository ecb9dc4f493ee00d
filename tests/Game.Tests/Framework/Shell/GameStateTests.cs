namespace Game;

public sealed class GameStateTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly List<string> m_Story = [];

    public GameStateTests()
    {
        var controller = new SceneObject("States");
        controller.Add(new Intro { Story = m_Story });
        new SceneObject("Below", controller).Add(new Playing { Story = m_Story });
        GameStateManager.Instance.Init(controller, [typeof(Intro), typeof(Playing)]);
    }

    public void Dispose() => m_Test.Dispose();

    [Fact]
    public void A_change_that_a_state_asks_for_happens_in_the_next_frame()
    {
        GameStateManager.Instance.ChangeGameStateTo(typeof(Playing), "dropped");
        GameStateManager.Instance.ChangeGameStateTo(typeof(Intro), "first");
        m_Test.Step();
        Assert.Equal(typeof(Intro), GameStateManager.Instance.CurrentGameState);
        m_Test.Step(3);
        Assert.Equal(["-Intro", "-Playing", "Intro first", "-Intro", "-Playing", "Playing second"], m_Story);
    }

    [Fact]
    public void Requests_that_lead_nowhere_block_nothing()
    {
        GameStateManager.Instance.ChangeGameStateTo(typeof(State));
        GameStateManager.Instance.ChangeUpdateStateTo(GameStateManager.eUpdateStates.GO_TO_NEXT_GAME_STATE);
        m_Test.Step();
        Assert.Empty(m_Story);
        GameStateManager.Instance.ChangeGameStateTo(typeof(Playing));
        m_Test.Step();
        Assert.Equal(typeof(Playing), GameStateManager.Instance.CurrentGameState);
    }

    [Fact]
    public void An_event_reaches_the_methods_of_its_name()
    {
        GameEvents.Register("OnGameEventExample1", this);
        GameEvents.Register(GameEvent.OnGameEventExample1, "deaf");
        GameEvents.Fire(GameEvent.OnGameEventExample1, "me", 1, 2);
        GameEvents.Unregister(GameEvent.OnGameEventExample1, this);
        GameEvents.Fire(GameEvent.OnGameEventExample1, "me");
        Assert.Equal(["me 2"], m_Story);
        Assert.EndsWith("Object deaf doesn't handle the game event OnGameEventExample1", Assert.Single(m_Test.Lines));
    }

    internal void OnGameEventExample1(object? sender, object?[] arguments) => m_Story.Add($"{sender} {arguments.Length}");

    private class State : Component, IGameState
    {
        public List<string> Story { get; init; } = [];

        public virtual void OnActivate(object? arguments) => Story.Add($"{GetType().Name} {arguments}");

        public void OnDeactivate(object? arguments) => Story.Add($"-{GetType().Name}");
    }

    private sealed class Playing : State;

    private sealed class Intro : State
    {
        public override void OnActivate(object? arguments)
        {
            base.OnActivate(arguments);
            GameStateManager.Instance.ChangeGameStateTo(typeof(Playing), "second");
        }
    }
}
