using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Text;

namespace Vantor;

/// <summary>
/// One question to a web server: fill it in, <see cref="Send"/> it, and read the answer when it is done. The answer
/// comes to the main thread at the start of a frame. Only https is spoken, or http with this machine.
/// </summary>
public sealed class WebRequest(string method, string address, byte[]? body = null) : Operation
{
    /// <summary>A <see cref="MostBytes"/> for whole archives.</summary>
    public const long MOST_ARCHIVE_BYTES = 200L << 20;

    private const int BLOCK = 32 * 1024;

    private static readonly HttpClient s_Client = WebConnections.MakeClient(null);
    private static readonly EngineLocal<int> s_SentCount = new();

    private readonly CancellationTokenSource m_Abort = new();
    private long m_ReceivedBytes;
    private long m_ExpectedBytes;
    private volatile int m_SentBytes;
    private bool m_IsSent;

    public static WebRequest Get(string address) => new("GET", address);

    /// <summary>Whether the game may ask there. Nobody must be able to listen in: it is https, or http with this machine.</summary>
    public static bool IsAllowed(string? address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && IsAllowed(uri);

    /// <inheritdoc cref="IsAllowed(string)"/>
    internal static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <summary>
    /// The address as the log and statistics may name it: without password and query, where tokens and the player's ids stand.
    /// Empty for what is no address.
    /// </summary>
    public static string NameOf(string? address)
        => Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped) : "";

    /// <summary>All that this engine has ever sent.</summary>
    internal static int SentCount => s_SentCount.Value;

    /// <summary>Not for the log, which takes its <see cref="NameOf"/>.</summary>
    public string Address => address;

    /// <summary>Sent along, "Content-Type" included. A line break in a value ends the request as a network error.</summary>
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>For the whole answer; 0 waits for ever.</summary>
    public float TimeoutSeconds { get; set; } = 60f;

    /// <summary>
    /// The answer is held in memory: one that is longer once it is unpacked ends as a network error. Enough for documents and a service's
    /// replies, which take up to two hundred times as much when they are read.
    /// </summary>
    public long MostBytes { get; set; } = 512 << 10;

    /// <summary>
    /// Decides alone whether the server may be trusted, by its certificate as it came (DER). Called on another thread.
    /// Without it the system's own rules hold.
    /// </summary>
    public Func<byte[], bool>? AcceptCertificate { get; set; }

    /// <summary>The server's status such as 200 or 404; 0 without an answer.</summary>
    public int Status { get; private set; }

    /// <summary>No answer, or only a part of it: no connection, a refused certificate, the time ran out.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>There was more than <see cref="MostBytes"/>. That is a network error too.</summary>
    public bool IsTooLarge { get; private set; }

    /// <summary>The server has answered, but with no success: a refusal, or a redirect that leads nowhere.</summary>
    public bool IsHttpError => Status is not (0 or (>= 200 and < 300));

    /// <summary>Asking again won't help. With 429 it does, later.</summary>
    public bool IsRefused => Status is >= 400 and < 500 and not 429;

    /// <summary>A redirect has left the body behind. That is a network error without a status, whatever is said at the new address.</summary>
    public bool HasLostBody { get; private set; }

    /// <summary>What went wrong, for the log; null when nothing did. It may name the player's proxy.</summary>
    public string? Error { get; private set; }

    /// <summary>The same for statistics, which may hold nothing of the player's own network.</summary>
    public string? ErrorKind => IsNetworkError && !IsTooLarge ? "NetworkError" : Error;

    /// <summary>Those of the answer, in any letter case; the values of one name are joined by commas.</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders { get; private set; } = new Dictionary<string, string>();

    public byte[] Body { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Body);

    /// <summary>Grows while the answer arrives.</summary>
    public long ReceivedBytes => Interlocked.Read(ref m_ReceivedBytes);

    /// <summary>0 to 1. It stays 0 until the end where the server doesn't tell the length.</summary>
    public float DownloadProgress
        => IsDone ? 1f : Interlocked.Read(ref m_ExpectedBytes) is > 0 and var expected ? Math.Min(1f, (float)ReceivedBytes / expected) : 0f;

    /// <summary>0 to 1.</summary>
    public float UploadProgress => IsDone ? 1f : body is { Length: > 0 } ? (float)m_SentBytes / body.Length : 0f;

    public void Send()
    {
        if (m_IsSent)
            throw new InvalidOperationException("This request has been sent already: make a new one.");
        m_IsSent = true;
        s_SentCount.Value++;
        MainThread.Current.Await(Task.Run(Ask), Finish);
    }

    /// <summary>Ends the request at once, as a network error. One that is done stays as it is.</summary>
    public void Abort()
    {
        m_Abort.Cancel();
        Finish(new(0, [], [], "Request aborted"));
    }

