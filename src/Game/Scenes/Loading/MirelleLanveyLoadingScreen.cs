using System.Collections;

namespace Game;

/// <summary>Covers the picture while something else than a screen is loaded, a photo for instance.</summary>
public sealed class MirelleLanveyLoadingScreen : Component
{
    public const string m_LoadingScreenPrefabPath = "Prefabs/MirelleLanvey/LoadingScreen";

    private static readonly EngineInstance<MirelleLanveyLoadingScreen> s_Instance = new();
    private static readonly EngineEvent<Action> s_LoadingCompletedEvent = new();

    private readonly Vector3 m_ShowPosition = new(0f, -10f, -10f);
    private SceneObject? m_LoadingScreenObj;
    private Routine? m_HideTimer;
    private eStates m_CurrentState;
    private eStates m_NextState;

    public enum eStates { INVALID, LOADING, LOADING_COMPLETED }

    /// <summary>The picture is gone.</summary>
    public static event Action m_LoadingCompletedEvent
    {
        add => s_LoadingCompletedEvent.Add(value);
        remove => s_LoadingCompletedEvent.Remove(value);
    }

    public static MirelleLanveyLoadingScreen Instance
        => s_Instance.Current ??= SceneObject.FindFirst<MirelleLanveyLoadingScreen>() ?? new SceneObject("LoadingScreen").Add<MirelleLanveyLoadingScreen>();

    public bool IsShowingLoadingScreen => m_CurrentState == eStates.LOADING;

    protected override void OnCreate()
    {
        if (!s_Instance.TryClaim(this))
        {
            Dekorvo.LogError(nameof(MirelleLanveyLoadingScreen), "--- Cannot have more than 1 instance of the loading screen!");
            return;
        }
        Owner.KeepAcrossScenes();
    }

    protected override void OnDestroy() => s_Instance.Release(this);

    public void Show() => SetNextState(eStates.LOADING);

    public void Hide()
    {
        if (IsShowingLoadingScreen)
            SetNextState(eStates.LOADING_COMPLETED);
    }

    public void SetNextState(eStates state)
    {
        m_NextState = state;
        HandleStateChange();
    }

    /// <summary>Hides it after that time, if nobody does so before.</summary>
    public void ShowWithTimeOut(float seconds)
    {
        Show();
        HideWithTimeOut(seconds);
    }

    /// <summary>Begins to count anew; 0 changes nothing.</summary>
    public void HideWithTimeOut(float seconds)
    {
        if (seconds <= 0f)
            return;
        StopRoutine(m_HideTimer);
        m_HideTimer = StartRoutine(HideLater(seconds));
    }

    private void HandleStateChange()
    {
        while (m_NextState is eStates.LOADING or eStates.LOADING_COMPLETED && m_NextState != m_CurrentState)
        {
            (m_CurrentState, m_NextState) = (m_NextState, eStates.INVALID);
            if (IsShowingLoadingScreen)
            {
                m_LoadingScreenObj ??= Resources.Load<Template>(m_LoadingScreenPrefabPath)?.Instantiate(Owner);
                m_LoadingScreenObj?.Transform.Position = m_ShowPosition;
                continue;
            }
            if (m_LoadingScreenObj is not null)
            {
                m_LoadingScreenObj.Destroy();
                m_LoadingScreenObj = null;
                GenericFunctions.UnloadResources();
            }
            s_LoadingCompletedEvent.Handlers?.Invoke();
        }
    }

    private IEnumerator HideLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Hide();
    }
}
