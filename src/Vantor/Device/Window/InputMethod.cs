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

    private const ulong LONGEST_WAIT_NANOSECONDS = 20_000_000;
    private const int MOST_BYTES = 63;

    private readonly SDL_Window* m_Window = window;
    private readonly bool m_IsX11 = isX11;
    private ScreenKeyboard? m_Keyboard;
    private string m_Word = "";
    private string m_KeptWord = "";
    private bool m_IsWordLost;
    private ulong m_FrameStart;
    private ulong m_EndOfWait;
    private ulong m_EndOfAnswers;

    private bool IsLastAnswerDue => SDL_GetTicksNS() < m_EndOfAnswers;

    /// <summary>To be called each frame, before the events.</summary>
    public void Follow(ScreenKeyboard? keyboard)
    {
        ulong now = SDL_GetTicksNS();
        m_EndOfWait = now + Math.Min((now - m_FrameStart) / 8, LONGEST_WAIT_NANOSECONDS);
        m_FrameStart = now;
        KeepLostWord();

        // a word may also have been begun after the end of the text
        bool isAtWord = (keyboard is null || keyboard != m_Keyboard) && KeepWord();
        if (isAtWord || keyboard != m_Keyboard)
        {
            (m_Keyboard, m_EndOfAnswers) = (keyboard, now + LAST_ANSWER_NANOSECONDS);

            // it would go on with that word in the next text
            if (isAtWord)
                SDL_StopTextInput(m_Window);
            if (isAtWord || keyboard is not null)
                SDL_StartTextInput(m_Window);
        }
        else if (keyboard is null && !IsLastAnswerDue && SDL_TextInputActive(m_Window))
        {
            // no sooner: on X11, an answer that nobody has taken lets the first key of the next text pass the input method by
            SDL_StopTextInput(m_Window);
        }
    }

    /// <summary>
    /// To be called when there are no more events. True: there may be now. On X11 a key is answered only when the answer before it has been taken.
    /// If that were one in each frame, the letters of quick fingers would come late on a slow machine, and in the wrong order.
    /// </summary>
    public bool WaitForAnswer()
    {
        if (!m_IsX11 || !SDL_TextInputActive(m_Window) || SDL_GetTicksNS() > m_EndOfWait)
            return false;
        SDL_DelayNS(500_000);
        return true;
    }

    public void Type(string text)
    {
        bool isKept = text == m_KeptWord && IsLastAnswerDue;
        (m_Word, m_KeptWord, m_IsWordLost) = ("", "", false);
        if (!isKept)
            ScreenKeyboard.Type(text);
    }

    /// <summary>The unfinished word as it stands now. It is empty when the player has given it up, and often before it comes as typed.</summary>
    public void Compose(string word)
    {
        KeepLostWord();
        m_IsWordLost = word.Length == 0 && IsLostWhenFinished(m_Word);
        m_Word = word;
        if (!m_IsWordLost)
            ScreenKeyboard.Compose(word);
    }

    /// <summary>The unfinished word stays as it stands, and isn't typed once more when it comes back. False when there is none.</summary>
    public bool KeepWord()
    {
        if (m_Word.Length == 0)
            return false;
        (m_KeptWord, m_Word, m_EndOfAnswers) = (m_Word, "", SDL_GetTicksNS() + LAST_ANSWER_NANOSECONDS);
        ScreenKeyboard.KeepWord();
        return true;
    }

    // On X11, SDL doesn't pass on a long word, nor one that is finished while Alt or Ctrl is down, as on the way to another window: it only goes.
    private bool IsLostWhenFinished(string word)
        => m_IsX11 && (Encoding.UTF8.GetByteCount(word) > MOST_BYTES || (SDL_GetModState() & (SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_CTRL)) != 0);

    // it hasn't come as typed either
    private void KeepLostWord()
    {
        if (m_IsWordLost)
            ScreenKeyboard.KeepWord();
        m_IsWordLost = false;
    }
}
