using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantor;

public sealed class WebRequestTests : IDisposable
{
    private readonly HttpListener m_Server = Listen();
    private readonly string m_Address;
    private readonly TaskCompletionSource m_Release = new();

    public WebRequestTests()
    {
        m_Address = m_Server.Prefixes.Single();
        _ = Serve();
    }

    public void Dispose()
    {
        m_Release.TrySetResult();
        m_Server.Close();
    }

    [Theory]
    [InlineData("GET", "hello", 200, "GET text/x ", false, false)]
    [InlineData("PUT", "hello", 200, "PUT text/x body", false, false)]
    [InlineData("GET", "circle", 302, "GET text/x ", false, true)]
    [InlineData("POST", "missing", 404, "POST text/x body", false, true)]
    public void Answers_tell_success_and_refusal(string method, string path, int status, string text, bool isNetworkError, bool isHttpError)
    {
        using var test = new TestEngine();
        var request = new WebRequest(method, m_Address + path, method == "GET" ? null : "body"u8.ToArray()) { Headers = { ["Content-Type"] = "text/x", ["X-Kind"] = "text/x" } };
        int completed = 0;
        request.Completed += () => completed++;
        request.Send();
        Wait(test, request);

        Assert.Equal((status, text, isNetworkError, isHttpError, 1), (request.Status, request.Text, request.IsNetworkError, request.IsHttpError, completed));
        Assert.Equal(isHttpError, request.Error is not null);
        Assert.Equal(text.Length, request.ReceivedBytes);
        Assert.Equal("kitten", request.ResponseHeaders["x-pet"]);
    }

    [Theory]
    [InlineData("1\r\nCookie: evil")]
    [InlineData("1\nCookie: evil")]
    [InlineData("1\r")]
    public void A_line_break_in_a_header_is_not_sent(string value)
    {
        using var test = new TestEngine();
        var request = new WebRequest("POST", m_Address, [1]) { Headers = { ["X-Kind"] = value } };
        request.Send();
        Wait(test, request);
        Assert.True(request is { IsNetworkError: true, Status: 0, HasLostBody: false });
        Assert.Contains("line break", request.Error);
    }

    [Theory]
    [InlineData("slow", 4)]
    [InlineData("packed", null)]
    public void An_answer_that_grows_too_large_is_not_waited_for(string path, int? mostBytes)
    {
        using var test = new TestEngine();
        var request = WebRequest.Get(m_Address + path);
        request.MostBytes = mostBytes ?? request.MostBytes;
        request.Send();
        Wait(test, request);
        Assert.True(request is { IsNetworkError: true, Body: [] });
        Assert.Contains("too large", request.Error);
    }

    [Fact]
    public void A_slow_answer_tells_what_has_come_and_can_run_out_of_time()
    {
        using var test = new TestEngine();
        var late = new WebRequest("GET", m_Address + "slow") { TimeoutSeconds = 0.3f };
        var patient = WebRequest.Get(m_Address + "slow");
        late.Send();
        patient.Send();
        Assert.True(SpinWait.SpinUntil(() => patient.ReceivedBytes == 5, 20_000));
        Wait(test, late);
        Assert.True(late is { IsNetworkError: true, IsHttpError: false });
        Assert.False(patient.IsDone);

        m_Release.SetResult();
        Wait(test, patient);
        Assert.Equal("firstlast!", patient.Text);
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("file:///etc/passwd")]
    [InlineData("not an address")]
    public void What_cannot_be_reached_is_a_network_error(string address)
    {
        using var test = new TestEngine();
        var request = WebRequest.Get(address);
        request.Send();
        Assert.False(request.IsDone);
        Wait(test, request);
        Assert.True(request is { IsNetworkError: true, IsHttpError: false, Status: 0, Error.Length: > 0 });
    }

    [Fact]
    public void An_aborted_request_ends_at_once_and_only_once()
    {
        using var test = new TestEngine();
        var request = new WebRequest("PUT", m_Address + "slow", new byte[1000]);
        int completed = 0;
        request.Completed += () => completed++;
        request.Send();
        test.WaitUntil(() => request.ReceivedBytes == 5);
        Assert.Equal((1f, 0.5f), (request.UploadProgress, request.DownloadProgress));

        request.Abort();
        Assert.True(request.IsDone);
        test.RunOnline(0.1);
        Assert.Equal((true, "Request aborted", 1), (request.IsNetworkError, request.Error, completed));
    }

    [Theory]
    [InlineData("http://0.0.0.0:1/?id=secret", "https only")]
    [InlineData("HERE/away", "https only")]
    [InlineData("https://server.INVALID./?id=secret", "leads nowhere")]
    public void What_must_not_be_asked_is_refused_before_any_connection(string address, string reason)
    {
        using var test = new TestEngine();
        var request = WebRequest.Get(address.Replace("HERE/", m_Address));
        request.Send();
        Wait(test, request);
        Assert.Contains(reason, request.Error);
        Assert.DoesNotContain("secret", request.Error);
    }

