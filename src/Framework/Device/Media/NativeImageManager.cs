using System.Globalization;
using Korvo.NativeImages.Android;

namespace Framework;

/// <summary>
/// Puts pictures into the player's album. Each one is encoded and written in the background; whether that went well is told
/// to <see cref="ImageSaveResultCallback"/>, always.
/// </summary>
public sealed class NativeImageManager : SingletonComponent<NativeImageManager>
{
    private const string TAG = nameof(NativeImageManager);
    private const string FOLDER = "Sharing";
    private const string TIME = "yyyy-MM-dd_HH-mm-ss";
    private const string ENDING = ".png";
    private const string UNFINISHED = ENDING + SafeFile.FRESH;

    private static readonly TimeSpan s_PatienceAtTheEnd = TimeSpan.FromSeconds(10);

    private AndroidMediaProvider? m_AndroidMediaProvider;
    private Task m_Tidying = Task.CompletedTask;
    private Task m_Writing = Task.CompletedTask;

    public delegate void ImageSaveResult(eImageSaveResult result);

    public enum eImageSaveResult { SUCCESS, FAILURE }

    public enum eAuthorizationStatus { NotDetermined, Restricted, Denied, Authorized }

    /// <summary>Add your handler to it, and take it away in the opposite hook.</summary>
    public ImageSaveResult? ImageSaveResultCallback { get; set; }

    /// <summary>Hears what the player said when a picture had to wait for permission. Whoever wants it saved asks again.</summary>
    public Action<Permissions.eStatusType>? OnPhotosAuthorization { get; set; }

    /// <summary>The picture that had to wait last.</summary>
    public Texture? ImageToSave { get; private set; }

    public string? ImageToSaveName { get; private set; }

    /// <summary>A picture is being written, and no result has been told since.</summary>
    public bool IsSaving { get; private set; }

    protected override void Initialize()
    {
        base.Initialize();
        NativeImageWorker_Android.InitCallback(Name);
        if (!AndroidMediaProvider.IsSupported)
            return;
        m_AndroidMediaProvider = new();
        m_AndroidMediaProvider.AddImageFailed += OnAddImageFailed;
        m_AndroidMediaProvider.AddImageSucceeded += OnAddImageSucceeded;
    }

    // Nothing is lost with the tidying, since the next start tidies too. The album may lie on a disk that no longer answers.
    protected override void OnQuit() => m_Writing.Wait(s_PatienceAtTheEnd);

    protected override void Clear()
    {
        base.Clear();
        m_AndroidMediaProvider?.Dispose();
        (m_AndroidMediaProvider, ImageToSave, ImageToSaveName) = (null, null, null);
        if (IsInstanceNull)
            NativeImageWorker_Android.Destroy();
    }

    /// <param name="image">May change or be destroyed afterwards, unless it has become <see cref="ImageToSave"/>.</param>
    /// <param name="name">The file's name begins with it; date and time follow.</param>
    public void SaveImageToLibrary(Texture image, string name)
    {
        if (NativeImageWorker_Android.GetPhotoGalleryPath() is not { Length: > 0 } album)
        {
            ReportFailure(Name, "There is no album to save a picture in.");
            return;
        }
        if (m_AndroidMediaProvider is null && Permissions.GetDeviceStatus(GetMediaType()) != Permissions.eStatusType.GRANTED)
        {
            (ImageToSave, ImageToSaveName) = (image, name);
            Permissions.RequestPermission(GetMediaType(), Name, nameof(OnAuthorizationCallback));
            return;
        }

        string fileName = name + Time.LocalNow.ToString(TIME, CultureInfo.InvariantCulture) + ENDING;
        string path = Path.Combine(album, FOLDER, fileName), listener = Name;
        var png = image.ToPngInBackground();
        IsSaving = true;

        // two pictures of one second share a file, and the later one must be the last
        var before = Task.WhenAll(m_Tidying, m_Writing);
        m_Writing = Task.Run(async () =>
        {
            await before;
            try
            {
                SafeFile.Write(path, await png);
                ImportImage(path);
            }
            catch (Exception e)
            {
                ReportFailure(listener, $"The picture cannot be written into the album: {e.Message.Replace(album, "<album>")}");
            }
        });
    }

    /// <summary>
    /// Clears up in the background after a game that was killed while it saved. The family keeps its own files there too: only what has
    /// such a name is touched, and before the next picture is written.
    /// </summary>
    /// <param name="name">With which the files' names begin.</param>
    public void EndInterruptedSaves(string name)
    {
        if (NativeImageWorker_Android.GetPhotoGalleryPath() is not { Length: > 0 } album)
            return;
        var folder = new DirectoryInfo(Path.Combine(album, FOLDER));
        var before = m_Writing;
        m_Tidying = Task.Run(async () =>
        {
            await before;
            Try(() =>
            {
                foreach (var file in folder.Exists ? folder.GetFiles($"{name}*{UNFINISHED}") : [])
                    if (file.LinkTarget is null && IsNamedByTime(file.Name[..^UNFINISHED.Length]))
                        Try(() => SafeFile.EndWrite(file.FullName, Texture.IsWholePng));
            });
        });

        static void Try(Action work)
        {
            try
            {
                work();
            }
            catch (Exception e)
            {
                // also what a damaged file makes the decoder throw: the next picture waits for this
                Dekorvo.LogWarning(TAG, $"An interrupted picture stays as it is: {e.GetType().Name}");
            }
        }
    }

    /// <summary>Writes a PNG now, with its folders; a file of that name is replaced. Throws what the disk reports.</summary>
    public static void SaveImage(string filePath, Texture image)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        ArgumentNullException.ThrowIfNull(image);
        SafeFile.Write(filePath, image.ToPng());
    }

    /// <summary>Makes a written file known to the album; the result is told like that of a saving.</summary>
    public void ImportImage(string filePath)
    {
        if (m_AndroidMediaProvider is { } provider)
            provider.AddImageToMediaStore(filePath);
        else
            NativeImageWorker_Android.ScanImage(filePath);
    }

    /// <summary>What must be granted before a picture is saved.</summary>
    public static Permissions.eMediaType GetMediaType() => Permissions.eMediaType.STORAGE;

    private static bool IsNamedByTime(string name)
        => name.Length >= TIME.Length && DateTime.TryParseExact(name[^TIME.Length..], TIME, CultureInfo.InvariantCulture, DateTimeStyles.None, out _);

    private static void ReportFailure(string listener, string reason)
    {
        Dekorvo.LogError(TAG, reason);
        PluginMessages.Send(listener, nameof(SaveResult), nameof(eImageSaveResult.FAILURE));
    }

    private void OnAddImageSucceeded() => Tell(eImageSaveResult.SUCCESS);

    private void OnAddImageFailed() => Tell(eImageSaveResult.FAILURE);

    private void Tell(eImageSaveResult result)
    {
        IsSaving = false;
        ImageSaveResultCallback?.Invoke(result);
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
        Tell(parsed);
    }
}
