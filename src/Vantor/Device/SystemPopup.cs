using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;

namespace Vantor;

/// <summary>What a popup says. The first button is the one that calls the whole thing off.</summary>
public sealed record PopupText(string Title, string Message, IReadOnlyList<string> Buttons)
{
    /// <summary>The Escape key, too, presses the first button.</summary>
    public bool IsCancellable { get; init; }
}

/// <summary>A small window of the system's own, for what must be said while the game has no screen for it.</summary>
public static partial class SystemPopup
{
    private const uint IN_FRONT = 0x10000;

    private static readonly EngineLocal<Func<PopupText, int>> s_Opener = new(() => Open);

    /// <summary>Shows the popup and answers with the pressed button. Tests put their own here.</summary>
    public static Func<PopupText, int> Opener
    {
        set => s_Opener.Value = value;
    }

    /// <summary>
    /// Waits for the player, and the game with it. Returns the index of the pressed button: the first one's also when the
    /// popup was closed, or could not be shown.
    /// </summary>
    public static int Show(PopupText text) => Math.Max(0, s_Opener.Value(text));

    /// <summary>Some systems draw a line as it stands, however long it is. Empty lines stay.</summary>
    internal static string BreakLines(string message) => Lines().Replace(message, "$1\n").TrimEnd();

    private static int Open(PopupText text)
    {
        int pressed = -1;
        if (!Engine.Current.Options.Window || !TryOpen(text, out pressed))
            Log.Error("Popup", $"Nobody could be told: {text.Title} {text.Message}");
        return pressed;
    }

    /// <summary>Needs no engine.</summary>
    internal static unsafe bool TryOpen(PopupText text, out int pressed)
    {
        var texts = new List<nint>();
        byte* Utf8(string value)
        {
            texts.Add(Marshal.StringToCoTaskMemUTF8(value));
            return (byte*)texts[^1];
        }

        try
        {
            WindowDisplay.Prepare();
            var buttons = new SDL_MessageBoxButtonData[text.Buttons.Count];
            for (int i = 0; i < buttons.Length; i++)
                buttons[i] = new SDL_MessageBoxButtonData { buttonID = i, text = Utf8(text.Buttons[i]) };
            buttons[0].flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
            if (text.IsCancellable)
                buttons[0].flags |= SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
            fixed (SDL_MessageBoxButtonData* first = buttons)
            {
                string message = BreakLines(text.Message);
                var box = new SDL_MessageBoxData { title = Utf8(text.Title), message = Utf8(message), numbuttons = buttons.Length, buttons = first };
                int button = -1;
                bool isShown = SDL3.SDL_ShowMessageBox(&box, &button);
                pressed = button;
                return isShown;
            }
        }
        catch (DllNotFoundException)
        {
            // SDL is missing, or the system is too old for it, which is perhaps what should be said: Windows has a box of its own
            pressed = -1;
            return OperatingSystem.IsWindows() && MessageBox(0, text.Message, text.Title, IN_FRONT) != 0;
        }
        finally
        {
            texts.ForEach(Marshal.FreeCoTaskMem);
        }
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    [GeneratedRegex(@"(.{1,60})(?: +|\n|$)")]
    private static partial Regex Lines();
}
