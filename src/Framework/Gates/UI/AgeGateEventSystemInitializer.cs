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
