namespace Framework;

/// <summary>This platform's album. Its answers are messages "SaveResult" with "SUCCESS" or "FAILURE".</summary>
public static class NativeImageWorker_Android
{
    private static readonly EngineLocal<IAlbum> s_Device = new(() => new DesktopAlbum());
    private static readonly EngineLocal<string?> s_Listener = new();

    /// <summary>Who keeps the album. Tests put their own here.</summary>
    public static IAlbum Device
    {
        internal get => s_Device.Value;
        set => s_Device.Value = value;
    }

    public static void InitCallback(string objectName) => s_Listener.Value = objectName;

    public static string? GetPhotoGalleryPath() => Device.Folder;

    public static void ScanImage(string filePath) => Device.Add(filePath, Report);

    /// <summary>Copies a picture that lies elsewhere into the album.</summary>
    public static void SavePhotoToLibrary(string filePath)
    {
        try
        {
            string copy = Path.Combine(Device.Folder is { Length: > 0 } album ? album : throw new IOException("There is no album."), Path.GetFileName(filePath));
            SafeFile.Write(copy, File.ReadAllBytes(filePath));
            ScanImage(copy);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogError(nameof(NativeImageManager), $"A picture cannot be copied into the album: {e.GetType().Name}");
            Report(false);
        }
    }

    public static void Destroy() => s_Listener.Value = null;

    private static void Report(bool isAdded)
    {
        if (s_Listener.Value is { } listener)
            PluginMessages.Send(listener, "SaveResult", isAdded ? "SUCCESS" : "FAILURE");
    }
}

/// <summary>For platforms without an album.</summary>
public static class NativeImageWorker_Default
{
    public static void InitCallback(string objectName) { }

    public static string? GetPhotoGalleryPath() => null;

    public static void ScanImage(string filePath) { }

    public static void SavePhotoToLibrary(string filePath) { }

    public static void Destroy() { }
}
