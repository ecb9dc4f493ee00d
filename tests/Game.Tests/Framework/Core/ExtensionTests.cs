namespace Game;

public class ExtensionTests
{
    [Theory]
    [InlineData(1.9, 1)]
    [InlineData(-1.9, -1)]
    public void Seconds_since_1970_are_whole(double seconds, long expected)
        => Assert.Equal(expected, DateTimeExtensions.EPOCH.AddSeconds(seconds).ToUnixTime());

    [Theory]
    [InlineData(30, 0, 0)]
    [InlineData(31, 1, 0)]
    [InlineData(365, 11, 0)]
    [InlineData(366, 12, 1)]
    public void Days_make_months_and_years(int days, int months, int years)
        => Assert.Equal((months, years), (TimeSpan.FromDays(days).GetTotalMonths(), TimeSpan.FromDays(days).GetTotalYears()));

    [Theory]
    [InlineData("", null)]
    [InlineData("HATS and bAgs", "Hats And Bags")]
    public void Titles_have_capitals(string text, string? title) => Assert.Equal(title, text.ToTitleCaseInvariant(' '));

    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0, 1, false)]
    [InlineData(2, 2, false)]
    [InlineData(-1, 2, false)]
    [InlineData(0, 3, false)]
    public void An_item_is_found_within_bounds(int start, int end, bool isFound)
        => Assert.Equal(isFound, new List<string> { "a", "b", "c" }.ContainsWithin("c", start, end));

    [Fact]
    public void Shuffling_keeps_every_item()
    {
        var list = Enumerable.Range(0, 50).ToList();
        list.Shuffle(new Random(1));
        Assert.NotEqual(Enumerable.Range(0, 50), list);
        Assert.Equal(Enumerable.Range(0, 50), list.Order());
    }

    [Theory]
    [InlineData(0.125f, 0.13f, 0.12f)]
    [InlineData(-0.125f, -0.13f, -0.12f)]
    [InlineData(0.129f, 0.13f, 0.12f)]
    public void Amounts_are_cut_to_two_decimals(float value, float rounded, float cut)
        => Assert.Equal((rounded, cut), (value.TruncateToTwoDecimals(), value.TruncateTwoDecimalsNoRounding()));
}
