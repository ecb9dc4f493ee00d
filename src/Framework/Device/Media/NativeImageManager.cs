using System.Globalization;

namespace Framework;

/// <summary>
/// Puts pictures into the player's album. Each one is encoded and written in the background; whether that went well is told
/// to <see cref="ImageSaveResultCallback"/>, always.
/// </summary>
public sealed class NativeImageManager : SingletonComponent<NativeImageManager>
{
    private const string TAG = nameof(NativeImageManager);
    private const string FOLDER = "Sharing";

    private Task m_Writing = Task.CompletedTask;

    public delegate void ImageSaveResult(eImageSaveResult result);

    public enum eImageSaveResult { SUCCESS, FAILURE }

    /// <summary>Add your handler to it, and take it away in the opposite hook.</summary>
    public ImageSaveResult? ImageSaveResultCallback { get; set; }

    /// <summary>Hears what the player said when a picture had to wait for permission. Whoever wants it saved asks again.</summary>
    public Action<Permissions.eStatusType>? OnPhotosAuthorization { get; set; }

    /// <summary>The picture that had to wait last.</summary>
    public Texture? ImageToSave { get; private set; }

    public string? ImageToSaveName { get; private set; }

    protected override void OnQuit() => m_Writing.Wait();

    /// <param name="image">May change or be destroyed afterwards.</param>
    /// <param name="name">The file's name begins with it; date and time follow.</param>
    public void SaveImageToLibrary(Texture image, string name)
    {
        if (Permissions.GetDeviceStatus(GetMediaType()) != Permissions.eStatusType.GRANTED)
        {
            (ImageToSave, ImageToSaveName) = (image, name);
            Permissions.RequestPermission(GetMediaType(), Owner.Name, nameof(OnAuthorizationCallback));
            return;
        }

        string fileName = string.Create(CultureInfo.InvariantCulture, $"{name}{Time.UtcNow.ToLocalTime():yyyy-MM-dd_HH-mm-ss}.png");
        string path = Path.Combine(Folders.Pictures, FOLDER, fileName), listener = Owner.Name;
        var png = image.ToPngInBackground();

        // two pictures of one second share a file, and the later one must be the last
        var before = m_Writing;
        m_Writing = Task.Run(async () =>
        {
            await before;
            PluginMessages.Send(listener, nameof(SaveResult), (await Write(path, png)).ToString());
        });
    }

    /// <summary>What must be granted before a picture is saved.</summary>
    public static Permissions.eMediaType GetMediaType() => Permissions.eMediaType.STORAGE;

    private static async Task<eImageSaveResult> Write(string path, Task<byte[]> png)
    {
        try
        {
            SafeFile.Write(path, await png);
            return eImageSaveResult.SUCCESS;
        }
        catch (Exception e)
        {
            Dekorvo.LogException(TAG, new IOException($"{path} cannot be written.", e));
            return eImageSaveResult.FAILURE;
        }
    }

    private void OnAuthorizationCallback(string status)
    {
        // parsing takes numbers too, which are no answer
        bool isStatus = Enum.TryParse(status, out Permissions.eStatusType parsed) && parsed.ToString() == status;
        OnPhotosAuthorization?.Invoke(isStatus ? parsed : Permissions.eStatusType.UNKNOWN);
    }

    private void SaveResult(string result)
    {
        if (!Enum.TryParse(result, out eImageSaveResult parsed))
        {
            Dekorvo.LogWarning(TAG, $"The result: {result} for saving an image on the device isn't valid");
            parsed = eImageSaveResult.FAILURE;
        }
        ImageSaveResultCallback?.Invoke(parsed);
    }
}
