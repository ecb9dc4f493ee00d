namespace KorvoStudios.AgeGates;

/// <summary>A gate for those who know a code.</summary>
[ResourcePath(PATH)]
public sealed class AccessCodeAgeGate : ScriptableSingleton<AccessCodeAgeGate>
{
    public const string PATH = "AgeGate/AccessCode";

    /// <summary>Five digits. Empty: the gate opens for nobody.</summary>
    public string AccessCode { get; init; } = "";

    public static void Show(Action? passed)
    {
        var gate = new AgeGateBuilder { ChallengeType = AgeGate.eChallengeType.ACCESS_CODE, ShowLeavingAgeGate = false };
        gate.Succeeded += passed;
        gate.ShowAgeGate();
    }

    /// <summary>For what a document asks: the usual question, and a warning, in place of a code that the game doesn't have.</summary>
    public static AgeGate.eChallengeType OrUsual(AgeGate.eChallengeType type)
    {
        if (type != AgeGate.eChallengeType.ACCESS_CODE || Instance is { AccessCode.Length: > 0 })
            return type;
        Dekorvo.LogWarningOnce(AgeGateView.DEBUG_TAG, $"A document wants the gate to ask for \"{type}\", but this game has none: it asks the usual question.");
        return AgeGate.DEFAULT_CHALLENGE_TYPE;
    }
}
