using static Framework.DeviceType;

namespace Framework;

/// <summary>The classes of devices that our apps tell apart. The numbers are the ones that settings are stored with.</summary>
public enum DeviceType
{
    Android,
    iPhone, iPhone3G, iPodTouch1Gen, iPodTouch2Gen,
    iPhone3GS, iPodTouch3Gen, iPodTouch4Gen, iPad1Gen,
    iPodTouch5Gen, iPodTouchUnknown, iPhone4, iPhone4S, iPad2Gen, iPadMini1Gen,
    iPadMini2Gen, iPad3Gen, iPad4Gen, iPadAir1, iPadUnknown, iPhone5, iPhone5s, iPhone5c, iPhone6, iPhone6Plus, iPodTouch6Gen, iPadMini3Gen, iPhoneUnknown,
    AppleTV, iPad5Gen, iPadAir2, iPadMini4Gen, iPhone6S, iPhone6SPlus, iPhone7, iPhone8, iPhoneSE1Gen, iPadPro10Inch1Gen,
    iPhone7Plus, iPhone8Plus, iPhoneX,
    iPadPro10Inch2Gen, iPadPro1Gen, iPadPro2Gen,
    iOSUnknown, Other,
}

public static class DeviceTable
{
    /// <summary>The classes stand in the order of their memory, a line for each size. Android devices tell their own.</summary>
    public static int MemoryMegabytes(this DeviceType type) => type switch
    {
        Android => DeviceInfo.MemoryMegabytes,
        <= iPodTouch2Gen => 128,
        <= iPad1Gen => 256,
        <= iPadMini1Gen => 512,
        <= iPhoneUnknown => 1024,
        <= iPadPro10Inch1Gen => 2048,
        <= DeviceType.iPhoneX => 3072,
        <= iPadPro2Gen => 4096,
        _ => 1024,
    };

    public static bool HasCamera(this DeviceType type) => type is not (iPodTouch1Gen or iPodTouch2Gen or iPodTouch3Gen or iPad1Gen or AppleTV or Other);
}
