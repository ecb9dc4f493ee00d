namespace Game;

internal static partial class Parent
{
    public static AgeGate Gate => (FlowManager.Instance.CurrentView as AgeGateView)?.m_AgeGate ?? throw new InvalidOperationException("No gate is open.");

    public static bool IsGateOpen => FlowManager.Instance.CurrentView is AgeGateView;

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
        SequenceChallenge => string.Concat(Gate.Labels!.ChallengePrompt.Split('\n')[0].Split(", ").Select(word => Enumerable.Range(0, 10).Single(digit => Text($"AGEGATE_{digit}") == word))),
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
