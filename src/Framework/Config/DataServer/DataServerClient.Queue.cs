using System.Collections;

namespace Framework;

public sealed partial class DataServerClient
{
    /// <summary>Keys that are asked for within this many seconds of each other share one query.</summary>
    public const float BATCH_TIME = 1f;

    public const int BATCH_REQUEST_SIZE = 200;
    public const float REQUEST_TIMEOUT = 10f;

    private readonly OrderedDictionary<string, string> m_Parameters = [];
    private readonly OrderedDictionary<string, DataServerRequest> m_Requests = [];
    private readonly List<DataServerRequest> m_Failing = [];
    private readonly List<WebRequest> m_Queries = [];

    /// <summary>Of an answer that was too large. They go one after the other, since one document may depend on an earlier one.</summary>
    private readonly Stack<List<DataServerRequest>> m_Halves = [];
    private readonly Timer m_BatchTimer = new(BATCH_TIME);
    private eDataServerCallbackMode m_CallbackMode;
    private bool m_IsInternetReachable;
    private bool m_IsProcessingQueue;
    private int m_WaitingForRequests;
    private float m_TimeoutTime;

    public DataServerClient()
    {
        m_BatchTimer.m_OnDone = () =>
        {
            Dispatch();
            StartBatchTimer();
        };
    }

    private bool HasUnsentRequests
    {
        get
        {
            foreach (var (_, request) in m_Requests)
            {
                if (!request.IsSent)
                    return true;
            }
            return false;
        }
    }

    protected override void OnUpdate()
    {
        m_BatchTimer.Update();
        if (m_WaitingForRequests > 0 && Time.Now > m_TimeoutTime)
        {
            WarnOfServer($"doesn't answer within {REQUEST_TIMEOUT} seconds");
            FailAll(eRequestError.UNKNOWN, $"DataServerClient: Request timeout:{REQUEST_TIMEOUT}");
        }
    }

    public void Request(DataServerRequest request) => QueueRequest(request);

    public void QueueRequest(DataServerRequest request)
    {
        if (!HasServer)
        {
            request.Cancel();
            return;
        }
        if (!m_Requests.TryGetValue(request.Key, out var queued) || queued.IsCanceled)
        {
            m_Requests[request.Key] = request;
        }
        else if (m_CallbackMode == eDataServerCallbackMode.Additive)
        {
            queued.dataServerRequestCallback += request.dataServerRequestCallback;
        }
        else
        {
            request.SetError(eRequestError.DUPLICATE, "DataServerClient: Duplicate Request Already in Queue: " + request.Key);
            request.RequestComplete();
        }
        StartBatchTimer();
    }

    private void InternetStatusChange(bool isReachable)
    {
        m_IsInternetReachable = isReachable;
        if (!isReachable || !IsInitialized)
            return;
        Dispatch();
        if (!m_BatchTimer.IsStarted)
            StartBatchTimer();
    }

    private void StartBatchTimer()
    {
        if (IsInitialized && HasUnsentRequests)
            m_BatchTimer.Start();
    }

    private void Dispatch()
    {
        RemoveCanceled();
        if (!HasUnsentRequests)
            return;
        if (!m_IsInternetReachable)
        {
            AbortRequests();
            FailAll(eRequestError.NO_INTERNET, "DataServerClient: No Internet");
            return;
        }
        if (!ABTest.IsInitialized || m_IsProcessingQueue)
            return;

        List<DataServerRequest> batch = [.. m_Requests.Values.Where(request => !request.IsSent).Take(BATCH_REQUEST_SIZE)];
        batch.ForEach(request => request.IsSent = true);
        RequestDataForKeys(batch);
    }

