using System.Collections;

namespace ResourceAssetLoader;

/// <summary>Has the <see cref="Loader"/> beside it bring a template in under its object when it starts, and announces that.</summary>
public class AutoLoader : Subject
{
    public const string AUTO_LOAD_COMPLETE_KEY = "AUTO_LOAD_COMPLETE";

    private static readonly EngineLocal<bool> s_CanAutoLoadAsync = new(() => true);

    /// <summary>The loader's key.</summary>
    [Authored] public string ResourceToLoad = "";

    [Authored] public int NbToLoad = 1;

    /// <summary>At the start, the three switches for position, rotation and scale count only with this one, and not across frames.</summary>
    [Authored] public bool ForcePrefabToParentScaleAndPosition;

    [Authored] public bool ForceLayerToParentLayer = true;
    [Authored] public bool ForcePosition = true;
    [Authored] public bool ForceRotation = true;
    [Authored] public bool ForceScale = true;
    [Authored] public bool LoadAsync;

    private bool m_IsLoadingInitiated;
    private bool m_ApplicationIsPaused;

    /// <summary>With the copy that was made last, or none when that has failed.</summary>
    public event Action<SceneObject?>? ItemLoaded;

    /// <summary>Off: no auto-loader loads across frames.</summary>
    public static bool CanAutoLoadAsync
    {
        get => s_CanAutoLoadAsync.Value;
        set => s_CanAutoLoadAsync.Value = value;
    }

    public SceneObject? GeneratedGameObject { get; private set; }

    [Authored] public bool DeactivateGeneratedObjectOnLoad { get; set; }

    protected override void OnStart()
    {
        if (m_IsLoadingInitiated || BeginLoading() is not { } loader)
            return;
        for (int i = 0; i < NbToLoad; i++)
        {
            if (CanAutoLoadAsync && LoadAsync)
                StartRoutine(loader.LoadAndAssignAssetAsChildrenAsync(
                    ResourceToLoad, Transform, DummyMethod, ForcePrefabToParentScaleAndPosition, useLocalPosition: false, ForceLayerToParentLayer));
            else if (ForcePrefabToParentScaleAndPosition && !LoadAsync)
                DummyMethod(ResourceToLoad, LoadWithEachSwitch(loader));
            else
                DummyMethod(ResourceToLoad, loader.LoadAndAssignAssetAsChildren(
                    ResourceToLoad, Transform, ForcePrefabToParentScaleAndPosition, useLocalPosition: false, ForceLayerToParentLayer));
        }
    }

    protected override void OnPause(bool isPaused) => m_ApplicationIsPaused = isPaused;

    protected override void OnFocus(bool hasFocus) => m_ApplicationIsPaused = !hasFocus;

    /// <summary>Loads now, and in place of the start. Raises the event once and at once; observers hear nothing.</summary>
    public virtual void TriggerAutoLoad()
    {
        if (BeginLoading() is not { } loader)
            return;
        for (int i = 0; i < NbToLoad; i++)
            GeneratedGameObject = LoadWithEachSwitch(loader);
        ItemLoaded?.Invoke(GeneratedGameObject);
    }

    /// <summary>A copy has come: the end of the frame announces whichever is the last by then.</summary>
    public void DummyMethod(string key, SceneObject? generated)
    {
        GeneratedGameObject = generated;
        StartRoutine(WaitAndNotify());
    }

    private Loader? BeginLoading()
    {
        if (Get<Loader>() is not { } loader)
            return null;
        m_IsLoadingInitiated = true;
        loader.DeactivateGeneratedObjectOnLoad = DeactivateGeneratedObjectOnLoad;
        return loader;
    }

    private SceneObject? LoadWithEachSwitch(Loader loader)
        => loader.LoadAndAssignAssetAsChildren2(ResourceToLoad, Transform, ForcePosition, ForceRotation, ForceScale, useLocalPosition: false, ForceLayerToParentLayer);

    private IEnumerator WaitAndNotify()
    {
        do
            yield return Wait.EndOfFrame;
        while (m_ApplicationIsPaused);
        NotifyObservers(new sNotification(AUTO_LOAD_COMPLETE_KEY, [GeneratedGameObject]));
        ItemLoaded?.Invoke(GeneratedGameObject);
    }
}