    private void Finish(Answer answer)
    {
        if (IsDone)
            return;
        Status = answer.Status;
        ResponseHeaders = answer.Headers;
        Body = answer.Body;
        HasLostBody = answer.HasLostBody;
        IsNetworkError = answer.Failure is not null;
        Error = answer.Failure ?? (IsHttpError ? $"HTTP {Status}" : null);
        Complete();
    }

    private async Task<Answer> Ask()
    {
        using var question = new HttpRequestMessage();
        var answer = await Ask(question);

        // the client follows 301, 302 and 303 by making a GET of the question
        return body is not null && question is { RequestUri: not null, Content: null }
            ? new(0, [], [], "The server redirects to another address, and the body would not go along.", HasLostBody: true)
            : answer;
    }

    private async Task<Answer> Ask(HttpRequestMessage question)
    {
        using var own = AcceptCertificate is null ? null : WebConnections.MakeClient(AcceptCertificate);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(m_Abort.Token);
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        int status = 0;
        try
        {
            if (TimeoutSeconds > 0f)
                patience.CancelAfter(TimeSpan.FromSeconds(TimeoutSeconds));
            FillIn(question);
            using var response = await (own ?? s_Client).SendAsync(question, HttpCompletionOption.ResponseHeadersRead, patience.Token);
            status = (int)response.StatusCode;
            foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
                headers[name] = values.ToString();
            Interlocked.Exchange(ref m_ExpectedBytes, response.Content.Headers.ContentLength ?? 0);
            return new(status, headers, await Receive(response.Content, patience.Token), null);
        }
        catch (OperationCanceledException)
        {
            return new(status, headers, [], $"No complete answer within {TimeoutSeconds} seconds.");
        }
        catch (Exception e) when (e is HttpRequestException { HttpRequestError: HttpRequestError.InvalidResponse } or HttpIOException { HttpRequestError: HttpRequestError.InvalidResponse })
        {
            // .NET quotes it: a hotel's login page, say, which may repeat the address with the player's id
            return new(status, headers, [], "The answer is no HTTP.");
        }
        catch (Exception e)
        {
            // whatever it was: somebody waits for the end of this request
            string cause = e.InnerException is { } inner && !e.Message.Contains(inner.Message) ? " " + inner.Message : "";
            return new(status, headers, [], e.Message + cause);
        }
    }

    private void FillIn(HttpRequestMessage question)
    {
        (question.Method, question.RequestUri) = (new HttpMethod(method), new Uri(address, UriKind.Absolute));
        if (body is not null)
            question.Content = new Upload(body, this);
        foreach (var (name, value) in Headers)
        {
            // what follows the break would be a header of its own
            if (value.AsSpan().ContainsAny('\r', '\n', '\0'))
                throw new FormatException($"The value of the header '{name}' holds a line break or a zero.");
            if (!question.Headers.TryAddWithoutValidation(name, value))
                question.Content?.Headers.TryAddWithoutValidation(name, value);
        }
    }

    private async Task<byte[]> Receive(HttpContent content, CancellationToken patience)
    {
        await using var stream = await content.ReadAsStreamAsync(patience);

        // in pieces: one buffer that doubles would leave twice its size behind, and large garbage is seldom collected
        var pieces = new Pipe(new PipeOptions(pauseWriterThreshold: 0, minimumSegmentSize: BLOCK));
        try
        {
            int count;
            while ((count = await stream.ReadAsync(pieces.Writer.GetMemory(), patience)) > 0)
            {
                IsTooLarge = Math.Max(ReceivedBytes + count, m_ExpectedBytes) > MostBytes;
                if (IsTooLarge)
                    throw new InvalidDataException($"The answer is too large: it may have {MostBytes} bytes at most.");
                pieces.Writer.Advance(count);
                Interlocked.Add(ref m_ReceivedBytes, count);
            }
            pieces.Writer.Complete();
            return (await pieces.Reader.ReadAsync(patience)).Buffer.ToArray();
        }
        finally
        {
            pieces.Writer.Complete();
            pieces.Reader.Complete();
        }
    }

    /// <summary>Counts what has been handed to the connection.</summary>
    private sealed class Upload(byte[] bytes, WebRequest request) : ByteArrayContent(bytes)
    {
        private readonly byte[] m_Bytes = bytes;

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken patience)
        {
            for (int sent = 0; sent < m_Bytes.Length;)
            {
                int count = Math.Min(BLOCK, m_Bytes.Length - sent);
                await stream.WriteAsync(m_Bytes.AsMemory(sent, count), patience);
                request.m_SentBytes = sent += count;
            }
        }

        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context)
            => SerializeToStreamAsync(stream, context, CancellationToken.None);
    }

    private readonly record struct Answer(int Status, Dictionary<string, string> Headers, byte[] Body, string? Failure, bool HasLostBody = false);
}
