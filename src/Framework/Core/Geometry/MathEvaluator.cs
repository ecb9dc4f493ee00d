using System.Globalization;
using System.Text;

namespace KorvoStudios.Math;

/// <summary>
/// Works out a line of numbers, + - * / ^ and parentheses. Every operator groups from the left, and point and comma are both
/// the decimal mark, in every culture.
/// </summary>
public sealed class MathEvaluator
{
    private const string TAG = nameof(MathEvaluator);

    /// <exception cref="InvalidOperationException">An operator lacks a number, or there is none at all.</exception>
    public static float EvaluateEquation(string equation) => EvaluatePostFix(ConvertInfixToPostfix(equation));

    /// <summary>Each number and operator is followed by one space. What is neither is dropped.</summary>
    public static string ConvertInfixToPostfix(string infix)
    {
        var postfix = new StringBuilder();
        var waiting = new Stack<char>();
        bool isInNumber = false;
        char previous = ' ';
        foreach (char c in infix.Replace(',', '.').Replace(" ", ""))
        {
            bool isPartOfNumber = IsDigitOrPoint(c) || (c == '-' && !isInNumber && previous != ')');
            if (isPartOfNumber)
                postfix.Append(c);
            else if (isInNumber)
                postfix.Append(' ');
            isInNumber = isPartOfNumber;
            if (!char.IsWhiteSpace(c))
                previous = c;
            if (isPartOfNumber || !(c is '(' or ')' || IsValidOperator(c)))
                continue;

            while (c != '(' && waiting.TryPeek(out char top) && top != '(' && (c == ')' || ComparePrecedence(top, c)))
                postfix.Append(waiting.Pop()).Append(' ');
            if (c == ')')
                waiting.TryPop(out _);
            else
                waiting.Push(c);
        }
        if (isInNumber)
            postfix.Append(' ');
        foreach (char left in waiting)
            postfix.Append(left).Append(' ');
        return postfix.ToString();
    }

    /// <inheritdoc cref="EvaluateEquation"/>
    public static float EvaluatePostFix(string postfix)
    {
        var values = new Stack<float>();
        string number = "";
        postfix += ' ';
        for (int i = 0; i < postfix.Length; i++)
        {
            char c = postfix[i];
            if (IsDigitOrPoint(c) || (c == '-' && number.Length == 0 && postfix[i + 1] != ' '))
            {
                number += c;
                continue;
            }
            if (float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out float value))
                values.Push(value);
            else if (number.Length > 0)
                Log.Error(TAG, $"Equation invalid: {number} is not a float!");
            number = "";
            if (IsValidOperator(c))
                values.Push(ApplyOperator(values.Pop(), values.Pop(), c));
        }
        return values.Pop();
    }

    /// <summary>The right-hand number comes first. A division by zero is logged and gives -1, as an unknown operator does.</summary>
    public static float ApplyOperator(float operandNext, float operandPrevious, char op)
    {
        if (op == '/' && operandNext == 0f)
            Log.Error(TAG, "Divide by Zero!!! Common!");
        return op switch
        {
            '+' => operandPrevious + operandNext,
            '-' => operandPrevious - operandNext,
            '*' => operandPrevious * operandNext,
            '/' when operandNext != 0f => operandPrevious / operandNext,
            '^' => MathF.Pow(operandPrevious, operandNext),
            _ => -1f,
        };
    }

    public static bool IsValidOperator(char op) => Rank(op) > 0;

    /// <summary>Whether the operator that waits is worked out before the next one.</summary>
    public static bool ComparePrecedence(char top, char next) => Rank(top) >= Rank(next);

    private static int Rank(char op) => op switch { '+' or '-' => 1, '*' or '/' => 2, '^' => 3, _ => 0 };

    private static bool IsDigitOrPoint(char c) => char.IsAsciiDigit(c) || c == '.';
}
