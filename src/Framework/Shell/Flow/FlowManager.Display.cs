using System.Collections;

namespace Framework;

public sealed partial class FlowManager
{
    /// <summary>
    /// The change itself, once the old views have closed: they go, the new one is made, placed, and opened. Behind the loading
    /// screen the old ones are gone for good before the new one is made; without it they stay until it stands.
    /// </summary>
    private IEnumerator DisplayView(ActionNode action, Dictionary<string, object?>? parameters, OnViewDisplayed? onViewDisplayed)
    {
        if (m_IsLoading)
            yield break;
        m_IsLoading = true;
        m_CurrentOnViewDisplayedDelegate = onViewDisplayed;
        bool isComplete = false;
        try
        {
            var target = m_Views.GetValueOrDefault(action.View);
            if (CurrentViewNode is { } left)
                LastActiveViewKey = left.Key;

            if (action.Loading)
            {
                ShowLoading(parameters);
                while (IsLoadingScreenBusy)
                    yield return null;
            }

            int height = m_ViewStack.Count;
            PopViews(action, target);
            bool isSmaller = m_ViewStack.Count < height;
            if (action.Loading)
            {
                // the popped scenes go with the next frame
                yield return null;
                Resources.UnloadUnused();
            }

            var below = CurrentView;
            bool isWanted = target is not null && (below?.Key != target.Key || action.Reload);
            if (isWanted)
                yield return LoadView(target!, action, parameters);
            bool isLoaded = CurrentView != below;
            DestroyViewToPop();
            RefreshOverlay(target, isPopupComing: false);
            m_IsTriggeringAction = false;

            var top = CurrentView;
            var newParameters = CollectParameters(parameters);
            if (top is not null)
                CameraManager.Current?.CameraSetup?.RefreshCamerasForScene(top.Key);
            Touches.AwaitPause();
            if (isLoaded)
                TellViewLoaded(top!, newParameters);
            if (action.Loading)
            {
                yield return HideLoadingScreen();
                Touches.AwaitPause();
            }
            m_IsLoading = false;

            if (top is null)
            {
                OnLoadingSequenceCompleted();

                // The screen can't be shown. The player gets the one that she comes from, and if that has just failed too, the first one.
                if (action.View == LastActiveViewKey)
                    LastActiveViewKey = m_InitialViewKey;
                if (action.View != LastActiveViewKey)
                    Display(LastActiveViewKey, null);
            }
            else
            {
                // A popup that can't be shown counts as one that has closed: the view below it gets its focus back.
                if (isWanted || isSmaller)
                    Open(top, isLoaded, newParameters);
                else
                {
                    top.HandleAction(action.Key, newParameters);
                    OnLoadingSequenceCompleted();
                }
                NotifyObservers(newParameters);
            }
            isComplete = true;
        }
        finally
        {
            if (!isComplete)
                Recover();
        }

        // a view may take its time to open, or have begun the next change already
        m_IsQueueCheckDue = true;
        if (!IsBusy)
            CheckForQueuedActions();
    }

    private IEnumerator LoadView(ViewNode target, ActionNode action, Dictionary<string, object?>? parameters)
    {
        if (Scenes.IsRegistered(target.Name))
            yield return Scenes.Load(target.Name, m_CurrentLoadSceneMode);
        if (FindLoadedView(target.Name) is not { } view)
        {
            Dekorvo.LogError(SCRIPT_NAME, $"No view named '{target.Name}' was found: its scene must be registered under that name, and hold an object of that name with a View.");
            yield break;
        }
        view.Key = target.Key;
        try
        {
            view.OnViewLoading(parameters);
        }
        catch (Exception e)
        {
            // half made, it is of no more use than a scene that could not be built
            Dekorvo.LogException(SCRIPT_NAME, e);
            Unload(view);
            yield break;
        }
        while (view.IsLoading)
            yield return null;
        Push(view, action);
    }

