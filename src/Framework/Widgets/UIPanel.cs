namespace Framework;

/// <summary>A panel that slides into view and out again, and says when it has arrived.</summary>
public class UIPanel : Observer
{
    // for tools that edit panels
    public const string HIDDEN_AT_START = nameof(m_HiddenAtStart);
    public const string HIDE_ON_START = nameof(m_HideOnStart);

    /// <summary>The way from the shown to the hidden place.</summary>
    [Authored] public Vector3 m_HiddenPositionDiff;
    [Authored] public float m_AnimationDuration = 0.3f;
    [Authored] public bool m_IsLocal = true;
    [Authored] public bool m_HideOnStart;

    /// <summary>The panel is authored where it hides.</summary>
    [Authored] public bool m_HiddenAtStart;
    [Authored] public SoundClip? m_SFXShow;
    [Authored] public SoundClip? m_SFXHide;
    [Authored] public InterpolationAnimation.EaseInOutType m_EaseType = InterpolationAnimation.EaseInOutType.Quad;

    private Vector3 m_DisplayedPosition;
    private InterpolationAnimation? m_CurrentAnimation;
    private bool m_IsInitialized;
    private bool m_IsHidden;

    /// <summary>Hears at each arrival whether the panel is hidden.</summary>
    public Action<bool>? PanelAnimationComplete { get; set; }

    public bool IsHidden => m_IsHidden;

    private Vector3 Place
    {
        get => m_IsLocal ? Transform.LocalPosition : Transform.Position;
        set
        {
            if (m_IsLocal)
                Transform.LocalPosition = value;
            else
                Transform.Position = value;
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        Initialize();
    }

    public virtual void Initialize()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        m_DisplayedPosition = m_HiddenAtStart ? Place - m_HiddenPositionDiff : Place;
        m_IsHidden = m_HiddenAtStart;
        if (m_HideOnStart && !m_HiddenAtStart)
            Hide(0f, playSFX: false);
    }

    public virtual void Show(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        Initialize();
        if (playSFX)
            AudioManager.Instance?.PlaySFX(m_SFXShow);
        m_IsHidden = false;
        Animate(m_DisplayedPosition, m_AnimationDuration, canPause, useUnscaledTime);
    }

    public virtual void Hide(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        Initialize();
        Hide(m_AnimationDuration, playSFX, canPause, useUnscaledTime);
    }

    public virtual void Hide(float duration, bool playSFX = true, bool canPause = true, bool useUnscaledTime = false)
    {
        Initialize();
        if (playSFX)
            AudioManager.Instance?.PlaySFX(m_SFXHide);
        m_IsHidden = true;
        Animate(m_DisplayedPosition + m_HiddenPositionDiff, duration, canPause, useUnscaledTime);
    }

    public virtual void HideImmediate(bool stopAnimation)
    {
        Initialize();
        if (stopAnimation)
            StopAnimation();
        Place = m_DisplayedPosition + m_HiddenPositionDiff;
        m_IsHidden = true;
    }

    public void Toggle(bool display)
    {
        if (display)
            Show();
        else
            Hide();
    }

    /// <summary>Without a duration the panel is there at once, and nobody is told.</summary>
    public void Animate(Vector3 newPosition, float duration, bool canPause, bool useUnscaledTime)
    {
        StopAnimation();
        if (duration <= 0f)
        {
            Place = newPosition;
            return;
        }
        m_CurrentAnimation = InterpolationAnimation.InterpolateObject(Owner, newPosition, m_IsLocal ? Transform.LocalEulerAngles : Transform.EulerAngles,
            Transform.LocalScale, duration, m_EaseType, InterpolationCompleteDelegate, canPause, useUnscaledTime);
        m_CurrentAnimation._IsLocal = m_IsLocal;
        m_CurrentAnimation.StartAnimation();
    }

    protected virtual void InterpolationCompleteDelegate(SceneObject animated)
    {
        m_CurrentAnimation = null;
        PanelAnimationComplete?.Invoke(m_IsHidden);
    }

    private void StopAnimation()
    {
        if (m_CurrentAnimation.Exists())
            m_CurrentAnimation.StopAnimation();
    }
}
