using System.Globalization;
using KorvoStudios.Telemetry.Services;
using static KorvoStudios.AgeGates.AgeGate.eChallengeType;

namespace Game;

/// <summary>The gate over the main menu, as a parent and a child meet it.</summary>
public sealed class AgeGateTests : IDisposable
{
    private const string MIXED = "GO_TO_MIXED_AUDIENCE_AGE_GATE";

    private readonly TestGame m_Game = new();
    private readonly List<string> m_Heard = [];
    private readonly TelemetryListener m_Reports;

    public AgeGateTests()
    {
        m_Game.GoToMainMenu();
        m_Reports = TelemetryServiceManager.CreateService<TelemetryListener>();
        m_Reports.Heard.Clear();
    }

    public void Dispose()
    {
        m_Game.Dispose();
        Assert.Empty(m_Game.Errors);
    }

    private static AgeGateViewUI Frame => Parent.Gate.m_AgeGateViewUI!;

    private static string ShownKeys => string.Join(' ', Frame.GetAllInChildren<KUIButton>().Select(key => key.Name.TrimEnd("0123456789".ToCharArray())).Distinct().Order());

    [Theory]
    [InlineData(DEFAULT, "+", "SUCCESS", 1, "Sequence")]
    [InlineData(SEQUENCE, "-+", "SUCCESS", 2, "Sequence")]
    [InlineData(CUSTOM_MIXED_AUDIENCE_GATE, "--", "FAILED", 2, "Sequence")]
    [InlineData(MULTIPLICATION, "-+", "SUCCESS", 2, "Unknown")]
    [InlineData(MULTIPLICATION, "--", "FAILED", 2, "Unknown")]
    [InlineData(BIRTH_YEAR, "-+", "SUCCESS", 2, "BirthYear")]
    [InlineData(BIRTH_YEAR, "--", "FAILED", 2, "BirthYear")]
    [InlineData(AGE, "+", "SUCCESS", 0, "Unknown")]
    [InlineData(AGE, "-", "FAILED", 0, "Unknown")]
    [InlineData(SHAPE, "-+", "SUCCESS", 2, "Shape")]
    [InlineData(SHAPE_IMAGE, "+", "SUCCESS", 1, "Shape")]
    [InlineData(SHAPE_IMAGE, "--", "FAILED", 2, "Shape")]
    [InlineData(EXIT_GATE, "-+", "SUCCESS", 2, "Unknown")]
    [InlineData(EXIT_SHAPE_IMAGE, "+", "SUCCESS", 1, "Images")]
    [InlineData(EXIT_SHAPE_IMAGE, "--", "FAILED", 2, "Images")]
    public void Right_and_wrong_answers_end_the_gate(AgeGate.eChallengeType type, string answers, string result, int judged, string gateType)
    {
        Show(new() { ChallengeType = type });
        Assert.False(Touches.IsMultiTouchEnabled);
        foreach (char answer in answers)
            m_Game.Answer(isRight: answer == '+');

        Assert.Equal(["opened", result == "SUCCESS" ? "succeeded" : "failed", $"closed {result} on MAIN_MENU"], m_Heard);
        var asked = type == DEFAULT ? SEQUENCE : type;
        Assert.Contains($"AgeGate.{asked}.Open", m_Reports.Heard);
        Assert.Contains($"AgeGate(failedAttempts={judged}, location=MAIN_MENU, result={result}, type={asked})", m_Reports.Heard);
        var attempts = m_Reports.Heard.FindAll(report => report.StartsWith("AttemptGate", StringComparison.Ordinal));
        Assert.Equal(judged, attempts.Count);
        Assert.All(attempts.Zip(answers), pair => Assert.Matches($"attempt_result={(pair.Second == '+' ? "Succeed" : "Failed")}.*gate_type={gateType}", pair.First));
        Assert.Equal(type == AGE && result == "SUCCESS" ? 1996 : 0, SaveManager.Instance.Load(AgeGate.BIRTHYEAR_SAVE_KEY, 0));
        Assert.True(Touches.IsMultiTouchEnabled);
    }

