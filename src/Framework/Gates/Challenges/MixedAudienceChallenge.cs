/*
 * Takes a typed age of up to three characters and turns it into a stored birth year. Attempt lets
 * IsValidResponse check the length, then parses the text and compares it with MinAge and MaxAge,
 * both included. The verdict goes to the callback.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates.Challenges;

/// <summary>The player's age, for the rules of advertising. Every age that a person can have passes.</summary>
public sealed class MixedAudienceChallenge : AgeGateChallenge
{
    public const int AGE_STRING_LENGTH = 3;
    public const int MAX_AGE_STRING_LENGTH = 3;

    public int MinAge { get; set; } = DEFAULT_MIN_AGE;
    public int MaxAge { get; set; } = DEFAULT_MAX_AGE;

    public override bool EnableResetInputButton => true;

    public override bool EnableOkButton => true;

    public override bool ChallengeOnButtonPress => false;

    public override int MaxInputLength => MAX_AGE_STRING_LENGTH;

    public override void Reset()
    {
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_DISABLE_ADS");
        Prompt = AgeGateUtilities.GetLocalizedText("AGEGATE_AGE");
    }

    /// <summary>Counts nothing, and gives no second try.</summary>
    public override void Attempt(string value, Action<eResponse>? responded)
    {
        // An empty or overlong input ends here without a call to responded, so the caller hears
        // nothing.
        if (!IsValidResponse(value))
            return;
        bool isAge = int.TryParse(value, CultureInfo.InvariantCulture, out int age) && age >= MinAge && age <= MaxAge;
        if (isAge)
            SaveBirthYear(CurrentYear - age);
        responded?.Invoke(isAge ? eResponse.SUCCESS : eResponse.FAIL);
    }

    /// <summary>
    /// Looks at the length alone: "abc" is valid here and gets FAIL in Attempt.
    /// </summary>
    public override bool IsValidResponse(string input) => input.Length is > 0 and <= MAX_AGE_STRING_LENGTH;
}
