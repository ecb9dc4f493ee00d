/*
 * Moves an object or camera from its current values to target values, one step per frame. The two
 * factories put the component on a new child object, and nothing moves until StartAnimation has
 * fixed m_Target. From the next frame on, OnUpdate calls Begin once to capture the start values,
 * then adds to m_Time, derives m_Ratio from it and writes the values in between. When a later
 * update finds the end reached, it writes the exact targets and calls StopAnimation, which
 * destroys the child and reports to the delegate.
 */
namespace Framework;

/// <summary>
/// Slides, turns and scales an object, or moves and zooms a camera, to target values. It lives on a child of the animated
/// object: while that one is inactive, the animation stands still, and it goes on afterwards.
/// </summary>
[Requires(typeof(InterpolationAnimationPauseHandler))]
public sealed partial class InterpolationAnimation : Component
{
    /// <summary>Called at the end with the animated object.</summary>
    public InterpolationCompleteDelegate? m_InterpolationCompleteDelegate;

    /// <summary>
    /// All the targets are applied, so a caller that only wants to move something must pass its
    /// present angles and scale too. They are read in each update, so a change made on the way
    /// takes effect.
    /// </summary>
    public Vector3 _NewPosition;
    public Vector3 _NewAngle;
    public Vector3 _NewLocalScale;
    public float _NewCameraSize;

    /// <summary>Seconds.</summary>
    public float _Duration;
    public EaseInOutType _EaseInOutType;

    /// <summary>Position and angles count from the parent, not from the world.</summary>
    public bool _IsLocal = true;
    public SceneObject? _AnimatedObj;
    public Camera? _AnimatedCamera;
    public bool _IsPaused;
    public bool _CanPause;
    /// <summary>
    /// InterpolateCamera leaves this false; set it on the returned component if a camera needs it.
    /// </summary>
    public bool _IsUsingUnscaledTime;

    private Transform m_Target = null!; // set by the start, and read only after it
    private Vector3 m_OldPosition;
    private Vector3 m_OldAngle;
    private Vector3 m_OldScale;
    private float m_OldCameraSize;
    private int m_StartFrame;
    private bool m_HasBegun;
    private float m_Time;
    /// <summary>
    /// Computed at the end of an update and tested at the start of the next, so the animation
    /// completes one frame after this reaches 1.
    /// </summary>
    private float m_Ratio;

    public delegate void InterpolationCompleteDelegate(SceneObject animatedObj);

    public bool _IsStarted { get; private set; }
    public bool _IsStopped { get; private set; }

    /// <summary>
    /// Needs m_Target, so it works only after the start. Keep _IsLocal unchanged once Begin has
    /// run, because m_OldPosition and m_OldAngle are in the space chosen then.
    /// </summary>
    private Vector3 Position
    {
        get => _IsLocal ? m_Target.LocalPosition : m_Target.Position;
        set
        {
            if (_IsLocal)
                m_Target.LocalPosition = value;
            else
                m_Target.Position = value;
        }
    }

    private Vector3 Angle
    {
        get => _IsLocal ? m_Target.LocalEulerAngles : m_Target.EulerAngles;
        set
        {
            if (_IsLocal)
                m_Target.LocalEulerAngles = value;
            else
                m_Target.EulerAngles = value;
        }
    }

    /// <summary>Makes an animation that waits for its start.</summary>
    public static InterpolationAnimation InterpolateObject(SceneObject animatedObj, Vector3 newPosition, Vector3 newAngle, Vector3 newScale,
        float duration, EaseInOutType easeInOutType, InterpolationCompleteDelegate? interpolationCompleteDelegate, bool canPause = true,
        bool useUnscaleTime = false)
        => new SceneObject(animatedObj.Name + "_interpolation", animatedObj).Add(new InterpolationAnimation
        {
            _AnimatedObj = animatedObj,
            _NewPosition = newPosition,
            _NewAngle = newAngle,
            _NewLocalScale = newScale,
            _Duration = duration,
            _EaseInOutType = easeInOutType,
            m_InterpolationCompleteDelegate = interpolationCompleteDelegate,
            _CanPause = canPause,
            _IsUsingUnscaledTime = useUnscaleTime,
        });

    /// <inheritdoc cref="InterpolateObject"/>
    public static InterpolationAnimation InterpolateCamera(Camera animatedCamera, Vector3 newPosition, Vector3 newAngle, float newSize,
        float duration, EaseInOutType easeInOutType, InterpolationCompleteDelegate? interpolationCompleteDelegate, bool canPause = true)
        => new SceneObject(animatedCamera.Name + "_interpolation", animatedCamera.Owner).Add(new InterpolationAnimation
        {
            _AnimatedCamera = animatedCamera,
            _NewPosition = newPosition,
            _NewAngle = newAngle,
            _NewLocalScale = animatedCamera.Transform.LocalScale,
            _NewCameraSize = newSize,
            _Duration = duration,
            _EaseInOutType = easeInOutType,
            m_InterpolationCompleteDelegate = interpolationCompleteDelegate,
            _CanPause = canPause,
        });

