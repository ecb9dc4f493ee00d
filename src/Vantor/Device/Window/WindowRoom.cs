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
        var (width, height) = Measure(screen);

        // exactly 3 : 4, or a black line would stand beside the picture
        height = Math.Min(height, width * ScreenFit.HEIGHT / ScreenFit.WIDTH) / 4 * 4;
        return (height * ScreenFit.WIDTH / ScreenFit.HEIGHT, height);
    }

    /// <summary>A Linux desktop opens the window where the player is, and that may be a smaller screen than the first.</summary>
    public void Fit() => Resize(1f);

    /// <summary>
    /// Only Windows counts the pixels of each screen, and there the window keeps them all: twice as high as a coarse screen if it comes from a
    /// fine one, and half as large on the way back.
    /// </summary>
    public void FollowScale()
    {
        float scale = SDL_GetWindowDisplayScale(m_Window), change = scale / m_Scale;
        m_Scale = scale;
        if (OperatingSystem.IsWindows() && change != 1f)
            Resize(change);
    }

    private void Resize(float change)
    {
        const SDL_WindowFlags FILLING = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        int width, height;
        SDL_GetWindowSize(m_Window, &width, &height);
        var screen = SDL_GetDisplayForWindow(m_Window);
        var room = Measure(screen);

        // in threes and fours, so that the picture's shape stays exact
        var wanted = (Width: 3 * (int)MathF.Round(width * change / 3f), Height: 4 * (int)MathF.Round(height * change / 4f));
        if (wanted.Width > room.Width || wanted.Height > room.Height)
            wanted = On(screen);
        else if (change == 1f)
            return;
        if ((SDL_GetWindowFlags(m_Window) & FILLING) == 0)
            SDL_SetWindowSize(m_Window, wanted.Width, wanted.Height);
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
