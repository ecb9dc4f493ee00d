using System.Globalization;

namespace Vantor;

/// <summary>Finds which way each letter of a paragraph runs, so that Arabic and Hebrew mix with numbers and Latin words.</summary>
internal static class TextDirection
{
    // the classes and the order of the steps follow the Unicode bidirectional algorithm, without its embedding marks
    private enum Kind : byte { Left, Right, ArabicLetter, Number, ArabicNumber, Sign, Unit, Separator, Mark, Neutral }

    /// <summary>Even levels run to the right, odd ones to the left. Answers the level of the paragraph itself, 0 or 1.</summary>
    public static byte Resolve(ReadOnlySpan<char> text, Span<byte> levels)
    {
        if (!HasRightToLeft(text))
        {
            levels[..text.Length].Clear();
            return 0;
        }

        Span<Kind> kinds = text.Length <= 1024 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        for (int i = 0; i < text.Length; i++)
            kinds[i] = char.IsLowSurrogate(text[i]) ? Kind.Mark : KindOf(text[i]);

        var first = Kind.Left;
        foreach (var kind in kinds)
        {
            if (kind > Kind.ArabicLetter)
                continue;
            first = kind;
            break;
        }
        byte main = (byte)(first == Kind.Left ? 0 : 1);

        ResolveNumbers(kinds, main);
        ResolveNeutrals(kinds, main);
        for (int i = 0; i < kinds.Length; i++)
            levels[i] = kinds[i] switch
            {
                Kind.Left => (byte)(main * 2),
                Kind.Right => 1,
                _ => 2,
            };
        return main;
    }

    private static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (char c in text)
        {
            if (c >= '\u0590' && KindOf(c) is Kind.Right or Kind.ArabicLetter or Kind.ArabicNumber)
                return true;
        }
        return false;
    }

    private static void ResolveNumbers(Span<Kind> kinds, byte main)
    {
        var before = main == 0 ? Kind.Left : Kind.Right;
        var strong = before;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark)
                kinds[i] = before;
            before = kinds[i];
            if (before <= Kind.ArabicLetter)
                strong = before;
            else if (before == Kind.Number && strong == Kind.ArabicLetter)
                kinds[i] = Kind.ArabicNumber;
        }

        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.ArabicLetter)
                kinds[i] = Kind.Right;
            if (kinds[i] is not (Kind.Sign or Kind.Separator) || i == 0 || i == kinds.Length - 1 || kinds[i - 1] != kinds[i + 1])
                continue;
            if (kinds[i - 1] == Kind.Number || (kinds[i - 1] == Kind.ArabicNumber && kinds[i] == Kind.Separator))
                kinds[i] = kinds[i - 1];
        }

        for (int i = 1; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Unit && kinds[i - 1] == Kind.Number)
                kinds[i] = Kind.Number;
        }
        for (int i = kinds.Length - 2; i >= 0; i--)
        {
            if (kinds[i] == Kind.Unit && kinds[i + 1] == Kind.Number)
                kinds[i] = Kind.Number;
        }

        strong = main == 0 ? Kind.Left : Kind.Right;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] <= Kind.Right)
                strong = kinds[i];
            else if (kinds[i] is Kind.Sign or Kind.Unit or Kind.Separator)
                kinds[i] = Kind.Neutral;
            else if (kinds[i] == Kind.Number && strong == Kind.Left)
                kinds[i] = Kind.Left;
        }
    }

    // spaces and signs go with their neighbours when these agree, else with the paragraph
    private static void ResolveNeutrals(Span<Kind> kinds, byte main)
    {
        var paragraph = main == 0 ? Kind.Left : Kind.Right;
        var before = paragraph;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
            {
                before = kinds[i] == Kind.Left ? Kind.Left : Kind.Right;
                continue;
            }
            int end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            var after = end == kinds.Length ? paragraph : kinds[end] == Kind.Left ? Kind.Left : Kind.Right;
            kinds[i..end].Fill(before == after ? before : paragraph);
            i = end - 1;
        }
    }

    private static Kind KindOf(char c)
    {
        switch (c)
        {
            case >= '0' and <= '9' or >= '\u06F0' and <= '\u06F9':
                return Kind.Number;
            case >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C':
                return Kind.ArabicNumber;
            case '+' or '-' or '\u2212':
                return Kind.Sign;
            case ',' or '.' or '/' or ':' or '\u00A0' or '\u060C' or '\u202F':
                return Kind.Separator;
            case '#' or '%' or '\u00B0' or '\u066A' or '\u2030':
                return Kind.Unit;
            case '\u200E':
                return Kind.Left;
            case '\u200F':
                return Kind.Right;
        }

        var category = char.GetUnicodeCategory(c);
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format)
            return Kind.Mark;
        if (category == UnicodeCategory.CurrencySymbol)
            return Kind.Unit;
        if (category > UnicodeCategory.OtherNumber)
            return Kind.Neutral;
        return c switch
        {
            >= '\u0590' and <= '\u05FF' or >= '\u07C0' and <= '\u085F' or >= '\uFB1D' and <= '\uFB4F' => Kind.Right,
            >= '\u0600' and <= '\u07BF' or >= '\u0860' and <= '\u08FF' or >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFE' => Kind.ArabicLetter,
            _ => Kind.Left,
        };
    }
}
