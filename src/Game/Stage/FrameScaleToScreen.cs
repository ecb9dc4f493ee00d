namespace Game;

/// <summary>
/// Stretches its frame over the part of the screen that the picture shows: the whole width, and everything above the tray. It does so
/// once, when the first frame is there; all of them have the same size.
/// </summary>
public sealed class FrameScaleToScreen : Component
{
    private const float FRAME_POSITION_OFFSET_MULTIPLIES = 0.6f;

    private bool m_HasFrameBeenScaled;
    private Camera? m_MainCamera;

    protected override void OnStart()
    {
        AssetLoader.m_AssetLoadedSuccess += FrameLoaded;
        m_MainCamera = CameraManager.Instance.MainCamera;
    }

    protected override void OnDestroy() => AssetLoader.m_AssetLoadedSuccess -= FrameLoaded;

    public void FrameLoaded(AssetLoader.sAssetCallbackData asset)
    {
        if (asset.m_Category == AssetsManager.AssetsCategories.Frames)
            ScaleAndPositionFrame();
    }

    public void ScaleAndPositionFrame()
    {
        if (m_HasFrameBeenScaled || !m_MainCamera.Exists() || GetInChildren<Renderer>() is not { } frame)
            return;
        m_HasFrameBeenScaled = true;
        ScaleFrame(m_MainCamera, frame);
        PositionFrame(m_MainCamera, frame);
    }

    private void ScaleFrame(Camera camera, Renderer frame)
    {
        var ratios = GetScalingRatios(camera, frame);
        Transform.LocalScale = new(Transform.LocalScale.X * ratios.X, Transform.LocalScale.Y * ratios.Y, 1f);
    }

    private static Vector2 GetScalingRatios(Camera camera, Renderer frame)
    {
        float width = GetFrameSize(camera, frame).X;
        float tray = GameConstants.TRAY_HEIGHT * camera.OrthographicSize / CameraManager.Instance.GUICamera!.OrthographicSize;
        return new(Screen.Width / width, (2f * camera.OrthographicSize - tray) / GameConstants.FRAME_HEIGHT);
    }

    /// <summary>In pixels of the screen.</summary>
    private static Vector2 GetFrameSize(Camera camera, Renderer frame)
    {
        var size = camera.WorldToScreen(frame.Bounds.Max) - camera.WorldToScreen(frame.Bounds.Min);
        return new(size.X, size.Y);
    }

    /// <summary>In the middle, its upper edge at that of the screen; lower where the camera leaves a part of the screen free.</summary>
    private void PositionFrame(Camera camera, Renderer frame)
    {
        float free = camera.PixelHeight * (1f - camera.Viewport.Height);
        var place = camera.WorldToScreen(Transform.Position);
        place.X = Screen.Width / 2f;
        place.Y += Screen.Height - free * FRAME_POSITION_OFFSET_MULTIPLIES - camera.WorldToScreen(frame.Bounds.Max).Y;
        Transform.Position = camera.ScreenToWorld(place);
    }
}
