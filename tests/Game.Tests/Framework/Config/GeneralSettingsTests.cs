using System.Collections;

namespace Game;

public sealed class GeneralSettingsTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    [Fact]
    public void The_custom_copy_holds_until_the_document_changes()
    {
        TestContent.Add("Configs/Configurations", """{"Coins": 4, "Name": "Mia", "Huge": 1e99}""");
        var manager = ConfigurationManager.Instance;
        Assert.Equal((9, ""), (manager.GetIntValue("Coins", 9), manager.ToString()));
        manager.Initialize();
        var loaded = manager.CurrentConfiguration!;
        Assert.Equal((9, 9, "none", true), (manager.GetIntValue("Name", 9), manager.GetIntValue("Huge", 9), manager.GetStringValue("Coins", "none"), manager.GetBoolValue("Name", true)));

        manager.UseCustomConfigFile(true);
        Assert.Equal((4f, true), (manager.GetFloatValue("Coins", 9f), manager.IsUsingCustomFile));
        manager.UpdateCustomFile("""{"Coins": 5}""");
        Assert.Equal((5, 4), (manager.GetIntValue("Coins", 9), loaded.GetValue("Coins", 9)));

        int updates = 0;
        ConfigurationManager.m_OnConfigManagerInitialized = () => updates++;
        loaded.LoadFromJsonString("""{"Coins": 6}""");
        Assert.Equal((6, false, 1), (manager.GetIntValue("Coins", 9), manager.IsUsingCustomFile, updates));
        manager.UseCustomConfigFile(true);
        Assert.Equal("""{"Coins":6}""", manager.ToString());
    }

    [Theory]
    [InlineData("""[{"URI":"a"}, {"URI":"b", "Weight":300}]""", 0.25f, "a")]
    [InlineData("""[{"URI":"a"}, {"URI":"b", "Weight":300}]""", 0.26f, "b")]
    [InlineData("""[{"URI":"a", "Weight":0}, {"URI":"b", "Weight":1}]""", 0f, "b")]
    [InlineData("""[{"URI":"a", "Weight":1}, {"URI":"b", "Weight":1}, {"URI":"c", "Weight":1}]""", 1f, "c")]
    [InlineData("""[5, {"URI":7}]""", 0.9f, null)]
    [InlineData("""[{"URI":"a", "Weight":0}]""", 0.5f, "nothing")]
    [InlineData("[]", 0.5f, "nothing")]
    public void An_address_is_picked_by_its_weight(string list, float chance, string? expected)
        => Assert.Equal(expected, ConfigURIs.FromArrayList((ArrayList?)KorvoJson.jsonDecode(list)).Pick(chance) is { } picked ? picked.URI : "nothing");

    private sealed class Stage(List<string> story) : State
    {
        public override void OnBegin()
        {
            base.OnBegin();
            story.Add("+" + StateId);
            OnStateDone = () => story.Add("-" + StateId);
        }

        public override void UpdateState()
        {
            story.Add(StateId);
            IsDone = true;
        }

        public override void LateUpdateState() => story.Add(".");
    }

    [Theory]
    [InlineData("b", false, "+a a . -a +b b . -b", "b")]
    [InlineData("a", false, "+a a . -a +a a . -a +a a .", "a")]
    [InlineData("unknown", false, "+a a . -a", "a")]
    [InlineData("b", true, "+a", null)]
    public void A_context_goes_on_to_the_state_that_the_finished_one_names(string next, bool isPaused, string expected, string? previous)
    {
        var story = new List<string>();
        var home = new SceneObject("Context");
        var first = home.Add(new Stage(story) { StateId = "a", NextStateID = next });
        var context = home.Add(new Context { m_States = [null, first, home.Add(new Stage(story) { StateId = "b" })] });
        context.SetCurrentState("a");
        if (isPaused)
            PauseManager.Instance.Pause();
        m_Engine.Step(3);
        Assert.Equal((expected, previous, context), (string.Join(' ', story), context.PreviousStateId, first.CurrentContext));
    }
}
