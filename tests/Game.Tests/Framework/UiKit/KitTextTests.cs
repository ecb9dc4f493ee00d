/*
 * Checks how the kit's text breaks Chinese lines, follows the language in words, font and style,
 * and mixes pictures with words. The tests build their own areas on a bare canvas inside a running
 * game, because the words come from the localization service that the game provides. They set a
 * text or a locale, let the game step where a layout is needed, and read the result back.
 */
namespace Game;

public sealed class KitTextTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly SceneObject m_Canvas;

    public KitTextTests()
    {
        m_Game.Run(1);
        m_Canvas = new SceneObject("Canvas").Add<Canvas>().Owner;
    }

    public void Dispose() => m_Game.Dispose();

    private static ILocalizationService Localization => CoreServices.Get<ILocalizationService>()!;

    [Theory]
    // where the lines begin in a box of five signs a line
    [InlineData("一二三四五六七八", "一二三四五|六七八")]
    [InlineData("一二三四五。六七", "一二三四|五。六七")]
    [InlineData("一二三四五」。六", "一二三四|五」。六")]
    [InlineData("一二三四五（六）", "一二三四|五（六）")]
    [InlineData("一二三四五。六七八九！十", "一二三四|五。六七八|九！十")]
    [InlineData("一二\n。三四", "一二|。三四")]
    [InlineData("。。。。。。。", "。。。。。|。。")]
    [InlineData("，一二三", "，一二三")]
    [InlineData("一二三<b>四五</b>（六）", "一二三<b>四|五</b>（六）")]
    [InlineData("一二\n<b>。三四</b>", "一二|。三四</b>")]
    [InlineData("，，，，<b>，</b>，，", "，，，，<b>，</b>|，，")]
    [InlineData("一二三四👍🏽（六）", "一二三四|👍🏽（六）")]
    public void Chinese_lines_begin_with_no_closing_mark(string words, string lines)
    {
        Localization.Locale = Locale.Parse("zh");
        // At size 40 five signs take 200 of the 208 units, and a sixth would need 240.
        var text = m_Canvas.AddArea("Text", Rectangle.At(0f, 0f, 208f, 300f)).Add(new KUIText { FontData = new() { Size = 40, Alignment = TextAnchor.MiddleLeft } });
        // The separators go between all UTF-16 units, also inside tags and between the halves of
        // an emoji, so the text has to cope with them there and still break before a whole sign.
        text.SetValue(string.Join(KUIText.ZERO_WIDTH_SPACE, words.ToCharArray()));
        m_Game.Step();
        // Lines hold offsets into the processed text, tags included. A line break counts to the
        // line it ends and is trimmed for the comparison.
        Assert.Equal(lines, string.Join('|', text.Lines.Select(line => text.Text[line.Start..line.End].TrimEnd('\n'))));
    }

    [Fact]
    public void A_text_follows_the_language()
    {
        var text = new KUIText { Text = "as made", FontData = new() { FontStyle = FontStyle.Bold } };
        var home = m_Canvas.AddArea("Text", Rectangle.At(0f, 0f, 200f, 100f));
        // The key is set while the area is inactive, and the words must be there before it is ever
        // shown.
        home.IsActive = false;
        home.Add(text).LocalizationKey = "CANCEL_BUTTON_MSG";
        Assert.Equal("No", text.Value);
        var font = text.Font;
        home.IsActive = true;

        Localization.Locale = Locale.Parse("ja");
        // Japanese drops the bold style and takes another font.
        Assert.Equal((FontStyle.Normal, false), (text.FontStyle, text.Font == font));
        string copied = home.Duplicate<KUIText>(m_Canvas).Value;
        Assert.Equal(copied, text.Value);

        Localization.Locale = Locale.Parse("de");
        // Back in a Latin script the bold style and the very same font return, so the switch to
        // Japanese must not overwrite what the text was made with.
        Assert.Equal(("Nein", FontStyle.Bold, font), (text.Value, text.FontStyle, text.Font));
        text.SetValue("a\u200Bb");
        Assert.Equal("a b", text.Value);
    }

    [Fact]
    public void Long_texts_show_pictures_between_their_lines()
    {
        var content = m_Canvas.AddArea("Content", Rectangle.At(0f, 0f, 500f, 500f));
        content.Add(new ColumnLayout());
        var pools = m_Canvas.AddArea("Pools", Rectangle.At(0f, 0f, 0f, 0f));
        var text = content.Add(new KUITextContent { m_TextPool = pools.Add<KUITextPool>(), m_ImagePool = pools.Add<KUIImagePool>() });
        int completed = 0;
        text.LayoutCompleted += () => completed++;
        m_Game.Step(2);
        // Setting the same words twice must leave one set of blocks: three graphics, not six.
        for (int i = 0; i < 2; i++)
            text.Value = "First\nleft out <IMG SRC='Art/UI/rays.png' />\n<img src=\"../secret\"/>\nLast";
        m_Game.Step(3);
        // The words beside the first picture are dropped, and the path that climbs out with ../
        // yields no graphic. The picture is no KUIText and so counts as an empty entry.
        Assert.Equal(["First", "", "Last"], content.GetAllInChildren<Graphic>().Select(g => (g as KUIText)?.Value ?? ""));
        Assert.NotNull(content.GetInChildren<KUIImage>()!.Sprite);
        Assert.Equal(2, completed);
        // The last words lie more than 100 units below the first, so the picture takes up room in
        // the column.
        Assert.True(content.Transform.GetChild(2).LocalPosition.Y < content.Transform.GetChild(0).LocalPosition.Y - 100f);
    }
}
