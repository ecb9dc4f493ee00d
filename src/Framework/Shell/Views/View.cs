namespace Framework;

/// <summary>
/// The root of one screen. The flow manager leads it through its life; it leads its <see cref="ViewComponent"/>s. A screen that
/// takes its time to open or close overrides the sequence and calls the matching end (<see cref="OnViewOpened"/> and the
/// like) exactly once when it is over: the game waits for that.
/// </summary>
public class View : SubjectObserver
{
    private readonly List<ViewComponent> m_ViewComponents = [];
    private Dictionary<string, object?>? m_Parameters;
    private TelemetryContext? m_TelemetryContext;

    public enum eStateId
    {
        LOADED,
        OPENING,
        OPENED,
        CLOSING,
        CLOSED,
        FOCUS_LOSING,
        FOCUS_LOST,
    }

    /// <summary>By which the flow knows it.</summary>
    public string Key { get; set; } = "";

    /// <summary>While it is, the flow waits before it shows the view.</summary>
    public bool IsLoading { get; private set; }

    public eStateId State { get; private set; } = eStateId.CLOSED;

    /// <summary>The view that was current before this one was made.</summary>
    public string FromViewKey { get; private set; } = "";

    /// <summary>The action that brought this view.</summary>
    public string FromActionKey { get; private set; } = "";

    /// <summary>It is uppermost, and no change is under way: an action that it fires now is its own, and isn't dropped.</summary>
    protected bool IsItsTurn => FlowManager.Current is { IsBusy: false } flow && flow.CurrentView == this;

    /// <summary>The flow has told it to close or to lose its focus, and waits for the end of that.</summary>
    internal bool IsFlowWaiting { private get; set; }

    /// <summary>Waiting flow actions may run while this view is current.</summary>
    public virtual bool HandlesQueuedActions => true;

    protected virtual bool InitialLoadingState => false;

    protected override void OnCreate()
    {
        IsLoading = InitialLoadingState;
        InitViewComponents();
    }

    public void StartLoading() => IsLoading = true;

    public void StopLoading() => IsLoading = false;

    /// <summary>Of those that came with the last change.</summary>
    public object? GetParameter(string key) => m_Parameters?.GetValueOrDefault(key);

    public void InitViewComponents()
    {
        m_ViewComponents.Clear();
        Owner.GetAllInChildren(m_ViewComponents, includeInactive: true);
        foreach (var component in m_ViewComponents)
            component.CurrentView = this;
    }

    /// <summary>Just made, not shown yet.</summary>
    public virtual void OnViewLoading(Dictionary<string, object?>? parameters) => m_ViewComponents.ForEach(c => c.OnViewLoading(parameters));

