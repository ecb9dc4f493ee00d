using System.Globalization;

namespace KorvoStudios.AgeGates.Challenges;

/// <summary>Digits written as words: whoever can't read yet can't type them.</summary>
public sealed class SequenceChallenge : DigitsChallenge
{
    public const string NAME = "SEQUENCE";
    public const string GATE_TYPE_NAME = "Sequence";

    public SequenceChallenge() => AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, GATE_TYPE_NAME);

    /// <summary>From the next question on.</summary>
    public int Length { get; set; } = 4;

    public override void Reset()
    {
        m_Answer = string.Concat(Enumerable.Range(0, Length).Select(_ => Dice.Range(0, 10)));

        // a child may have switched the game to a language that nobody at home can read
        Prompt = string.Join('\n', new[] { InWords(AgeGateUtilities.GetLocalizedText), InWords(LocalizedTextUtility.GetSystemText) }.Distinct());
        Title = AgeGateUtilities.GetLocalizedText(LocalizationKeys.TITLE);
    }

    private string InWords(Func<string, string> getText)
        => string.Join(", ", m_Answer.Select(digit => getText(string.Format(CultureInfo.InvariantCulture, LocalizationKeys.WRITTEN_NUMERAL_FORMAT, digit))).Where(word => word.Length > 0));

    private static class LocalizationKeys
    {
        public const string TITLE = "AGEGATE_NUMBERS";
        public const string WRITTEN_NUMERAL_FORMAT = "AGEGATE_{0}";
    }
}
