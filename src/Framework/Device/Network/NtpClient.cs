namespace KorvoStudios.Utilities.Timing;

/// <summary>Asks a time server what time it is. Callers hear of it on the main thread, once.</summary>
public sealed class NtpClient(string hostName, int port = NtpClient.PORT)
{
    public const int PORT = 123;

    private const int ATTEMPTS = 5;

    private Action<DateTime>? m_ResponseReceived;
    private Action? m_TimeoutElapsed;
    private NtpClientRequest? m_ActiveRequest;

    /// <summary>While a question is under way, the callbacks only join those that wait for it.</summary>
    /// <param name="timeout">Seconds of game time for each step of each attempt.</param>
    public void RequestInternetTime(Action<DateTime>? onResponse, Action? onTimeout, float timeout)
    {
        Callbacks.AddOnce(ref m_ResponseReceived, onResponse);
        Callbacks.AddOnce(ref m_TimeoutElapsed, onTimeout);
        if (m_ActiveRequest != null)
            return;
        m_ActiveRequest = new NtpClientRequest(hostName, port)
        {
            AttemptCountMax = ATTEMPTS,
            TimeoutDuration = timeout,
            ResponseReceived = OnResponseReceived,
            TimeoutElapsed = OnTimeoutElapsed,
        };
        m_ActiveRequest.Send();
    }

    /// <summary>Gives the question up; nobody hears of it.</summary>
    public void ClearRequest()
    {
        m_ActiveRequest?.Stop();
        (m_ResponseReceived, m_TimeoutElapsed, m_ActiveRequest) = (null, null, null);
    }

    // cleared first, here and below: a callback may throw, or ask again
    private void OnResponseReceived(NtpClientRequest request)
    {
        var waiting = m_ResponseReceived;
        ClearRequest();
        waiting?.Invoke(request.Result);
    }

    private void OnTimeoutElapsed(NtpClientRequest request)
    {
        var waiting = m_TimeoutElapsed;
        ClearRequest();
        Servers.Warn(nameof(NtpClient), $"The time server {hostName} gives no time", request.Failure);
        waiting?.Invoke();
    }
}
