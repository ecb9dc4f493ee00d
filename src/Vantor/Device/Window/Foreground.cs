using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>Desktops keep programs from pushing forward by themselves. Each leaves a way open for one that the player has called.</summary>
internal static unsafe partial class Foreground
{
    private const string X11 = "libX11.so.6";
    private const int CLIENT_MESSAGE = 33;
    private const nint TO_THE_WINDOW_MANAGER = (1 << 19) | (1 << 20);
    private const int WISHED_BY_THE_PLAYER = 2;
    private const int ANY_PROCESS = -1;

    /// <summary>On Windows only the program that the player has used last may let another come forward: that is the second start.</summary>
    public static void PassOn()
    {
        if (OperatingSystem.IsWindows())
            _ = AllowSetForegroundWindow(ANY_PROCESS);
    }

    public static void Take(SDL_Window* window, bool isHidden)
    {
        nint display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display != 0 && HasWindowManager(display))
        {
            AskWindowManager(display, window);
        }
        else if (display != 0 || SDL_GetCurrentVideoDriver() == "wayland")
        {
            Reopen(window);
        }
        else
        {
            // restoring would also shrink a window that fills the desktop
            if (isHidden)
                SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
        }
    }

    // On Wayland a window can't push forward, nor does it hear that it is minimised; without a window manager it would come without the keys.
    // But one that opens is in front and has them.
    private static void Reopen(SDL_Window* window)
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0)
        {
            SDL_RaiseWindow(window);
            return;
        }
        SDL_HideWindow(window);
        SDL_ShowWindow(window);
    }

    // SDL asks in the program's own name, which many window managers refuse
    private static void AskWindowManager(nint display, SDL_Window* window)
    {
        var message = new Message
        {
            Type = CLIENT_MESSAGE,
            Window = (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0),
            Kind = XInternAtom(display, "_NET_ACTIVE_WINDOW", 0),
            Format = 32,
            Source = WISHED_BY_THE_PLAYER,
        };
        _ = XSendEvent(display, XDefaultRootWindow(display), 0, TO_THE_WINDOW_MANAGER, &message);
    }

    private static bool HasWindowManager(nint display)
    {
        int count = 0;
        nint* facts = XListProperties(display, XDefaultRootWindow(display), &count);
        bool isThere = new ReadOnlySpan<nint>(facts, count).Contains(XInternAtom(display, "_NET_SUPPORTING_WM_CHECK", 0));
        if (facts != null)
            _ = XFree(facts);
        return isThere;
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);

    [LibraryImport(X11)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial nint* XListProperties(nint display, nint window, int* count);

    [LibraryImport(X11)]
    private static partial int XFree(void* data);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(X11)]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, Message* message);

    /// <summary>Xlib's XClientMessageEvent, in the room of its XEvent.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Message
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display;
        public nint Window;
        public nint Kind;
        public int Format;
        public nint Source;
    }
}
