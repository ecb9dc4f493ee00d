namespace Framework;

/// <summary>
/// The one road from screen to screen. Every screen is a scene with a <see cref="View"/>; others ask for it by firing an
/// action of the flow description, and never load it themselves.
/// </summary>
public sealed partial class FlowManager : SingletonComponent<FlowManager>
{
    public const string DEFAULT_FLOW_RESOURCE_PATH = "XML/Flow";
    public const string SCRIPT_NAME = "FlowManager";
    public const float OVERLAY_OFFSET = ViewNode.OVERLAY_OFFSET;

    private const float LOADING_DEPTH = -75f;
    private const float POPUP_DEPTH = -3f;
    private const float POPUP_DEPTH_OFFSET = -1f;
    private const float OVERLAY_DEPTH = -2.9f;

    private readonly ViewStack m_ViewStack = [];
    private readonly ViewStack m_ViewToPopStack = [];

    /// <summary>For each open view: whether it wants the overlay behind it.</summary>
    private readonly Stack<bool> m_OverlayStack = new();

    private Dictionary<string, ViewNode> m_Views = [];
    private Dictionary<string, ActionNode> m_FlowActions = [];
    private string m_InitialViewKey = "";
    private bool m_IsTriggeringAction;
    private bool m_IsLoading;
    private int m_NbClosingViews;
    private int m_NbOpeningViews;

    /// <summary>A change of screens has ended.</summary>
    public delegate void OnViewDisplayed();

    /// <summary>A change of screens is under way.</summary>
    public bool IsBusy => m_IsTriggeringAction || m_IsLoading || m_NbClosingViews > 0 || m_NbOpeningViews > 0;

    public View? CurrentView => m_ViewStack.Peek();

    public ViewNode? CurrentViewNode => CurrentView is { } view ? m_Views.GetValueOrDefault(view.Key) : null;

    /// <summary>Key of the view that was current when the last change began.</summary>
    public string LastActiveViewKey { get; set; } = "";

    public string LastUsedActionKey { get; set; } = "";

    /// <summary>Touches are switched off during changes.</summary>
    public bool IsIgnoringTouches { get; set; } = true;

    /// <summary>The flow description has been read.</summary>
    internal bool HasViews => m_Views.Count > 0;

    protected override void OnUpdate()
    {
        if (IsAndroidBackButtonEnabled && Keys.WentUp(Key.Escape))
            OnAndroidBackButton();
        if (m_IsQueueCheckDue && !IsBusy)
            CheckForQueuedActions();
        RunWaitingSteps();
    }

    public bool IsViewOnTheStack(string viewKey) => m_ViewStack.IndexOf(viewKey) >= 0;

    /// <summary>New outermost objects will belong to that view's scene.</summary>
    public void SetActiveScene(View view) => Scenes.Active = view.Owner.Scene;

    public void ResetActiveScene()
    {
        if (Scenes.Find(InitializationSceneLoader.INITIALIZATION_SCENE) is { } scene)
            Scenes.Active = scene;
    }

    /// <summary>The first value of a key stays.</summary>
    public void AddParameter(Dictionary<string, object?> parameters, string key, object? value)
    {
        if (!parameters.TryAdd(key, value))
            Dekorvo.Log(SCRIPT_NAME, $"Tried to add the parameter {key} twice with the values \"{parameters[key]}\" and \"{value}\"");
    }

    /// <summary>Open views, the uppermost last.</summary>
    private sealed class ViewStack : List<View>
    {
        public void Push(View view) => Add(view);

        public View? Peek() => Count == 0 ? null : this[^1];

        public View? Pop()
        {
            var view = Peek();
            if (view is not null)
                RemoveAt(Count - 1);
            return view;
        }

        public int IndexOf(string viewKey) => FindIndex(view => view.Key == viewKey);
    }
}
