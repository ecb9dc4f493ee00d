using static Game.AssetsManager.AssetsSubCategories;

namespace Game;

public class WritingTests
{
    [Theory]
    [InlineData(0, 3, 0f, 223.61f, 50f)]
    [InlineData(1, 3, 0f, 300f, 0f)]
    [InlineData(2, 3, 0f, 223.61f, -50f)]
    [InlineData(0, 2, 0f, 259.81f, 37.5f)]
    [InlineData(1, 2, 0f, 259.81f, -37.5f)]
    [InlineData(0, 3, 10f, 203.02f, 40f)]
    [InlineData(1, 3, 0.1f, 240f, 0f)]
    [InlineData(0, 1, 0f, 300f, 0f)]
    public void A_line_is_as_long_as_the_oval_is_wide_there(int line, int lines, float margin, float width, float y)
    {
        var info = EllipsoidMultilineText.GetLineInfo(line, lines, 300f, 150f, margin, margin);
        Assert.Equal((width, y), (MathF.Round(info.Width, 2), MathF.Round(info.Y, 2)));
    }

    [Theory]
    [InlineData("Hi", 1, 1)]
    [InlineData("Hi", 3, 1)]
    [InlineData("I have a little kitten", 1, 2)]
    [InlineData("I have a little kitten and a dog", 1, 3)]
    [InlineData("I have a little kitten and a dog and a rabbit, and all of them want to play with me", 1, 3)]
    public void The_lines_of_an_oval_can_be_counted_before_it_is_written_on(string text, int atLeast, int lines)
    {
        using var stage = new PlayStage();
        var oval = stage.Drop(TextBubbles, 1)!.GetInChildren<EllipsoidMultilineText>()!;
        stage.Step(2);
        Assert.Equal(lines, oval.GetNumberOfLinesNeeded(text, atLeast));
    }

    // 1 is an oval bubble, 4 a square one
    [Theory]
    [InlineData(1, "I have a little kitten", "I have a little kitten")]
    [InlineData(4, "I have a kitten", "I have a kitten")]
    [InlineData(1, "Donaudampfschifffahrtsgesellschaftskapitänsmützenknopflochstickerinnenverbandsvorsitz", "Donaudampfschifffahrtsgesellschaftskapitänsmützenknopflochst")]
    [InlineData(4, "Donaudampfschifffahrtsgesellschaftskapitänsmützenknopflochstickerinnenverbandsvorsitz", "Donaudampfschifffahrtsgesellschaftskapitänsmützenknopflochstickerinnenverbandsv")]
    [InlineData(1, "こんにちは、私の名前はミレルです。", "こんにちは、私の名前はミレルです。")]
    [InlineData(1, "<b>x</b> 👩‍👩‍👧", "<b>x</b> 👩‍👩‍👧")]
    public void What_is_written_takes_the_place_of_the_greeting_and_ends_where_the_room_ends(int bubble, string typed, string kept)
    {
        using var stage = new PlayStage();
        foreach (var pieces in new[] { typed.Select(letter => letter.ToString()), [typed] })
        {
            var thing = stage.Drop(TextBubbles, bubble)!;
            var field = Field(thing);
            stage.Step(2);
            Assert.Equal(("Hello!", true), (field.Text, field.IsEditingText));
            // letter by letter, or all at once as a Japanese keyboard does it
            foreach (string piece in pieces)
            {
                ScreenKeyboard.Type(piece);
                stage.Step();
            }
            Assert.StartsWith(kept, field.Text);
            Assert.InRange(field.Text.Length, kept.Length, kept.Length + 1);

            // however large and turned the bubble is
            thing.Transform.LocalScale = new(2f, 2f, 1f);
            thing.Transform.LocalEulerAngles = new(0f, 0f, 30f);
            string shown = field.textMesh!.Text;
            thing.GetInChildren<BubbleText>()!.Refresh();
            Assert.Equal(shown, field.textMesh.Text);
        }
    }