    public virtual void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        Enter(eStateId.LOADED, parameters);
        m_ViewComponents.ForEach(c => c.OnViewLoaded(parameters));
        FromViewKey = FlowManager.Instance.LastActiveViewKey;
        FromActionKey = FlowManager.Instance.LastUsedActionKey;
    }

    public virtual void OpenView(Dictionary<string, object?>? parameters)
    {
        Enter(eStateId.OPENING, parameters);
        m_ViewComponents.ForEach(c => c.OpenView(parameters));
        StartOpeningSequence();
    }

    /// <summary>What lay above is gone.</summary>
    public virtual void GainFocus(Dictionary<string, object?>? parameters)
    {
        Enter(eStateId.OPENING, parameters);
        m_ViewComponents.ForEach(c => c.GainFocus(parameters));
        StartFocusGainingSequence();
    }

    public virtual void CloseView(Dictionary<string, object?>? parameters)
    {
        Enter(eStateId.CLOSING, parameters);
        m_ViewComponents.ForEach(c => c.CloseView(parameters));
        StartClosingSequence();
    }

    /// <summary>A popup comes up above.</summary>
    public virtual void LoseFocus(Dictionary<string, object?>? parameters)
    {
        Enter(eStateId.FOCUS_LOSING, parameters);
        m_ViewComponents.ForEach(c => c.LoseFocus(parameters));
        StartFocusLosingSequence();
    }

    /// <summary>An action led here while the view was current already.</summary>
    public virtual void HandleAction(string actionKey, Dictionary<string, object?>? parameters)
        => m_ViewComponents.ForEach(c => c.HandleAction(actionKey, parameters));

    /// <summary>False keeps the action from happening. Every component is asked.</summary>
    public virtual bool OnTriggerAction(string actionKey, Dictionary<string, object?>? parameters)
    {
        bool isAllowed = true;
        foreach (var component in m_ViewComponents)
            isAllowed &= component.OnTriggerAction(actionKey, parameters);
        return isAllowed;
    }

    /// <summary>Once for each time that the flow waits, however many ends the view reports.</summary>
    internal void TellFlowThatItIsLeft(Dictionary<string, object?>? parameters)
    {
        if (!IsFlowWaiting)
            return;
        IsFlowWaiting = false;
        FlowManager.Current?.OnViewClosedOrFocusLost(parameters);
    }

    protected virtual void StartOpeningSequence()
    {
        m_ViewComponents.ForEach(c => c.StartOpeningSequence());
        OnViewOpened();
    }

    protected virtual void StartFocusGainingSequence()
    {
        m_ViewComponents.ForEach(c => c.StartFocusGainingSequence());
        OnFocusGain();
    }

    protected virtual void StartClosingSequence()
    {
        m_ViewComponents.ForEach(c => c.StartClosingSequence());
        OnViewClosed();
    }

    protected virtual void StartFocusLosingSequence()
    {
        m_ViewComponents.ForEach(c => c.StartFocusLosingSequence());
        OnFocusLost();
    }

    protected virtual void OnViewOpened()
    {
        Enter(eStateId.OPENED, m_Parameters);
        FlowManager.Instance.OnViewOpenedOrFocusGained();
        m_ViewComponents.ForEach(c => c.OnViewOpened());

        // whoever was told may have led on from here already
        if (State != eStateId.OPENED || FlowManager.Instance.CurrentViewNode is not { } node)
            return;
        m_TelemetryContext = new TelemetryContext(node.ContextName, node.TrackTelemetry);
        if (!m_TelemetryContext.TrackTelemetry)
            return;
        KorvoTelemetry.StartContext(m_TelemetryContext);
        KorvoTelemetry.StartTimedEvent(m_TelemetryContext.ContextName, null);
    }

    protected virtual void OnFocusGain()
    {
        Enter(eStateId.OPENED, m_Parameters);
        FlowManager.Instance.OnViewOpenedOrFocusGained();
        m_ViewComponents.ForEach(c => c.OnFocusGain());
    }

    protected virtual void OnViewClosed()
    {
        Enter(eStateId.CLOSED, m_Parameters);

        // the next screen may come up inside this call
        var context = m_TelemetryContext;
        m_TelemetryContext = null;
        TellFlowThatItIsLeft(m_Parameters);
        foreach (var component in m_ViewComponents)
        {
            if (component.Exists())
                component.OnViewClosed();
        }
        if (context is not { TrackTelemetry: true })
            return;
        KorvoTelemetry.EndTimedEvent(context.ContextName, null);
        KorvoTelemetry.EndContext();
    }

    protected virtual void OnFocusLost()
    {
        Enter(eStateId.FOCUS_LOST, m_Parameters);
        TellFlowThatItIsLeft(m_Parameters);
        m_ViewComponents.ForEach(c => c.OnFocusLost());
    }

    /// <summary>Now, or as soon as the view is in front and the flow takes actions again. Never when the view has gone by then.</summary>
    protected void WhenFlowIsFree(Action step) => FlowManager.Instance.WhenScreenIsInFront(() =>
    {
        if (FlowManager.Instance.CurrentView == this)
            step();
    });

    private void Enter(eStateId state, Dictionary<string, object?>? parameters)
    {
        m_Parameters = parameters;
        State = state;
        NotifyObservers(parameters);
    }
}
