namespace Framework;

/// <summary>
/// What is in front: the screen, a popup, or the hub, which is no view. One thing at a time, so whatever comes unasked looks here
/// first, and waits its turn or stays away.
/// </summary>
public sealed partial class FlowManager
{
    private readonly Queue<Action> m_WaitingSteps = [];

    /// <summary>Lies over all views without being one, until it is taken away or destroyed.</summary>
    public Component? Cover
    {
        get => field.Exists() ? field : null;
        set
        {
            field = value;
            Touches.AwaitPause(isCostly: value is not null);
        }
    }

    /// <summary>A popup or the <see cref="Cover"/> lies over the screen.</summary>
    public static bool IsScreenCovered => Current is { } flow && (flow.m_ViewStack.Count > 1 || flow.Cover is not null);

    /// <summary>What will be in front isn't settled: a change is under way, or the actions that have waited for it are still to run.</summary>
    public static bool IsScreenChanging => Current is { } flow && (flow.IsBusy || flow.m_IsQueueCheckDue);

    private static bool IsScreenInFront => !IsScreenCovered && !IsScreenChanging;

    /// <summary>Now, or as soon as a screen has nothing over it. That may be another screen than today's. Those who wait keep their order.</summary>
    public void WhenScreenIsInFront(Action step)
    {
        m_WaitingSteps.Enqueue(step);
        RunWaitingSteps();
    }

    private void RunWaitingSteps()
    {
        while (m_WaitingSteps.Count > 0 && IsScreenInFront)
            m_WaitingSteps.Dequeue()();
    }

    private bool IsGate(string viewKey) => m_Views.GetValueOrDefault(viewKey) is { IsGate: true };
}
