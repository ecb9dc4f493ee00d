using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>Hands what happens to the window on to touches, keys and engine.</summary>
internal sealed unsafe class WindowEvents(SDL_Window* window)
{
    /// <summary>No key that is held begins to repeat this soon.</summary>
    private const ulong SOONEST_REPEAT_NANOSECONDS = 100_000_000;

    private const ulong OPENING_NANOSECONDS = 2_000_000_000;

    // the device's numbers of the fingers on the screen, and ours
    private readonly Dictionary<(SDL_TouchID, SDL_FingerID), int> m_Fingers = [];
    private readonly SDL_Window* m_Window = window;
    private readonly LostPress m_LostPress = new(window);
    private readonly InputMethod m_InputMethod = new(window, SDL_GetCurrentVideoDriver() == "x11");
    private readonly WindowRoom m_Room = new(window);
    private ulong? m_FirstPump;
    private ScreenFit m_Fit;
    private Vector2? m_HeldPointer;
    private Vector2? m_FoundPlace;
    private bool m_IsResized;
    private ulong m_LastStrikeNanoseconds;
    private Rect m_TypingPlace;
    private volatile bool m_IsQuitRequested;

    /// <summary>Minimised or hidden: nobody would see a frame.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>The desktop may still be placing it; later, its place and its size are the player's.</summary>
    public bool IsOpening => SDL_GetTicksNS() - m_FirstPump < OPENING_NANOSECONDS;

    /// <summary>From any thread.</summary>
    public void RequestQuit() => m_IsQuitRequested = true;

    public void ComeForward() => Foreground.Take(m_Window, IsHidden);

