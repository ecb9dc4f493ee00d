/*
 * Ties a canvas to the chosen CameraManager camera each time it is enabled, so a camera replaced
 * meanwhile is picked up then. An undefined enum value keeps the canvas's present camera; a
 * missing canvas throws.
 */
namespace Framework;

public enum eCameraTypes
{
    MAIN,
    GUI,
}

/// <summary>Spreads a canvas over all that one of the two standing cameras sees.</summary>
public sealed class KorvoUICanvasSetup : Component
{
    [Authored] public eCameraTypes m_CameraToAttachTo;

    protected override void OnEnable()
    {
        var canvas = Get<Canvas>() ?? throw new InvalidOperationException($"'{Name}' has no canvas to set up: add one.");
        canvas.Mode = CanvasMode.Camera;
        canvas.Camera = m_CameraToAttachTo switch
        {
            eCameraTypes.GUI => CameraManager.Instance.GUICamera,
            eCameraTypes.MAIN => CameraManager.Instance.MainCamera,
            _ => canvas.Camera,
        };
    }
}
