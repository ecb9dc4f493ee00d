namespace Framework;

public sealed partial class FlowManager
{
    /// <param name="Run">Fires the action again.</param>
    /// <param name="ViewNode">It runs only while this view is current; none: always.</param>
    /// <param name="IsViewsOwn">The view itself fired it when it was loaded.</param>
    private sealed record QueuedAction(Action Run, ViewNode? ViewNode, bool IsViewsOwn = false);

    private readonly List<QueuedAction> m_QueuedActions = [];
    private bool m_IsQueueCheckDue;
    private bool m_IsTellingViewLoaded;
    private SceneLoadMode m_CurrentLoadSceneMode;
    private ViewNode? m_ViewNodeOnActionTriggered;
    private ActionNode? m_CurrentActionNode;
    private OnViewDisplayed? m_CurrentOnViewDisplayedDelegate;

    /// <summary>
    /// Fires an action of the current view, else of the flow. True when a change began. During another change the answer is
    /// false, and only actions that are marked for it run later. What a view fires when it is loaded runs once it has opened.
    /// </summary>
    /// <param name="parameters">Reach the new view, together with those of the flow description.</param>
    /// <param name="onViewDisplayed">Called once when the change has ended.</param>
    public bool TriggerAction(string actionKey, Dictionary<string, object?>? parameters = null, OnViewDisplayed? onViewDisplayed = null,
        SceneLoadMode loadingMode = SceneLoadMode.Additive)
    {
        if (IsBusy)
            return Queue(actionKey, () => TriggerAction(actionKey, parameters, onViewDisplayed, loadingMode));
        m_IsTriggeringAction = true;
        try
        {
            return Begin(actionKey, parameters, onViewDisplayed, loadingMode);
        }
        finally
        {
            m_IsTriggeringAction = false;
        }
    }

    /// <summary>Called by a view whose closing or loss of focus has ended.</summary>
    public void OnViewClosedOrFocusLost(Dictionary<string, object?>? parameters)
    {
        if (m_NbClosingViews > 0 && --m_NbClosingViews == 0)
            StartRoutine(DisplayView(m_CurrentActionNode!, parameters, m_CurrentOnViewDisplayedDelegate));
    }

    /// <summary>Called by a view whose opening or return of focus has ended.</summary>
    public void OnViewOpenedOrFocusGained()
    {
        if (m_NbOpeningViews > 0 && --m_NbOpeningViews == 0)
            OnLoadingSequenceCompleted();
    }

    /// <summary>True only for a view's own action, which is as good as begun.</summary>
    private bool Queue(string actionKey, Action fire)
    {
        if (m_IsTellingViewLoaded && !m_QueuedActions.Exists(queued => queued.IsViewsOwn))
        {
            m_QueuedActions.Insert(0, new(fire, CurrentViewNode, IsViewsOwn: true));
            return (CurrentViewNode?.GetAction(actionKey) ?? m_FlowActions.GetValueOrDefault(actionKey)) is not null;
        }
        var boundTo = m_ViewNodeOnActionTriggered;
        var action = boundTo?.GetAction(actionKey);
        if (action is null)
        {
            boundTo = null;
            action = CurrentViewNode?.GetAction(actionKey) ?? m_FlowActions.GetValueOrDefault(actionKey);
        }
        if (action is { Queue: true })
            m_QueuedActions.Add(new(fire, boundTo));
        return false;
    }

