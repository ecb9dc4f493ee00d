using System.Globalization;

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
            if (start >= fullContent.Length || !_avoidAtStartOfLine.Contains(fullContent[start]))
                continue;
            int last = FindSignBefore(start, fullContent);
            // what follows a line feed was meant to stand there
            if (last < 0 || fullContent[last] == '\n')
                continue;
            int place = FindNextMostValidIndex(last, fullContent);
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
        for (int i = FindSignBefore(indexToSearchFrom + 1, fullContent); i >= 0; i = FindSignBefore(i, fullContent))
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

    /// <summary>Where the last sign before that place begins, or -1. An emoji is one sign of many characters, and a tag is none.</summary>
    private static int FindSignBefore(int end, string content)
    {
        while (end > 0 && content[end - 1] == '>' && content.LastIndexOf('<', end - 1) is >= 0 and var tag)
            end = tag;
        return end == 0 ? -1 : StringInfo.ParseCombiningCharacters(content[..end])[^1];
    }

    private static void Print(string heading, params IEnumerable<string> lines)
    {
        Dekorvo.Log($"<color=yellow>{heading}</color>");
        foreach (string line in lines)
            Dekorvo.Log(line);
    }
}