    [Theory]
    [InlineData("de-DE", "ko", "de")]
    [InlineData("pt-PT", "zh", "pt-BR")]
    [InlineData("sv-SE", "ja", "en")]
    [InlineData("ko-KR", "ko", null)]
    [InlineData("es-MX", "es", null)]
    public void A_language_that_nobody_at_home_reads_locks_no_parent_out(string machine, string game, string? second)
    {
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(machine);
        var texts = CoreServices.Get<ILocalizationService>()!;
        texts.Locale = Locale.Parse(game);
        Show(new());
        string?[] languages = [game, second];
        var lines = languages.OfType<string>().Select(id => string.Join(", ", Parent.RightDigits().Select(digit => texts.GetText($"AGEGATE_{digit}", Locale.Parse(id)!, null))));
        Assert.Equal(string.Join('\n', lines), Parent.Gate.Labels!.ChallengePrompt);
        m_Game.PassGate();
        Assert.Contains("succeeded", m_Heard);
    }

    [Theory]
    [InlineData(SEQUENCE, "Close")]
    [InlineData(SEQUENCE, "beside")]
    [InlineData(SEQUENCE, "Escape")]
    [InlineData(EXIT_SHAPE_IMAGE, "Back")]
    public void Every_way_out_cancels(AgeGate.eChallengeType type, string way)
    {
        var requester = new SceneObject().Add<Requester>();
        Show(new() { ChallengeType = type, FlowParameters = { ["PARAMETER"] = requester.Owner } });
        m_Game.Tap(-285f, 100f);
        Assert.True(Parent.IsGateOpen);
        if (way == "Escape")
            m_Game.Hit(Key.Escape);
        else if (way == "beside")
            m_Game.Tap(0f, -490f);
        else
            m_Game.Tap(way);
        Assert.Equal(["opened", "cancelled", "closed CANCELLED on MAIN_MENU"], m_Heard);
        Assert.Contains($"AgeGate(failedAttempts=0, location=MAIN_MENU, result=CANCELLED, type={type})", m_Reports.Heard);
        Assert.Equal(["CLOSE"], requester.Heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gate_that_is_covered_before_its_result_is_cancelled(bool isAnswered)
    {
        Show(new());
        if (isAnswered)
            Type(Parent.RightDigits());
        new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        m_Game.Run(3.0);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        m_Game.Hit(Key.Escape);
        Assert.Equal(["opened", "cancelled", "closed CANCELLED on MAIN_MENU"], m_Heard);
        Assert.Contains(m_Reports.Heard, report => report.EndsWith("result=CANCELLED, type=SEQUENCE)", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(AgeGateBuilder.DEFAULT_FLOW_ACTION, false)]
    [InlineData(AgeGateBuilder.DEFAULT_FLOW_ACTION, true)]
    [InlineData("GO_TO_MORE_APPS_BUTTON_VERIFICATION", false)]
    [InlineData(MIXED, false)]
    public void A_second_gate_is_refused(string action, bool isFirstCovered)
    {
        Show(new());
        if (isFirstCovered)
            new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        m_Game.Run(0.5);
        Assert.False(new AgeGateBuilder { FlowAction = action }.ShowAgeGate());
        Assert.False(FlowManager.Instance.TriggerAction(action));
        Assert.Equal(["opened"], m_Heard);
    }

    [Theory]
    [InlineData("""{ "DefaultAgeGateChallengeType": "MULTIPLICATION" }""", "", null, "MultiplicationChallenge", "Background Close Key", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": 5 }""", "", null, "ShapeChallenge", "Background Close Shape", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "AGE" }""", "", null, "SequenceChallenge", "Background Close Key", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "EXIT_GATE" }""", "", "AGE", "ExitGateChallenge", "Back Background Picture", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "SHAPE" }""", "", AGE, "MixedAudienceChallenge", "Background Close Erase Key Tick", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "EXIT_SHAPE_IMAGE" }""", "", "BIRTH_YEAR", "BirthYearChallenge", "Background Close Key", 0)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "SHAPE_IMAGE" }""", "", EXIT_GATE, "ExitGateChallenge", "Back Background Picture", 0)]
    [InlineData("""{ "AgeGateOverrides": [{ "Location": "home", "OverrideChallengeType": "SHAPE" }] }""", "Home", SEQUENCE, "SequenceChallenge", "Background Close Key", 0)]
    [InlineData("""
        { "AgeGateOverrides": [7, { "Location": "Home" }, { "Location": "home", "OverrideChallengeType": "EXIT_GATE" }, { "Location": "HOME", "OverrideChallengeType": "SHAPE" }] }
        """, "Home", null, "ShapeChallenge", "Background Close Shape", 2)]
    [InlineData("""{ "ExitGateImages": ["pear", "3"] }""", "", EXIT_GATE, "ExitGateChallenge", "Back Background Picture", 2)]
    [InlineData("""{ "ExitGateImages": [] }""", "", EXIT_GATE, "ExitGateChallenge", "Back Background Picture", 0)]
    [InlineData("""{ "ExitGateImages": ["apple", "pear", "cherry"] }""", "", EXIT_GATE, "ExitGateChallenge", "Back Background Picture", 2)]
    [InlineData("""{ "DefaultAgeGateChallengeType": "ACCESS_CODE" }""", "", null, "SequenceChallenge", "Background Close Key", 1)]
    [InlineData("""{ "AgeGateOverrides": [{ "Location": "home", "OverrideChallengeType": "ACCESS_CODE" }] }""", "Home", null, "SequenceChallenge", "Background Close Key", 1)]
    public void Document_location_and_request_choose_the_challenge(string document, string location, object? requested, string challenge, string keys, int warnings)
    {
        m_Game.Lines.Clear();
        AgeGateInitializer.Configuration!.LoadFromJsonString(document);
        Show(new() { FlowParameters = { ["AGE_GATE_FIRING_LOCATION"] = location, ["CHALLENGE_TYPE"] = requested } });
        Assert.Equal((challenge, keys), (Parent.Gate.Challenge!.GetType().Name, ShownKeys));
        Assert.Equal(keys.Contains("Key"), Frame.UserInputField!.IsActiveInHierarchy);
        Assert.Distinct(Frame.GetAllInChildren<ExitGateShirtGraphic>().Select(slot => slot.m_TargetImage!.Sprite!.Name));
        Assert.Equal(warnings, m_Game.Lines.Where(line => line.StartsWith("Warning", StringComparison.Ordinal)).Distinct().Count());
        m_Game.PassGate();
        Assert.Contains("succeeded", m_Heard);
    }

    [Fact]
    public void Successes_are_counted_for_their_location()
    {
        foreach (bool isPassed in new[] { true, false, true })
        {
            Show(new() { MaxAttempts = 1, FlowParameters = { ["AGE_GATE_FIRING_LOCATION"] = "Home" } });
            m_Game.Answer(isPassed);
        }
        Assert.Equal((2, "2"), (SaveManager.Instance.Load("AGE_GATE_SUCCESSES_HOME", 0), m_Reports.Properties["HOME_AGEGATESUCCESS"]));
        Assert.Contains("HOME.AgeGate.SEQUENCE.Open", m_Reports.Heard);
        Assert.Contains("AgeGate(failedAttempts=1, location=HOME, result=FAILED, type=SEQUENCE)", m_Reports.Heard);
    }

    [Theory]
    [InlineData("2012", false, "SUCCESS", 0)]
    [InlineData("2013", false, "FAILED", 0)]
    [InlineData("1912", false, "SUCCESS", 0)]
    [InlineData("1911", false, "FAILED", 0)]
    [InlineData("2026", true, "SUCCESS", 2026)]
    [InlineData("2027", true, "FAILED", 0)]
    public void A_year_of_birth_is_an_adults_unless_it_is_asked_to_be_saved(string year, bool isSaved, string result, int saved)
    {
        Show(new() { ChallengeType = BIRTH_YEAR, SaveBirthYear = isSaved, MaxAttempts = 1 });
        Type(year);
        m_Game.Run(1.2);
        Assert.Equal($"closed {result} on MAIN_MENU", m_Heard[^1]);
        Assert.Equal((saved, saved > 0), (SaveManager.Instance.Load(AgeGate.BIRTHYEAR_SAVE_KEY, 0), SaveManager.Instance.Load(AgeGate.UNDERAGE_SAVE_KEY, false)));
    }

    [Fact]
    public void A_wrong_answer_shakes_the_panel_and_locks_the_keys_until_a_new_question()
    {
        Show(new());
        string question = Parent.Gate.Labels!.ChallengePrompt;
        Parent.KeysFor(isRight: false).ForEach(m_Game.Tap);
        Type("12");
        Assert.Equal("Please try again.", Parent.Gate.Labels.UserInput);
        Assert.NotEqual(0f, Frame.Transform.Position.X);
        m_Game.Run(1.2);
        Assert.Equal(("", 0f), (Parent.Gate.Labels.UserInput, Frame.Transform.Position.X));
        Assert.NotEqual(question, Parent.Gate.Labels.ChallengePrompt);
    }

    [Fact]
    public void A_request_hides_what_it_does_not_want_also_for_the_second_question()
    {
        Show(new() { ShowCloseButton = false, ShowTitle = false, ShowLeavingAgeGate = false, ShowResultMessage = false, FullScreenCloseButtonEnabled = false });
        Parent.KeysFor(isRight: false).ForEach(m_Game.Tap);
        Assert.Matches(@"^\d{4}$", Parent.Gate.Labels!.UserInput);
        m_Game.Run(1.2);
        m_Game.Tap(0f, -490f);
        Assert.Equal("Background Key", ShownKeys);
        Assert.Equal(["For parents", Parent.Gate.Labels.ChallengePrompt], Frame.GetAllInChildren<KUIText>().Select(text => text.Value).Where(text => text.Length > 1));
    }

    [Fact]
    public void The_scene_alone_makes_a_whole_gate()
    {
        FlowManager.Instance.TriggerAction("GO_TO_MORE_APPS_BUTTON_VERIFICATION", new() { ["CLOSED_ACTION"] = (AgeGate.eResult result) => m_Heard.Add($"{result}") });
        m_Game.Run(0.5);
        Assert.Equal(("Background Close Key", "You are about to leave the game."), (ShownKeys, Parent.Gate.Labels!.BottomTitle));
        m_Game.PassGate();
        Assert.Equal(["SUCCESS"], m_Heard);
    }

    [Fact]
    public void A_keyboard_types_and_steers()
    {
        Show(new());
        m_Game.Hit(Key.Down, Key.Down, Key.Left, Key.Down, Key.Enter, Key.Digit0);
        Assert.Equal("50", Parent.Gate.GetUserInput());
        Parent.Gate.ClearUserInput();
        m_Game.Hit([.. Parent.RightDigits().Select(digit => Key.Digit0 + (digit - '0'))]);
        m_Game.Run(1.2);
        Assert.Contains("succeeded", m_Heard);

        // the hidden number keys are no answer to a picture
        Show(new() { ChallengeType = EXIT_GATE });
        m_Game.Hit(Key.Digit1);
        Assert.Equal(0, Parent.Gate.Challenge!.AttemptsCount);
        m_Game.Hit(Key.Down, Key.Right, Key.Enter);
        Assert.Equal(1, Parent.Gate.Challenge.AttemptsCount);
    }

    [Theory]
    [InlineData(AgeGateBuilder.DEFAULT_FLOW_ACTION)]
    [InlineData(MIXED)]
    public void Enter_is_the_tick_unless_the_arrow_keys_have_chosen_another_key(string action)
    {
        Show(new() { FlowAction = action, ChallengeType = AGE });
        m_Game.Hit(Key.Backspace, Key.Enter, Key.Digit8, Key.Digit8, Key.Digit1, Key.Backspace, Key.Backspace, Key.Backspace, Key.Digit4);
        m_Game.Hit(Key.Down, Key.Down, Key.Left, Key.Down, Key.Enter);
        Assert.Equal("45", Parent.Gate.GetUserInput());
        m_Game.Hit(Key.Backspace, Key.Digit0, Key.Enter, Key.Backspace, Key.Digit1);
        m_Game.Run(1.2);
        Assert.Contains("succeeded", m_Heard);
        Assert.Equal(1986, SaveManager.Instance.Load(AgeGate.BIRTHYEAR_SAVE_KEY, 0));
    }

    [Fact]
    public void Keys_of_one_frame_count_as_they_came()
    {
        Show(new());
        foreach (var key in new[] { Key.Digit7, Key.Digit3, Key.Backspace, Key.Digit1, Key.Digit7 })
        {
            Keys.Press(key);
            Keys.Release(key);
        }
        m_Game.Step();
        Assert.Equal("717", Parent.Gate.GetUserInput());
    }

    [Fact]
    public void Whoever_taps_on_at_one_picture_guesses_once()
    {
        Show(new() { ChallengeType = EXIT_SHAPE_IMAGE });
        m_Game.Run(1.5);
        for (int i = 0; i < 10 && Parent.IsGateOpen; i++)
        {
            m_Game.Tap(-230f, -200f);
            m_Game.Run(1.0);
        }
        Assert.True(!Parent.IsGateOpen || Parent.Gate.Challenge!.AttemptsCount == 1);
    }

    [Theory]
    [InlineData("0+(-150,-200) 1+(-100,-150) 2+(-180,-140) 0- 1- 2-", 0)]
    [InlineData("0+(0,380) 0- 0+(-150,-200) 0-", 0)]
    [InlineData("0+(-150,-200) 0-", 1)]
    public void A_palm_on_the_pictures_is_no_answer_nor_is_drumming(string gesture, int answers)
    {
        Show(new() { ChallengeType = EXIT_SHAPE_IMAGE });
        m_Game.Run(1);
        m_Game.Play(gesture);
        Assert.Equal(answers, Parent.Gate.Challenge!.AttemptsCount);
    }

    // the close button comes to lie over the gear's lower edge
    [Theory]
    [InlineData(334f, 462f)]
    [InlineData(326f, 434f)]
    public void A_double_click_on_the_gear_leaves_the_gate_open(float x, float y)
    {
        m_Game.Tap(x, y);
        m_Game.Run(0.4);
        m_Game.Press(0, new(x, y));
        m_Game.Run(0.3);
        m_Game.Release(0);
        m_Game.Step(2);
        Assert.True(Parent.IsGateOpen);
        m_Game.Run(0.7);
        m_Game.Tap(334f, 462f);
        Assert.False(Parent.IsGateOpen);
    }

    [Fact]
    public void Shapes_and_products_never_repeat_themselves()
    {
        Show(new() { ChallengeType = SHAPE });
        var products = new MultiplicationChallenge();
        for (int i = 0; i < 100; i++)
        {
            Parent.Gate.InitializeChallenge();
            var images = Frame.KeypadShapes!.GetAllInChildren<KUIButton>().Select(key => (Name: key.Text!.Value, Image: (KUIImage)key.TargetGraphic!)).ToList();
            Assert.Equal((4, 3), (images.DistinctBy(key => key.Image.Sprite!.Name).Count(), images.Take(3).DistinctBy(key => key.Image.Color).Count()));
            Assert.All(images, key => Assert.Equal((key.Image.Color.R switch { 0f => "BLACK", 1f => "WHITE", _ => "GREY" }) + key.Image.Sprite!.Name, key.Name, ignoreCase: true));

            int before = Enumerable.Range(0, 100).Single(n => products.IsValidResponse($"{n}"));
            products.Reset();
            Assert.False(products.IsValidResponse($"{before}"));
        }
    }

    [Theory]
    [InlineData(false, "", "NotCrossPromo")]
    [InlineData(true, "", "Settings")]
    [InlineData(true, "Home", "NotCrossPromo")]
    public void A_gate_is_reported_as_the_settings_only_within_them(bool isPassed, string way, string app)
    {
        m_Game.Tap("Settings");
        if (isPassed)
            m_Game.PassGate();
        else
            m_Game.FailGate();
        m_Game.Run(1.0);
        if (way.Length > 0)
            m_Game.Tap(way);
        m_Game.Run(2.0);
        Show(new());
        m_Game.PassGate();
        Assert.Contains($"app_name={app}", m_Reports.Heard.Last(report => report.StartsWith("AttemptGate", StringComparison.Ordinal)));
    }

    [Fact]
    public void Pictures_pale_when_judged_and_always_give_two_tries()
    {
        AgeGateInitializer.Configuration!.LoadFromJsonString("""{ "ExitGateImages": ["apple", "Star", "APPLE"] }""");
        var icon = new Texture(8, 8);
        Show(new() { ChallengeType = EXIT_SHAPE_IMAGE, MaxAttempts = 1, ChallengeParameters = { ["IMAGE_SHAPE_GATE"] = icon, ["APP_NAME"] = "Ponies" } });
        var slots = Frame.GetAllInChildren<ExitGateShirtGraphic>().ConvertAll(slot => slot.m_TargetImage!);
        var title = Frame.ExitGateTitle!;
        Assert.Equal(["APPLE", "STAR"], slots.Select(image => image.Sprite!.Name).Distinct().Order());
        Assert.Equal(("To download", "Ponies", icon, true), (title.m_FirstPartText!.Value, title.m_AppName!.Value, Frame.ExitGateAppImage!.Sprite!.Texture, Frame.m_ExitGateESRBLogo!.IsActive));
        string shown = string.Join(',', slots.Select(image => image.Sprite!.Name));

        Parent.KeysFor(isRight: false).ForEach(m_Game.Tap);
        Assert.All(slots, image => Assert.Equal(0.3f, image.Color.A));
        Assert.Contains(SceneObject.FindAll<SoundSource>(), source => source is { IsPlaying: true, Clip.Name: "wrong_picture" });
        m_Game.Run(1.2);
        Assert.All(slots, image => Assert.Equal(1f, image.Color.A));
        m_Game.PassGate();
        AgeGateTelemetry.CloseExitGate();
        Assert.Matches($"attempt1_images={shown}, attempt2_correct_answer=(APPLE|STAR), attempt2_images=[A-Z,]+, attempts=2", m_Reports.Heard[^1]);
    }

    [Fact]
    public void A_page_has_no_app_picture_and_a_gate_on_another_layer_takes_taps()
    {
        Layers.Name(31, "KorvoNetworkHub");
        new SceneObject { Transform = { LocalPosition = new(0f, 0f, -1000f) } }.Add(new Camera { LayerMask = 1 << 31, Order = 9f, ClearMode = ClearMode.DepthOnly });
        Show(new()
        {
            ChallengeType = EXIT_SHAPE_IMAGE,
            ChallengeParameters = { ["IMAGE_SHAPE_GATE"] = new Texture(8, 8), ["APP_NAME"] = "Ponies", ["EXTERNAL_URL"] = false, ["ShouldChangeLayer"] = true, ["MESSAGE_DISPLAY_DELAY_DURATION"] = 0f },
        });
        Assert.Equal(("To continue to", false, 31), (Frame.ExitGateTitle!.m_FirstPartText!.Value, Frame.ExitGateAppImage!.IsRunning, Frame.Owner.Layer));
        Parent.KeysFor(isRight: true).ForEach(m_Game.Tap);
        m_Game.Step();
        Assert.Contains("succeeded", m_Heard);
    }

    [Theory]
    [InlineData("", "00000 12345", false)]
    [InlineData("40721", "40722 40721", true)]
    [InlineData("40721", "40722 40723", false)]
    public void The_access_code_opens_for_nobody_until_there_is_one(string code, string typed, bool isPassed)
    {
        Assert.Equal("", AccessCodeAgeGate.Instance!.AccessCode);
        typeof(AccessCodeAgeGate).GetProperty(nameof(AccessCodeAgeGate.AccessCode))!.SetValue(AccessCodeAgeGate.Instance, code);
        AccessCodeAgeGate.Show(() => m_Heard.Add("passed"));
        foreach (string attempt in typed.Split(' '))
        {
            m_Game.Run(1.2);
            Type(attempt);
        }
        m_Game.Run(1.2);
        Assert.Equal((isPassed, code == ""), (m_Heard.Contains("passed"), Parent.IsGateOpen));
    }

    [Theory]
    [InlineData("30", 1996, true)]
    [InlineData("7", 2019, false)]
    public void The_mixed_audience_gate_takes_an_age_whatever_it_is_asked_for(string age, int year, bool isAdult)
    {
        Show(new() { FlowAction = MIXED, ChallengeType = CUSTOM_MIXED_AUDIENCE_GATE });
        Type(age);
        m_Game.Tap("Tick");
        m_Game.Tap("Erase");
        Assert.Equal("That’s right!", Parent.Gate.Labels!.UserInput);
        m_Game.Run(1.2);
        Assert.Equal((year, true), (SaveManager.Instance.Load(AgeGate.BIRTHYEAR_SAVE_KEY, 0), SaveManager.Instance.Load(MixedAudienceAgeGate.PASSED_MIXED_AUDIENCE_AGE_GATE, false)));
        Assert.Contains($"AgeGate.UserType(result={isAdult})", m_Reports.Heard);
    }

    [Fact]
    public void The_tick_turns_green_when_an_age_seems_complete()
    {
        AgeGateInitializer.Configuration!.LoadFromJsonString("""{ "AgeEnteredDelay": 1.5 }""");
        Show(new() { FlowAction = MIXED });
        var gate = (MixedAudienceAgeGate)Parent.Gate;
        Assert.Equal(["wait", "wait", "ok"], new[] { After("0", 1.0), After("8", 1.0), After("", 0.6) });
        m_Game.Tap("Erase");
        Assert.Equal(["wait", "ok"], new[] { After("", 2.0), After("0881", 0.0) });
        Assert.Equal(("088", false), (gate.Labels!.UserInput, gate.Keypad!.IsInteractable));
        gate.Backspace();
        Assert.Equal(("08", true), (gate.Labels.UserInput, gate.Keypad.IsInteractable));

        string After(string digits, double seconds)
        {
            Type(digits);
            m_Game.Run(seconds);
            return gate.m_ValidateButtonImage!.Sprite!.Name.Split('-')[1];
        }
    }

    [Fact]
    public void The_same_dice_bring_another_question_and_go_on_as_if_there_had_been_none()
    {
        var visits = Enumerable.Range(0, 2).Select(_ =>
        {
            Dice.State = 1;
            Show(new() { ChallengeType = SEQUENCE });
            string question = Parent.Gate.Labels!.ChallengePrompt;
            m_Game.PassGate();
            return (Question: question, Dice: Dice.State);
        }).ToList();
        Assert.NotEqual(visits[0].Question, visits[1].Question);
        Assert.Equal(visits[0].Dice, visits[1].Dice);
    }

    [Fact]
    public void A_gate_that_is_dropped_gives_the_second_finger_back()
    {
        Show(new());
        Parent.Gate.Owner.Parent!.DestroyNow();
        Assert.True(Touches.IsMultiTouchEnabled);
    }

    private void Type(string digits)
    {
        foreach (char digit in digits)
            m_Game.Tap($"Key{digit}");
    }

    private void Show(AgeGateBuilder gate)
    {
        gate.Opened += () => m_Heard.Add("opened");
        gate.Closed += result => m_Heard.Add($"closed {result} on {(FlowManager.Instance.IsBusy ? "the way" : CurrentView)}");
        gate.ShowAgeGate();
        gate.Succeeded += () => m_Heard.Add("succeeded");
        gate.Failed += () => m_Heard.Add("failed");
        gate.Cancelled += () => m_Heard.Add("cancelled");
        gate.Closed += _ => m_Heard.Add("too late");
        m_Game.Run(0.5);
    }

    private sealed class Requester : Component
    {
        public List<string> Heard { get; } = [];

        public void OnAgeGateClosed(string action) => Heard.Add(action);
    }
}
