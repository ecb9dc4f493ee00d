using KorvoStudios.AgeGates.Legacy.UI;
using KorvoStudios.AgeGates.Legacy.Views;
using static KorvoStudios.AgeGates.AgeGate.eChallengeType;

namespace Game;

/// <summary>The gates that are made of touch buttons.</summary>
public sealed class LegacyGateTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Heard = [];

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(BIRTH_YEAR, "+", "hook SUCCESS")]
    [InlineData(BIRTH_YEAR, "--", "hook FAILED")]
    [InlineData(MULTIPLICATION, "-+", "SUCCESS")]
    [InlineData(SEQUENCE, "+", "SUCCESS")]
    [InlineData(SEQUENCE, "--", "FAILED")]
    [InlineData(SHAPE, "+", "SUCCESS")]
    [InlineData(AGE, "+", "SUCCESS")]
    [InlineData(AGE, "-", "FAILED")]
    public void Every_view_can_be_answered(AgeGate.eChallengeType type, string answers, string expected)
    {
        Show(new() { ChallengeType = type });
        foreach (char answer in answers)
            m_Game.Answer(isRight: answer == '+');
        Assert.Equal(expected, string.Join(' ', m_Heard));
        Assert.Empty(m_Game.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Its_frame_follows_the_request(bool isWanted)
    {
        Show(new() { ShowLeavingAgeGate = isWanted, FullScreenCloseButtonEnabled = isWanted });
        m_Game.Tap("Key3");
        Assert.Equal(("3", isWanted), (Parent.Gate.Labels!.UserInput, m_Game.Has("Note")));
        m_Game.Tap(0f, -490f);
        Assert.Equal(isWanted, !Parent.IsGateOpen);
        if (!isWanted)
            m_Game.Tap("Close");
        Assert.Equal(["CANCELLED"], m_Heard);
    }

    [Fact]
    public void Only_the_keys_that_a_keypad_has_now_type_and_only_while_it_is_switched_on()
    {
        UIButton Key(int digit) => new SceneObject("Key").Add(new UIButton { m_UIButtonID = digit });
        var (old, own) = (Key(1), Key(2));
        var keypad = new SceneObject("Keypad").Add(new LegacyAgeGateKeypad { Buttons = [old], ButtonReleased = (key, _) => m_Heard.Add(key) });
        m_Game.Step();
        Press();
        keypad.Buttons = [own];
        Press();
        keypad.Enabled = false;
        Press();
        keypad.Enabled = true;
        Press();
        Assert.Equal(["1", "2", "2"], m_Heard);

        void Press()
        {
            old.OnButtonFire();
            own.OnButtonFire();
        }
    }

    private void Show(AgeGateBuilder gate)
    {
        m_Game.GoToMainMenu();
        Scenes.Register("AgeGate", () => new LegacyScene(gate.ChallengeType switch
        {
            BIRTH_YEAR => new HookedView(m_Heard),
            MULTIPLICATION => new MultiplicationAgeGateView(),
            AGE => new YearsAgeOldGateView(),
            _ => new SequenceAgeGateView(),
        }));
        gate.Closed += result => m_Heard.Add($"{result}");
        gate.ShowAgeGate();
        m_Game.Run(0.5);
    }

    private sealed class HookedView(List<string> heard) : BirthYearAgeGateView
    {
        protected override void OnSuccess() => heard.Add("hook");

        protected override void OnFailed() => heard.Add("hook");
    }

    internal sealed class LegacyScene(NumberAgeGateView view) : ISceneLayout
    {
        public void Build()
        {
            var screen = ScreenParts.MakeScreen(view);
            var beside = screen.AddGroup("Beside", z: 0.01f);
            beside.Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
            view.m_FullScreenCloseButton = beside.Add(new UIButton { m_TouchPriority = TouchHandler.HIGHEST_PRIORITY });
            screen.AddPicture("Kit/panel").Size = new(640f, 844f);
            view.m_CodeText = AddText(screen, "Code", 290f, 40);
            view.m_InputText = AddText(screen, "Input", 190f, 40);
            view.m_LeavingNote = AddText(screen, "Note", -360f, 22, "You are about to leave the game.").Owner;
            view.m_CloseButton = AddButton("Close", "Buttons/close", 304f, 388f, 104f);
            view.m_NumberPadButtons = [.. Enumerable.Range(0, 10).Select(digit =>
            {
                int place = (digit + 10) % 11;
                var key = AddButton($"Key{digit}", "Kit/key", (place % 3 - 1) * 150f, 70f - place / 3 * 114f, 130f);
                key.m_UIButtonID = digit;
                AddText(key.Owner, "Digit", 5f, 50, $"{digit}");
                return key;
            })];
            (view as YearsAgeOldGateView)?.m_OKButton = AddButton("Tick", "Buttons/accept", 150f, -272f, 104f);
            screen.ShowOnInterface();

            UIButton AddButton(string name, string picture, float x, float y, float width)
                => screen.AddButton(name, picture, x, y, width, new UIButton { m_TouchPriority = TouchHandler.HIGHEST_PRIORITY });
        }

        private static TextMesh AddText(SceneObject parent, string name, float y, int size, string text = "")
            => parent.AddGroup(name, 0f, y).Add(new TextMesh { Text = text, FontSize = size, Anchor = TextAnchor.MiddleCenter, Color = ScreenParts.TextColor });
    }
}
