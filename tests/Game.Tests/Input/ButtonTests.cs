namespace Game;

public class ButtonTests
{
    [Theory]
    [InlineData("", "0+(0,0) 0-", "Down, Fire")]
    [InlineData("", "0+(0,0) 0>(200,0) 0-", "Down, Up, Cancel")]
    [InlineData("", "0+(0,0) 0>(200,0) 0>(10,0) 0-", "Down, Up, Down, Fire")]
    // two fingers: the last one that lifts on it fires
    [InlineData("", "0+(0,0) 1+(10,0) 0- 1-", "Down, Down, Fire")]
    // beyond its threshold a press is over
    [InlineData("threshold", "0+(0,0) 0>(25,0) 0>(0,0) 0-", "Down, Cancel, Up")]
    [InlineData("disabled", "0+(0,0) 0-", "")]
    [InlineData("inactive", "0+(0,0) 0-", "")]
    public void A_press_is_announced_step_by_step(string kind, string gesture, string states)
    {
        using var stage = new TouchStage();
        var button = TouchStage.Thing("Button", 0f, 0f).Add(new UIButton
        {
            m_CancelThreshold = kind == "threshold" ? 20f : 0f,
            m_IsEnabled = kind != "disabled",
        });
        button.SetActive(kind != "inactive");
        var ear = new Ear(button);
        stage.Play(gesture);
        Assert.Equal(states, string.Join(", ", ear.States));
        Assert.Equal(ButtonComponent.ButtonState.ButtonIdle, button.State);
    }

    [Fact]
    public void An_aborted_press_cancels_and_its_finger_is_forgotten()
    {
        using var stage = new TouchStage();
        var button = TouchStage.Thing("Button", 0f, 0f).Add(new UIButton());
        var ear = new Ear(button);
        stage.Play("0+(0,0)");
        button.CancelButton();
        stage.Play("0>(5,0) 0-");
        Assert.Equal(["Down", "Cancel"], ear.States);
    }

    private sealed class Ear : IObserver
    {
        private readonly UIButton m_Button;

        public Ear(UIButton button)
        {
            m_Button = button;
            button.RegisterObserver(this);
        }

        public List<string> States { get; } = [];

        public void OnNotify(ISubject subject, object? args)
        {
            Assert.Equal(m_Button.State, args);
            States.Add(args!.ToString()!["Button".Length..]);
        }
    }
}
