namespace Korvo.UIComponents.Effects;

/// <summary>Makes its target smaller or larger while the button is held.</summary>
public class UIButtonScaleEffect : UIButtonEffect
{
    [Authored] public Vector3 m_DownScale = Vector3.One;

    /// <summary>The held size is the target's own times <see cref="m_ScaleByFactor"/>.</summary>
    [Authored] public bool m_UseScaleByFactor;
    [Authored] public float m_ScaleByFactor = 1f;

    private Vector3 m_InitialScale = Vector3.One;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_InitialScale = Target.LocalScale;
        if (m_UseScaleByFactor)
            m_DownScale = m_InitialScale * m_ScaleByFactor;
    }

    public virtual void ResetSize() => OnButtonUp();

    protected override void OnButtonDown() => Target.LocalScale = m_DownScale;

    protected override void OnButtonUp() => Target.LocalScale = m_InitialScale;

    protected override void OnButtonFire() => OnButtonUp();

    protected override void OnButtonCancel() => OnButtonUp();
}
