using System.Collections;

namespace Vantor;

/// <summary>
/// A part of a scene object. Its hooks are called by the frame loop; an exception in one is logged with the
/// object's name, and the frame goes on. A disabled component, or one on an inactive object, gets no frame
/// steps; its methods still work.
/// </summary>
public abstract class Component : EngineObject
{
    private SceneObject? m_Owner;
    private bool m_IsEnabled = true;
    private Action<Component>? m_Ending;

    internal readonly ComponentType Type;
    /// <summary>No other component of this run has it; a later one has a higher one.</summary>
    public long Id { get; private set; }
    internal bool IsCreated;
    internal bool IsDemolished;
    internal bool IsInUpdates;
    internal bool IsInLateUpdates;
    internal List<Routine>? Routines;

    protected Component() => Type = ComponentType.Of(GetType());

    public SceneObject Owner
        => m_Owner ?? throw new InvalidOperationException($"{GetType().Name} stands on no object yet: add it to one first.");

    public Transform Transform => Owner.Transform;

    /// <summary>The object's name.</summary>
    public string Name
    {
        get => Owner.Name;
        set => Owner.Name = value;
    }

    /// <summary>The component's own switch; whether it works now also depends on its object.</summary>
    public bool Enabled
    {
        get => m_IsEnabled;
        set
        {
            if (m_IsEnabled == value)
                return;
            m_IsEnabled = value;
            if (m_Owner is { IsLive: true })
            {
                if (value)
                    Wake();
                else
                    Sleep(isObjectAsleep: false);
            }
        }
    }

    /// <summary>Between enable and disable hook: gets frame steps.</summary>
    public bool IsRunning
    {
        get;
        private set
        {
            field = value;
            OnRunningChanged();
        }
    }

    /// <summary>It is being destroyed; its own hook comes next. A listener is held once.</summary>
    public event Action<Component>? Ending
    {
        add => Callbacks.AddOnce(ref m_Ending, value);
        remove => m_Ending -= value;
    }

    internal bool HasStarted { get; set; }

    internal override bool IsGone => base.IsGone || IsDemolished || (m_Owner != null && m_Owner.IsGone);

    /// <summary>Once, as soon as the object is active and all its fields and neighbours are there.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Once, before the component's first frame step and before it is first drawn.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnUpdate() { }

    /// <summary>After every frame step and routine of this frame.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>For each camera after it has drawn, and only where the engine is asked for it; see <see cref="MarkerDrawing"/>.</summary>
    protected internal virtual void OnDrawMarkers() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>The window is minimised or hidden (true), or back (false); strictly alternating.</summary>
    protected internal virtual void OnPause(bool isPaused) { }

    protected internal virtual void OnFocus(bool hasFocus) { }

    protected internal virtual void OnQuit() { }

    public T? Get<T>() where T : class => Owner.Get<T>();

    public T? GetInParents<T>(bool includeInactive = false) where T : class => Owner.GetInParents<T>(includeInactive);

    public T? GetInChildren<T>(bool includeInactive = false) where T : class => Owner.GetInChildren<T>(includeInactive);

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class => Owner.GetAllInChildren<T>(includeInactive);

    /// <summary>
    /// Runs the routine to its first wait inside this call. It ends with its object's deactivation or
    /// destruction, not with this component's disabling. On an inactive object, or on what is destroyed, nothing starts.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Engine.Current.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Stops every routine of this component that the named method made.</summary>
    public void StopRoutine(string method) => Routine.StopAll([.. (Routines ?? []).Where(r => r.Method == method)]);

    public void StopAllRoutines()
    {
        if (Routines is { Count: > 0 })
            Routine.StopAll([.. Routines]);
    }

    /// <summary>Just added to its object, which may still be inactive or in a scene that is being built.</summary>
    private protected virtual void OnAdded() { }

    /// <summary>Made by copying its object, which may still be inactive; all values of the copied tree are there.</summary>
    internal virtual void OnCopied() { }

    private protected virtual void OnRunningChanged() { }

    internal static void TellAdded(Component component) => component.OnAdded();

    internal void Attach(SceneObject owner)
    {
        if (m_Owner != null)
            throw new InvalidOperationException($"{GetType().Name} already stands on '{m_Owner.Name}': make a new one for '{owner.Name}'.");
        m_Owner = owner;
        Id = Engine.Current.NextId();
    }

    /// <summary>Stands on an object; before that, a component only holds values.</summary>
    protected internal bool IsAttached => m_Owner != null;

    internal void Wake()
    {
        if (IsDemolished)
            return;
        if (!IsCreated)
        {
            IsCreated = true;
            Engine.Guard(this, static c => c.OnCreate());
        }
        if (!m_IsEnabled || IsRunning || !Owner.IsLive || IsDemolished)
            return;
        IsRunning = true;
        Engine.Current.Steps.Join(this);
        Engine.Guard(this, static c => c.OnEnable());
    }

    internal void Sleep(bool isObjectAsleep)
    {
        if (IsRunning)
        {
            IsRunning = false;
            Engine.Current.Steps.MarkLeavers();
            Engine.Guard(this, static c => c.OnDisable());
        }
        if (isObjectAsleep)
            StopAllRoutines();
    }

    private protected override void Demolish()
    {
        if (IsDemolished || m_Owner == null)
            return;
        Sleep(isObjectAsleep: false);
        if (IsDemolished)
            return;
        IsDemolished = true;
        StopAllRoutines();
        m_Ending.Tell(this);
        if (IsCreated)
            Engine.Guard(this, static c => c.OnDestroy());
        m_Owner.Remove(this);
    }
}
