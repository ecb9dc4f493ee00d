namespace Game;

/// <summary>What a parent does at the gate that is open: she reads the question from the screen, and taps.</summary>
internal static class Parent
{
    public static AgeGate Gate => (FlowManager.Instance.CurrentView as AgeGateView)?.m_AgeGate ?? throw new InvalidOperationException("No gate is open.");

    public static bool IsGateOpen => FlowManager.Instance.CurrentView is AgeGateView;

    /// <summary>Answers rightly, and waits until the gate has gone.</summary>
    public static void PassGate(this TestGame game) => game.Answer(isRight: true);

    public static void FailGate(this TestGame game)
    {
        game.Answer(isRight: false);
        if (IsGateOpen)
            game.Answer(isRight: false);
    }

    /// <summary>One answer, and the time that its message takes.</summary>
    public static void Answer(this TestGame game, bool isRight)
    {
        game.Run(0.4);
        foreach (string key in KeysFor(isRight))
            game.Tap(key);
        game.Run(1.2);
    }

    public static void Hit(this TestGame game, params Key[] keys)
    {
        foreach (var key in keys)
        {
            Keys.Press(key);
            game.Step();
            Keys.Release(key);
            game.Step();
        }
    }

    public static List<string> KeysFor(bool isRight)
    {
        if (Gate.Challenge is PictureChallenge)
            return [Gate.m_AgeGateViewUI!.Keypad!.Buttons.First(key => key.IsRunning && IsAskedFor(key.Text!.Value) == isRight).Name];
        if (Gate.Challenge is MixedAudienceChallenge)
            return isRight ? ["Key3", "Key0", "Tick"] : ["Key1", "Key1", "Key5", "Tick"];

        // the wrong answer differs in its first digit only
        string digits = RightDigits();
        return [.. digits.Select((digit, i) => $"Key{(digit - '0' + (isRight || i > 0 ? 0 : 1)) % 10}")];
    }

    public static string RightDigits() => Gate.Challenge switch
    {
        SequenceChallenge => string.Concat(Gate.Labels!.ChallengePrompt.Split(", ").Select(word => Enumerable.Range(0, 10).Single(digit => Text($"AGEGATE_{digit}") == word))),
        MultiplicationChallenge when Gate.Labels!.ChallengePrompt.Split(' ') is [var a, "x", var b, ..] => $"{int.Parse(a) * int.Parse(b)}",
        BirthYearChallenge => "1990",
        _ => AccessCodeAgeGate.Instance!.AccessCode,
    };

    private static bool IsAskedFor(string name) => Gate.Challenge switch
    {
        ExitGateImageChallenge => Gate.m_AgeGateViewUI!.ExitGateTitle!.m_EndPart!.Value.EndsWith(Text($"EXIT_GATE_{name}"), StringComparison.Ordinal),
        ExitGateChallenge => Gate.Labels!.Title == Text($"AGEGATE_TSHIRT_{name}"),
        ShapeImageChallenge => Gate.Labels!.Title == Text($"AGEGATE_SHAPE_{name}_2"),
        _ => Gate.Labels!.Title == Text($"AGEGATE_SHAPE_{name}"),
    };

    private static string Text(string key) => AgeGateUtilities.GetLocalizedText(key);
}
