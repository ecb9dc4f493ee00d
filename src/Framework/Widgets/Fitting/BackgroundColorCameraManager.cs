/*
 * Holds one shared background camera, created on first use and kept across scenes, so later calls
 * only recolour it.
 */
namespace Framework;

/// <summary>The camera behind all others: what no picture covers shows its colour.</summary>
public static class BackgroundColorCameraManager
{
    private static readonly EngineLocal<Camera?> s_BackgroundColorCamera = new();

    public static void InitializeBackgroundCamera(Template? cameraTemplate, Color color)
    {
        if (!cameraTemplate.Exists())
            return;
        // Also true when an earlier camera has been destroyed, in which case a new one replaces
        // it.
        if (!s_BackgroundColorCamera.Value.Exists())
        {
            s_BackgroundColorCamera.Value = cameraTemplate.Instantiate<Camera>();
            s_BackgroundColorCamera.Value.Owner.KeepAcrossScenes();
        }
        ChangeCameraColor(color);
    }

    public static void ChangeCameraColor(Color color)
    {
        // Before a camera exists, the colour is dropped, not remembered.
        if (s_BackgroundColorCamera.Value.Exists())
            s_BackgroundColorCamera.Value.ClearColor = color;
    }
}
