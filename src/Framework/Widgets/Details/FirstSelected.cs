namespace Framework;

/// <summary>Selects the control at which the keys begin on a gate, by its kind of challenge.</summary>
public sealed class AgeGateEventSystemInitializer : Component
{
    [Authored] public EventSystem? m_EventSystem;
    [Authored] public SceneObject? m_DefaultFirstSelected;
    [Authored] public SceneObject? m_ShapeGateFirstSelected;

    public void Initialize(AgeGate.eChallengeType challengeType)
    {
        var first = challengeType == AgeGate.eChallengeType.SHAPE ? m_ShapeGateFirstSelected : m_DefaultFirstSelected;
        m_EventSystem?.FirstSelected = first;
        if (first is not null)
            m_EventSystem?.SelectedObject = first;
    }
}

/// <summary>Only on a television, where there is nothing but keys, does a screen begin with a selected control.</summary>
public sealed class InitializeFirstSelected : Component
{
    protected override void OnCreate()
    {
        if (PlatformUtility.GetTargetPlatform() != DevicePlatform.TvOS && Get<EventSystem>() is { } events)
            events.FirstSelected = events.SelectedObject = null;
    }
}
