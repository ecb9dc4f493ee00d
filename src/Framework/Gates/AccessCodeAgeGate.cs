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
}