    // a "+" is before what the input method has finished
    [Theory]
    [InlineData("한글", "ㅎ", "하", "한", "", "+한", "ㄱ", "그", "글")]
    [InlineData("한한글", "ㅎ", "한", "+한", "ㅎ", "한", "+한", "글")]
    [InlineData("猫と犬", "n", "ね", "ねk", "ねこ", "猫", "", "+猫", "と", "+と", "いぬ", "犬")]
    [InlineData("Hello!", "H", "Hel", "Hello!")]
    [InlineData("é", "´", "", "+é")]
    [InlineData("犬", "+犬", "ね", "")]
    [InlineData("Hello!", "")]
    [InlineData("私はミレルです。", "@", "@@", "@@@", "@@@です", "私はミレルです。")]
    [InlineData("私はミレルです。", "@@@", "@@@な", "", "+私はミレルです。")]
    [InlineData("ねこ私はミレルです。", "+ねこ", "@@", "@@@@", "私はミレルです。", "+私はミレルです。")]
    [InlineData("iiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiii", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW", "iiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiiii")]
    public void What_an_input_method_is_still_at_stands_in_the_bubble_and_stays_when_something_else_is_touched(string kept, params string[] words)
    {
        using var stage = new PlayStage();
        foreach (bool isQuick in new[] { false, true })
        {
            var field = Field(stage.Drop(TextBubbles, 1)!);
            stage.Step(2);
            foreach (string word in words.Select(word => word.Replace("@", "わたしはわたしはわたしはわたしは")))
            {
                if (word.StartsWith('+'))
                    ScreenKeyboard.Type(word[1..]);
                else
                    ScreenKeyboard.Compose(word);
                if (!isQuick)
                    stage.Step();
            }
            stage.Play("0+(300,-50) 0-");
            stage.Run(0.2);
            Assert.Equal((kept, false), (field.Text, field.IsEditingText));
            Assert.Equal(kept, field.textMesh!.Text.Replace("\n", ""));
        }
    }

    [Fact]
    public void Every_bubble_holds_a_birthday_wish_and_a_full_one_shows_the_beginning_of_what_was_typed()
    {
        const string wish = "Happy birthday, Grandma!", typed = wish + " WWW mmm WWW iii Wim. lWl Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi Wi";
        using var stage = new PlayStage();
        foreach (var item in ItemCatalogue.Instance.Items.Where(item => item.Text != null))
        {
            AssetsManager.Instance.InitAssetsCategory(item.Category);
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetDragged, new SceneAssetData(item.Pack, TextBubbles, item.Number));
            stage.Step(2);
            foreach (char letter in typed)
            {
                ScreenKeyboard.Type(letter.ToString());
                stage.Step();
            }
            string shown = Field(stage.Shown[^1]).Text;
            Assert.StartsWith(wish, shown);
            Assert.StartsWith(shown, typed[..^1]);
        }
    }

    [Theory]
    [InlineData("Congratulations!", "zum Geburtstag!", "Alles Gute zum Geburtstag!", "Herzlichen Glückwunsch!", "Wszystkiego najlepszego z okazji urodzin!")]
    [InlineData("¡Feliz cumpleaños!", "С днём рождения!", "Hartelijk gefeliciteerd!", "Feliz aniversário!", "Buon compleanno!")]
    [InlineData("Bon anniversaire !", "Félicitations !", "お誕生日おめでとう！", "생일 축하합니다!", "祝你生日快乐！")]
    public void No_bubble_breaks_a_word_of_the_usual_wishes(params string[] wishes)
    {
        using var stage = new PlayStage();
        foreach (var item in ItemCatalogue.Instance.Items.Where(item => item.Text != null))
        {
            AssetsManager.Instance.InitAssetsCategory(item.Category);
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetDragged, new SceneAssetData(item.Pack, TextBubbles, item.Number));
            stage.Step(2);
            var field = Field(stage.Shown[^1]);
            foreach (string wish in wishes)
            {
                field.SetText(wish);
                stage.Step();
                Assert.Equal(wish, field.textMesh!.Text.Replace(" \n", " "));
                Assert.DoesNotContain("\n!", field.textMesh.Text);

                // as a Japanese keyboard writes the spaces
                string shown = field.textMesh.Text;
                field.SetText(wish.Replace(' ', '　'));
                stage.Step();
                Assert.Equal(shown, field.textMesh.Text);
            }
        }
    }

    [Theory]
    [InlineData("ハッピーバースデー、おじいちゃん！")]
    [InlineData("ちょっとまってね、いっしょにいこうよ！")]
    public void No_line_begins_with_what_belongs_to_the_letter_before(string typed)
        => Assert.All(WriteIntoBubbles(typed), shown => Assert.DoesNotMatch("\n[ーっゃゅょッ、！]", shown));

    [Theory]
    [InlineData("ねねだいすきだよーーーーーーー")]
    [InlineData("すごい！！！！！！！！！！！")]
    public void A_long_drawn_out_word_leaves_no_letter_alone(string typed)
        => Assert.All(WriteIntoBubbles(typed), shown => Assert.DoesNotContain(shown.Split('\n')[..^1], line => line.Length < 4));

