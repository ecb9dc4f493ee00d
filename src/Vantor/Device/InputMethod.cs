using System.Text;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// Brings what is typed to the keyboard that is open. Korean, Japanese and Chinese come from a program of the system, which holds each
/// word until the player finishes it, and answers a little later.
/// </summary>
internal sealed unsafe class InputMethod(SDL_Window* window, bool isX11)
{
    /// <summary>So long after the end of a text, a key or a word of it may still come back.</summary>
    private const ulong LAST_ANSWER_NANOSECONDS = 300_000_000;

    /// <summary>On X11, SDL loses a longer word when it is finished: it only goes.</summary>
    private const int MOST_BYTES = 63;

    private readonly SDL_Window* m_Window = window;
    private readonly bool m_IsX11 = isX11;
    private ScreenKeyboard? m_Keyboard;
    private string m_Word = "";
    private bool m_IsWordLost;
    private ulong m_EndOfAnswers;
    private ulong m_EndOfLastWord;

    /// <summary>To be called each frame, before the events.</summary>
    public void Follow(ScreenKeyboard? keyboard)
    {
        KeepLostWord();
        if (keyboard != m_Keyboard)
        {
            m_Keyboard = keyboard;
            m_EndOfAnswers = SDL_GetTicksNS() + LAST_ANSWER_NANOSECONDS;
            bool isAtWord = KeepWord();

            // it would go on with that word in the next text
            if (isAtWord)
                SDL_StopTextInput(m_Window);
            if (isAtWord || keyboard is not null)
                SDL_StartTextInput(m_Window);
        }
        else if (keyboard is null && SDL_GetTicksNS() > m_EndOfAnswers && SDL_TextInputActive(m_Window))
        {
            // no sooner: on X11, an answer that nobody has taken lets the first key of the next text pass the input method by
            SDL_StopTextInput(m_Window);
        }
    }

    public void Type(string text)
    {
        m_Word = "";
        m_IsWordLost = false;
        if (!IsLastWordDue)
            ScreenKeyboard.Type(text);
    }

    /// <summary>The unfinished word as it stands now. It is empty when the player has given it up, and often before it comes as typed.</summary>
    public void Compose(string word)
    {
        KeepLostWord();
        m_IsWordLost = m_IsX11 && word.Length == 0 && Encoding.UTF8.GetByteCount(m_Word) > MOST_BYTES;
        m_Word = word;
        if (!m_IsWordLost && !IsLastWordDue)
            ScreenKeyboard.Compose(word);
    }

    /// <summary>The unfinished word stays as it stands, and isn't typed once more when it comes back. False when there is none.</summary>
    public bool KeepWord()
    {
        if (m_Word.Length == 0)
            return false;
        m_Word = "";
        m_EndOfLastWord = SDL_GetTicksNS() + LAST_ANSWER_NANOSECONDS;
        ScreenKeyboard.KeepWord();
        return true;
    }

    private bool IsLastWordDue => SDL_GetTicksNS() < m_EndOfLastWord;

    // it hasn't come as typed either
    private void KeepLostWord()
    {
        if (m_IsWordLost)
            ScreenKeyboard.KeepWord();
        m_IsWordLost = false;
    }
}
