namespace Framework;

/// <summary>Binds a finger marker to each touch and lends the markers to whoever transforms something.</summary>
[FrameOrder(-500)]
public sealed class FingerController : Component
{
    public const int MAX_FINGER_COUNT = 5;

    /// <summary>The fingers of one hand come down in less time.</summary>
    private const float LONGEST_PINCH_BEGIN = 0.4f;

    private readonly List<FingerComponent> m_AvailableFingers = [];
    private readonly Queue<FingerComponent> m_InactiveFingers = [];
    private readonly Dictionary<int, FingerComponent> m_ActiveFingers = [];

    /// <summary>A finger is down that nobody has taken.</summary>
    public bool FingerIsAvailable => m_AvailableFingers.Count > 0;

    protected override void OnCreate()
    {
        // at creation, not at start: the touch that makes the pool needs a marker in the same call
        for (int i = 0; i < MAX_FINGER_COUNT; i++)
        {
            var finger = new SceneObject($"Finger{i}", Owner).Add<FingerComponent>();
            finger.SetCamera(Camera.Main);
            m_InactiveFingers.Enqueue(finger);
        }
    }

    protected override void OnUpdate() => UpdateFingers();

    protected override void OnDestroy()
    {
        m_AvailableFingers.Clear();
        m_InactiveFingers.Clear();
        m_ActiveFingers.Clear();
    }

    public void UpdateFingers()
    {
        // one that lifted while a popup covered the screen would be the second finger of every drag
        foreach (int touchId in m_ActiveFingers.Keys)
            if (!Touches.TryGet(touchId, out _))
                Release(touchId);

        var touches = Touches.All;
        for (int i = 0; i < touches.Length; i++)
        {
            var touch = touches[i];
            if (touch.Phase == TouchPhase.Began && touches.Length <= MAX_FINGER_COUNT)
                Bind(touch.FingerId);
            else if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                Release(touch.FingerId);
        }
    }

    /// <summary>Takes the marker of that touch; none when it is taken or unknown.</summary>
    public FingerComponent? GetFinger(int touchId) => Take(m_AvailableFingers.FindLast(f => f.FingerId == touchId));

    /// <summary>Takes the marker that was bound last. Ask <see cref="FingerIsAvailable"/> first.</summary>
    public FingerComponent GetAvailableFinger() => Take(m_AvailableFingers[^1])!;

    /// <summary>Who takes hold of something only now doesn't pinch it with the hand that holds the tablet.</summary>
    public void LeaveOutRestingFingers() => m_AvailableFingers.RemoveAll(static finger => Touches.IsResting(finger.FingerId, LONGEST_PINCH_BEGIN));

    /// <summary>Gives a marker back.</summary>
    public void SetFingerAvailable(FingerComponent? finger)
    {
        if (finger == null)
            return;
        finger.SetOnFingerEnded(null);
        // its touch may have ended meanwhile: a free marker is lent to nobody
        if (m_ActiveFingers.ContainsValue(finger) && !m_AvailableFingers.Contains(finger))
            m_AvailableFingers.Add(finger);
    }

    private void Bind(int touchId)
    {
        if (m_ActiveFingers.ContainsKey(touchId) || !m_InactiveFingers.TryDequeue(out var finger))
            return;
        finger.SetFingerId(touchId);
        m_AvailableFingers.Add(finger);
        m_ActiveFingers.Add(touchId, finger);
    }

    private void Release(int touchId)
    {
        if (!m_ActiveFingers.TryGetValue(touchId, out var finger))
            return;
        finger.OnFingerEnded();
        finger.SetInactive();
        m_ActiveFingers.Remove(touchId);
        m_AvailableFingers.Remove(finger);
        m_InactiveFingers.Enqueue(finger);
    }

    private FingerComponent? Take(FingerComponent? finger)
    {
        if (finger == null)
            return null;
        m_AvailableFingers.Remove(finger);
        finger.Transform.LocalEulerAngles = Vector3.Zero;
        finger.Transform.LocalScale = Vector3.One;
        return finger;
    }
}
