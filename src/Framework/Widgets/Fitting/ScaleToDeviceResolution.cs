namespace Framework;

/// <summary>Scales its object on the listed kinds of device.</summary>
public sealed class ScaleToDeviceResolution : Component
{
    [Authored] public float m_ScaleRatio = 1f;
    [Authored] public DeviceType[] m_DeviceTypes = [];

    protected override void OnCreate() => FitTo(ScreenFacts.Real);

    public void FitTo(ScreenFacts screen)
    {
        if (m_DeviceTypes.Contains(screen.DeviceType))
            Transform.LocalScale *= m_ScaleRatio;
    }
}
