using System.Collections;

namespace Framework;

public sealed partial class FlowManager
{
    /// <summary>Reads the flow description and notes the first view. Empty texts leave what was there.</summary>
    public void Initialize(string flowResourcePath, string initialViewKey)
    {
        if (flowResourcePath.Length > 0)
        {
            (m_Views, m_FlowActions) = Load(flowResourcePath);
            m_IsTriggeringAction = m_IsLoading = false;
        }
        if (initialViewKey.Length > 0)
            m_InitialViewKey = initialViewKey;
    }

    /// <summary>Shows the first view.</summary>
    public void Launch()
    {
        if (m_InitialViewKey.Length == 0)
            Dekorvo.LogError(SCRIPT_NAME, "Cannot launch flow. m_InitialViewKey is null/empty. Was Initialize() called?");
        else
            Display(m_InitialViewKey, null);
    }

    public void Launch(string path, string initialViewKey) => StartRoutine(BeginAnew(() =>
    {
        Initialize(path, initialViewKey);
        Launch();
    }));

    /// <summary>Begins with the scene that the game was started in, when that is a view's own.</summary>
    public void LaunchFromScene(Scene scene)
    {
        if (scene.Name == InitializationSceneLoader.INITIALIZATION_SCENE)
            Launch();
        else if (GetViewKeyForSceneName(m_Views.Values, scene.Name) is { } key)
            StartRoutine(LaunchAgain(scene, key));
    }

    /// <summary>Reads another flow description and begins anew with it, once the change that is under way has ended.</summary>
    /// <param name="clearViews">Closes everything that is open, without closing sequences.</param>
    /// <param name="actionOnLoaded">Fired once the first view is there; may be empty.</param>
    public void LaunchWithAction(string path, string initialViewKey, bool clearViews, OnViewDisplayed? onViewDisplayed,
        string actionOnLoaded, Dictionary<string, object?>? actionParameters) => StartRoutine(BeginAnew(() =>
    {
        Initialize(path, "");
        if (clearViews)
        {
            PopDownTo(0, destroyNow: true);
            if (m_OverlayInstance.Exists())
                m_OverlayInstance.IsActive = false;
        }
        Display(initialViewKey, () =>
        {
            onViewDisplayed?.Invoke();
            if (actionOnLoaded.Length > 0)
                TriggerAction(actionOnLoaded, actionParameters);
        });
    }));

    /// <summary>None when no view has a scene of that name.</summary>
    public static string? GetViewKeyForSceneName(IEnumerable<ViewNode> views, string sceneName)
        => views.FirstOrDefault(view => view.Name == sceneName)?.Key;

    private void Display(string viewKey, OnViewDisplayed? onViewDisplayed)
    {
        m_CurrentLoadSceneMode = SceneLoadMode.Additive;
        if (m_Views.ContainsKey(viewKey))
            StartRoutine(DisplayView(new ActionNode("") { View = viewKey, Overlay = false }, null, onViewDisplayed));
    }

    private static IEnumerator BeginAnew(Action launch)
    {
        while (IsScreenChanging)
            yield return null;
        launch();
    }

    private IEnumerator LaunchAgain(Scene scene, string viewKey)
    {
        yield return Scenes.Unload(scene);
        Launch("", viewKey);
    }
}
