namespace Framework;

/// <summary>Up to which screen size its scale counts.</summary>
/// <param name="m_Name">A label for authors.</param>
/// <param name="m_ScreenSizeLowerThan">Inches from corner to corner.</param>
public sealed record ScaleByDeviceScreenSizeData(string m_Name, float m_ScreenSizeLowerThan, float m_ScaleRatio);

/// <summary>Makes its object larger or smaller on small screens. The first entry that holds counts.</summary>
public class ScaleByDeviceScreenSize : Component
{
    [Authored] public bool m_ApplyOnAwake = true;
    [Authored] public ScaleByDeviceScreenSizeData[] m_ScreenSizeData = [];

    protected override void OnCreate()
    {
        if (m_ApplyOnAwake)
            UpdateScale();
    }

    protected override void OnStart()
    {
        if (!m_ApplyOnAwake)
            UpdateScale();
    }

    public static float GetPhysicalScreenSize() => HardwareManager.Instance.GetDeviceScreenSize();

    public virtual void UpdateScale() => FitTo(ScreenFacts.Real);

    public void FitTo(ScreenFacts screen)
    {
        float ratio = Array.Find(m_ScreenSizeData, data => screen.Inches < data.m_ScreenSizeLowerThan)?.m_ScaleRatio ?? 1f;
        Transform.LocalScale *= new Vector3(ratio, ratio, 1f);
    }
}
