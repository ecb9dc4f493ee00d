/*
 * Asks for the product of one number from each of two tables. Reset draws the factors, stores the
 * product as the answer and writes the question through LocalizeNumber, which looks up a text for
 * each digit. The answer itself stays in invariant digits.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates.Challenges;

/// <summary>A small product; never the same one twice in a row.</summary>
public sealed class MultiplicationChallenge : DigitsChallenge
{
    public const string NAME = "MULTIPLICATION";

    private const int MAX_GENERATION_LOOP = 200;

    private static readonly int[] EQUATION_PART1 = [2, 3, 4, 6, 7, 8, 9];
    private static readonly int[] EQUATION_PART2 = [2, 10];

    /// <summary>In the digits of the player's language.</summary>
    public static string LocalizeNumber(int number)
    {
        string plain = number.ToString(CultureInfo.InvariantCulture);
        string localized = string.Concat(plain.Where(char.IsDigit).Select(digit => AgeGateUtilities.GetLocalizedText(AgeGate.KEYPAD_NUMBER_LOCALIZED_KEY + digit, null)));
        // When no digit has a localized text, the plain number is shown instead of nothing.
        return localized.Length > 0 ? localized : plain;
    }

    public override void Reset()
    {
        string previous = m_Answer;
        int first, second, draws = 0;
        // The 14 possible products all differ, so an equal answer means the same pair; after 200
        // draws a repeat is accepted to end the loop.
        do
        {
            first = EQUATION_PART1[Dice.Range(0, EQUATION_PART1.Length)];
            second = EQUATION_PART2[Dice.Range(0, EQUATION_PART2.Length)];
            m_Answer = (first * second).ToString(CultureInfo.InvariantCulture);
        }
        while (m_Answer == previous && ++draws < MAX_GENERATION_LOOP);

        // Swaps after the product is stored: 7 and 10 may read 10 x 7, still 70.
        if (Dice.Range(0, 2) == 0)
            (first, second) = (second, first);
        Prompt = $"{LocalizeNumber(first)} x {LocalizeNumber(second)} = ?";
        Title = AgeGateUtilities.GetLocalizedText(LocalizationKeys.TITLE);
    }

    private static class LocalizationKeys
    {
        public const string TITLE = "AGEGATE_MULTIPLICATION";
    }
}
