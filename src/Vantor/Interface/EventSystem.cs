namespace Vantor;

/// <summary>
/// Brings fingers and keys to the controls on canvases. Only the youngest one that is running works. For one tap a control gets: enter,
/// down, select, up, click, exit; a mouse, too, enters nothing before it presses.
/// </summary>
public class EventSystem : Component
{
    private static readonly EngineLocal<List<EventSystem>> s_Running = new(() => []);

    private readonly List<PointerEvent> m_Pointers = [];
    private SceneObject? m_Selected;
    private Control? m_Steered;
    private bool m_IsBusy;

    public static EventSystem? Current => s_Running.Value is [.., var youngest] ? youngest : null;

    /// <summary>Pixels that a finger may move and still tap.</summary>
    [Authored] public int PixelDragThreshold { get; set; } = 10;

    /// <summary>Where the first arrow key lands. None: on the first control there is.</summary>
    [Authored] public SceneObject? FirstSelected { get; set; }

    /// <summary>Off: for a screen without controls for keys, whose keys must not reach those behind it.</summary>
    [Authored] public bool TakesKeys { get; set; } = true;

    /// <summary>The object whose control the keys go to.</summary>
    public SceneObject? SelectedObject
    {
        get => m_Selected.Exists() ? m_Selected : null;
        set
        {
            if (m_Selected == value)
                return;
            var before = m_Selected;
            m_Selected = value;
            if (before.Exists())
                Send(before.Get<Control>(), null, static (c, _) => c.OnDeselect());
            if (m_Selected == value)
                Send(value?.Get<Control>(), null, static (c, _) => c.OnSelect());
        }
    }

    /// <summary>An arrow key was used last, not a finger: the player wants to see what is selected.</summary>
    public bool IsSteeredByKeys { get; private set; }

    /// <summary>Scrolls the list under the pointer, unless a finger is down: then the wheel belongs to what that holds.</summary>
    internal static void TurnWheel(Vector2 pixel, float notches)
    {
        if (Current is not null && Touches.Count == 0)
            FindGraphic(pixel, out _)?.GetInParents<ScrollView>()?.Push(notches);
    }

    protected internal override void OnEnable() => s_Running.Value.Add(this);

    protected internal override void OnUpdate()
    {
        if (Current != this)
        {
            CancelAll();
            return;
        }
        // A handler may switch this very component off: the rest of the same touch must still arrive, but no other. Two fingers
        // on two buttons of a dialog would close the screen below it as well.
        m_IsBusy = true;
        for (int i = 0; i < Touches.Count && IsRunning; i++)
            Handle(Touches.All[i]);
        if (IsRunning && TakesKeys)
            HandleKeys();
        m_IsBusy = false;
        if (!IsRunning)
            CancelAll();
    }

    protected internal override void OnDisable()
    {
        s_Running.Value.Remove(this);
        if (!m_IsBusy)
            CancelAll();
    }

