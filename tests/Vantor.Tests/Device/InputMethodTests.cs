using SDL;
using static SDL.SDL3;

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

        // it comes back only once, and what the player writes at once is hers
        m_Method.Compose("글");
        Assert.Equal("글", next.Text);
        m_Method.Compose("");
        m_Method.Type("글");
        m_Method.Type("a");
        Assert.Equal("글a", next.Text);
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
    [InlineData(21, SDL_Keymod.SDL_KMOD_NONE, "")]
    [InlineData(22, SDL_Keymod.SDL_KMOD_NONE, "ねねねねねねねねねねねねねねねねねねねねねね")]
    [InlineData(2, SDL_Keymod.SDL_KMOD_LALT, "ねね")]
    public void A_word_that_SDL_loses_for_its_length_or_for_a_key_that_is_down_stays(int length, SDL_Keymod down, string kept)
    {
        var keyboard = Open();
        m_Method.Compose(new string('ね', length));
        SDL_SetModState(down);
        m_Method.Compose("");
        SDL_SetModState(SDL_Keymod.SDL_KMOD_NONE);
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
