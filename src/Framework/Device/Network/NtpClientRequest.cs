using System.Net;
using System.Net.Sockets;

namespace KorvoStudios.Utilities.Timing;

/// <summary>
/// One question to a time server, tried several times. The exchange runs on pool threads, which only set flags; a step of
/// each frame counts the time-out and turns the flags into callbacks.
/// </summary>
public sealed class NtpClientRequest
{
    public static readonly DateTime EPOCH = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private const float LONGEST_STEP_SECONDS = 1f;

    private readonly Lock m_Lock = new();
    private readonly Timer m_Timer;
    private readonly string m_HostName;
    private readonly int m_Port;
    private IPAddress[]? m_IpAddresses;
    private int m_AttemptCount;
    private bool m_IsRequestActive;
    private bool m_DidReceiveResponse;
    private bool m_DidTimeoutOccur;
    private float m_LastStepTime = Time.RealTime;

    /// <summary>Cancelling it closes the attempt's socket, and what that attempt still learns no longer counts.</summary>
    private CancellationTokenSource? m_Attempt;

    public NtpClientRequest(string hostName, int port)
    {
        (m_HostName, m_Port) = (hostName, port);
        m_Timer = new Timer { m_OnDone = OnTimeoutElapsed };
    }

    public Action<NtpClientRequest>? ResponseReceived { get; set; }

    public Action<NtpClientRequest>? TimeoutElapsed { get; set; }

    public int AttemptCountMax { get; set; }

    /// <summary>Seconds of game time for each step of an attempt.</summary>
    public float TimeoutDuration { get; set; }

    /// <summary>In UTC.</summary>
    public DateTime Result { get; private set; }

    /// <summary>Why there is no time, for the log.</summary>
    public string Failure { get; private set; } = "No answer";

    public void Send()
    {
        lock (m_Lock)
        {
            if (m_IsRequestActive)
                return;
            Stop();
            m_IsRequestActive = true;
            UpdateRunner.UpdateCallback += Update;
            m_Timer.Start(TimeoutDuration);
            m_Attempt = new CancellationTokenSource();
            var attempt = m_Attempt.Token;
            Task.Run(() => Exchange(attempt));
        }
    }

    public void Stop()
    {
        lock (m_Lock)
        {
            UpdateRunner.UpdateCallback -= Update;
            m_DidReceiveResponse = m_IsRequestActive = m_DidTimeoutOccur = false;
            m_Timer.Stop();
            m_Attempt?.Cancel();
        }
    }

    private void Update()
    {
        Action<NtpClientRequest>? callback;
        float step = Time.RealTime - m_LastStepTime;
        m_LastStepTime += step;
        lock (m_Lock)
        {
            m_Timer.Update();

            // a window in the background has no frames: the answer may have lain here for hours
            if (m_DidReceiveResponse && step > LONGEST_STEP_SECONDS)
            {
                m_DidReceiveResponse = false;
                OnTimeoutElapsed();
            }
            if (m_DidReceiveResponse)
                (callback, ResponseReceived) = (ResponseReceived, null);
            else if (m_DidTimeoutOccur)
                (callback, TimeoutElapsed) = (TimeoutElapsed, null);
            else
                return;
            Stop();
        }
        callback?.Invoke(this);
    }

    private async Task Exchange(CancellationToken attempt)
    {
        try
        {
            var addresses = m_IpAddresses ?? await Dns.GetHostAddressesAsync(m_HostName, attempt);
            if (addresses.Length == 0)
                throw new SocketException((int)SocketError.HostNotFound);
            await SendRequest(OnHostEntryReceived(addresses, attempt), attempt);
        }
        catch (Exception e) when (e is SocketException or ArgumentException or OperationCanceledException)
        {
            // the time-out tries again, so that a failure that comes at once isn't repeated at once
            if (!attempt.IsCancellationRequested)
                Failure = e.Message;
        }
    }

    /// <summary>The attempts go round the server's addresses.</summary>
    private IPAddress OnHostEntryReceived(IPAddress[] addresses, CancellationToken attempt)
    {
        lock (m_Lock)
        {
            RestartTimer(attempt);
            m_IpAddresses = addresses;
            return addresses[m_AttemptCount % addresses.Length];
        }
    }

    private async Task SendRequest(IPAddress address, CancellationToken attempt)
    {
        using var socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        socket.ReceiveTimeout = socket.SendTimeout = (int)(TimeoutDuration / 2f) * 1000;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        await socket.ConnectAsync(address, m_Port, attempt);
        RestartTimer(attempt);

        var question = new NtpDatagram(NtpDatagram.eMode.CLIENT, NtpDatagram.eVersion.V4, NtpDatagram.eLeapIndicator.NO_WARNING);
        await socket.SendAsync(question.Bytes, attempt);
        RestartTimer(attempt);

        // one byte more, or an answer that is too long would be cut to size
        byte[] answer = new byte[NtpDatagram.LENGTH + 1];
        try
        {
            OnSocketReceive(answer[..await socket.ReceiveAsync(answer, attempt)], attempt);
        }
        catch (SocketException)
        {
            OnSocketReceive([], attempt);
        }
    }

    private void OnSocketReceive(byte[] answer, CancellationToken attempt)
    {
        lock (m_Lock)
        {
            attempt.ThrowIfCancellationRequested();
            m_Timer.Stop();
            if (answer.Length == NtpDatagram.LENGTH && new NtpDatagram(answer) is { TellsTheTime: true } datagram)
            {
                Result = EPOCH + TimeSpan.FromMilliseconds((long)datagram.TransmitTimestamp);
                m_DidReceiveResponse = true;
            }
            else
            {
                OnTimeoutElapsed();
            }
        }
    }

    private void RestartTimer(CancellationToken attempt)
    {
        lock (m_Lock)
        {
            attempt.ThrowIfCancellationRequested();
            m_Timer.Restart();
        }
    }

    /// <summary>An attempt has failed. Called under the lock.</summary>
    private void OnTimeoutElapsed()
    {
        m_Attempt?.Cancel();
        m_DidTimeoutOccur = ++m_AttemptCount >= AttemptCountMax;
        if (m_DidTimeoutOccur)
            return;
        m_IsRequestActive = false;
        Send();
    }
}
