using SkiaSharp;

namespace Vantor;

public class TextLayoutTests
{
    private readonly Font m_Font = (Font)new FontFiles(new EngineOptions().FindContent()).Load("Fonts/ComfortaaBold", typeof(Font))!;

    [Theory]
    [InlineData("AVATAR To", " fly, ffi")]
    [InlineData("Ïjsje ", " ça va ?")]
    [InlineData("您想停止", "游戏吗？")]
    [InlineData("Ещё ", "раз!")]
    public void Widths_of_parts_add_up(string first, string second)
        => Assert.Equal(Lay(first + second).Width, Lay(first).Width + Lay(second).Width, 0.01f);

    [Theory]
    [InlineData("one two three", 100f, "one two |three")]
    [InlineData("one  two", 60f, "one  |two")]
    [InlineData("a\n\nb\n", 100f, "a||b|")]
    [InlineData("to Donaudampfschifffahrt", 150f, "to Donauda|mpfschifffa|hrt")]
    [InlineData("您想停止游戏吗", 75f, "您想停|止游戏|吗")]
    [InlineData("您想停止Lanvey游戏吗您想停止", 150f, "您想停止|Lanvey游戏|吗您想停止")]
    [InlineData("ハッピーバースデー", 75f, "ハッ|ピー|バース|デー")]
    [InlineData("a <b>bold and</b> thin", 80f, "a <b>|bold |and</b> |thin")]
    public void Lines_break_at_spaces_and_long_words_where_the_line_is_full(string text, float width, string expected)
    {
        var layout = Lay(text, wrap: width, tags: true);
        string lines = string.Join('|', layout.Lines.Select(l => text[l.Start..l.End]));
        Assert.Equal(expected, lines);
        Assert.All(layout.Lines, l => Assert.True(l.Width <= width + 0.01f, $"{l}"));
    }

    [Theory]
    [InlineData("Do you want to stop playing?", 300f, "Do you want to |stop playing?")]
    [InlineData("No way!\nDo you want to stop playing?", 300f, "No way!|Do you want to |stop playing?")]
    [InlineData("Chcesz skończyć zabawę?", 240f, "Chcesz |skończyć zabawę?")]
    [InlineData("on a Donaudampfschiff", 240f, "on a |Donaudampfschiff")]
    [InlineData("您想停止游戏吗您", 155f, "您想停止|游戏吗您")]
    [InlineData("您想停止游戏吗您想停止", 155f, "您想停止游戏吗|您想停止")]
    public void Centred_lines_leave_no_word_alone(string text, float width, string expected)
        => Assert.Equal(expected, string.Join('|', Lay(text, width, alignment: TextAlignment.Center).Lines.Select(l => text[l.Start..l.End])));

    [Theory]
    [InlineData("Happy \nbirthday")]
    [InlineData("Happy   \nbirthday")]
    [InlineData("お誕生日　\nおめでとう")]
    [InlineData("Happy\u00A0\t\n\n")]
    public void Spaces_before_a_line_feed_hang_over_the_edge(string text)
        => Assert.Equal(Lay(text.Split('\n')[0].TrimEnd()).Width, Lay(text, alignment: TextAlignment.Center).Lines[0].Width, 0.01f);

    [Theory]
    [InlineData("!")]
    [InlineData("¡")]
    [InlineData("i")]
    public void The_dot_of_a_bold_sign_stands_by_itself(string sign)
    {
        using var picture = new SKBitmap(100, 200);
        using var canvas = new SKCanvas(picture);
        using var layout = new TextLayout();
        layout.Set(sign, new TextStyle(m_Font, 150f, FontStyle.Bold));
        layout.Draw(canvas, 20f, 0f, Color.Black, Color.White);
        var rows = Enumerable.Range(0, 200).Where(y => Enumerable.Range(0, 100).Any(x => picture.GetPixel(x, y).Alpha > 128)).ToList();
        Assert.Equal(2, 1 + rows.Zip(rows.Skip(1)).Count(pair => pair.Second > pair.First + 1));
    }

    [Theory]
    [InlineData("👍🏽")]
    [InlineData("🇩🇪")]
    [InlineData("👩‍🚀")]
    [InlineData("👩‍⚕️")]
    [InlineData("❤️‍🔥")]
    [InlineData("👨‍👩‍👧‍👦")]
    [InlineData("🏴󠁧󠁢󠁥󠁮󠁧󠁿")]
    [InlineData("1️⃣")]
    public void An_emoji_of_several_characters_is_one_sign_and_stays_whole(string sign)
    {
        float one = Lay("👍").Width;
        Assert.InRange(Lay(sign).Width, 0.5f * one, 1.1f * one);
        Assert.Equal(2 * Lay("é").Width + Lay(sign).Width, Lay($"é{sign}é").Width, 0.01f);
        foreach (float wrap in (float[])[1f, 1.5f * one])
            Assert.Equal([sign, sign, sign], Lay(sign + sign + sign, wrap).Lines.Select(l => (sign + sign + sign)[l.Start..l.End]));
    }