    [Theory]
    [InlineData("http://127.0.0.1:8470/", true)]
    [InlineData("https://localhost/", true)]
    [InlineData("http://[::1]/", true)]
    [InlineData("http://example.org/", true)]
    [InlineData("https://server.invalid/", true)]
    [InlineData("https://example.org/", false)]
    public void A_proxy_gets_only_what_may_leave_the_machine(string address, bool isBypassed)
        => Assert.Equal(isBypassed, new WebConnections.Proxy(new WebProxy("http://127.0.0.1:1/")).IsBypassed(new Uri(address)));

    [Fact]
    public void A_proxy_keeps_its_network_card_and_loses_its_password()
    {
        var proxy = new WebConnections.Proxy(new WebProxy("http://me:secret@[fe80::1%eth0]:3128")).GetProxy(new Uri("https://example.org/"))!;
        Assert.Equal(("http", "fe80::1%eth0", 3128, ""), (proxy.Scheme, proxy.IdnHost, proxy.Port, proxy.UserInfo));
    }

    [Fact]
    public async Task Https_to_another_host_is_tunnelled_through_the_proxy()
    {
        var patience = TestContext.Current.CancellationToken;
        using var proxy = new TcpListener(IPAddress.Loopback, 0);
        proxy.Start();
        using var client = WebConnections.MakeClient(null, new WebProxy($"http://{proxy.LocalEndpoint}"));
        var asking = client.GetAsync("https://0.0.0.0:9/?id=secret", patience);
        var accepting = proxy.AcceptTcpClientAsync(patience).AsTask();
        Assert.Same(accepting, await Task.WhenAny(asking, accepting));
        using var tunnel = await accepting;
        Assert.Equal("CONNECT 0.0.0.0:9 HTTP/1.1", await new StreamReader(tunnel.GetStream()).ReadLineAsync(patience));
    }

    [Fact]
    public void An_answer_that_cannot_be_unpacked_ends_the_request()
    {
        using var test = new TestEngine();
        var request = WebRequest.Get(m_Address + "garbled");
        request.Send();
        Wait(test, request);
        Assert.True(request is { IsNetworkError: true, Status: 200, Error.Length: > 0 });
    }

    private static void Wait(TestEngine test, WebRequest request)
        => test.StepUntil(() => request.IsDone);

    private static HttpListener Listen()
    {
        for (int tries = 1; ; tries++)
        {
            using var probe = new TcpListener(IPAddress.Loopback, 0);
            probe.Start();
            var server = new HttpListener { Prefixes = { $"http://{probe.LocalEndpoint}/" } };
            probe.Stop();
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException) when (tries < 10)
            {
                // somebody else has taken the free port first
            }
        }
    }

    private async Task Serve()
    {
        while (m_Server.IsListening)
            _ = Answer(await m_Server.GetContextAsync());
    }

    private async Task Answer(HttpListenerContext context)
    {
        using var response = context.Response;
        if (context.Request.Url!.AbsolutePath == "/slow")
        {
            response.ContentLength64 = 10;
            await response.OutputStream.WriteAsync("first"u8.ToArray());
            await response.OutputStream.FlushAsync();
            await m_Release.Task;
            await response.OutputStream.WriteAsync("last!"u8.ToArray());
            return;
        }
        if (context.Request.Url.AbsolutePath == "/garbled")
        {
            response.AddHeader("Content-Encoding", "gzip");
            await response.OutputStream.WriteAsync("this is no gzip"u8.ToArray());
            return;
        }
        if (context.Request.Url.AbsolutePath == "/packed")
        {
            response.AddHeader("Content-Encoding", "gzip");
            await using var packer = new GZipStream(response.OutputStream, CompressionLevel.Optimal);
            await packer.WriteAsync(new byte[2 << 20]);
            return;
        }
        if (context.Request.Url.AbsolutePath == "/away")
        {
            response.Redirect(m_Address.Replace("127.0.0.1", "0.0.0.0"));
            return;
        }
        response.AddHeader("X-Pet", "kitten");
        string body = await new StreamReader(context.Request.InputStream).ReadToEndAsync();
        response.StatusCode = context.Request.Url.AbsolutePath == "/missing" ? 404 : 200;
        if (context.Request.Url.AbsolutePath == "/circle")
            response.Redirect(m_Address + "circle");
        string kind = context.Request.HttpMethod == "GET" ? context.Request.Headers["X-Kind"]! : context.Request.ContentType!;
        await response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes($"{context.Request.HttpMethod} {kind} {body}"));
    }
}