    private void TellViewLoaded(View view, Dictionary<string, object?> parameters)
    {
        m_QueuedActions.RemoveAll(queued => queued.IsViewsOwn);
        m_IsTellingViewLoaded = true;
        view.OnViewLoaded(parameters);
        m_IsTellingViewLoaded = false;
    }

    private void Open(View view, bool isNew, Dictionary<string, object?> parameters)
    {
        m_NbOpeningViews++;
        if (isNew)
            view.OpenView(parameters);
        else
            view.GainFocus(parameters);
    }

    /// <summary>A view has failed while it was shown, or the game ends. A child must be able to go on with what is there.</summary>
    private void Recover()
    {
        m_IsLoading = m_IsTriggeringAction = m_IsTellingViewLoaded = false;
        m_NbOpeningViews = 0;
        if (!this.Exists())
            return;
        if (m_LoadingScreen.Exists() && m_LoadingScreen.Owner.IsActive)
            HideLoading();
        OnLoadingSequenceCompleted();
    }

    private Dictionary<string, object?> CollectParameters(Dictionary<string, object?>? parameters)
    {
        var collected = new Dictionary<string, object?> { [ActionNode.FROM_PARAM] = LastActiveViewKey };
        foreach (var (key, value) in parameters ?? [])
            AddParameter(collected, key, value);
        foreach (var (key, value) in CurrentViewNode?.Parameters ?? [])
            AddParameter(collected, key, value);
        return collected;
    }

    /// <summary>The newest one of that name that isn't on its way out.</summary>
    private View? FindLoadedView(string name)
        => SceneObject.FindAll<View>().LastOrDefault(view => view.Name == name && !m_ViewStack.Contains(view) && !m_ViewToPopStack.Contains(view));

    private void Push(View view, ActionNode action)
    {
        var settings = s_Settings.Value;
        if (action.Reposition)
            view.Transform.LocalPosition = new(0f, 0f, action.Popup ? settings.m_PopupDepth + settings.m_PopupDepthOffset * m_ViewStack.Count : 0f);
        m_ViewStack.Push(view);
        m_OverlayStack.Push(action is { Popup: true, Overlay: true });
    }

    /// <summary>Takes those views from the stack that make way for the target.</summary>
    private void PopViews(ActionNode action, ViewNode? target)
    {
        if (target is null)
        {
            PopView(destroyNow: false);
            return;
        }
        int index = m_ViewStack.IndexOf(target.Key);
        PopDownTo(index < 0 ? m_ViewStack.Count : index + 1, action.Loading);
        if (index >= 0)
        {
            if (action.Reload)
                PopView(action.Loading);
        }
        else if (!action.Popup || m_CurrentLoadSceneMode == SceneLoadMode.Single)
            PopDownTo(0, action.Loading);
        else if (action.UnstackAllPopup)
            PopDownTo(1, action.Loading);
        else if (action.UnstackPreviousPopup && m_ViewStack.Count > 1)
            PopView(action.Loading);

        // Some popups stay until the next screen stands. They are still seen, and so is the dark ground below them.
        if (action.Popup || action.Loading)
            RefreshOverlay(target, action is { Popup: true, Overlay: true });
    }

    private void PopDownTo(int height, bool destroyNow)
    {
        while (m_ViewStack.Count > height)
            PopView(destroyNow);
    }

    private void PopView(bool destroyNow)
    {
        if (m_ViewStack.Pop() is not { } view)
            return;
        m_OverlayStack.Pop();
        if (destroyNow)
            Unload(view);
        else
            m_ViewToPopStack.Push(view);
    }

    private void DestroyViewToPop()
    {
        while (m_ViewToPopStack.Pop() is { } view)
            Unload(view);
    }

    private static void Unload(View view)
    {
        if (!view.Exists())
            return;
        view.Owner.IsActive = false;
        Scenes.Unload(view.Owner.Scene);
    }
}
