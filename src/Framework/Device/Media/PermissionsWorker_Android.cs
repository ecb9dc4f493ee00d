using static Framework.Permissions;

namespace Framework;

/// <summary>This platform's side of <see cref="Permissions"/>.</summary>
public static class PermissionsWorker_Android
{
    private static readonly EngineLocal<IDevicePermissions> s_Device = new(() => new DesktopPermissions());

    public enum eAVAuthorizationStatus
    {
        PRE_ANDROIDM = -1,
        AVAuthorizationStatusNotDetermined,
        AVAuthorizationStatusRestricted,
        AVAuthorizationStatusDenied,
        AVAuthorizationStatusAuthorized,
    }

    internal static IDevicePermissions Device
    {
        set => s_Device.Value = value;
    }

    public static eStatusType GetDeviceStatus(eMediaType mediaType) => s_Device.Value.IsGranted((int)mediaType) ? eStatusType.GRANTED : eStatusType.UNKNOWN;

    public static void RequestPermission(eMediaType mediaType, string objectName, string methodName) => s_Device.Value.Request((int)mediaType, objectName, methodName);

    public static bool AreRequiredPermissionsGranted() => s_Device.Value.AreRequiredGranted;

    /// <summary>This platform has no such page to go to.</summary>
    public static void GoToPrivacySettings()
    {
    }
}
