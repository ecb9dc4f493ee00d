using System.Globalization;

namespace Vantor;

/// <summary>
/// The device's keyboard, opened to edit one text. On a desktop it is the real one: Enter finishes, Escape closes.
/// </summary>
public sealed class ScreenKeyboard
{
    private static readonly EngineLocal<ScreenKeyboard?> s_Open = new();

    private readonly int m_OpenedFrame = Time.FrameCount;

    // where the unfinished word begins
    private int? m_WordStart;

    private ScreenKeyboard()
    {
    }

    /// <summary>What the player has typed so far; may be changed at any time.</summary>
    public string Text { get; set; } = "";

    /// <summary>Takes what is typed. Setting it to false puts the keyboard away.</summary>
    public bool IsActive
    {
        get => s_Open.Value == this;
        set
        {
            if (value)
                s_Open.Value = this;
            else if (IsActive)
                s_Open.Value = null;
        }
    }

    /// <summary>Slides in when opened: true from the next frame on.</summary>
    public bool Visible => IsActive && Time.FrameCount > m_OpenedFrame;

    /// <summary>Where the text ends, in screen pixels. Systems that offer whole words show them below it.</summary>
    public Rect Place { get; set; }

    /// <summary>The player confirmed the text, which also puts the keyboard away.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>There is one keyboard: opening it ends the editing of another text.</summary>
    public static ScreenKeyboard Open(string text = "") => new() { Text = text, IsActive = true };

    /// <summary>Types a text as the player would; nothing happens while no keyboard is open.</summary>
    public static void Type(string text)
    {
        Compose(text);
        KeepWord();
    }

    /// <summary>Types a word that isn't finished, as Korean, Japanese and Chinese do it. What comes next takes its place.</summary>
    public static void Compose(string word)
    {
        if (s_Open.Value is not { } keyboard)
            return;

        // the text may have been cut where its room ends
        int start = Math.Min(keyboard.m_WordStart ?? int.MaxValue, keyboard.Text.Length);
        keyboard.Text = keyboard.Text[..start] + word;
        keyboard.m_WordStart = word.Length > 0 ? start : null;
    }

    /// <summary>The unfinished word stays as it stands.</summary>
    internal static void KeepWord() => s_Open.Value?.m_WordStart = null;

    /// <summary>Takes a part of the text away. An unfinished word behind it remains one.</summary>
    public void Remove(int start, int length)
    {
        Text = Text.Remove(start, length);
        if (start < m_WordStart)
            m_WordStart -= length;
    }

    /// <summary>Takes what is typed now. None: the player isn't writing.</summary>
    public static ScreenKeyboard? Current => s_Open.Value;

    /// <summary>True when a keyboard is open: then the key is not for the game.</summary>
    internal static bool TakeKey(Key key)
    {
        if (s_Open.Value is not { } keyboard)
            return false;

        if (key == Key.Backspace)
            keyboard.RemoveLast();
        else if (key is Key.Enter or Key.Escape)
            keyboard.IsActive = false;
        keyboard.IsFinished |= key == Key.Enter;
        return true;
    }

    // one press takes away what the player sees as one sign, however many characters it is made of
    private void RemoveLast()
    {
        var starts = StringInfo.ParseCombiningCharacters(Text);
        if (starts.Length > 0)
            Text = Text[..starts[^1]];
    }
}
