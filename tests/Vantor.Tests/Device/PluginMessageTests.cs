namespace Vantor;

public class PluginMessageTests
{
    [Fact]
    public void An_answer_comes_to_the_main_thread_in_a_later_frame()
    {
        using var test = new TestEngine();
        var listener = new SceneObject("Listener").Add(new Derived());
        int mainThread = Environment.CurrentManagedThreadId;

        var plugin = new Thread(() => PluginMessages.Send("Listener", "OnAnswer", "one"));
        plugin.Start();
        plugin.Join();
        Assert.Empty(listener.Heard);
        test.Step();
        Assert.Equal([("one", mainThread)], listener.Heard);

        // the handler has asked for more in the meantime
        test.Step();
        Assert.Equal(["one", "one again"], listener.Heard.Select(h => h.Text));
        test.Step(3);
        Assert.Equal(2, listener.Heard.Count);
    }

    [Fact]
    public void What_finds_nobody_or_fails_is_logged_and_the_rest_arrives()
    {
        using var test = new TestEngine();
        var listener = new SceneObject("Listener").Add(new Derived());
        new SceneObject("Sleeper") { IsActive = false }.Add(new Derived());
        PluginMessages.Send("Nobody", "OnAnswer", "");
        PluginMessages.Send("Sleeper", "OnAnswer", "");
        PluginMessages.Send("Listener", "OnNothing", "");
        PluginMessages.Send("Listener", "OnTrouble", "");
        PluginMessages.Send("Listener", "OnAnswer", "last");
        test.Step();

        Assert.Equal("last", Assert.Single(listener.Heard).Text);
        Assert.Equal(4, test.Lines.Count);
        Assert.Contains("'Nobody'", test.Lines[0]);
        Assert.Contains("'Sleeper'", test.Lines[1]);
        Assert.Contains("'OnNothing(string)'", test.Lines[2]);
        Assert.Contains("so much trouble", test.Lines[3]);
    }

    [Fact]
    public void A_message_can_arrive_at_once_and_at_a_method_that_takes_no_text()
    {
        using var test = new TestEngine();
        var listener = new SceneObject("Listener").Add(new Derived());
        PluginMessages.SendNow("Listener", "OnKnock");
        Assert.Equal("knock", Assert.Single(listener.Heard).Text);
    }

    private class Base : Component
    {
        public List<(string Text, int Thread)> Heard { get; } = [];

        private void OnAnswer(string text)
        {
            Heard.Add((text, Environment.CurrentManagedThreadId));
            if (text == "one")
                PluginMessages.Send("Listener", "OnAnswer", "one again");
        }

        private void OnKnock() => OnAnswer("knock");

        protected void OnTrouble(string text) => throw new InvalidOperationException("so much trouble");
    }

    private sealed class Derived : Base;
}