    /// <summary>True when the window has another size than before.</summary>
    public bool Pump(ScreenFit fit)
    {
        // on a slow machine that is long after the window was made
        m_FirstPump ??= SDL_GetTicksNS();
        m_Fit = fit;
        m_IsResized = false;
        PlaceTyping();
        m_InputMethod.Follow(ScreenKeyboard.Current);

        m_LostPress.Look();
        SDL_Event happened;
        do
        {
            while (Subsystems.PollEvent(&happened))
                Handle(happened);
        }
        while (m_InputMethod.WaitForAnswer());
        if (m_LostPress.Find())
            PressWherePointerIs();
        else if (m_LostPress.IsReleaseDue)
            Touches.Mouse.Release(FindPointer());

        if (m_IsQuitRequested)
            Engine.Current.Quit();
        return m_IsResized;
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                m_IsQuitRequested = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                m_IsResized = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                if (IsOpening)
                    m_Room.Fit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                m_Room.FollowScale();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                LetGo();
                Engine.Current.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Engine.Current.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                SetHidden(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                SetHidden(false);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                HandleKeyDown(e.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                if (KeyNames.TryGet(e.key.key, out var released))
                    Keys.Release(released);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                m_InputMethod.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                m_InputMethod.Compose(e.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger(e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                HandleButton(e.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                m_FoundPlace = null;
                Touches.Mouse.Move(ToScreen(e.motion.x, e.motion.y), new Vector2(e.motion.xrel, -e.motion.yrel) * Density / m_Fit.Scale);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                HandleWheel(e.wheel);
                break;
            case SDL_EventType.SDL_EVENT_CAMERA_DEVICE_ADDED:
            case SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED:
                (Webcams.Device as DesktopWebcams)?.Notice(e.cdevice);
                break;
        }
    }

    private void HandleFinger(in SDL_TouchFingerEvent e)
    {
        // a touch pad moves the mouse, and a pen is one
        if (e.touchID is SDL_PEN_TOUCHID or SDL_MOUSE_TOUCHID
            || SDL_GetTouchDeviceType(e.touchID) is SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE)
            return;

        int width, height;
        SDL_GetWindowSizeInPixels(m_Window, &width, &height);
        var position = m_Fit.ToScreen(new(e.x * width, e.y * height));
        var device = (e.touchID, e.fingerID);
        if (e.type == SDL_EventType.SDL_EVENT_FINGER_DOWN)
        {
            if (!m_Fingers.TryGetValue(device, out int finger))
                m_Fingers[device] = finger = Touches.List.FreeFinger();
            Touches.List.Press(finger, position);
        }
        else if (m_Fingers.TryGetValue(device, out int held))
        {
            if (e.type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
            {
                Touches.List.Move(held, position);
                return;
            }
            if (e.type == SDL_EventType.SDL_EVENT_FINGER_UP)
                Touches.List.Release(held, position);
            else
                Touches.List.Cancel(held);
            m_Fingers.Remove(device);
        }
    }

    private void HandleButton(in SDL_MouseButtonEvent e)
    {
        var mouse = Touches.Mouse;

        // a whole click since the last frame, of which SDL tells only the end
        if (e.Button == SDLButton.SDL_BUTTON_LEFT && !e.down && !mouse.IsHeld && m_LostPress.IsAwaited)
            PressWherePointerIs();

        var place = m_FoundPlace ?? ToScreen(e.x, e.y);
        if (e.Button == SDLButton.SDL_BUTTON_LEFT && e.down)
            mouse.Press(place);
        else if (e.Button == SDLButton.SDL_BUTTON_LEFT)
            mouse.Release(place);
        else if (e.Button == SDLButton.SDL_BUTTON_RIGHT && e.down && mouse.BeginTurn())
            HoldPointer(new(e.x, e.y));
        else if (e.Button == SDLButton.SDL_BUTTON_RIGHT)
            mouse.EndTurn();

        if (!mouse.IsTurning)
            FreePointer();
    }

    // after a jump of the pointer, SDL names an old place until it moves again
    private void PressWherePointerIs()
    {
        var place = FindPointer();
        m_FoundPlace = place;
        Touches.Mouse.Press(place);
    }

    private Vector2 FindPointer()
    {
        var place = m_LostPress.Place;
        return ToScreen(place.X, place.Y);
    }

    // The pointer stands still while it turns something, however far the hand goes.
    private void HoldPointer(Vector2 place)
    {
        m_HeldPointer = place;
        SDL_SetWindowRelativeMouseMode(m_Window, true);
    }

    private void FreePointer()
    {
        if (m_HeldPointer is not { } place)
            return;
        m_HeldPointer = null;
        SDL_WarpMouseInWindow(m_Window, place.X, place.Y);
        SDL_SetWindowRelativeMouseMode(m_Window, false);
    }

    private void HandleKeyDown(in SDL_KeyboardEvent e)
    {
        if (!KeyNames.TryGet(e.key, out var key))
            return;

        // On X11 a key that is released and struck again at once, as programs that type for the player do it, comes as a repeat.
        if (!e.repeat)
            m_LastStrikeNanoseconds = e.timestamp;
        else if (e.timestamp - m_LastStrikeNanoseconds < SOONEST_REPEAT_NANOSECONDS)
            Keys.Release(key);
        Keys.Press(key);
    }

    private void HandleWheel(in SDL_MouseWheelEvent e)
    {
        // with Shift some systems turn the wheel's way by themselves
        bool isSideways = MathF.Abs(e.x) > MathF.Abs(e.y);
        if (isSideways)
            Touches.Mouse.Turn(-e.x);
        else if ((SDL_GetModState() & (SDL_Keymod.SDL_KMOD_SHIFT | SDL_Keymod.SDL_KMOD_CTRL)) != 0)
            Touches.Mouse.Turn(e.y);
        else
        {
            Touches.Mouse.Resize(e.y);
            EventSystem.TurnWheel(ToScreen(e.mouse_x, e.mouse_y), e.y);
        }
    }

    private float Density => SDL_GetWindowPixelDensity(m_Window);

    private Vector2 ToScreen(float x, float y) => m_Fit.ToScreen(new Vector2(x, y) * Density);

    private void SetHidden(bool isHidden)
    {
        if (isHidden)
            LetGo();
        IsHidden = isHidden;
        Engine.Current.SetPaused(isHidden);
    }

    // the window may never hear how these went on
    private void LetGo()
    {
        Touches.Mouse.Cancel();
        Touches.List.CancelAll();
        m_Fingers.Clear();
        Keys.Forget();
        m_InputMethod.KeepWord();
        FreePointer();
    }

    private void PlaceTyping()
    {
        if (ScreenKeyboard.Current is not { } keyboard || keyboard.Place == m_TypingPlace)
            return;
        m_TypingPlace = keyboard.Place;
        var corner = m_Fit.ToSurface(new(m_TypingPlace.Left, m_TypingPlace.Top)) / Density;
        var size = m_TypingPlace.Size * m_Fit.Scale / Density;
        var area = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)size.X, h = (int)size.Y };
        SDL_SetTextInputArea(m_Window, &area, 0);
    }
}
