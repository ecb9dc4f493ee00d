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

    /// <summary>Its own switch and those of all canvas groups around it are on.</summary>
    public bool IsInteractable()
    {
        if (!m_Interactable)
            return false;
        for (var t = IsAttached ? Transform : null; t is not null; t = t.Parent)
        {
            if (t.Owner.Get<CanvasGroup>() is not { Enabled: true } group)
                continue;
            if (!group.IsInteractable)
                return false;
            if (group.IgnoresParents)
                break;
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

    protected internal override void OnEnable() => ShowState(instant: true);

    protected internal override void OnDisable() => m_IsPointerInside = m_IsPointerDown = m_IsSelected = false;

    /// <summary>Shows a state; also called when it has only been confirmed.</summary>
    protected virtual void DoStateTransition(ControlState state, bool instant)
        => TargetGraphic?.CrossFade(Colors[state] * Colors.Multiplier, instant ? 0f : Colors.FadeSeconds);

    /// <summary>The finger is gone without a release.</summary>
    internal void Forget() => m_IsPointerDown = false;

    /// <summary>An arrow key passes the selection on.</summary>
    internal void Leave(Control? named, Vector2 way)
    {
        bool isFree = Navigation.Mode == NavigationMode.Automatic
            || Navigation.Mode == (way.X != 0f ? NavigationMode.Horizontal : NavigationMode.Vertical);
        if (Navigation.Mode == NavigationMode.Explicit && named.Exists())
            named.Select();
        else if (isFree)
            FindNearest(way)?.Select();
    }

    private Control? FindNearest(Vector2 way)
    {
        Control? nearest = null;
        float best = float.PositiveInfinity;
        foreach (var control in SceneObject.FindAll<Control>())
        {
            if (control == this || control.Navigation.Mode == NavigationMode.None || !control.IsInteractable())
                continue;
            var distance = control.Transform.Position - Transform.Position;
            float along = Vector2.Dot(new(distance.X, distance.Y), way);
            // what lies aside counts as farther away
            float length = distance.LengthSquared() / along;
            if (along > 0f && length < best)
                (nearest, best) = (control, length);
        }
        return nearest;
    }

    internal void OnGroupChanged() => ShowState(instant: false);

    private void ShowState(bool instant)
    {
        if (!IsAttached || !IsRunning)
            return;
        var state = State;
        DoStateTransition(state, instant);
        StateShown?.Invoke(state);
    }
}
