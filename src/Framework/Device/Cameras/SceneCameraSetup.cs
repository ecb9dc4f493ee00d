namespace Framework;

/// <summary>Shows listed screens closer than the others. Without this asset in the content no screen changes the cameras.</summary>
public sealed class SceneCameraSetup : SettingsAsset
{
    public const string PATH = "Prefabs/Cameras/SceneCameraSetup";

    /// <summary>The whole screen.</summary>
    public static readonly Rect CAMERA_DEFAULT_RECT = new(0f, 0f, 1f, 1f);

    public bool m_RespectSafeAreas = true;
    public float m_DefaultCameraOrthographicSize = 384f;

    /// <summary>Screens of exactly this shape are left alone.</summary>
    public float m_MinSupportAspectRatio = 4f / 3f;
    public float m_OrthographicSize = 320f;
    public List<string> m_SceneKeys = [];

    public static SceneCameraSetup? GetCameraSetup() => Resources.Load<SceneCameraSetup>(PATH);

    /// <summary>Called after a screen has been shown.</summary>
    public void RefreshCamerasForScene(string sceneKey)
    {
        if (!ShouldApplyCameraChanges())
            return;
        if (ContainsKeyForScene(sceneKey))
            CameraManager.Instance.ChangeOrthographicSize(m_OrthographicSize);
        else
            ReloadDefaults();
    }

    public bool ShouldApplyCameraChanges()
        => m_RespectSafeAreas && Math.Abs(Screen.Width / (float)Screen.Height - m_MinSupportAspectRatio) > float.Epsilon;

    public bool ContainsKeyForScene(string sceneKey) => m_SceneKeys.Contains(sceneKey);

    public void ReloadDefaults() => CameraManager.Instance.ChangeOrthographicSize(m_DefaultCameraOrthographicSize);
}
