/*
 * Tests NtpClient, NtpClientRequest and ValidatedTime against a time server on the loopback
 * address. Serve runs in the background and answers well-formed questions with the bytes in
 * m_Answer once m_Delay is over, while the tests drive the frames and collect what the client
 * reports in m_Heard. The fields shared between Serve and the tests are volatile because they are
 * used from different threads. A last test swaps this server for a real chronyd process, if there
 * is one.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using KorvoStudios.Utilities.Timing;

namespace Game;

public sealed class NetworkTimeTests : IDisposable
{
    private static readonly DateTime s_Midnight = new(2030, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Port 0 lets the system choose a free port, which the Port property reads back.
    /// </summary>
    private readonly UdpClient m_Server = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly string m_Folder = Directory.CreateTempSubdirectory("time").FullName;
    private readonly List<string> m_Heard = [];
    /// <summary>
    /// While this is null the server counts questions but stays silent.
    /// </summary>
    private volatile byte[]? m_Answer;
    private volatile int m_Questions;
    private volatile Task m_Delay = Task.CompletedTask;

    /// <summary>
    /// Nobody awaits Serve. Its endless loop ends when Dispose closes the socket, which makes the
    /// pending ReceiveAsync throw.
    /// </summary>
    public NetworkTimeTests() => _ = Task.Run(Serve);

    private int Port => ((IPEndPoint)m_Server.Client.LocalEndPoint!).Port;

    private Servers Servers => new() { Time = $"127.0.0.1:{Port}" };

    public void Dispose()
    {
        m_Server.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    private async Task Serve()
    {
        while (true)
        {
            var question = await m_Server.ReceiveAsync();
            // A question counts if it has 48 bytes, starts with 0x23 (bits 00 100 011: no leap
            // warning, version 4, client) and is zero everywhere else. Any other packet gets no
            // answer and is missing from m_Questions.
            if (question.Buffer is not [0x23, .. { Length: 47 } rest] || rest.Any(b => b != 0))
                continue;
            m_Questions++;
            await m_Delay;
            if (m_Answer is { } answer)
                await m_Server.SendAsync(answer, question.RemoteEndPoint);
        }
    }

    private static byte[] Answer(DateTime time, uint fraction = 0, byte first = 0x24, byte stratum = 2, int length = 48)
    {
        byte[] bytes = new byte[60];
        (bytes[0], bytes[1]) = (first, stratum);
        // The transmit time sits at byte 40 as whole seconds since 1900 in the upper 32 bits and a
        // fraction in units of 1/2^32 second in the lower ones, big-endian. The buffer of 60 bytes
        // is cut afterwards, so that answers which are too short or too long can be made as well.
        BinaryPrimitives.WriteUInt64BigEndian(bytes.AsSpan(40), ((ulong)(time - new DateTime(1900, 1, 1)).TotalSeconds << 32) | fraction);
        return bytes[..length];
    }

    private void Ask(NtpClient client) => client.RequestInternetTime(HearTime, HearTimeout, timeout: 1f);

    private void HearTime(DateTime time) => m_Heard.Add(time.ToString("O"));

    private void HearTimeout() => m_Heard.Add("timeout");

    [Theory]
    [InlineData(0x24, 2, 48, 0x80000000, "2030-01-02T00:00:00.5000000Z")]
    [InlineData(0x5C, 15, 48, 0xFFFFFFFF, "2030-01-02T00:00:00.9990000Z")]
    [InlineData(0x24, 0, 48, 0, "timeout")]
    [InlineData(0x24, 16, 48, 0, "timeout")]
    [InlineData(0xE4, 2, 48, 0, "timeout")]
    [InlineData(0x23, 2, 48, 0, "timeout")]
    [InlineData(0x24, 2, 47, 0, "timeout")]
    [InlineData(0x24, 2, 60, 0, "timeout")]
    public void Only_a_server_that_knows_the_time_is_believed(byte first, byte stratum, int length, uint fraction, string expected)
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        // A fraction of 0x80000000 is half of 2^32 and gives .500 s; 0xFFFFFFFF is expected as
        // .999, so the time is cut to milliseconds and not rounded up. The first byte 0x5C (01 011
        // 100) is a version 3 server with a leap warning and is accepted. 0xE4 has leap bits 11,
        // meaning not synchronized, and 0x23 has the mode of a client. Strata 0 and 16 and lengths
        // other than 48 are refused too.
        m_Answer = Answer(s_Midnight, fraction, first, stratum, length);
        var client = new NtpClient("127.0.0.1", Port);
        Ask(client);
        // The second request comes while the first is still open and must cause neither another
        // question nor another report.
        Ask(client);
        engine.WaitUntil(() => m_Heard.Count > 0);
        engine.Run(2);
        Assert.Equal([expected], m_Heard);
        // An unusable answer counts as a failed attempt, so five questions go out before the
        // timeout is reported, while a good answer ends the matter after one.
        Assert.Equal(expected == "timeout" ? 5 : 1, m_Questions);
    }

    [Fact]
    public void A_silent_server_is_given_up_and_can_be_asked_anew()
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        Network.Kind = NetworkKind.Local;
        var client = new NtpClient("127.0.0.1", Port);
        Ask(client);
        engine.StepUntil(() => m_Heard.Count > 0);
        // Five attempts of one second each need about 5 seconds of game time; the upper bound
        // leaves room for pauses between them.
        Assert.InRange(Time.Now, 4.9f, 11f);
        Assert.Single(engine.Lines, line => line.Contains("The time server 127.0.0.1 gives no time"));

        m_Answer = Answer(s_Midnight);
        // The same client must take a new request after its timeout.
        Ask(client);
        engine.WaitUntil(() => m_Heard.Count > 1);
        Assert.Equal(["timeout", s_Midnight.ToString("O")], m_Heard);
    }

    [Fact]
    public void An_answer_that_has_come_while_no_frames_ran_is_asked_for_anew()
    {
        using var engine = new TestEngine();
        UpdateRunner.CreateInstance();
        m_Answer = Answer(s_Midnight);
        var request = new NtpClientRequest("127.0.0.1", Port) { AttemptCountMax = 5, TimeoutDuration = 1f, ResponseReceived = request => HearTime(request.Result) };
        request.Send();
        // No frames run while this spins, so the answer is stored by another thread and
        // ResponseReceived has not been called yet.
        Assert.True(SpinWait.SpinUntil(() => request.Result == s_Midnight, TimeSpan.FromMinutes(1)));

        // Six hours pass on the clock before the next frame. The stored midnight is stale by then,
        // so the request has to drop it and ask again, and 06:00 is the one time heard.
        m_Answer = Answer(s_Midnight.AddHours(6));
        ((ManualClock)Engine.Current.Clock).Advance(6 * 3600);
        engine.WaitUntil(() => m_Heard.Count > 0);
        Assert.Equal([s_Midnight.AddHours(6).ToString("O")], m_Heard);
    }

    [Fact]
    public void The_server_s_time_replaces_the_device_s_and_an_earlier_one_is_ignored_after_a_restart()
    {
        m_Answer = Answer(s_Midnight);
        using (var game = new TestGame(m_Folder, Servers))
        {
            var changes = new List<bool>();
            ValidatedTime.TrustChanged += changes.Add;
            // Until an answer comes, the device's own time is given and marked as not trusted.
            Assert.Equal((Time.UtcNow, false), (ValidatedTime.UtcTime, ValidatedTime.IsTrusted));
            game.WaitUntil(() => changes.Count > 0);
            ((ManualClock)Engine.Current.Clock).UtcNow -= TimeSpan.FromDays(9);
            game.Run(2);
            // The device's clock has just gone back nine days, yet two seconds later the time is
            // midnight plus two seconds: it runs on from the server's answer by elapsed time.
            Assert.Equal((s_Midnight.AddSeconds(2), true), (ValidatedTime.UtcTime, Assert.Single(changes)));
            // The server's time has to be kept encrypted in the save and must not show up in the
            // preferences.
            Assert.Equal((true, false), (SaveManager.Instance.ContainsEncryptedKey("UtcServerTime"), Preferences.Has("UtcServerTime")));
        }

        // The second game reads the first one's save from the same folder. This answer is a day
        // older than the saved one, so it is received and logged but must not earn trust.
        m_Answer = Answer(s_Midnight.AddDays(-1));
        using (var game = new TestGame(m_Folder, Servers))
        {
            game.WaitUntil(() => game.Lines.Exists(line => line.Contains("NTP Time Received: 01/01/2030")));
            Assert.Equal((Time.UtcNow, false), (ValidatedTime.UtcTime, ValidatedTime.IsTrusted));
        }
    }

    [Fact]
    public void A_device_near_the_last_answer_is_trusted_until_six_hours_of_play_have_passed()
    {
        var firstCheck = new TaskCompletionSource();
        (m_Answer, m_Delay) = (Answer(s_Midnight), firstCheck.Task);
        using (var first = new TestGame(m_Folder, Servers))
        {
            // the run's first check is over before the answer comes
            first.Step(2);
            // Releases the answer that Serve has been holding back through m_Delay.
            firstCheck.SetResult();
            first.WaitUntil(() => ValidatedTime.IsTrusted);
        }

        // No servers are passed here, unlike in the first game.
        using var game = new TestGame(m_Folder);
        var clock = (ManualClock)Engine.Current.Clock;
        var label = new SceneObject("Time").Add<ValidatedTimeDebugGUI>();
        Color ColourAfter(int seconds)
        {
            // the window is in the background, and the device's clock is set back meanwhile
            Engine.Current.SetFocus(false);
            clock.Advance(seconds);
            // One hour after the last answer is near enough to raise no doubt, so the colour
            // depends on the seconds advanced above.
            clock.UtcNow = s_Midnight.AddHours(1);
            Engine.Current.SetFocus(true);
            game.Step(2);
            return label.GetInChildren<TextMesh>()!.Color;
        }
        // The calls share one clock and their seconds add up to 0, 21010 and 21310, so their order
        // matters.
        Assert.Equal([Color.Green, Color.Green, Color.Red], [ColourAfter(0), ColourAfter(6 * 3600 - 590), ColourAfter(300)]);
        Assert.Equal("21600", SaveManager.Instance.Load("SecondsSinceServerResponse", ""));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_real_time_server_is_understood_and_refused_while_it_is_not_synchronized(bool isSynchronized)
    {
        string? named = Environment.GetEnvironmentVariable("CHRONYD");
        string program = named ?? Path.Combine(DevServer.ServerOptions.Repository, "artifacts/chrony/usr/sbin/chronyd");
        // A program named by CHRONYD is never skipped: if it is missing, the start fails and so
        // does the test.
        Assert.SkipWhen(named == null && (OperatingSystem.IsWindows() || !File.Exists(program)), "There is no chronyd: .ci/run fetches it, or CHRONYD names it.");
        int port = Port;
        // Frees the port for chronyd, which has to listen on the same number. Dispose closes the
        // socket a second time, which UdpClient allows.
        m_Server.Dispose();
        string[] directives = [$"port {port}", "bindaddress 127.0.0.1", "allow 127.0.0.1", "cmdport 0", "bindcmdaddress /", $"pidfile {m_Folder}/pid"];
        // The option -x keeps chronyd from setting this machine's clock, -U lets it run without
        // root and -d keeps it in the foreground, so that it can be killed below. With "local
        // stratum 8" it claims to be synchronized although it has no source.
        string[] arguments = ["-4", "-U", "-x", "-d", "-u", Environment.UserName, .. directives, .. isSynchronized ? ["local stratum 8"] : Array.Empty<string>()];
        using var chrony = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
        try
        {
            // Waits until chronyd answers, so that a slow start cannot pass for a refusal.
            Assert.Equal(isSynchronized ? 8 : 0, AwaitFirstAnswer(port).Stratum);
            using var engine = new TestEngine();
            UpdateRunner.CreateInstance();
            var before = DateTime.UtcNow;
            DateTime? time = null;
            new NtpClient("127.0.0.1", port).RequestInternetTime(answer => time = answer, HearTimeout, timeout: 1f);
            engine.WaitUntil(() => time != null || m_Heard.Count > 0);
            Assert.Equal(isSynchronized, time != null);
            // After a refusal time is null and before takes its place, so this range tests
            // something only when an answer was accepted.
            Assert.InRange(time ?? before, before.AddSeconds(-1), DateTime.UtcNow.AddSeconds(1));
        }
        finally
        {
            chrony.Kill();
            // The process must be gone before Dispose deletes the folder that holds its pid file.
            chrony.WaitForExit();
        }
    }

    private static NtpDatagram AwaitFirstAnswer(int port)
    {
        using var probe = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var question = new NtpDatagram(NtpDatagram.eMode.CLIENT, NtpDatagram.eVersion.V4, NtpDatagram.eLeapIndicator.NO_WARNING);
        IPEndPoint? server = new(IPAddress.Loopback, port);
        // A question sent before chronyd listens is lost, so it is sent again until an answer can
        // be read within 50 ms, for a minute at most.
        Assert.True(SpinWait.SpinUntil(
            () => probe.Send(question.Bytes, server) > 0 && probe.Client.Poll(TimeSpan.FromMilliseconds(50), SelectMode.SelectRead), TimeSpan.FromMinutes(1)));
        return new NtpDatagram(probe.Receive(ref server));
    }
}
