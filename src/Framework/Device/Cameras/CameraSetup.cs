/*
 * Registers the camera with the touch manager on start, and takes it out again on destruction.
 */
namespace Framework;

/// <summary>Lets touches find things through its object's camera.</summary>
public sealed class CameraSetup : Component
{
    [Authored] public bool m_AddToTouchManager;

    private Camera? m_Camera;

    protected override void OnStart()
    {
        m_Camera = Get<Camera>();
        if (m_AddToTouchManager && m_Camera != null)
            TouchManager.Instance.AddCamera(m_Camera);
    }

    protected override void OnDestroy()
    {
        // Null if OnStart never ran; then nothing was added.
        if (m_AddToTouchManager && m_Camera != null)
            TouchManager.Current?.RemoveCamera(m_Camera);
    }
}
