using System.Net;
using System.Net.Security;
using System.Text;

namespace Vantor;

/// <summary>
/// One question to a web server: fill it in, <see cref="Send"/> it, and read the answer when it is done. The answer
/// comes to the main thread at the start of a frame.
/// </summary>
public sealed class WebRequest(string method, string address, byte[]? body = null) : Operation
{
    private const int BLOCK = 32 * 1024;

    private static readonly HttpClient s_Client = MakeClient(null);

    private long m_ReceivedBytes;
    private bool m_IsSent;

    public static WebRequest Get(string address) => new("GET", address);

    /// <summary>Sent along, "Content-Type" included.</summary>
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>For the whole answer; 0 waits for ever.</summary>
    public float TimeoutSeconds { get; set; } = 60f;

    /// <summary>
    /// Decides alone whether the server may be trusted, by its certificate as it came (DER). Called on another thread.
    /// Without it the system's own rules hold.
    /// </summary>
    public Func<byte[], bool>? AcceptCertificate { get; set; }

    /// <summary>The server's status such as 200 or 404; 0 without an answer.</summary>
    public int Status { get; private set; }

    /// <summary>No answer, or only a part of it: no connection, a refused certificate, the time ran out.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The server has answered, with a status of 400 or more.</summary>
    public bool IsHttpError => Status >= 400;

    /// <summary>What went wrong, for the log; null when nothing did.</summary>
    public string? Error { get; private set; }

    public byte[] Body { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Body);

    /// <summary>Grows while the answer arrives.</summary>
    public long ReceivedBytes => Interlocked.Read(ref m_ReceivedBytes);

    public void Send()
    {
        if (m_IsSent)
            throw new InvalidOperationException($"The request to {address} has been sent already: make a new one.");
        m_IsSent = true;
        var mainThread = MainThread.Current;
        Task.Run(async () =>
        {
            var answer = await Ask();
            mainThread.Post(() => Finish(answer));
        });
    }

    private void Finish(Answer answer)
    {
        Status = answer.Status;
        Body = answer.Body;
        IsNetworkError = answer.Failure is not null;
        Error = answer.Failure ?? (IsHttpError ? $"HTTP {Status}" : null);
        Complete();
    }

    private async Task<Answer> Ask()
    {
        var own = AcceptCertificate is null ? null : MakeClient(AcceptCertificate);
        using var patience = new CancellationTokenSource(TimeoutSeconds > 0f ? TimeSpan.FromSeconds(TimeoutSeconds) : Timeout.InfiniteTimeSpan);
        int status = 0;
        try
        {
            using var question = MakeQuestion();
            using var response = await (own ?? s_Client).SendAsync(question, HttpCompletionOption.ResponseHeadersRead, patience.Token);
            status = (int)response.StatusCode;
            return new(status, await Receive(response.Content, patience.Token), null);
        }
        catch (OperationCanceledException)
        {
            return new(status, [], $"No complete answer within {TimeoutSeconds} seconds.");
        }
        catch (Exception e)
        {
            // whatever it was: somebody waits for the end of this request
            return new(status, [], e.InnerException is null ? e.Message : $"{e.Message} {e.InnerException.Message}");
        }
        finally
        {
            own?.Dispose();
        }
    }

    private HttpRequestMessage MakeQuestion()
    {
        var question = new HttpRequestMessage(new HttpMethod(method), new Uri(address, UriKind.Absolute));
        if (body is not null)
            question.Content = new ByteArrayContent(body);
        foreach (var (name, value) in Headers)
        {
            if (!question.Headers.TryAddWithoutValidation(name, value))
                question.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return question;
    }

    private async Task<byte[]> Receive(HttpContent content, CancellationToken patience)
    {
        using var all = new MemoryStream();
        await using var stream = await content.ReadAsStreamAsync(patience);
        var block = new byte[BLOCK];
        int count;
        while ((count = await stream.ReadAsync(block, patience)) > 0)
        {
            all.Write(block, 0, count);
            Interlocked.Add(ref m_ReceivedBytes, count);
        }
        return all.ToArray();
    }

    private static HttpClient MakeClient(Func<byte[], bool>? accept)
    {
        // nothing that a server stores on one visit is told to it on the next
        var handler = new SocketsHttpHandler { UseCookies = false, AutomaticDecompression = DecompressionMethods.All };
        if (accept is not null)
            handler.SslOptions = new SslClientAuthenticationOptions
            {
                RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate is not null && accept(certificate.GetRawCertData()),
            };
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private readonly record struct Answer(int Status, byte[] Body, string? Failure);
}