    [Fact]
    public void Letters_and_cursor_of_a_birthday_wish_keep_clear_of_every_bubbles_rim()
    {
        using var stage = new PlayStage();
        var touched = new List<string>();
        foreach (var item in ItemCatalogue.Instance.Items.Where(item => item.Text != null))
        {
            AssetsManager.Instance.InitAssetsCategory(item.Category);
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetDragged, new SceneAssetData(item.Pack, TextBubbles, item.Number));
            stage.Run(1.0);
            ScreenKeyboard.Type("Happy birthday, Grandma!");
            stage.Step(2);
            var writing = stage.Shown[^1].GetAllInChildren<TextMesh>();
            var (written, blank) = (Look(isWritten: true), Look(isWritten: false));
            var under = blank.Where((pixel, i) => pixel != written[i]).Select(pixel => pixel.G).Order().ToList();

            // most of what lies under them is paper, and a rim is much darker
            if (under[under.Count / 2] - under[0] > 0.25f)
                touched.Add(item.Name);
            stage.Shown[^1].Owner.DestroyNow();

            Color[] Look(bool isWritten)
            {
                writing.ForEach(text => text.Enabled = isWritten);
                return ImageManager.RenderToTexture(Camera.Main, Screen.Width, Screen.Height)!.GetPixels(184, 312, 400, 400);
            }
        }
        Assert.Empty(touched);
    }

    [Fact]
    public void One_bubble_is_written_into_at_a_time_until_something_else_is_touched()
    {
        using var stage = new PlayStage();
        var hat = stage.Drop(Hats, 1, 0f, -200f);
        var upper = Field(stage.Drop(TextBubbles, 4, 0f, 350f)!);
        stage.Step();
        ScreenKeyboard.Type("Hi");
        var lower = Field(stage.Drop(TextBubbles, 1, 0f, 50f)!);
        stage.Step();
        Assert.Equal("Hi -, Hello! |", Both());

        stage.Play("0+(0,350) 0-");
        Assert.Equal("Hi -, Hello! -", Both());
        stage.Run(0.2);
        ScreenKeyboard.Type("!");
        stage.Play(".");
        Assert.Equal("Hi! |, Hello! -", Both());

        // moving a bubble, or making it larger, is no wish to write
        stage.Play("0+(0,50) 0>(95,50)/0- 0+(95,50) 0>(0,50)/0- 0+(0,50) 0>(0,90) 0-");
        stage.Run(0.2);
        stage.Play("0+(0,350) 1+(0,50) 1>(0,0) 0- 1-");
        stage.Play("0+(0,90) 1+(0,350) 1- 0-");
        stage.Run(0.2);
        Assert.Equal("Hi! |, Hello! -", Both());

        foreach (string elsewhere in new[] { "0+(0,-200) 0-", "0+(300,-50) 0-", "0+(300,-50) 0>(240,-50)/0-" })
        {
            ScreenKeyboard.Type("a");
            stage.Play(elsewhere);
            stage.Run(0.2);
            Assert.Equal("Hi!a -, Hello! -", Both());
            ScreenKeyboard.Type("nobody writes");
            stage.Play("0+(0,350) 0>(0,265)/0-");
            stage.Run(0.2);
            Keys.Press(Key.Backspace);
            stage.Step();
        }
        Keys.Press(Key.Enter);
        stage.Step();
        Assert.Equal("Hi! -, Hello! -", Both());

        string Both() => $"{upper.Text} {(upper.IsEditingText ? "|" : "-")}, {lower.Text} {(lower.IsEditingText ? "|" : "-")}";
    }

    private static MirelleUITextField Field(DraggableObject bubble) => bubble.GetInChildren<MirelleUITextField>()!;

    /// <summary>The text as each kind of bubble shows it.</summary>
    private static List<string> WriteIntoBubbles(string typed)
    {
        using var stage = new PlayStage();
        var shown = new List<string>();
        foreach (int bubble in new[] { 1, 2, 3, 4 })
        {
            var field = Field(stage.Drop(TextBubbles, bubble)!);
            stage.Step(2);
            field.SetText(typed);
            stage.Step();
            shown.Add(field.textMesh!.Text);
        }
        Assert.All(shown, text => Assert.Equal(typed, text.Replace("\n", "")));
        return shown;
    }
}
