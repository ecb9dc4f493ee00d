namespace Framework;

/// <summary>Keeps its object's place in relation to the edges of what a camera shows, whatever the camera's size.</summary>
public class RepositionToResizeCam : Component
{
    /// <summary>None: the GUI camera.</summary>
    [Authored] public Camera? m_Camera;
    [Authored] public eAxis m_RepositionAxis;

    /// <summary>The view for which the object was placed, in world units.</summary>
    [Authored] public Vector2 m_DefaultSize = new(1024f, 768f);
    [Authored] public float m_TweakOffset;

    /// <summary>Keeps the distance to the nearer edge. Otherwise the place grows with the view.</summary>
    [Authored] public bool m_UseAbsolutePosition;

    /// <summary>Counts only what notches and round corners leave of the screen.</summary>
    [Authored] public bool m_RespectSafeArea;

    // a copy must know where its pattern stood before it was moved
    [Authored] protected Vector3 m_StartPosition;
    [Authored] protected bool m_Initialized;

    protected float m_SafeAreaRatioX = 1f;
    protected float m_SafeAreaRatioY = 1f;

    /// <summary>Of the view for which the object was last placed, in world units.</summary>
    protected float m_ScreenWidth;
    protected float m_ScreenHeight;

    public event Action? PositionUpdated;

    public enum eAxis
    {
        X_AND_Y,
        X_ONLY,
        Y_ONLY,
    }

    protected override void OnCreate()
    {
        Setup();
        Reposition();
        CameraManager.OnOrthograpicCameraSizeChanged += Refresh;
    }

    protected override void OnUpdate() => Refresh();

    protected override void OnDestroy() => CameraManager.OnOrthograpicCameraSizeChanged -= Refresh;

    public virtual void Refresh() => Refresh(forceReposition: false);

    public virtual void Refresh(bool forceReposition)
    {
        if (!m_Camera.Exists())
            Setup();
        RefreshFor(UsableSize(), forceReposition);
    }

    public void ForceRefresh() => Refresh(forceReposition: true);

    public void Reposition() => Reposition(m_ScreenWidth, m_ScreenHeight);

    public void Reposition(float screenWidth, float screenHeight)
    {
        Transform.LocalPosition = GetNewPosition(screenWidth, screenHeight);
        PositionUpdated?.Invoke();
    }

    public static Vector2 GetSafeAreaRatiosForSymmetricInsets() => ScreenSafeArea.NormalizedSymmetricSize;

    public virtual void Setup()
    {
        m_Camera = m_Camera.Exists() ? m_Camera : CameraManager.Instance.GUICamera;
        var size = ViewSize();
        (m_ScreenWidth, m_ScreenHeight) = (size.X, size.Y);
        if (m_Initialized)
            return;
        m_Initialized = true;
        m_StartPosition = Transform.LocalPosition;
    }

    public virtual Vector3 GetNewPosition(float screenWidth, float screenHeight)
    {
        float x = Shift(screenWidth, m_DefaultSize.X, m_StartPosition.X), y = Shift(screenHeight, m_DefaultSize.Y, m_StartPosition.Y);
        return m_StartPosition + new Vector3(m_RepositionAxis == eAxis.Y_ONLY ? 0f : x, m_RepositionAxis == eAxis.X_ONLY ? 0f : y, 0f);
    }

    protected virtual bool ShouldReposition() => true;

    /// <summary>What the camera shows, less what notches take if they are respected.</summary>
    protected Vector2 UsableSize()
    {
        if (!m_RespectSafeArea)
            return ViewSize();
        var ratios = GetSafeAreaRatiosForSymmetricInsets();
        (m_SafeAreaRatioX, m_SafeAreaRatioY) = (ratios.X, ratios.Y);
        return ViewSize() * ratios;
    }

    protected void RefreshFor(Vector2 size, bool forceReposition)
    {
        if ((!forceReposition && size == new Vector2(m_ScreenWidth, m_ScreenHeight)) || !ShouldReposition())
            return;
        (m_ScreenWidth, m_ScreenHeight) = (size.X, size.Y);
        Reposition();
    }

    private float Shift(float size, float defaultSize, float start)
        => m_UseAbsolutePosition ? (size - defaultSize) / 2f * (start < 0f ? -1f : 1f) : (size / defaultSize - 1f) * (start + m_TweakOffset);

    private Vector2 ViewSize() => m_Camera!.OrthographicSize * 2f * new Vector2(m_Camera.Aspect, 1f);
}
