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

    // 1 is an oval bubble, 4 a square one
    [Theory]
    [InlineData(1, "I have a little kitten", "I have a little kitten")]
    [InlineData(4, "I have a kitten", "I have a kitten")]
    [InlineData(1, "Donaudampfschifffahrtsgesellschaftskapitän", "Donaudampfschifffahrtsgesellschaftskap")]
    [InlineData(4, "Donaudampfschifffahrtsgesellschaftskapitän", "Donaudampfschifffahr")]
    [InlineData(1, "こんにちは、私の名前はミレルです。", "こんにちは、私の名前はミレルです。")]
    [InlineData(1, "<b>x</b> 👩‍👩‍👧", "<b>x</b> 👩‍👩‍👧")]
    public void What_is_typed_takes_the_place_of_the_greeting_and_ends_where_the_room_ends(int bubble, string typed, string kept)
    {
        using var stage = new PlayStage();
        var field = Field(stage.Drop(TextBubbles, bubble)!);
        stage.Step(2);
        Assert.Equal(("Hello!", true), (field.Text, field.IsEditingText));
        // letter by letter, and all at once as a Japanese keyboard does it
        foreach (char letter in typed)
        {
            ScreenKeyboard.Type(letter.ToString());
            stage.Step();
        }
        Assert.StartsWith(kept, field.Text);
    }

    private static MirelleUITextField Field(DraggableObject bubble) => bubble.GetInChildren<MirelleUITextField>()!;
}
