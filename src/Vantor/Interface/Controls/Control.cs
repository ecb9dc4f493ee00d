namespace Vantor;

public enum ControlState
{
    Normal,
    Highlighted,
    Pressed,
    Disabled,
}

/// <summary>Something on a canvas that can be pressed and selected, and shows it.</summary>
public abstract class Control : InterfacePart
{
    [Authored] private bool m_Interactable = true;

    private bool m_IsPointerInside;
    private bool m_IsPointerDown;
    private bool m_IsSelected;

    /// <summary>For looks that colours can't give. May come again with the same state.</summary>
    public event Action<ControlState>? StateShown;

    /// <summary>Takes the colours of the states. None: the graphic on the same object.</summary>
    [Authored]
    public Graphic? TargetGraphic
    {
        get => field ?? (IsAttached ? Get<Graphic>() : null);
        set;
    }

    /// <summary>Seen from the next change of state on.</summary>
    [Authored] public ColorBlock Colors { get; set; } = ColorBlock.Default;

    [Authored] public Navigation Navigation { get; set; } = new();

    /// <summary>The control's own switch; see <see cref="IsInteractable"/>.</summary>
    public virtual bool Interactable
    {
        get => m_Interactable;
        set
        {
            if (m_Interactable == value)
                return;
            m_Interactable = value;
            ShowState(instant: false);
        }
    }

    public ControlState State
        => !IsInteractable() ? ControlState.Disabled
            : m_IsPointerDown && m_IsPointerInside ? ControlState.Pressed
            : m_IsPointerInside || m_IsSelected ? ControlState.Highlighted
            : ControlState.Normal;

    protected internal override void OnEnable() => ShowState(instant: true);

    protected internal override void OnDisable() => m_IsPointerInside = m_IsPointerDown = m_IsSelected = false;

    /// <summary>Its own switch and those of all canvas groups around it are on.</summary>
    public bool IsInteractable()
    {
        if (!m_Interactable)
            return false;
        for (var t = IsAttached ? Transform : null; t is not null; t = t.Parent)
        {
            if (t.Owner.Get<CanvasGroup>() is { Enabled: true, IsInteractable: false })
                return false;
        }
        return true;
    }

    /// <summary>Gives the control the selection.</summary>
    public void Select()
    {
        if (EventSystem.Current is { } events)
            events.SelectedObject = Owner;
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        m_IsPointerInside = true;
        ShowState(instant: false);
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (IsInteractable() && Navigation.Mode != NavigationMode.None)
            Select();
        m_IsPointerDown = true;
        ShowState(instant: false);
    }

    /// <summary>Comes to the control that was pressed, wherever the finger is now; and when its press has become a drag of something else.</summary>
    public virtual void OnPointerUp(PointerEvent pointer)
    {
        m_IsPointerDown = false;
        ShowState(instant: false);
    }

    /// <summary>Pressed and released on the same control.</summary>
    public virtual void OnPointerClick(PointerEvent pointer) { }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        m_IsPointerInside = false;
        ShowState(instant: false);
    }

    public virtual void OnSelect()
    {
        m_IsSelected = true;
        ShowState(instant: false);
    }

    public virtual void OnDeselect()
    {
        m_IsSelected = false;
        ShowState(instant: false);
    }

    /// <summary>The enter key, while the control is selected.</summary>
    public virtual void OnSubmit() { }

    /// <summary>An arrow key, while the control is selected: the selection goes on to a neighbour.</summary>
    /// <param name="way">One step; up and right are positive.</param>
    public virtual void OnMove(Vector2 way)
    {
        bool isFree = Navigation.Mode == NavigationMode.Automatic
            || Navigation.Mode == (way.X != 0f ? NavigationMode.Horizontal : NavigationMode.Vertical);
        if (Navigation.Mode == NavigationMode.Explicit && Navigation.Towards(way) is { IsRunning: true } named)
            named.Select();
        else if (isFree)
            FindNearest(way)?.Select();
    }

    /// <summary>Shows a state; also called when it has only been confirmed.</summary>
    protected virtual void DoStateTransition(ControlState state, bool instant)
        => TargetGraphic?.CrossFade(Colors[state] * Colors.Multiplier, instant ? 0f : Colors.FadeSeconds);

    /// <summary>The finger is gone without a release.</summary>
    internal void Forget() => m_IsPointerDown = false;

    internal void OnGroupChanged() => ShowState(instant: false);

    internal static Control? FindFirst() => SceneObject.FindAll<Control>().Find(static c => c.IsReachable);

    internal bool IsReachable => Navigation.Mode != NavigationMode.None && IsRunning && IsInteractable() && Canvas.CanHit(Owner);

    private Control? FindNearest(Vector2 way)
    {
        Control? nearest = null;
        float best = float.PositiveInfinity;
        foreach (var control in SceneObject.FindAll<Control>())
        {
            if (control == this || !control.IsReachable)
                continue;
            float distance = DistanceTo(control, way);
            if (distance < best)
                (nearest, best) = (control, distance);
        }
        return nearest;
    }

    // from edge to edge, for a wide row has neighbours all along it
    private float DistanceTo(Control other, Vector2 way)
    {
        var (from, to) = (Rectangle.Area.ToWorld(Transform.LocalToWorld), other.Rectangle.Area.ToWorld(other.Transform.LocalToWorld));
        var between = to.Center - from.Center;
        if (between.X * way.X + between.Y * way.Y <= 0f)
            return float.PositiveInfinity;
        var gap = Vector3.Max(Vector3.Zero, Vector3.Abs(between) - (from.Size + to.Size) / 2f);
        // what lies aside counts double; among equals, the one that is least aside is meant
        float aside = way.X != 0f ? gap.Y : gap.X;
        return gap.X + gap.Y + aside + between.Length() * 0.01f;
    }

    private void ShowState(bool instant)
    {
        if (!IsAttached || !IsRunning)
            return;
        var state = State;
        DoStateTransition(state, instant);
        StateShown?.Invoke(state);
    }
}