    private void RequestDataForKeys(List<DataServerRequest> batch)
    {
        var keys = new ArrayList(batch.ConvertAll(request => request.Hash.Length > 0 ? $"{request.Key}:{request.Hash}" : request.Key));
        var query = WebRequest.Get(MakeQuery(keys));
        m_Queries.Add(query);
        m_WaitingForRequests++;
        m_TimeoutTime = Time.Now + REQUEST_TIMEOUT;
        query.Completed += () => OnAnswered(query, batch);
        query.Send();
    }

    private string MakeQuery(ArrayList keys)
    {
        List<string> parameters =
        [
            .. m_Parameters.Select(parameter => $"{parameter.Key}={Uri.EscapeDataString(parameter.Value)}"),
            $"{ParameterKeys.QUERY_PARAMETER_KEY}={Uri.EscapeDataString(KorvoJson.jsonEncode(keys)?.Replace(" ", "") ?? "")}",
            $"{ABTest.PARAMETER_URI}={ABTest.ParameterURIContent()}",
            $"{ParameterKeys.UUID_KEY}={Uri.EscapeDataString(HardwareManager.Instance.UUID)}",
        ];
        return $"{ServerUrl}{QUERY_KEY}?{string.Join('&', parameters)}";
    }

    private void OnAnswered(WebRequest query, List<DataServerRequest> batch)
    {
        if (!m_Queries.Remove(query))
            return;
        m_WaitingForRequests = Math.Max(0, m_WaitingForRequests - 1);
        if (query.Error is null)
            ParseAnswer(query.Text);
        else if (query.IsTooLarge)
            Halve(batch, query.MostBytes);
        else
        {
            WarnOfServer("gives no documents", query.Error);
            FailAll(eRequestError.SERVER_ERROR, "DataServerClient: Received error response from Data Server: " + query.Error);
        }
        if (m_Halves.TryPop(out var next))
            RequestDataForKeys(next);
    }

    private void WarnOfServer(string fault, string? reason = null)
        => Servers.Warn(nameof(DataServerClient), $"{WebRequest.NameOf(ServerUrl)} {fault}", reason);

    /// <summary>One document alone that is too large is given up, so that it doesn't cut off the others. Its kept copy stays.</summary>
    private void Halve(List<DataServerRequest> batch, long mostBytes)
    {
        if (batch.Count > 1)
        {
            int half = batch.Count / 2;
            m_Halves.Push(batch[half..]);
            m_Halves.Push(batch[..half]);
            return;
        }
        var request = batch[0];
        request.SetError(eRequestError.INVALID, $"The document of \"{request.Key}\" is too large: it may have {mostBytes >> 10} KB. What was there before stays.");
        LogError(request.ErrorMessage);
        m_Requests.Remove(request.Key);
        request.RequestComplete();
    }

    /// <summary>Whoever listens stays in the queue, and is asked for again with the next batch.</summary>
    private void FailAll(eRequestError type, string message)
    {
        RemoveCanceled();

        // a callback may queue more; without a network this runs every second, so the list is kept
        m_Failing.AddRange(m_Requests.Values);
        foreach (var request in m_Failing)
        {
            request.Reset();
            request.SetError(type, message);
            request.RequestComplete();
        }
        m_Failing.Clear();
        m_Halves.Clear();
        m_WaitingForRequests = 0;
        RemoveCanceled();
    }

    private void RemoveCanceled()
    {
        for (int i = m_Requests.Count - 1; i >= 0; i--)
        {
            if (m_Requests.GetAt(i).Value.IsCanceled)
                m_Requests.RemoveAt(i);
        }
    }

    private void AbortRequests()
    {
        while (m_Queries is [.., var query])
        {
            m_Queries.Remove(query);
            query.Abort();
        }
    }

    public static class ParameterKeys
    {
        public const string VERSION_KEY = "v";
        public const string BRAND_KEY = "b";
        public const string APP_NAME_KEY = "a";
        public const string PLATFORM_KEY = "p";
        public const string QUERY_PARAMETER_KEY = "s";
        public const string REQUEST_ID_KEY = "rid";
        public const string UUID_KEY = "uuid";
    }
}
