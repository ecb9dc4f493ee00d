namespace Framework;

/// <summary>
/// Fetches the other apps' pictures and films, one batch after the other, and keeps them on the disk for good. A batch goes in
/// rounds of as many requests as there is memory for, and a round's files are written when its last request has ended. After the last
/// round come the batch's callback, the next batch, and that last request's event.
/// </summary>
public static partial class KorvoNetworkContentProvider
{
    internal const string TAG = "KorvoNetwork";
    private const long LEAST_FREE_BYTES = 1_000_000;

    private static readonly EngineLocal<State> s_State = new(() => new State());
    private static readonly EngineEvent<Action<CachedDownloadRequest>> s_DownloadCompleted = new();
    private static readonly EngineEvent<Action<CachedDownloadRequest>> s_DownloadFailed = new();

    /// <summary>Of anybody's request.</summary>
    public static event Action<CachedDownloadRequest> DownloadCompleted
    {
        add => s_DownloadCompleted.Add(value);
        remove => s_DownloadCompleted.Remove(value);
    }

    /// <inheritdoc cref="DownloadCompleted"/>
    public static event Action<CachedDownloadRequest> DownloadFailed
    {
        add => s_DownloadFailed.Add(value);
        remove => s_DownloadFailed.Remove(value);
    }

    /// <summary>Those of the batch that have not ended, whether they are on their way or wait for their round.</summary>
    public static int ActiveRequestsCount => s_State.Value.Unfinished + s_State.Value.Unsent.Count;

    /// <summary>For tests, which can't fill a disk.</summary>
    internal static Func<long> FreeSpace
    {
        set => s_State.Value.FreeSpace = value;
    }

    /// <param name="uris">When all are on the disk and no other batch is on its way, the batch ends inside this call.</param>
    /// <param name="callback">Runs once, however many have failed.</param>
    /// <param name="queueCleanup">The list is also one for <see cref="QueueCachedAssetsCleanup"/>.</param>
    public static void Download(IEnumerable<string?> uris, Action? callback, bool queueCleanup)
    {
        ArgumentNullException.ThrowIfNull(uris);
        var batch = new RequestInfo([.. uris], callback);
        if (queueCleanup)
            QueueCachedAssetsCleanup(batch.Uris);
        s_State.Value.Batches.Enqueue(batch);
        StartNextBatch();
    }

    public static void LogTelemetryEvent(string eventName, Dictionary<string, string>? parameters)
    {
        ArgumentNullException.ThrowIfNull(eventName);
        KorvoTelemetry.LogDebug(eventName, parameters);
    }

    private static void StartNextBatch()
    {
        var state = s_State.Value;
        if (state.Batch != null || !state.Batches.TryDequeue(out var batch))
            return;
        state.Batch = batch;
        state.Unsent = new(batch.Uris.Select(uri => new CachedDownloadRequest(uri)));
        StartNextRound();
    }

    private static void StartNextRound()
    {
        var state = s_State.Value;
        state.Unwritten.Clear();
        if (state.Unsent.Count == 0)
        {
            EndBatch();
            return;
        }

        // all are counted before the first is sent, which may end at once
        var round = new List<CachedDownloadRequest>();
        for (int room = CreativeLimits.ROUND_BYTES; state.Unsent.TryPeek(out var next) && (room -= next.MostBytes) >= 0;)
            round.Add(state.Unsent.Dequeue());
        state.Unfinished = round.Count;
        foreach (var request in round)
        {
            request.Completed += OnRequestEnded;
            request.Failed += OnRequestEnded;
            request.Send();
        }
    }

    private static void OnRequestEnded(CachedDownloadRequest request)
    {
        var state = s_State.Value;
        request.Completed -= OnRequestEnded;
        request.Failed -= OnRequestEnded;
        if (request is { Error: null, LocalPath: { } path })
        {
            state.Files[request.Address] = path;
            if (request.DownloadedBytes is { } bytes)
                state.Unwritten[path] = bytes;
        }

        if (--state.Unfinished > 0)
        {
            Announce(request);
        }
        else if (CanSaveToDevice(request) && state.Unwritten.Count > 0)
        {
            WriteAndGoOn(request);
        }
        else
        {
            StartNextRound();
            Announce(request);
        }
    }

    private static bool CanSaveToDevice(CachedDownloadRequest request)
    {
        var state = s_State.Value;
        if (state.CanSaveToDevice && state.FreeSpace() <= LEAST_FREE_BYTES)
        {
            state.CanSaveToDevice = false;
            LogTelemetryEvent("KorvoNetworkHubImageDiskWriteFail", new() { ["Error"] = "DiskFull", ["Filename"] = WebRequest.NameOf(request.Address) });
        }
        return state.CanSaveToDevice;
    }

    // each file waits for the disk, which would stop the game for many frames
    private static void WriteAndGoOn(CachedDownloadRequest last)
    {
        var files = s_State.Value.Unwritten.ToList();
        BackgroundWork.Run(() => files.ConvertAll(file => CreativeFiles.Write(file.Key, file.Value)), errors =>
        {
            foreach (string error in errors.OfType<string>())
                Dekorvo.LogError(TAG, error);
            StartNextRound();
            Announce(last);
        });
    }

    private static void EndBatch()
    {
        var state = s_State.Value;
        Guard(state.Batch?.DownloadCompleted);
        state.Batch = null;
        StartNextBatch();
    }

    private static void Announce(CachedDownloadRequest request)
    {
        if (request.Error != null)
        {
            LogTelemetryEvent("KorvoNetworkHubImageDownloadFailed",
                new() { ["Error"] = request.Error, ["ErrorCode"] = request.ResponseCode.ToInvariantText(), ["Filename"] = WebRequest.NameOf(request.Address) });
        }
        foreach (var handler in Delegate.EnumerateInvocationList((request.Error == null ? s_DownloadCompleted : s_DownloadFailed).Handlers))
            Guard(() => handler(request));
    }

    // one who fails must not keep the batches of all others waiting
    private static void Guard(Action? work)
    {
        try
        {
            work?.Invoke();
        }
        catch (Exception e)
        {
            Dekorvo.LogException(TAG, e);
        }
    }

    private sealed record RequestInfo(List<string?> Uris, Action? DownloadCompleted);

    private sealed class State
    {
        public readonly Queue<RequestInfo> Batches = [];

        /// <summary>What the round has brought so far, by its path.</summary>
        public readonly Dictionary<string, byte[]> Unwritten = [];

        /// <summary>Paths by address.</summary>
        public readonly Dictionary<string, string> Files = [];
        public readonly HashSet<string> PathsToKeep = [];

        /// <summary>Those that were handed out. They are their callers', and one that is merely dropped must go too.</summary>
        public readonly List<WeakReference<Texture>> Icons = [];
        public Queue<CachedDownloadRequest> Unsent = [];
        public Func<long> FreeSpace = Utils.GetAvailableFreeSpace;
        public RequestInfo? Batch;
        public int Unfinished;
        public int CleanupListsReceived;
        public int CleanupListsRequired;
        public bool CanSaveToDevice = true;
    }
}
