namespace Framework;

/// <summary>Says on the maker's own devices that they are; on all others its object hides.</summary>
public sealed class InternalDeviceText : Component
{
    [Authored] public KUIText? m_Text;

    protected override void OnCreate()
    {
        if (m_Text is null)
            return;
        string text = GetDeviceInfo();
        m_Text.SetValue(text);
        if (text.Length == 0)
            Owner.IsActive = false;
    }

    public static string GetDeviceInfo() => IsInternalDevice() ? "This is an internal device" : "";

    public static bool IsInternalDevice() => Device.IsInternal;

    /// <inheritdoc cref="DynamicConfiguration.IsDeviceAuthenticated"/>
    public static bool IsDeviceAuthenticated() => DynamicConfiguration.IsDeviceAuthenticated();
}
