namespace Framework;

/// <summary>Gives its object the scale and offset that are listed for exactly the camera's proportions. The last entry that fits counts.</summary>
public sealed class ScaleToAspectRatio : Component
{
    public const float RATIO_CHECK_BUFFER = 0.001f;

    [Authored] public ScaleInfo[] m_ScaleInfo = [];

    /// <summary>None: the main camera.</summary>
    [Authored] public Camera? m_Camera;
    [Authored] public eScaleTiming m_RefreshTiming;

    public enum eScaleTiming { START, AWAKE, NONE }

    /// <summary>Of the entry that was applied last.</summary>
    public Vector2 SelectedScreenSize { get; set; }

    protected override void OnCreate()
    {
        if (m_RefreshTiming == eScaleTiming.AWAKE)
            Refresh();
    }

    protected override void OnStart()
    {
        if (m_RefreshTiming == eScaleTiming.START)
            Refresh();
    }

    /// <summary>Each call adds the offset again.</summary>
    public void Refresh()
    {
        if (CameraManager.Current is not { } cameras)
            return;
        m_Camera = m_Camera.Exists() ? m_Camera : cameras.MainCamera;
        FitTo(m_Camera.Aspect);
    }

    public void FitTo(ScreenFacts screen) => FitTo(screen.Width / screen.Height);

    private void FitTo(float aspect)
    {
        ScaleInfo? fitting = null;
        foreach (ref var info in m_ScaleInfo.AsSpan())
        {
            if (!info.IsInit)
                info.CalcRatio();
            if (Math.Abs(aspect - info.Ratio) < RATIO_CHECK_BUFFER)
                fitting = info;
        }
        if (fitting is not { } chosen)
            return;
        Transform.LocalScale = new(chosen.ScaleX, chosen.ScaleY, 1f);
        Transform.Position += chosen.PositionOffset;
        SelectedScreenSize = chosen.ScreenSize;
    }

    /// <param name="ScreenSize">Only its proportions count.</param>
    public record struct ScaleInfo(Vector2 ScreenSize, Vector3 PositionOffset, float ScaleX, float ScaleY)
    {
        private float m_DecimalRatio;

        public readonly bool IsInit => m_DecimalRatio > 0f;

        public readonly float Ratio => m_DecimalRatio;

        public void CalcRatio() => m_DecimalRatio = ScreenSize.X / ScreenSize.Y;
    }
}
