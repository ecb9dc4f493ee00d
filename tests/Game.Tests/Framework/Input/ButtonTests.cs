using Korvo.UIComponents.Effects;

namespace Game;

public class ButtonTests
{
    [Theory]
    [InlineData("", "0+(0,0) 0-", "Down, Fire")]
    [InlineData("", "0+(0,0) 0>(200,0) 0-", "Down, Up, Cancel")]
    [InlineData("", "0+(0,0) 0>(200,0) 0>(10,0) 0-", "Down, Up, Down, Fire")]
    // small hands slip as they lift
    [InlineData("", "0+(0,0) 0>(200,0)/0-", "Down, Fire")]
    // two fingers: the last one that lifts on it fires
    [InlineData("", "0+(0,0) 1+(10,0) 0- 1-", "Down, Down, Fire")]
    // another finger may brush the glass while she presses slowly, but who only lies there while it plays presses nothing
    [InlineData("", "0+(0,0) . 1+(300,300) . 1- rest 0-", "Down, Fire")]
    [InlineData("", "0+(0,0) rest 1+(300,300) rest 0- 1-", "Down, Cancel")]
    [InlineData("", "0+(300,300) 0- 0+(0,0) rest rest rest rest 0-", "Down, Fire")]
    [InlineData("", "0+(300,300) rest 1+(0,0) 0>(300,200) rest 0>(300,100) 1- 0-", "Down, Cancel")]
    // beyond its threshold a press is over
    [InlineData("threshold", "0+(0,0) 0>(25,0) 0>(0,0) 0-", "Down, Cancel, Up")]
    [InlineData("disabled", "0+(0,0) 0-", "")]
    [InlineData("inactive", "0+(0,0) 0-", "")]
    // what could cost her something takes no palm and no drumming, but the other hand beside a resting thumb, and a second try
    [InlineData("careful", "0+(0,0) 0- 0+(0,0) 0-", "Down, Fire, Down, Fire")]
    [InlineData("careful", "0+(0,0) 1+(300,300) 0- 1-", "Down, Cancel")]
    [InlineData("careful", "1+(300,300) 0+(0,0) 0- 1-", "Down, Cancel")]
    [InlineData("careful", "1+(300,300) rest 0+(0,0) 0- 1-", "Down, Fire")]
    [InlineData("careful", "1+(300,300) rest 0+(0,0) . 0-/1-", "Down, Fire")]
    [InlineData("careful", "0+(300,0) . . 0- . . 0+(0,0) . . 0- rest 0+(0,0) . . 0-", "Down, Cancel, Down, Fire")]
    public void A_press_is_announced_step_by_step(string kind, string gesture, string states)
    {
        using var stage = new TouchStage();
        var button = TouchStage.Thing("Button", 0f, 0f).Add(new UIButton
        {
            m_CancelThreshold = kind == "threshold" ? 20f : 0f,
            m_IsEnabled = kind != "disabled",
            m_IsCostly = kind == "careful",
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

    [Theory]
    [InlineData("0+(0,0) 0-/1+(200,0) 1-")]
    [InlineData("1+(200,0) 1-")]
    public void A_finger_that_comes_down_as_touches_go_off_leaves_no_button_dead(string gesture)
    {
        using var stage = new TouchStage();
        var button = TouchStage.Thing("Button", 200f, 0f).Add(new UIButton());
        TouchStage.Thing("Door", 0f, 0f).Add(new UIButton()).ButtonFiredResponse += SwitchOff;
        if (gesture[0] == '1')
            button.ButtonDownResponse += SwitchOff;
        stage.Play(gesture);
        button.ButtonDownResponse -= SwitchOff;
        TouchManager.Instance.IsHandlingTouches = true;
        var ear = new Ear(button);
        stage.Play("0+(200,0) 0-");
        Assert.Equal(["Down", "Fire"], ear.States);

        static void SwitchOff() => TouchManager.Instance.IsHandlingTouches = false;
    }

    [Fact]
    public void A_held_button_looks_pressed_and_its_icon_goes_along()
    {
        using var stage = new TouchStage();
        UpdateRunner.CreateInstance();
        var home = TouchStage.Thing("Button", 0f, 0f);
        var icon = new SceneObject("Icon", home).Transform;
        var face = new SceneObject("Face", home).Transform;
        face.LocalScale = new(2f, 2f, 1f);
        home.Add(new UIButton { m_IconObject = icon, m_IconObjectDownOffset = new(0f, -5f, 0f) });
        home.Add(new UIButtonScaleAndOffsetEffect
        {
            m_GameObjectToEffect = face.Owner, m_UseScaleByFactor = true, m_ScaleByFactor = 0.9f, m_Offset = new(0f, -3f, 0f),
            m_SetupTiming = UIButtonScaleAndOffsetEffect.eSetupTiming.LATE_START,
        });
        stage.Step();
        face.LocalPosition = new(7f, 0f, 0f); // as a layout would, in the first frame
        stage.Step(2);

        var rest = (Vector3.Zero, new Vector3(7f, 0f, 0f), new Vector3(2f, 2f, 1f));
        var pressed = (new Vector3(0f, -5f, 0f), new Vector3(7f, -3f, 0f), new Vector3(2f, 2f, 1f) * 0.9f);
        foreach (var (gesture, expected) in new[] { ("0+(0,0)", pressed), ("0>(200,0)", rest), ("0>(9,0)", pressed), ("0-", rest) })
        {
            stage.Play(gesture);
            Assert.Equal(expected, (icon.LocalPosition, face.LocalPosition, face.LocalScale));
        }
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