    private void Handle(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            Press(touch);
            return;
        }
        int index = IndexOf(touch.FingerId);
        if (index < 0)
            return;
        var pointer = m_Pointers[index];
        pointer.Position = touch.Position;
        switch (touch.Phase)
        {
            case TouchPhase.Moved:
                Move(pointer);
                break;
            case TouchPhase.Ended:
                Move(pointer);
                m_Pointers.RemoveAt(index);
                Release(pointer);
                break;
            case TouchPhase.Canceled:
                m_Pointers.RemoveAt(index);
                Cancel(pointer);
                break;
        }
    }

    private void Press(in Touch touch)
    {
        IsSteeredByKeys = false;
        var hit = FindGraphic(touch.Position, out var camera);
        var control = hit?.GetInParents<Control>() is { Enabled: true } found ? found : null;
        var dragged = hit?.GetInParents<IDragTarget>();

        // a control belongs to its first finger, and so does a list
        foreach (var earlier in m_Pointers)
        {
            if (control is not null && earlier.Pressed == control)
                return;
            if (earlier.Dragged == dragged)
                dragged = null;
        }
        var pointer = new PointerEvent
        {
            FingerId = touch.FingerId, Position = touch.Position, PressPosition = touch.Position,
            Camera = camera, Pressed = control, Dragged = dragged,
        };
        m_Pointers.Add(pointer);
        Hover(pointer, control is not null);
        if (m_Selected != control?.Owner)
            SelectedObject = null;
        Send(control, pointer, static (c, p) => c.OnPointerDown(p!));
        Drag(pointer, static (d, p) => d.OnGrab(p));
    }

    private void Move(PointerEvent pointer)
    {
        if (pointer.Pressed is not null && !pointer.IsDragging)
            Hover(pointer, FindGraphic(pointer.Position, out _)?.GetInParents<Control>() == pointer.Pressed);
        if (!pointer.IsDragging && pointer.Dragged is { } dragged
            && Vector2.Distance(pointer.Position, pointer.PressPosition) >= (dragged.FollowsAtOnce ? 1 : PixelDragThreshold))
        {
            pointer.IsDragging = true;
            // what is dragged instead takes the press away from the control: no click will follow
            if (pointer.Pressed != pointer.Dragged as Control)
            {
                Send(pointer.Pressed, pointer, static (c, p) => c.OnPointerUp(p!));
                Hover(pointer, false);
                pointer.Pressed = null;
            }
            Drag(pointer, static (d, p) => d.OnBeginDrag(p));
        }
        if (pointer.IsDragging)
            Drag(pointer, static (d, p) => d.OnDrag(p));
    }

    private void Release(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        bool isClick = pointer.IsOver && pressed is { IsRunning: true };
        Send(pressed, pointer, static (c, p) => c.OnPointerUp(p!));
        if (isClick)
            Send(pressed, pointer, static (c, p) => c.OnPointerClick(p!));
        if (pointer.IsDragging)
            Drag(pointer, static (d, p) => d.OnEndDrag(p));
        Hover(pointer, false);
    }

    private void Cancel(PointerEvent pointer)
    {
        pointer.Pressed?.Forget();
        if (pointer.IsDragging)
            Drag(pointer, static (d, p) => d.OnEndDrag(p));
        Hover(pointer, false);
    }

    private void CancelAll()
    {
        while (m_Pointers.Count > 0)
        {
            var pointer = m_Pointers[^1];
            m_Pointers.RemoveAt(m_Pointers.Count - 1);
            Cancel(pointer);
        }
    }

    // a finger that slides on to other controls does nothing there, so they don't show it
    private static void Hover(PointerEvent pointer, bool isOver)
    {
        if (pointer.IsOver == isOver)
            return;
        pointer.IsOver = isOver;
        if (isOver)
            Send(pointer.Pressed, pointer, static (c, p) => c.OnPointerEnter(p!));
        else
            Send(pointer.Pressed, pointer, static (c, p) => c.OnPointerExit(p!));
    }

    private void HandleKeys()
    {
        if (Keys.WentDown(Key.Enter))
            Send(SelectedControl, null, static (c, _) => c.OnSubmit());
        else if (Keys.WentDown(Key.Up))
            Steer(Vector2.UnitY);
        else if (Keys.WentDown(Key.Down))
            Steer(-Vector2.UnitY);
        else if (Keys.WentDown(Key.Left))
            Steer(-Vector2.UnitX);
        else if (Keys.WentDown(Key.Right))
            Steer(Vector2.UnitX);
    }

    private void Steer(Vector2 way)
    {
        IsSteeredByKeys = true;
        // whoever has cleared the selection meanwhile didn't mean to send the player back to the first control
        if (SelectedControl is null && m_Steered is { IsRunning: true })
            m_Steered.Select();
        if (SelectedControl is { } control)
            Send(control, null, (c, _) => c.OnMove(way));
        else
            (FirstSelected?.Get<Control>() is { IsReachable: true } first ? first : Control.FindFirst())?.Select();
        m_Steered = SelectedControl;
        m_Steered?.GetInParents<ScrollView>()?.Reveal(m_Steered.Rectangle);
    }

    private Control? SelectedControl => SelectedObject?.Get<Control>() is { IsRunning: true } control ? control : null;

    private int IndexOf(int finger)
    {
        for (int i = 0; i < m_Pointers.Count; i++)
        {
            if (m_Pointers[i].FingerId == finger)
                return i;
        }
        return -1;
    }

    // the nearest canvas comes first; at one depth the one that is drawn later
    private static Graphic? FindGraphic(Vector2 pixel, out Camera? camera)
    {
        (camera, Graphic? found, float depth) = (null, null, float.PositiveInfinity);
        foreach (var canvas in InterfaceLayout.Canvases)
        {
            float z = canvas.Transform.Position.Z;
            if (z > depth || canvas.Find(pixel) is not { } graphic)
                continue;
            (camera, found, depth) = (canvas.View, graphic, z);
        }
        return found;
    }

    private static void Send(Control? control, PointerEvent? pointer, Action<Control, PointerEvent?> message)
    {
        if (control.Exists())
            Engine.Guard(control, pointer, message);
    }

    private static void Drag(PointerEvent pointer, Action<IDragTarget, PointerEvent> message)
    {
        if (pointer.Dragged is Component component && component.Exists())
            Engine.Guard(pointer.Dragged, pointer, message);
    }
}
