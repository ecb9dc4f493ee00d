namespace Framework;

/// <summary>Makes its object's camera known to the <see cref="CameraManager"/> for as long as it lives.</summary>
[Requires(typeof(Camera))]
public sealed class ManagedCamera : Component
{
    [Authored] public string m_CameraName = "";

    private bool m_IsRegistered;

    protected override void OnCreate()
    {
        // a name that is taken is refused, and stays the other camera's
        m_IsRegistered = !CameraManager.Instance.RegisteredKeys.Contains(m_CameraName);
        CameraManager.Instance.RegisterCamera(m_CameraName, Get<Camera>()!, applyAspect: true);
    }

    protected override void OnDestroy()
    {
        if (m_IsRegistered)
            CameraManager.Current?.UnregisterCamera(m_CameraName);
    }
}
