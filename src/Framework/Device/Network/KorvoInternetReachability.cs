namespace Framework;

/// <summary>Whether the internet can be reached. The device reports it soon after the start and at each change; until then it can't.</summary>
public sealed class KorvoInternetReachability : SingletonComponent<KorvoInternetReachability>
{
    private OnReacheabiltyChanged? m_ReachabilityChangedEvents;
    private OnReacheabiltyChanged? m_WaitingForReport;

    public delegate void OnReacheabiltyChanged(bool isReachable);

    public bool IsInternetReachable { get; set; }

    /// <summary>The first report has come: from now on "not reachable" means what it says.</summary>
    public bool HasReport { get; private set; }

    /// <summary>What the device hangs on at this moment.</summary>
    public NetworkKind NetworkReachability => Network.Kind;

    protected override void Initialize()
    {
        // who listens already would never hear of a second one
        if (IsInstanceNull)
            base.Initialize();
        Network.Changed += Report;
        if (Network.IsKnown)
            Report();
    }

    protected override void OnDestroy()
    {
        Network.Changed -= Report;
        base.OnDestroy();
    }

    /// <summary>Hears of changes only. A callback is held once, however often it is registered.</summary>
    public void RegisterCallback(OnReacheabiltyChanged callback) => Callbacks.AddOnce(ref m_ReachabilityChangedEvents, callback);

    public void UnRegisterCallback(OnReacheabiltyChanged callback) => m_ReachabilityChangedEvents -= callback;

    /// <summary>Tells once whether the internet can be reached: now, or with the first report.</summary>
    public void WhenReported(OnReacheabiltyChanged callback)
    {
        if (HasReport)
            callback(IsInternetReachable);
        else
            m_WaitingForReport += callback;
    }

    private void Report() => PluginMessages.Send(Owner.Name, nameof(InternetIsReachableCallback), Network.Kind == NetworkKind.None ? "false" : "true");

    private void InternetIsReachableCallback(string isReachable)
    {
        HasReport = true;
        bool reachable = isReachable == "true";
        var listeners = (reachable == IsInternetReachable ? null : m_ReachabilityChangedEvents) + m_WaitingForReport;
        IsInternetReachable = reachable;
        m_WaitingForReport = null;
        listeners?.Invoke(reachable);
    }
}
