using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// Finds what SDL keeps to itself on X11. It hears of no release while the window is away, nor of one outside after a press that has also
/// given the window its focus. To it the button then stays down, and the next press is a repeat.
/// </summary>
internal sealed unsafe class LostPress(SDL_Window* window)
{
    private readonly SDL_Window* m_Window = window;
    private readonly bool m_IsX11 = SDL_GetCurrentVideoDriver() == "x11";
    private bool m_WasDownToSdl;
    private bool m_WasDown;

    /// <summary>The left button was let go, and SDL doesn't know it.</summary>
    public bool IsAwaited { get; private set; }

    /// <summary>The same, but the game doesn't know it either, and holds on to what the player has dragged outside.</summary>
    public bool IsReleaseDue { get; private set; }

    /// <summary>Where the pointer is in the window, as the system says.</summary>
    public Vector2 Place
    {
        get
        {
            float x, y;
            int left, top;
            SDL_GetGlobalMouseState(&x, &y);
            SDL_GetWindowPosition(m_Window, &left, &top);
            return new(x - left, y - top);
        }
    }

    private bool IsDownToSdl => m_IsX11 && IsLeftDown(SDL_GetMouseState(null, null));

    // while a button is down to SDL, the window keeps the pointer's focus: also when it is minimised, and when it comes back elsewhere
    private bool IsPointerInWindow
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(m_Window, &width, &height);
            bool isHidden = (SDL_GetWindowFlags(m_Window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0;
            return !isHidden && SDL_GetMouseFocus() == m_Window && new Rect(0f, 0f, width, height).Contains(Place);
        }
    }

    /// <summary>To be called before the events: if SDL was told of a release, it knows after them.</summary>
    public void Look()
    {
        m_WasDownToSdl = IsDownToSdl;
        m_WasDown = m_WasDownToSdl && IsLeftDown(SDL_GetGlobalMouseState(null, null));
    }

    /// <summary>To be called after the events. True: the player has pressed the button again, here.</summary>
    public bool Find()
    {
        bool isHeld = Touches.Mouse.IsHeld, isInDoubt = m_WasDownToSdl && IsDownToSdl;
        bool isFound = IsAwaited && isInDoubt && !isHeld && m_WasDown && IsPointerInWindow;
        IsAwaited = isInDoubt && !isHeld && !m_WasDown;
        IsReleaseDue = isInDoubt && isHeld && !m_WasDown && !IsPointerInWindow;
        return isFound;
    }

    private static bool IsLeftDown(SDL_MouseButtonFlags buttons) => (buttons & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
}
