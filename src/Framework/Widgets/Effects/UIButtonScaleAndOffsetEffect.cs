/*
 * Adds an offset to the inherited scaling, measured from a resting position that is recorded at
 * the moment m_SetupTiming selects.
 */
namespace Korvo.UIComponents.Effects;

/// <summary>Also moves its target while the button is held.</summary>
public class UIButtonScaleAndOffsetEffect : UIButtonScaleEffect
{
    [Authored] public Vector3 m_Offset;

    /// <summary>When the target stands where it rests.</summary>
    [Authored] public eSetupTiming m_SetupTiming;

    private Vector3 m_InitialPosition;

    public enum eSetupTiming
    {
        AWAKE,
        START,
        LATE_START,
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_SetupTiming == eSetupTiming.AWAKE)
            TakePosition();
    }

    protected override void OnStart()
    {
        if (m_SetupTiming == eSetupTiming.START)
            TakePosition();
        else if (m_SetupTiming == eSetupTiming.LATE_START)
            DelayCall.ByOneFrame(TakePosition);
    }

    protected override void OnButtonDown()
    {
        Target.LocalPosition = m_InitialPosition + m_Offset;
        base.OnButtonDown();
    }

    /// <summary>
    /// The base class sends fire and cancel through OnButtonUp too, so this override also puts the
    /// target back after those.
    /// </summary>
    protected override void OnButtonUp()
    {
        Target.LocalPosition = m_InitialPosition;
        base.OnButtonUp();
    }

    private void TakePosition()
    {
        // The delayed call may arrive after the target is gone.
        if (m_GameObjectToEffect.Exists())
            m_InitialPosition = Target.LocalPosition;
    }
}
