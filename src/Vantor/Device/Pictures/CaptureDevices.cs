using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>Windows' own list of whatever records pictures or sound.</summary>
internal static unsafe partial class CaptureDevices
{
    private const uint PRESENT = 0;

    private static readonly Guid s_Kind = new("65E8773D-8F56-11D0-A3B9-00A0C9223196");

    /// <summary>The length of all their names, which changes when one comes or goes. Always 0 on other systems.</summary>
    public static uint Measure()
    {
        uint length = 0;
        if (OperatingSystem.IsWindows())
            _ = GetInterfaceListSize(out length, s_Kind, null, PRESENT);
        return length;
    }

    [LibraryImport("cfgmgr32.dll", EntryPoint = "CM_Get_Device_Interface_List_SizeW")]
    private static partial int GetInterfaceListSize(out uint length, in Guid kind, char* device, uint flags);
}