    /// <summary>The object moves from the next frame on, from where it stands then. Works once.</summary>
    public void StartAnimation()
    {
        // With neither object nor camera set, _IsStarted stays false and a later call can still
        // start it. The object wins if both are set.
        if (_IsStarted || (_AnimatedObj ?? _AnimatedCamera?.Owner) is not { } animated)
            return;
        _IsStarted = true;
        m_Target = animated.Transform;
        m_StartFrame = Time.FrameCount;
    }

    /// <summary>Ends the animation and leaves the object where it is.</summary>
    public void StopAnimation(bool callCompleteDelegate = true)
    {
        // Before the start this does nothing: the child stays and can still be started. Past this
        // point m_Target is set.
        if (!_IsStarted || _IsStopped)
            return;
        // Set before the delegate runs, so a delegate that calls StopAnimation again returns at
        // the check above.
        _IsStopped = true;
        Owner.Destroy();
        // Taken into a local and cleared before the call, so it is invoked no more than once.
        var completed = callCompleteDelegate ? m_InterpolationCompleteDelegate : null;
        m_InterpolationCompleteDelegate = null;
        // For a camera this is the camera's owner. m_Target is used because _AnimatedObj is null
        // for cameras and is cleared by OnDestroy.
        completed?.Invoke(m_Target.Owner);
    }

    /// <summary>A pause is refused by an animation that can't pause; going on always works.</summary>
    public void Pause(bool paused)
    {
        if (_CanPause || !paused)
            _IsPaused = paused;
    }

    protected override void OnUpdate()
    {
        if (!_IsStarted || _IsStopped || Time.FrameCount == m_StartFrame)
            return;
        // Comes before the pause check: an animation paused from the outset still captures its
        // start values now, and later goes on from those.
        if (!m_HasBegun)
            Begin();
        if (_IsPaused)
            return;

        // Tested before the step, so with a _Duration of 0 the first update lands on the targets
        // and GetInterpolationRatio never sees that duration.
        if (m_Ratio >= 1f || _Duration <= 0f || IsAtTarget())
        {
            Position = _NewPosition;
            Angle = _NewAngle;
            m_Target.LocalScale = _NewLocalScale;
            if (_AnimatedCamera is not null)
                _AnimatedCamera.OrthographicSize = _NewCameraSize;
            StopAnimation();
            return;
        }

        // Reached only when not paused, so a pause adds no time and the motion resumes at the same
        // ratio.
        m_Time += _IsUsingUnscaledTime ? Time.UnscaledDelta : Time.Delta;
        m_Ratio = GetInterpolationRatio(0f, _Duration, m_Time, _EaseInOutType);
        Position = GetInterpolationVector3(m_OldPosition, _NewPosition, m_Ratio);
        Angle = GetInterpolationVector3(m_OldAngle, _NewAngle, m_Ratio);
        m_Target.LocalScale = GetInterpolationVector3(m_OldScale, _NewLocalScale, m_Ratio);
        if (_AnimatedCamera is not null)
            _AnimatedCamera.OrthographicSize = GetInterpolationFloat(m_OldCameraSize, _NewCameraSize, m_Ratio);
    }

    /// <summary>
    /// A child destroyed from elsewhere drops its delegate uncalled, and a later StartAnimation
    /// finds nothing to animate.
    /// </summary>
    protected override void OnDestroy()
    {
        m_InterpolationCompleteDelegate = null;
        _AnimatedObj = null;
        _AnimatedCamera = null;
    }

    private void Begin()
    {
        m_HasBegun = true;
        m_OldPosition = Position;
        // Only the start angles are adjusted to the pair; the target is left as given, so the last
        // step agrees with _NewAngle.
        m_OldAngle = GetUniversalAngles(Angle, _NewAngle);
        m_OldScale = m_Target.LocalScale;
        m_OldCameraSize = _AnimatedCamera?.OrthographicSize ?? 0f;
    }

    /// <summary>
    /// Angles are compared as plain numbers: 0 and 360 count as different, and the animation then
    /// runs its course.
    /// </summary>
    private bool IsAtTarget()
        => IsNear(Position, _NewPosition) && IsNear(Angle, _NewAngle) && IsNear(m_Target.LocalScale, _NewLocalScale)
            && (_AnimatedCamera is null || _AnimatedCamera.OrthographicSize == _NewCameraSize);

    /// <summary>
    /// The limit is on the squared distance: 1e-10 means 0.00001 units apart.
    /// </summary>
    private static bool IsNear(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;
}
