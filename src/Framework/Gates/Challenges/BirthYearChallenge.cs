using System.Globalization;

namespace KorvoStudios.AgeGates.Challenges;

/// <summary>The year of birth: an adult's, or anybody's when it is asked for the rules of advertising.</summary>
public sealed class BirthYearChallenge : AgeGateChallenge
{
    public const string NAME = "BIRTH_YEAR";
    public const string GATE_TYPE_NAME = "BirthYear";
    public const int YEAR_STRING_LENGTH = 4;

    public BirthYearChallenge(AgeGateViewUI? frame)
    {
        SetupUI(frame);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, GATE_TYPE_NAME);
    }

    public int AdultAge { get; set; } = 14;
    public int MaxAge { get; set; } = DEFAULT_MAX_AGE;
    public int MinAge { get; set; } = DEFAULT_MIN_AGE;

    /// <summary>Children pass too, and the year is saved.</summary>
    public bool MixedAudienceChallenge { get; set; }

    public override int MaxInputLength => YEAR_STRING_LENGTH;

    public override void Reset() => Title = AgeGateUtilities.GetLocalizedText(LocalizationKeys.TITLE);

    public override void Attempt(string value, Action<eResponse>? responded)
    {
        if (value.Length == YEAR_STRING_LENGTH)
            base.Attempt(value, responded);
    }

    public override bool IsValidResponse(string input)
    {
        if (!int.TryParse(input, CultureInfo.InvariantCulture, out int year))
            return false;
        int age = CurrentYear - year;
        bool isValid = age >= (MixedAudienceChallenge ? MinAge : AdultAge) && age <= MaxAge;
        if (isValid && MixedAudienceChallenge)
            SaveBirthYear(year);
        return isValid;
    }

    private static void SetupUI(AgeGateViewUI? frame) => frame?.ChallengePromptText?.IsActive = false;

    private static class LocalizationKeys
    {
        public const string TITLE = "AGEGATE_YOB";
    }
}
