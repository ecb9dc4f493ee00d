using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// Finds the press that SDL keeps to itself on X11: a button that is let go while the window is away stays down to SDL, and the next press is a
/// repeat.
/// </summary>
internal sealed unsafe class LostPress(SDL_Window* window)
{
    private readonly SDL_Window* m_Window = window;
    private readonly bool m_IsX11 = SDL_GetCurrentVideoDriver() == "x11";
    private bool m_WasInDoubt;
    private bool m_WasDown;

    /// <summary>The left button was let go, and SDL doesn't know it.</summary>
    public bool IsAwaited { get; private set; }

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

    /// <summary>To SDL the left button is down, but the game holds nothing with it.</summary>
    private bool IsInDoubt => m_IsX11 && !Touches.Mouse.IsHeld && IsLeftDown(SDL_GetMouseState(null, null));

    /// <summary>To be called before the events: if SDL was told of a release, it knows after them.</summary>
    public void Look()
    {
        m_WasInDoubt = IsInDoubt;
        m_WasDown = m_WasInDoubt && IsLeftDown(SDL_GetGlobalMouseState(null, null));
    }

    /// <summary>To be called after the events. True: the player has pressed the button again, here.</summary>
    public bool Find()
    {
        bool isInDoubt = m_WasInDoubt && IsInDoubt;
        bool isFound = IsAwaited && isInDoubt && m_WasDown && SDL_GetMouseFocus() == m_Window;
        IsAwaited = isInDoubt && !m_WasDown;
        return isFound;
    }

    private static bool IsLeftDown(SDL_MouseButtonFlags buttons) => (buttons & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
}