    [Theory]
    [InlineData("한글")]
    [InlineData("뷁")]
    [InlineData("Zoë, ấm")]
    [InlineData("がぎ")]
    public void Letters_written_in_parts_are_shown_as_whole_ones(string text)
    {
        string parts = text.Normalize(System.Text.NormalizationForm.FormD);
        Assert.True(Lay(text).Width > 0f && parts.Length > text.Length);
        Assert.Equal(Lay(text).Width, Lay(parts).Width, 0.01f);
        Assert.Equal((0, parts.Length), (Lay(parts).Lines[0].Start, Lay(parts).Lines[^1].End));
    }

    // In a handwritten font each of these is a Latin letter, and as wide.
    [Theory]
    [InlineData("т", "m")]
    [InlineData("п", "n")]
    [InlineData("и", "u")]
    public void Russian_letters_are_printed_as_children_learn_them(string letter, string handwritten)
        => Assert.NotEqual(Lay(handwritten).Width, Lay(letter).Width, 0.1f);

    // Written as they are drawn, from left to right; digits stay readable and brackets turn.
    [Theory]
    [InlineData("abc", "abc")]
    [InlineData("אבג", "גבא")]
    [InlineData("אב 12 גד", "דג 12 בא")]
    [InlineData("ab אב, גד cd", "ab דג ,בא cd")]
    [InlineData("אב ab גד", "דג ab בא")]
    [InlineData("ab אב!", "ab בא!")]
    [InlineData("אב 3.5%", "3.5% בא")]
    public void Right_to_left_words_are_drawn_in_their_own_order(string text, string drawn)
    {
        var levels = new byte[text.Length];
        byte main = TextDirection.Resolve(text, levels);
        var order = Enumerable.Range(0, text.Length).ToList();
        for (int level = 2; level > 0; level--)
        {
            for (int from = 0, to; from < order.Count; from = to + 1)
            {
                for (to = from; to < order.Count && levels[order[to]] >= level;)
                    to++;
                order.Reverse(from, to - from);
            }
        }
        Assert.Equal(drawn, string.Concat(order.Select(i => text[i])));
        Assert.Equal(text[0] >= 'א' ? 1 : 0, main);
    }

    [Theory]
    [InlineData("<b>a</b>", "a")]
    [InlineData("<color=#ff0000>a</color>b", "ab")]
    [InlineData("<i><b>a</i></b>", "a</b>")]
    [InlineData("1 < 2 <3", "1 < 2 <3")]
    [InlineData("<smile>", "<smile>")]
    public void Tags_take_no_room_and_other_brackets_are_shown(string text, string shown)
        => Assert.Equal(Lay(shown).Width, Lay(text, tags: true).Width, 0.01f);

    [Fact]
    public void A_text_draws_inside_its_box_and_keeps_its_letters_for_the_next_frame()
    {
        var layout = Lay("Hgj مرحبا\nनमस्ते น้ำ", alignment: TextAlignment.Center);
        using var picture = new SKBitmap(400, 200);
        using var canvas = new SKCanvas(picture);
        layout.Draw(canvas, 50f, 50f, Color.Black, Color.White);

        var drawn = Enumerable.Range(0, 400 * 200).Where(i => picture.GetPixel(i % 400, i / 400).Alpha > 0).ToList();
        Assert.NotEmpty(drawn);
        Assert.InRange(drawn.Min(i => i % 400), 50, 55);
        Assert.InRange(drawn.Max(i => i % 400), 45 + layout.Width, 50 + layout.Width);
        Assert.InRange(drawn.Min(i => i / 400), 50, 60);
        Assert.InRange(drawn.Max(i => i / 400), 40 + layout.Height, 50 + layout.Height);

        Frame();
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (int i = 0; i < 500; i++)
                Frame();
        }));

        void Frame()
        {
            layout.Set(layout.Text, layout.Style);
            layout.Draw(canvas, 50f, 50f, Color.Red, Color.White);
        }
    }

    private TextLayout Lay(string text, float wrap = float.PositiveInfinity, bool tags = false, TextAlignment alignment = TextAlignment.Left)
    {
        var layout = new TextLayout();
        layout.Set(text, new TextStyle(m_Font, 24f, IsRich: tags, Alignment: alignment, WrapWidth: wrap));
        return layout;
    }
}
