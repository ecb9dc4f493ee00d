namespace Game;

/// <summary>
/// Also keeps the point that was grabbed under the first finger while the object grows and turns. Sizes count from the one in which
/// the object is seen at first.
/// </summary>
public sealed class MirelleTransformableController : TransformableController
{
    /// <summary>At the end of a touch that used two fingers.</summary>
    [Authored] public SoundClip? m_SFX;

    private float m_OnTouchScaleRatio = 1f;
    private float m_InitialRotation;

    public MirelleTransformableController() => m_UseLossyScale = true;

    protected override Vector3 Offset
    {
        get
        {
            float growth = IsScalable ? CurrentScaleRatio / m_OnTouchScaleRatio : 1f;
            float turn = float.DegreesToRadians(Transform.LocalEulerAngles.Z - m_InitialRotation);
            return Vector3.Transform(base.Offset * growth, Matrix4x4.CreateRotationZ(turn));
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_IsEnabled && IsDraggable && IsTryingToScale)
            FollowFirstFinger();
    }

    public override bool OnTouchBegan(TouchEvent touch)
    {
        if (!base.OnTouchBegan(touch))
            return false;
        (m_OnTouchScaleRatio, m_InitialRotation) = (CurrentScaleRatio, Transform.LocalEulerAngles.Z);
        return true;
    }

    public override void OnTouchEnded(TouchEvent touch)
    {
        if (IsUsingTwoFingers)
            AudioManager.Instance?.PlaySFX(m_SFX);
        base.OnTouchEnded(touch);
    }

    /// <summary>From then on no finger moves it.</summary>
    public void Cleanup() => OnDestroy();
}
