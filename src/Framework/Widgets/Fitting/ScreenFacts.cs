namespace Framework;

/// <summary>All that the fitting rules know of a screen and its device. Their hooks pass <see cref="Real"/>; a preview passes others.</summary>
/// <param name="Width">In pixels, as the height.</param>
/// <param name="Inches">From corner to corner.</param>
public readonly record struct ScreenFacts(
    float Width, float Height, float Inches, DeviceType DeviceType = DeviceType.Android, bool IsLowEnd = false, string Model = "")
{
    public static ScreenFacts Real
    {
        get
        {
            var hardware = HardwareManager.Instance;
            return new(Screen.Width, Screen.Height, hardware.GetDeviceScreenSize(), hardware.HardwareDeviceType, hardware.IsLowEndDevice, hardware.GetDeviceModel());
        }
    }

    public Vector2 Size => new(Width, Height);

    /// <summary>Long side by short side.</summary>
    public float Ratio => Math.Max(Width, Height) / Math.Min(Width, Height);

    public bool IsTablet => Inches > HardwareManager.TABLET_MIN_SIZE;
}
