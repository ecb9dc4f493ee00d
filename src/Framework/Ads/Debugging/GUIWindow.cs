namespace Korvo.Advertisements.Debugging;

/// <summary>
/// A window that floats over the game and can be dragged. While a finger is on it, nothing else gets touches: so it reads the
/// fingers itself, before anybody else does.
/// </summary>
[FrameOrder(-2000)]
public class GUIWindow : Component
{
    public const float FONT_SCALE = 40f;

    private const float SCREEN_TO_WINDOW = 1.3f;
    private const float TOP_MARGIN = 100f;
    private const float DEPTH = -90f;

    public static readonly Color BackgroundColor = Color.Black.WithAlpha(0.7f);

    private Rectangle? m_Window;
    private EventSystem? m_CurrentEventSystem;
    private Vector2 m_Centre;
    private Vector2 m_Grip;
    private int? m_Finger;
    private bool m_ConsoleTouchesEnabled;
    private bool m_WasHandlingTouches;

    public static float CONSOLE_WINDOW_W => Screen.Width / SCREEN_TO_WINDOW;

    public static float CONSOLE_WINDOW_H => Screen.Height / SCREEN_TO_WINDOW;

    /// <summary>In pixels from the lower left of the screen.</summary>
    public Rect ConsoleWindowRect => new(m_Centre.X - CONSOLE_WINDOW_W / 2f, m_Centre.Y - CONSOLE_WINDOW_H / 2f, CONSOLE_WINDOW_W, CONSOLE_WINDOW_H);

    /// <summary>For what a subclass writes into the window.</summary>
    protected float m_FontSize { get; private set; } = 16f;

    protected virtual bool IsWindowShown => true;

    protected override void OnCreate() => m_Centre = new(Screen.Width / 2f, Screen.Height - TOP_MARGIN - CONSOLE_WINDOW_H / 2f);

    protected override void OnUpdate()
    {
        if (!IsWindowShown)
        {
            Hide();
            return;
        }
        if (FollowFingers())
            DisableTouches();
        else
            EnableTouches();
        if (!m_Window.Exists())
            m_Window = DrawConsoleWindow(0);
        m_Window.Transform.Position = new(m_Centre - new Vector2(Screen.Width, Screen.Height) / 2f, DEPTH);
    }

    protected override void OnDisable() => Hide();

    /// <summary>Builds the window each time it comes up; a subclass adds what is in it.</summary>
    protected virtual Rectangle DrawConsoleWindow(int windowId)
    {
        m_FontSize = Math.Min(Screen.Width, Screen.Height) / FONT_SCALE;
        var window = new SceneObject($"Window {windowId}", Owner);
        var area = window.Add(Rectangle.At(0f, 0f, CONSOLE_WINDOW_W, CONSOLE_WINDOW_H));
        window.Add<Canvas>();
        window.Add(new Image { Color = BackgroundColor });
        return area;
    }

    /// <summary>Takes the touches from the game.</summary>
    protected virtual void DisableTouches()
    {
        if (m_ConsoleTouchesEnabled)
            return;
        m_ConsoleTouchesEnabled = true;
        m_WasHandlingTouches = TouchManager.Current is { IsHandlingTouches: true };
        if (m_WasHandlingTouches)
            TouchManager.Instance.IsHandlingTouches = false;
        m_CurrentEventSystem = EventSystem.Current;
        m_CurrentEventSystem?.Enabled = false;
    }

    protected virtual void EnableTouches()
    {
        if (!m_ConsoleTouchesEnabled)
            return;
        m_ConsoleTouchesEnabled = false;
        if (m_WasHandlingTouches)
            TouchManager.Current?.IsHandlingTouches = true;
        if (m_CurrentEventSystem.Exists())
            m_CurrentEventSystem.Enabled = true;
    }

    /// <summary>Goes with the finger that came down on it. True while any is over it.</summary>
    private bool FollowFingers()
    {
        if (m_Finger is { } finger && Touches.TryGet(finger, out var holding))
            m_Centre = holding.Position + m_Grip;
        else
            m_Finger = null;
        bool isTouched = false;
        foreach (var touch in Touches.All)
        {
            if (!ConsoleWindowRect.Contains(touch.Position))
                continue;
            isTouched = true;
            if (m_Finger is null && touch.Phase == TouchPhase.Began)
                (m_Finger, m_Grip) = (touch.FingerId, m_Centre - touch.Position);
            else if (m_Finger == touch.FingerId && touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                m_Finger = null;
        }
        return isTouched;
    }

    private void Hide()
    {
        EnableTouches();
        m_Window?.Owner.Destroy();
        (m_Window, m_Finger) = (null, null);
    }
}

/// <summary>Marks the button that shows and hides the console.</summary>
public sealed class ToggleAdvertisementConsoleButton : Component;
