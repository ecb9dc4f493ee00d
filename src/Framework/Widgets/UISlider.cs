namespace Framework;

/// <summary>A knob between two bounds, which a finger on the slider's collider or two step buttons move. Its observers hear the value.</summary>
public class UISlider : SubjectObserver, ITouchable
{
    [Authored] public UIButton? m_MinButton;
    [Authored] public Transform? m_MinBound;
    [Authored] public float m_MinValue;
    [Authored] public UIButton? m_MaxButton;
    [Authored] public Transform? m_MaxBound;
    [Authored] public float m_MaxValue = 1f;

    /// <summary>A press of a step button moves the ratio by this times one frame's seconds: 6 makes about a tenth.</summary>
    [Authored] public float m_ValueVelocity = 0.4f;

    /// <summary>The knob.</summary>
    [Authored] public Transform? m_Slider;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Interface6;
    [Authored] public bool m_SwallowsTouches = true;

    /// <summary>None: the GUI camera.</summary>
    [Authored] public Camera? m_Camera;
    [Authored] public float m_InitialRatio = 0.5f;
    [Authored] public bool m_IsHorizontal = true;
    [Authored] public bool m_UseMultiTouches = true;

    private TouchableComponent? m_TouchableComponent;
    private float m_Ratio = 0.5f;
    private float m_CurrentValue = 0.5f;

    // along its axis, in its own space
    private float m_MinLocalPosition;
    private float m_MaxLocalPosition;

    public float Ratio
    {
        get => m_Ratio;
        set => SetRatio(value);
    }

    public float CurrentValue
    {
        get => m_CurrentValue;
        set => SetRatioOf(value, m_MinValue, m_MaxValue);
    }

    private Vector3 Axis => m_IsHorizontal ? Vector3.UnitX : Vector3.UnitY;

    protected override void OnCreate()
    {
        m_TouchableComponent = new TouchableComponent(this, m_SwallowsTouches);
        m_TouchableComponent.RegisterTouchComponent(m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches);
        m_Camera ??= CameraManager.Instance.GUICamera;
        if (m_MinButton is not null && m_MaxButton is not null)
        {
            m_MinButton.ButtonDownResponse += StepDown;
            m_MaxButton.ButtonDownResponse += StepUp;
            m_SubjectsList.AddRange(m_MinButton, m_MaxButton);
        }
        (m_MinLocalPosition, m_MaxLocalPosition) = (Along((m_MinBound ?? Transform).Position), Along((m_MaxBound ?? Transform).Position));
        SetRatio(m_InitialRatio);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_TouchableComponent?.UnregisterTouchComponent();
        m_MinButton?.ButtonDownResponse -= StepDown;
        m_MaxButton?.ButtonDownResponse -= StepUp;
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        UpdateRatio(touch);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch) => UpdateRatio(touch);

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }

    public virtual void SetRatio(float ratio)
    {
        m_Ratio = Math.Clamp(ratio, 0f, 1f);
        m_CurrentValue = float.Lerp(m_MinValue, m_MaxValue, m_Ratio);
        m_Slider?.Position = Transform.ToWorld((Axis * float.Lerp(m_MinLocalPosition, m_MaxLocalPosition, m_Ratio)) with { Z = m_Slider.LocalPosition.Z });
        NotifyObservers((object)m_CurrentValue);
    }

    public virtual void UpdateRatio(TouchEvent touch)
    {
        if (m_Camera.Exists())
            SetRatioOf(Along(m_Camera.ScreenToWorld(new(touch.position, 0f))), m_MinLocalPosition, m_MaxLocalPosition);
    }

    // between ends that coincide there is no ratio
    private void SetRatioOf(float value, float min, float max)
    {
        if (min != max)
            SetRatio((value - min) / (max - min));
    }

    private float Along(Vector3 world) => Vector3.Dot(Transform.ToLocal(world), Axis);

    private void StepDown() => SetRatio(m_Ratio - m_ValueVelocity * Time.Delta);

    private void StepUp() => SetRatio(m_Ratio + m_ValueVelocity * Time.Delta);
}
