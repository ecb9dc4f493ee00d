namespace Game;

/// <summary>A knob that is pushed sideways. Brought to the end it stays there; let go before, it glides back. Observers hear of every release.</summary>
public sealed class MirelleLanveyDressUpSlider : Subject, ITouchable
{
    /// <summary>The label is cut off from far left of the knob up to it.</summary>
    private const float LABEL_ROOM = 1000f;

    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Lowest;
    [Authored] public bool m_SwallowsTouches = true;
    [Authored] public bool m_UseMultiTouches;

    /// <summary>Where the knob rests: the right end.</summary>
    [Authored] public Transform? m_StartBound;
    [Authored] public Transform? m_EndBound;

    /// <summary>This near to the end counts as being there.</summary>
    [Authored] public float m_UnlockRange = 10f;
    [Authored] public float m_AnimationTime = 0.2f;
    [Authored] public TextMesh? m_Text;

    /// <summary>A finger that strays this far up or down gives up the slide.</summary>
    [Authored] public float m_CancelDistance = 150f;

    private DraggableComponent? m_DraggableComponent;
    private InterpolationAnimation? m_Animation;
    private bool m_IsUnlocked;
    private bool m_IsCanceled;

    public bool IsUnlocked => m_IsUnlocked;

    protected override void OnStart()
    {
        m_DraggableComponent = new DraggableComponent(this, CameraManager.Instance.GUICamera) { Axis = DraggableComponent.eDragAxis.X_AXIS };
        m_DraggableComponent.RegisterTouchComponent(m_TouchPriority);
        m_DraggableComponent.getTouchHandler().m_swallowsTouches = m_SwallowsTouches;
        m_DraggableComponent.getTouchHandler().m_HandleMultipleTouch = m_UseMultiTouches;
        m_Text?.Material.SetFloat("_PositionLeft", Transform.Position.X - LABEL_ROOM);
    }

    protected override void OnUpdate() => m_Text?.Material.SetFloat("_PositionRight", Transform.Position.X);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_DraggableComponent?.UnregisterTouchComponent();
        m_DraggableComponent = null;
        StopGlide();
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        if (m_IsUnlocked)
            return false;
        StopGlide();
        m_IsCanceled = false;
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        var place = Transform.Position;
        Transform.Position = place with { X = Math.Clamp(place.X, m_EndBound!.Position.X, m_StartBound!.Position.X) };
        if (CameraManager.Instance.GUICamera is not { } camera || Math.Abs(camera.ScreenToWorld(new(touch.position, 0f)).Y - place.Y) <= m_CancelDistance)
            return;
        m_IsCanceled = true;
        m_DraggableComponent?.getTouchHandler().CancelAllTouches();
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        if (!m_IsCanceled && Transform.Position.X - m_EndBound!.Position.X <= m_UnlockRange)
            m_IsUnlocked = true;
        else
            Reset();
        NotifyObservers();
    }

    private void Reset()
    {
        StopGlide();
        m_Animation = InterpolationAnimation.InterpolateObject(Owner, Transform.Position with { X = m_StartBound!.Position.X }, Transform.EulerAngles,
            Transform.LocalScale, m_AnimationTime, InterpolationAnimation.EaseInOutType.Linear, _ => m_Animation = null);
        m_Animation._IsLocal = false;
        m_Animation.StartAnimation();
    }

    private void StopGlide()
    {
        if (m_Animation.Exists())
            m_Animation.StopAnimation();
        m_Animation = null;
    }
}
