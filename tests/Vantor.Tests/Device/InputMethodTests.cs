namespace Vantor;

public sealed unsafe class InputMethodTests : IDisposable
{
    private readonly TestEngine m_Engine = new();

    // SDL refuses to begin or end anything without a window, and that changes nothing here
    private readonly InputMethod m_Method = new(null, isX11: true);

    public void Dispose() => m_Engine.Dispose();

    [Fact]
    public void What_it_says_about_a_text_that_has_ended_is_not_typed_into_the_next_one()
    {
        var left = Open();
        m_Method.Compose("글");
        var next = Open();
        m_Method.Compose("");
        m_Method.Type("글");
        Assert.Equal(("글", ""), (left.Text, next.Text));

        Assert.True(SpinWait.SpinUntil(() => IsTyped("a"), TimeSpan.FromSeconds(10)));
        Assert.Equal("a", next.Text);

        // a text between two words leaves nothing behind
        next = Open();
        m_Method.Type("b");
        Assert.Equal("b", next.Text);

        bool IsTyped(string letter)
        {
            m_Method.Type(letter);
            return next.Text.Length > 0;
        }
    }

    [Fact]
    public void A_word_stays_once_when_the_player_turns_to_another_window()
    {
        var keyboard = Open();
        m_Method.Compose("한");
        m_Method.KeepWord();
        m_Method.Compose("");
        m_Method.Type("한");
        Assert.Equal("한", keyboard.Text);
    }

    [Theory]
    [InlineData(21, "")]
    [InlineData(22, "ねねねねねねねねねねねねねねねねねねねねねね")]
    public void A_word_that_SDL_loses_for_its_length_stays(int length, string kept)
    {
        var keyboard = Open();
        m_Method.Compose(new string('ね', length));
        m_Method.Compose("");
        m_Method.Follow(keyboard);
        m_Method.Compose("こ");
        Assert.Equal(kept + "こ", keyboard.Text);

        // a shorter one takes its place as any other
        m_Method.Compose(new string('ね', length));
        m_Method.Compose("");
        m_Method.Type("猫");
        Assert.Equal(kept + "猫", keyboard.Text);
    }

    private ScreenKeyboard Open()
    {
        var keyboard = ScreenKeyboard.Open();
        m_Method.Follow(keyboard);
        return keyboard;
    }
}
