namespace Vantor;

public class KeyTests
{
    [Fact]
    public void A_key_is_down_and_up_for_one_frame_each()
    {
        using var test = new TestEngine();
        Keys.Press(Key.Escape);
        Keys.Press(Key.Escape);
        test.Step();
        Assert.True(Keys.WentDown(Key.Escape) && Keys.IsHeld(Key.Escape) && !Keys.WentUp(Key.Escape));
        test.Step();
        Assert.True(!Keys.WentDown(Key.Escape) && Keys.IsHeld(Key.Escape));
        Keys.Release(Key.Escape);
        test.Step();
        Assert.True(Keys.WentUp(Key.Escape) && !Keys.IsHeld(Key.Escape));
        test.Step();
        Assert.False(Keys.WentUp(Key.Escape));
    }

    [Fact]
    public void An_open_keyboard_takes_what_is_typed_until_Enter_or_Escape()
    {
        using var test = new TestEngine();
        ScreenKeyboard.Type("lost");
        var keyboard = ScreenKeyboard.Open("Hi");
        Assert.False(keyboard.Visible);
        test.Step();
        Assert.True(keyboard.Visible);

        // a family of four is one sign to the player
        ScreenKeyboard.Type(" 👨‍👩‍👧‍👦");
        Keys.Press(Key.Backspace);
        Assert.Equal("Hi ", keyboard.Text);

        // held so long that it repeats
        Keys.Press(Key.Escape);
        Keys.Press(Key.Escape);
        Keys.Release(Key.Escape);
        test.Step();
        Assert.False(keyboard.Visible || keyboard.IsActive || keyboard.IsFinished);
        Assert.False(Keys.WentDown(Key.Escape) || Keys.WentUp(Key.Escape));

        var next = ScreenKeyboard.Open("x");
        Keys.Press(Key.Enter);
        Assert.True(next.IsFinished && !next.IsActive);
        Assert.False(keyboard.IsFinished);
    }
}
