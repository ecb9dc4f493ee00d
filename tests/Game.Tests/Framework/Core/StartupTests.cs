/*
 * Tests the start of the game: modules are initialized in turn, then the game is entered, then the
 * follow-up actions run. Start builds an initializer from test modules, runs the engine and
 * returns the list into which modules, game and actions write. Modules and game add the frame
 * number to their entry, so the expected lists show both order and waiting. Other tests start from
 * the initialization scene or the whole game and look for the start screen.
 */
namespace Game;

public class StartupTests
{
    private enum Report { Success, Failure, Late, Never }

    /// <summary>
    /// The report decides how the module ends its start: at once, with a failure, after a delay, or
    /// not at all.
    /// </summary>
    private class Module(string name, List<string> heard, Report report = Report.Success) : ModuleInitializer<ModuleSettings>
    {
        protected override void InitializeModule()
        {
            heard.Add($"{name}@{Time.FrameCount}");
            if (report == Report.Success)
                OnSuccess();
            else if (report == Report.Failure)
                Fail("broken");
            else if (report == Report.Late)
                DelayCall.ByOneFrame(() => DelayCall.ByOneFrame(OnSuccess));
        }

        protected override bool IsModuleInitialized() => true;
    }

    private sealed class DisabledModule(List<string> heard) : Module("disabled", heard)
    {
        public override bool IsEnabled => false;
    }

    private sealed class Entry(List<string> heard) : GameInitializer
    {
        protected override void InitializeGame() => heard.Add($"game@{Time.FrameCount}");
    }

    private sealed class Follower(string name, List<string> heard) : ScriptableAction
    {
        public override void Invoke() => heard.Add(name);
    }

    /// <summary>
    /// The modules come from a function because they need the list that is created here.
    /// </summary>
    private static List<string> Start(TestEngine engine, Func<List<string>, List<ModuleInitializer?>> modules)
    {
        var heard = new List<string>();
        UpdateRunner.CreateInstance();
        // The initializer of the game is registered as a resource before the engine runs, so that
        // the test's entry is the one that gets loaded.
        Resources.Add("Initialization/GameInitializer", () => new Entry(heard));
        new SceneObject("AppInitializer").Add(new AppInitializer
        {
            m_ModuleInitializers = modules(heard),
            m_PostInitializationActions = [new Follower("first", heard), null, new Follower("second", heard)],
        });
        engine.Run(10);
        return heard;
    }

    [Fact]
    public void Modules_start_one_a_frame_and_the_game_follows()
    {
        using var engine = new TestEngine();
        // The empty slot between a and b still takes up frame 2, so b starts in frame 3. An empty
        // entry among the actions is skipped.
        Assert.Equal(["a@1", "b@3", "game@4", "first", "second"], Start(engine, heard => [new Module("a", heard), null, new Module("b", heard)]));
        Assert.Empty(engine.Lines);
    }

    [Fact]
    public void Only_the_last_module_is_waited_for()
    {
        using var engine = new TestEngine();
        // the first one's late report, in frame 4, ends the waiting for a second that never reports
        Assert.Equal(["slow@1", "stuck@2", "game@4", "first", "second"],
            Start(engine, heard => [new Module("slow", heard, Report.Late), new Module("stuck", heard, Report.Never)]));
    }

    [Fact]
    public void A_module_that_fails_or_is_switched_off_holds_nothing_up()
    {
        using var engine = new TestEngine();
        var heard = Start(engine, heard =>
        {
            var off = new DisabledModule(heard);
            var broken = new Module("broken", heard, Report.Failure);
            // The needy module stands before the disabled one and never starts, since neither
            // dependency is initialized. The three slots still take frames 1 to 3, and the game
            // follows in frame 4.
            return [broken, new Module("needy", heard) { m_Dependencies = [broken, off] }, off];
        });
        Assert.Equal(["broken@1", "game@4", "first", "second"], heard);
        Assert.Contains(engine.Lines, line => line.StartsWith("Warning") && line.Contains("Module: broken"));
        // The dependencies are named by their type, so the broken one appears as Module. It counts
        // as uninitialized although its IsModuleInitialized returns true.
        Assert.Contains(engine.Lines, line => line.Contains("Module: Uninitialized dependencies (Module, DisabledModule)."));
        Assert.Contains(engine.Lines, line => line == "Warning [DisabledModule] Module is disabled.");
    }

    [Fact]
    public void Without_screens_the_game_is_not_entered()
    {
        using var engine = new TestEngine();
        engine.Engine.Start(new StartList(InitializationSceneLoader.INITIALIZATION_SCENE)
        {
            BeforeFirstScene = [GameData.Register, UpdateRunner.CreateInstance, () => TestContent.Add("XML/Flow", "")],
        });
        engine.Run(1);
        // In a full start the screen is gone after a step and a second; that it is still there
        // shows that the game was not entered.
        Assert.True(SceneObject.Find("StartScreen(Clone)").Exists());
    }

    [Fact]
    public void A_module_that_the_game_needs_holds_it_back_and_is_named()
    {
        using var engine = new TestEngine();
        // Neither the game nor the follow-up actions appear, although the engine runs on.
        Assert.Equal(["vital@1"], Start(engine, heard => [new Module("vital", heard, Report.Failure) { HaltOnFailure = true }]));
        // Single also makes sure that the warning isn't repeated while the game waits.
        Assert.Equal("Warning [Initialization] The game waits for Module, which hasn't reported success.",
            Assert.Single(engine.Lines, line => line.Contains("waits")));
    }

    [Fact]
    public void The_start_is_covered_until_the_game_is_entered()
    {
        using var game = new TestGame();
        Assert.False(game.Has("StartScreen(Clone)"));
        game.Step();
        Assert.True(game.Has("StartScreen(Clone)"));
        // The top corner must show something of the start screen, not an empty black picture.
        Assert.NotEqual(Color.Black, game.Picture().GetPixel(0, 0));
        game.Run(1);
        Assert.False(game.Has("StartScreen(Clone)"));
        Assert.True(game.Has("BackgroundCamera(Clone)"));
        Assert.DoesNotContain(game.Lines, line => !line.StartsWith("Info"));
    }
}
