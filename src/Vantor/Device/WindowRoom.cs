using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>How large a window can be on a screen, with its title bar and the whole picture.</summary>
internal static unsafe class WindowRoom
{
    // The title bar and the gap that most desktops leave around a new window. GNOME's own bar is in it, which Wayland doesn't tell of.
    private const int MARGIN = 80;

    public static (int Width, int Height) Fit(SDL_DisplayID screen)
    {
        var (width, height) = Measure(screen);

        // exactly 3 : 4, or a black line would stand beside the picture
        height = Math.Min(height, width * ScreenFit.HEIGHT / ScreenFit.WIDTH) / 4 * 4;
        return (height * ScreenFit.WIDTH / ScreenFit.HEIGHT, height);
    }

    /// <summary>A Linux desktop opens the window where the player is, and that may be a smaller screen than the first.</summary>
    public static void Shrink(SDL_Window* window)
    {
        const SDL_WindowFlags FILLING = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var screen = SDL_GetDisplayForWindow(window);
        var room = Measure(screen);
        if ((width <= room.Width && height <= room.Height) || (SDL_GetWindowFlags(window) & FILLING) != 0)
            return;
        (width, height) = Fit(screen);
        SDL_SetWindowSize(window, width, height);
    }

    private static (int Width, int Height) Measure(SDL_DisplayID screen)
    {
        SDL_Rect desktop;
        if (!SDL_GetDisplayUsableBounds(screen, &desktop))
            return (ScreenFit.WIDTH, ScreenFit.HEIGHT);

        // on Windows and X11 lengths are in pixels, so the title bar grows with the system's scale
        return (desktop.w, desktop.h - (int)(MARGIN * Math.Max(1f, SDL_GetDisplayContentScale(screen))));
    }
}
