/*
 * Checks where LocalizedTextUtility.FormatMultiline breaks a text when a line holds 9 units and
 * each character counts as one. The cases write the expected line breaks as a bar, which the test
 * replaces before it compares.
 */
namespace Game;

public sealed class LineBreakTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>
    /// "one two ," is exactly 9 long and still fits, while "onlyoneword" has 11 and stays whole, as
    /// it offers no place to break.
    /// </summary>
    [Theory]
    [InlineData("one two six", "one two|six")]
    [InlineData("onlyoneword", "onlyoneword")]
    [InlineData("", "")]
    [InlineData("one\ntwo", "one|two")]
    [InlineData("one two ,six", "one two ,|six")]
    [InlineData("one two ! 12345678", "one two !|12345678")]
    [InlineData("uno dos ¿tres?", "uno dos|¿tres?")]
    [InlineData("one two #six", "one two|#six")]
    [InlineData("one two {0}, six", "one two|{0},|six")]
    [InlineData("one two {a}", "one two {|a}")]
    [InlineData("one\u200Btwo six", "one two|six")]
    public void Words_that_pass_the_end_begin_a_line(string text, string lines)
        => Assert.Equal(lines.Replace('|', '\n'), LocalizedTextUtility.FormatMultiline(text, 9f, word => word.Length));
}