    private bool Begin(string actionKey, Dictionary<string, object?>? callerParameters, OnViewDisplayed? onViewDisplayed, SceneLoadMode loadingMode)
    {
        if (CurrentView is not { } current || CurrentViewNode is not { } node)
            return Refuse(actionKey, "the current view is null");
        if ((node.GetAction(actionKey) ?? m_FlowActions.GetValueOrDefault(actionKey)) is not { } action)
            return Refuse(actionKey, $"it isn't defined in the view {current.Key}");
        LastUsedActionKey = action.Key;
        if (action.View.Length > 0 && !m_Views.ContainsKey(action.View))
            return Refuse(actionKey, $"the view {action.View} isn't defined");
        if (action.View.Length == 0 && m_ViewStack.Count == 1)
            return Refuse(actionKey, $"it would close {current.Key}, and nothing lies below");
        if (IsGate(action.View) && m_ViewStack.Exists(view => IsGate(view.Key)))
            return Refuse(actionKey, "a gate is open already");

        var parameters = callerParameters is null ? [] : new Dictionary<string, object?>(callerParameters);
        foreach (var (key, value) in action.Parameters)
            AddParameter(parameters, key, value);
        try
        {
            if (!current.OnTriggerAction(actionKey, parameters))
                return Refuse(actionKey, $"the current view {current.Key} canceled it in the virtual function OnTriggerAction");
        }
        catch (Exception e)
        {
            Dekorvo.LogException(SCRIPT_NAME, e);
            return Refuse(actionKey, $"the current view {current.Key} failed in the virtual function OnTriggerAction");
        }

        if (IsIgnoringTouches)
            TouchManager.Instance.IsHandlingTouches = false;
        m_ViewNodeOnActionTriggered = node;
        m_CurrentOnViewDisplayedDelegate = onViewDisplayed;
        m_CurrentActionNode = action;
        m_CurrentLoadSceneMode = loadingMode;
        if (!LeaveViews(current, action, parameters))
            StartRoutine(DisplayView(action, parameters, onViewDisplayed));
        return true;
    }

    private static bool Refuse(string actionKey, string reason)
    {
        Dekorvo.LogWarning(SCRIPT_NAME, $"Can't trigger the action {actionKey} as {reason}");
        return false;
    }

    /// <summary>Lets the views close that the action removes, or the current one lose its focus. False when none has to.</summary>
    private bool LeaveViews(View current, ActionNode action, Dictionary<string, object?> parameters)
    {
        // a plain change over several views drops them all at once
        bool isTargetOpen = IsViewOnTheStack(action.View);
        if (m_ViewStack.Count > 1 && !isTargetOpen && !action.Popup && action.View.Length > 0 && !action.UnstackAllPopup && !action.UnstackPreviousPopup)
            return false;

        var closing = m_ViewStack.Where(view => IsViewWillUnload(view, action) && (view.Key != action.View || action.Reload)).ToList();
        if (closing.Count > 0)
        {
            m_NbClosingViews = closing.Count;
            foreach (var view in closing)
                Leave(view, view.CloseView, parameters);
            return true;
        }
        if (action.View.Length == 0 || current.Key == action.View)
            return false;
        m_NbClosingViews = 1;
        Leave(current, current.LoseFocus, parameters);
        return true;
    }

    /// <summary>A view that fails counts as left: the game must not wait for it with its touches off.</summary>
    private void Leave(View view, Action<Dictionary<string, object?>?> step, Dictionary<string, object?> parameters)
    {
        view.IsFlowWaiting = true;
        try
        {
            step(parameters);
        }
        catch (Exception e)
        {
            Dekorvo.LogException(SCRIPT_NAME, e);
            view.TellFlowThatItIsLeft(parameters);
        }
    }

    private bool IsViewWillUnload(View view, ActionNode action)
    {
        bool isTop = view == CurrentView;
        int target = m_ViewStack.IndexOf(action.View);
        return (!action.Popup && (action.View.Length > 0 || isTop))
            || (isTop && (action.View.Length == 0 || action.UnstackPreviousPopup))
            || (action.UnstackAllPopup && view != m_ViewStack[0])
            || (action.Reload && view.Key == action.View)
            || (target >= 0 && target < m_ViewStack.IndexOf(view));
    }

    private void OnLoadingSequenceCompleted()
    {
        var displayed = m_CurrentOnViewDisplayedDelegate;
        m_CurrentOnViewDisplayedDelegate = null;
        displayed?.Invoke();

        // whoever was told may have begun the next change
        if (IsIgnoringTouches && !IsBusy)
            TouchManager.Instance.IsHandlingTouches = true;
    }

    private void CheckForQueuedActions()
    {
        m_IsQueueCheckDue = false;
        m_ViewNodeOnActionTriggered = null;
        bool handlesAll = CurrentView is { HandlesQueuedActions: true };
        foreach (var queued in m_QueuedActions.Where(queued => handlesAll || queued.IsViewsOwn).ToArray())
        {
            // a change that ends at once brings its own check, which may have run the rest
            if ((queued.ViewNode is null || queued.ViewNode == CurrentViewNode) && m_QueuedActions.Remove(queued))
                queued.Run();
        }
        if (s_Settings.Value.m_ClearActionQueue || CurrentViewNode is { ClearActionQueue: true })
            m_QueuedActions.Clear();
    }
}
