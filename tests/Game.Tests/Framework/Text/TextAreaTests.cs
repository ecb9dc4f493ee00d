namespace Game;

public sealed class TextAreaTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    [Theory]
    [InlineData("one two", "one two")]
    [InlineData("one / two", "one|two")]
    [InlineData("one\ntwo", "one two")]
    [InlineData("one two three four five", "one two|three four|five")]
    [InlineData("Donaudampfschifffahrt", "|Donaudampfschifffahrt")]
    [InlineData("您想\u200B停止\u200B游戏\u200B现在\u200B去睡觉", "您想 停止 游戏|现在 去睡觉")]
    public void Words_fill_lines_and_are_never_split(string text, string expected)
    {
        var area = Make(text);
        Assert.Equal(expected, Lines(area));

        float height = area.GetFlowTextHeight();
        Assert.Equal(50f * (expected.Split('|').Length + 1), height);
        area.SetText("other words");
        area.SetText(text);
        Assert.Equal(expected, Lines(area));
        Assert.Equal(height, area.GetFlowTextHeight());
    }

    [Fact]
    public void Pictures_stand_between_words_and_an_unknown_one_is_skipped_with_a_warning()
    {
        var star = new SceneObject("Star");
        star.Add(new SpriteRenderer { Sprite = new Sprite(new Texture(40, 40)) });
        var area = Make("tap #0 now #7", star);

        Assert.Equal("Line0", star.Parent!.Name);
        var words = area.GetAllInChildren<TextMesh>();
        Assert.Equal(2, words.Count);
        Assert.InRange(star.Get<SpriteRenderer>()!.Bounds.Min.X, words[0].Bounds.Max.X + 5f, words[0].Bounds.Max.X + 20f);
        Assert.InRange(words[1].Bounds.Min.X, star.Get<SpriteRenderer>()!.Bounds.Max.X + 5f, star.Get<SpriteRenderer>()!.Bounds.Max.X + 20f);
        Assert.Contains("#7", Assert.Single(m_Engine.Lines));

        area.SetText("tap it");
        Assert.True(star.Exists());
    }

    [Fact]
    public void Centred_lines_lie_about_the_middle_of_the_area()
    {
        var area = Make("one two / three", isCentred: true);
        area.Transform.Position = new(70f, 0f, 0f);
        area.SetText("one two / three");
        foreach (var line in area.Transform.Children)
        {
            var words = line.Owner.GetAllInChildren<TextMesh>();
            Assert.Equal(70f, (words[0].Bounds.Min.X + words[^1].Bounds.Max.X) / 2f, 0.1f);
        }
    }

    [Fact]
    public void A_copy_replaces_the_words_that_came_with_it()
    {
        var copy = Make("one two").Owner.Duplicate<TextArea>();
        Assert.Equal("one two", Lines(copy));
    }

    private static TextArea Make(string text, SceneObject? picture = null, bool isCentred = false)
    {
        var word = new Template("Word", () =>
        {
            var made = new SceneObject("Word");
            made.Add(new TextMesh());
            return made;
        });
        var area = new SceneObject("Area");
        var box = area.Add(new BoxCollider { Size = new(250f, 100f, 1f), Center = default });
        return area.Add(new TextArea
        {
            defaultText = text, m_NormalTextPrefab = word, m_BoldTextPrefab = word, m_TextBounds = box, m_AlignCenter = isCentred,
            m_TextObjects = picture is null ? [] : [picture],
        });
    }

    private static string Lines(TextArea area)
    {
        var lines = new List<string>();
        foreach (var line in area.Transform.Children)
            lines.Add(string.Join(' ', line.Owner.GetAllInChildren<TextMesh>().Select(m => m.Text.TrimEnd('\u200B'))));
        return string.Join('|', lines);
    }
}
