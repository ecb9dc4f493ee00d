namespace Game;

/// <summary>Keeps its object just outside an edge of what a camera sees, touching it, or in its middle.</summary>
public sealed class MirelleAnchor : Component
{
    /// <summary>None: the main camera.</summary>
    [Authored] public Camera? m_Camera;

    [Authored] public eHorizontalAnchor m_Horizontal;
    [Authored] public eVerticalAnchor m_Vertical;

    private eHorizontalAnchor m_LastHorizontal;
    private eVerticalAnchor m_LastVertical;

    public enum eHorizontalAnchor
    {
        NONE,
        LEFT,
        CENTER,
        RIGHT,
    }

    public enum eVerticalAnchor
    {
        NONE,
        TOP,
        MIDDLE,
        BOTTOM,
    }

    protected override void OnCreate() => ForceUpdatePosition();

    protected override void OnUpdate()
    {
        if (m_Horizontal != m_LastHorizontal || m_Vertical != m_LastVertical)
            ForceUpdatePosition();
    }

    protected override void OnDestroy() => Cleanup();

    public void ForceUpdatePosition()
    {
        m_Camera ??= CameraManager.Instance.MainCamera;
        if (!m_Camera.Exists())
            return;
        (m_LastHorizontal, m_LastVertical) = (m_Horizontal, m_Vertical);
        var middle = m_Camera.Transform.Position;
        var size = Get<Renderer>()?.Bounds.Size ?? Vector3.Zero;
        float toSide = m_Camera.OrthographicSize * m_Camera.Aspect + size.X / 2f;
        float toTop = m_Camera.OrthographicSize + size.Y / 2f;
        var place = Transform.Position;
        place.X = m_Horizontal switch
        {
            eHorizontalAnchor.LEFT => middle.X - toSide,
            eHorizontalAnchor.CENTER => middle.X,
            eHorizontalAnchor.RIGHT => middle.X + toSide,
            _ => place.X,
        };
        place.Y = m_Vertical switch
        {
            eVerticalAnchor.TOP => middle.Y + toTop,
            eVerticalAnchor.MIDDLE => middle.Y,
            eVerticalAnchor.BOTTOM => middle.Y - toTop,
            _ => place.Y,
        };
        Transform.Position = place;
    }

    public void Cleanup() => m_Camera = null;
}
