using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>How large the window can be on a screen, with its title bar and the whole picture.</summary>
internal sealed unsafe class WindowRoom(SDL_Window* window)
{
    // The title bar and the gap that most desktops leave around a new window. GNOME's own bar is in it, which Wayland doesn't tell of.
    private const int MARGIN = 80;

    private readonly SDL_Window* m_Window = window;
    private float m_Scale = SDL_GetWindowDisplayScale(window);

    public static (int Width, int Height) On(SDL_DisplayID screen)
    {
        var (width, height) = Measure(screen, MARGIN);

        // exactly 3 : 4, or a black line would stand beside the picture
        height = Math.Min(height, width * ScreenFit.HEIGHT / ScreenFit.WIDTH) / 4 * 4;
        return (height * ScreenFit.WIDTH / ScreenFit.HEIGHT, height);
    }

    /// <summary>A Linux desktop opens the window where the player is, and that may be a smaller screen than the first.</summary>
    public void Fit() => Shrink(MARGIN);

    /// <summary>
    /// Only Windows counts the pixels of each screen. There a window that comes from a finer one keeps them all, and may be twice as high as the
    /// screen. Any other size is the player's, also on the way back.
    /// </summary>
    public void FollowScale()
    {
        float before = m_Scale;
        m_Scale = SDL_GetWindowDisplayScale(m_Window);
        if (OperatingSystem.IsWindows() && m_Scale < before)
            Shrink(margin: 0);
    }

    private void Shrink(int margin)
    {
        const SDL_WindowFlags FILLING = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        int width, height;
        SDL_GetWindowSize(m_Window, &width, &height);
        var screen = SDL_GetDisplayForWindow(m_Window);
        var room = Measure(screen, margin);
        if ((width <= room.Width && height <= room.Height) || (SDL_GetWindowFlags(m_Window) & FILLING) != 0)
            return;
        (width, height) = On(screen);
        SDL_SetWindowSize(m_Window, width, height);
    }

    private static (int Width, int Height) Measure(SDL_DisplayID screen, int margin)
    {
        SDL_Rect desktop;
        if (!SDL_GetDisplayUsableBounds(screen, &desktop))
            return (ScreenFit.WIDTH, ScreenFit.HEIGHT);

        // on Windows and X11 lengths are in pixels, so the title bar grows with the system's scale
        return (desktop.w, desktop.h - (int)(margin * Math.Max(1f, SDL_GetDisplayContentScale(screen))));
    }
}
