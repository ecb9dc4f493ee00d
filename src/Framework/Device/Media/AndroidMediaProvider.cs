namespace Korvo.NativeImages.Android;

/// <summary>The way into the album on newer systems, which needs no permission. Its events come on the main thread.</summary>
public sealed class AndroidMediaProvider : IDisposable
{
    private const int LAST_LEVEL_WITHOUT = 28;

    public event Action? AddImageSucceeded;

    public event Action? AddImageFailed;

    public static bool IsSupported => GetAndroidSdkInt() > LAST_LEVEL_WITHOUT;

    public static int GetAndroidSdkInt() => DeviceInfo.ApiLevel;

    public void AddImageToMediaStore(string filePath)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        NativeImageWorker_Android.Device.Add(filePath, isAdded => (isAdded ? (Action)OnAddImageSucceeded : OnAddImageFailed)());
    }

    public void OnAddImageSucceeded() => AddImageSucceeded?.Invoke();

    public void OnAddImageFailed() => AddImageFailed?.Invoke();

    /// <summary>Answers that are still on their way reach nobody.</summary>
    public void Dispose() => AddImageSucceeded = AddImageFailed = null;
}
