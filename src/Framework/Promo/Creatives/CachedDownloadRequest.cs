using System.Globalization;
using System.Text;

namespace Framework;

/// <summary>One picture or film: found on the disk, or fetched into memory. It ends with exactly one of its two events.</summary>
public sealed class CachedDownloadRequest
{
    private const string DATE_FORMAT = "r";

    private readonly DurationTracker m_DownloadTracker = new();
    private readonly DurationTracker m_ResponseTracker = new();
    private WebRequest? m_Request;

    /// <param name="uri">What is no address, or leads to no place where a download may lie, fails when it is sent.</param>
    /// <param name="cachePath">None: the game's data folder.</param>
    public CachedDownloadRequest(string? uri, string? cachePath = null)
    {
        Key = Convert.ToBase64String(Encoding.ASCII.GetBytes(uri ?? ""));
        RemoteUri = CreativeFiles.Parse(uri);
        Address = RemoteUri?.AbsoluteUri ?? uri ?? "";
        LocalPath = CreativeFiles.PathOf(RemoteUri, cachePath);
    }

    public event Action<CachedDownloadRequest>? Completed;

    public event Action<CachedDownloadRequest>? Failed;

    public string Key { get; }

    public Uri? RemoteUri { get; }

    /// <summary>The address in its normal form; what is none, as it was given.</summary>
    public string Address { get; }

    /// <summary>Where the file lies, or will.</summary>
    public string? LocalPath { get; }

    public Uri? LocalUri => LocalPath == null ? null : new Uri(LocalPath);

    /// <summary>How much memory its answer may take: none when nothing has to be fetched.</summary>
    internal int MostBytes => LocalPath == null || File.Exists(LocalPath) ? 0 : CreativeLimits.MostBytes(LocalPath);

    /// <summary>Zero: a file that is there is never asked for again.</summary>
    public TimeSpan UpdateInterval => TimeSpan.Zero;

    /// <summary>Statistics get it too, so it tells nothing of the player's own network.</summary>
    public string? Error { get; private set; }
    public bool IsHttpError { get; private set; }
    public bool IsNetworkError { get; private set; }

    /// <summary>-1 until an answer has come.</summary>
    public long ResponseCode { get; private set; } = -1;

    /// <summary>None when it failed or was on the disk.</summary>
    public byte[]? DownloadedBytes { get; private set; }
    public bool LoadedFromCache { get; private set; }
    public ulong KBsDownloaded { get; private set; }

    /// <summary>In whole kilobytes a second.</summary>
    public double DataTransferSpeed { get; private set; }

    /// <summary>In whole milliseconds.</summary>
    public double DownloadTime { get; private set; }

    /// <summary>In whole milliseconds, until the first byte; 0 when all came within one frame.</summary>
    public double ResponseTime { get; private set; }

    /// <summary>What the server calls itself.</summary>
    public string SeverInfo { get; private set; } = "NA";

    /// <summary>What is on the disk already completes before this returns.</summary>
    public void Send()
    {
        if (LocalPath == null)
        {
            Fail("The address names no file that a download may be kept in.");
            return;
        }
        if (File.Exists(LocalPath))
        {
            LoadedFromCache = true;
            Completed?.Invoke(this);
            return;
        }
        m_DownloadTracker.Begin(unTruncated: true);
        m_ResponseTracker.Begin(unTruncated: true);
        UpdateRunner.UpdateCallback += AwaitFirstByte;
        var request = m_Request = WebRequest.Get(Address);
        request.MostBytes = CreativeLimits.MostBytes(LocalPath);
        request.Completed += () => OnAnswered(request, LocalPath);
        request.Send();
    }

    public static void Save(string key, DateTime value) => Preferences.SetText(key, value.ToString(DATE_FORMAT, CultureInfo.InvariantCulture));

    public static DateTime Load(string key, DateTime defaultValue)
        => DateTime.TryParseExact(Preferences.GetText(key), DATE_FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.None, out var value) ? value : defaultValue;

    private void AwaitFirstByte()
    {
        if (m_Request is not { ReceivedBytes: > 0 })
            return;
        ResponseTime = Math.Truncate(m_ResponseTracker.End(unTruncated: true) * 1000);
        UpdateRunner.UpdateCallback -= AwaitFirstByte;
    }

    private void OnAnswered(WebRequest answer, string path)
    {
        UpdateRunner.UpdateCallback -= AwaitFirstByte;
        m_Request = null;
        (IsHttpError, IsNetworkError, ResponseCode) = (answer.IsHttpError, answer.IsNetworkError, answer.Status);

        // a hotel's login page comes with status 200 too, and would be kept for ever
        if ((answer.ErrorKind ?? CreativeLimits.FindFault(path, answer.Body)) is { } error)
        {
            Fail(error, answer.Error);
            return;
        }

        double seconds = m_DownloadTracker.End(unTruncated: true);
        KBsDownloaded = (ulong)answer.Body.Length / 1024;
        DataTransferSpeed = seconds > 0 ? Math.Truncate(KBsDownloaded / seconds) : 0;
        DownloadTime = Math.Truncate(seconds * 1000);
        SeverInfo = answer.ResponseHeaders.GetValueOrDefault("Server", SeverInfo);
        DownloadedBytes = answer.Body;
        Completed?.Invoke(this);
    }

    /// <param name="detail">For the log alone.</param>
    private void Fail(string error, string? detail = null)
    {
        Error = error;
        if (RemoteUri != null)
        {
            // a host that can't be reached fails with every file, and is told once
            string fault = LocalPath == null || ResponseCode > 0 ? $"{WebRequest.NameOf(Address)} is left out" : $"{RemoteUri.Authority} doesn't send all pictures and films";
            Servers.Warn(KorvoNetworkContentProvider.TAG, fault, detail ?? error);
        }
        Failed?.Invoke(this);
    }
}
