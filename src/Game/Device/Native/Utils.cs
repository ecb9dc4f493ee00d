using System.Globalization;
using KorvoStudios.SaveManagerModule.FileStorage.Android;

namespace Game;

/// <summary>What the device can tell and do for the game.</summary>
public static class Utils
{
    private const string TAG = "NativeUtilities";

    /// <summary>Free storage in bytes.</summary>
    public static long GetAvailableFreeSpace() => DeviceInfo.FreeDiskBytes;

    public static long GetTotalDeviceSpace() => DeviceInfo.TotalDiskBytes;

    /// <summary>In whole mebibytes.</summary>
    public static int GetDeviceFreeSpace() => (int)(GetAvailableFreeSpace() >> 20);

    public static double ConvertBytesToMegabytes(long bytes) => bytes / 1024.0 / 1024.0;

    /// <summary>Counts the builds, those of one version too.</summary>
    public static string GetApplicationRevision() => DeviceInfo.Build.ToString(CultureInfo.InvariantCulture);

    /// <summary>Version and build, such as "1.0 12".</summary>
    public static string GetVersionLabelString() => $"{DeviceInfo.Version} {GetApplicationRevision()}";

    public static string GetAndroidDeviceArchitecture() => DeviceInfo.ProcessorType;

    /// <summary>Two capitals; empty when the system names no country.</summary>
    public static string GetUserCountry() => DeviceInfo.Country;

    public static string PersistentDataPath() => AndroidFileStorage.InternalFilesPath!;

    /// <summary>In a folder of the game's storage, or in any other that is given with its whole path.</summary>
    public static bool HasInternalFile(string filePath, string fileName) => File.Exists(LocalPath(filePath, fileName));

    /// <inheritdoc cref="HasInternalFile"/>
    public static bool CreateLocalFile(string filePath, string fileName, string text)
    {
        string path = LocalPath(filePath, fileName);
        try
        {
            SafeFile.Write(path, text);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogError(TAG, $"Failed to create file (\"{path}\"). Check WRITE_EXTERNAL_STORAGE permission!");
            return false;
        }
    }

    /// <summary>In the browser; nothing for an empty address.</summary>
    public static void OpenUrl(string? url)
    {
        if (!string.IsNullOrEmpty(url))
            Browser.Open(url);
    }

    /// <summary>A product's page in the store.</summary>
    public static void OpenGoogleStore(string? url) => OpenUrl(url);

    /// <summary>While the device is busy, touches do nothing.</summary>
    public static void ShowSpinner(bool show) => TouchManager.Instance.IsHandlingTouches = !show;

    /// <summary>Shows a popup of the system. The pressed button's number comes as a message to the receiver, if that listens: 0 for the cancel button.</summary>
    public static void ShowNativePopup(string? title, string? message, string? cancelButtonTitle, IEnumerable<string?>? otherButtonTitles,
        SceneObject? nativePopupDelegate, bool setCancelable)
    {
        if (string.IsNullOrEmpty(cancelButtonTitle))
        {
            Dekorvo.LogError("Utils: A Native Popup must have a cancel button.");
            return;
        }
        if (string.IsNullOrEmpty(title) && string.IsNullOrEmpty(message))
        {
            Dekorvo.LogError("Utils: A Native Popup must have a title or a message.");
            return;
        }

        var others = (otherButtonTitles ?? []).OfType<string>().Where(text => text.Length > 0);
        int pressed = SystemPopup.Show(new(title ?? "", message ?? "", [cancelButtonTitle, .. others]) { IsCancellable = setCancelable });
        if (nativePopupDelegate.Exists() && nativePopupDelegate.Get<INativePopupListener>() != null)
        {
            string method = pressed == 0 ? nameof(INativePopupListener.OnNativePopupCancel) : nameof(INativePopupListener.OnNativePopupOtherButton);
            PluginMessages.Send(nativePopupDelegate.Name, method, pressed.ToString(CultureInfo.InvariantCulture));
        }
    }

    private static string LocalPath(string folder, string fileName) => Path.Combine(Folders.Data, folder, fileName);
}
