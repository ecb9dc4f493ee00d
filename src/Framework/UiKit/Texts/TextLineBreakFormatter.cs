namespace KorvoStudios.KorvoUI;

/// <summary>
/// Keeps closing marks from the start of a line, as Chinese readers expect. The last sign before the mark that may start a line
/// is taken along to the next one.
/// </summary>
public static class TextLineBreakFormatter
{
    // one change a pass; a text that needs more is not meant for people
    private const int MOST_PASSES = 100;

    private const string _avoidAtStartOfLine = "\uFF0C,\u3002\uFF01\uFF1F\uFF1A;\u300D\u300F\uFF3D\uFF5D\uFF1E\u300B\u3009\uFF0D\u22EF\uFF09\uFF08\u3001";

    public static void FormatText(Label? text)
    {
        if (text is null)
        {
            Dekorvo.LogWarning("Cannot find text to reformat.");
            return;
        }
        InterfaceLayout.UpdateNow();
        for (int pass = 0; pass < MOST_PASSES && !GenerateText(text.Lines, text.Text, text); pass++)
        {
        }
    }

    /// <summary>Mends the first line that can be mended. True when there was none.</summary>
    public static bool GenerateText(IReadOnlyList<TextLine> lines, string fullContent, Label text)
    {
        for (int i = 1; i < lines.Count; i++)
        {
            int start = lines[i].Start;
            // what follows a line feed was meant to stand there
            if (start >= fullContent.Length || !_avoidAtStartOfLine.Contains(fullContent[start]) || fullContent[start - 1] == '\n')
                continue;
            int place = FindNextMostValidIndex(start - 1, fullContent);
            // the line before must keep something, or its own start would only move down for ever
            if (place <= lines[i - 1].Start || _avoidAtStartOfLine.Contains(fullContent[place]))
                continue;
            text.Text = fullContent.Insert(place, "\n");
            return false;
        }
        return true;
    }

    /// <summary>The nearest sign before it that may start a line; the index itself when there is none.</summary>
    public static int FindNextMostValidIndex(int indexToSearchFrom, string fullContent)
    {
        for (int i = indexToSearchFrom; i >= 0; i--)
        {
            if (!_avoidAtStartOfLine.Contains(fullContent[i]))
                return i;
        }
        return indexToSearchFrom;
    }

    public static FontData CopyFrom(FontData settings) => settings with { };

    /// <summary>For who wants to know why a text is broken where it is.</summary>
    public static void PrintTextGenerator(Label text)
        => Print("Text generator", $"Characters: {text.Text.Length}", $"Lines: {text.Lines.Count}", $"Size: {text.ShownSize}", $"Area: {text.Rectangle.Size}");

    /// <inheritdoc cref="PrintTextGenerator"/>
    public static void PrintTextGenerationSettings(FontData settings)
        => Print("Text generation settings", typeof(FontData).GetProperties().Select(setting => $"{setting.Name}: {setting.GetValue(settings)}"));

    private static void Print(string heading, params IEnumerable<string> lines)
    {
        Dekorvo.Log($"<color=yellow>{heading}</color>");
        foreach (string line in lines)
            Dekorvo.Log(line);
    }
}
