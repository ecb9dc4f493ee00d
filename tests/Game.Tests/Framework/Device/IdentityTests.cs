using System.Collections;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.Pkcs;
using System.Security.Cryptography.X509Certificates;

namespace Game;

public sealed class IdentityTests(IdentityTests.Certificates certificates) : IClassFixture<IdentityTests.Certificates>, IDisposable
{
    private readonly TestEngine m_Test = new();

    public void Dispose() => m_Test.Dispose();

    // a host: its answer, and whether it holds the right key
    [Theory]
    [InlineData(NetworkKind.Local, true, "200+")]
    [InlineData(NetworkKind.Local, true, "404+ 200+")]
    [InlineData(NetworkKind.Local, false, "200- 404+")]
    [InlineData(NetworkKind.Local, false, "")]
    [InlineData(NetworkKind.Carrier, false, "200+")]
    [InlineData(NetworkKind.None, false, "200+")]
    public void A_test_device_is_known_by_the_makers_network(NetworkKind kind, bool expected, string hosts)
    {
        var servers = hosts.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(host => new TlsServer(host[..3], host[3] == '+' ? certificates.Own : certificates.Foreign)).ToList();
        Configure([.. servers.Select(server => server.Address)]);
        int completed = 0;
        Device.FileRequestComplete += () => completed++;

        Network.Kind = kind;
        Device.UpdateStatus();
        Assert.Equal(kind == NetworkKind.Local && hosts.Length > 0 ? 0 : 1, completed);
        Device.UpdateStatus();
        m_Test.StepUntil(() => completed > 0);
        Assert.Equal(expected, Device.IsInternal);

        // found once, it isn't looked for again
        servers.ForEach(server => server.Dispose());
        int before = completed;
        if (expected)
            Device.UpdateStatus();
        Assert.Equal(expected ? before + 1 : before, completed);
    }

    [Fact]
    public void The_makers_network_is_looked_for_again_once_a_document_names_it()
    {
        m_Test.Dispose();
        using var host = new TlsServer("200", certificates.Own);
        using var server = new TestServer(usesSamples: false);
        server.Publish("LocalNetwork", Describe([host.Address]));
        server.Publish("NativeWebView", """{"Filters": {"InternalDeviceFilter": {"Content": [{"Overrides": {"Blacklist": ["a.example"]}}]}}}""");
        using var game = new TestGame(servers: server.Servers);
        Network.Kind = NetworkKind.Local;
        game.RunOnline(5);
        Assert.Equal((true, "a.example"), (Device.IsInternal, NativeWebViewManager.Instance.m_Configuration!.Blacklist));
    }

    [Fact]
    public void Hosts_without_an_encrypted_connection_prove_nothing()
    {
        Configure(["http://127.0.0.1:1/internaldevice.json"]);
        Network.Kind = NetworkKind.Local;
        int completed = 0;
        Device.FileRequestComplete += () => completed++;
        Device.UpdateStatus();
        Assert.Equal((1, false), (completed, Device.IsInternal));
    }

    [Fact]
    public void A_test_device_is_known_by_its_file()
    {
        Assert.False(Device.IsInternal);
        Assert.True(Utils.CreateLocalFile(".KorvoGameFiles", "internaldevice.json", ""));
        Assert.True(Device.IsInternal);
    }

    [Theory]
    [InlineData("id-ID", "id_ID")]
    [InlineData("zh-Hant-TW", "zh_Hant_TW")]
    [InlineData("sr-Latn-RS", "sr_RS_Latn")]
    [InlineData("", "en_US")]
    public void The_hardware_locale_is_the_systems(string language, string expected)
    {
        System.Globalization.CultureInfo.CurrentUICulture = new(language);
        Assert.Equal(expected, HardwareManager.Instance.HardwareLocale);
        Assert.Equal(expected, HardwareManager.Normalize(DeviceInfo.PlatformLocale.Replace("id_", "in_")));
    }

    [Theory]
    [InlineData("Android OS 8.1.0 / API-27", "8.1.0", 0f)]
    [InlineData("iOS 12.4", "iOS 12.4", 12f)]
    [InlineData("iPhone OS 9.3.5", "iPhone OS 9.3.5", 9f)]
    public void Versions_are_read_from_the_systems_description(string system, string version, float major)
        => Assert.Equal((version, major), (HardwareManager.OSVersionOf(system), HardwareManager.iOSVersionOf(system)));

    [Fact]
    public void What_is_centred_stays_so_beside_a_notch()
    {
        Assert.Equal((Vector2.Zero, Vector2.One), (ScreenSafeArea.NormalizedSymmetricInsets, ScreenSafeArea.NormalizedSymmetricSize));
        Assert.Equal(new Vector2(0.022f, 0.1f), ScreenSafeArea.GetSymmetricInsets(new(44f, 50f, 1956f, 850f), new(2000f, 1000f)) / new Vector2(2000f, 1000f));
    }

    private void Configure(string[] hosts) => NetworkFileRequest.Configuration.LoadFromJsonString(Describe(hosts));

    private string Describe(string[] hosts)
        => KorvoJson.jsonEncode(new Hashtable { ["HostUrls"] = new ArrayList(hosts), ["PublicKey"] = certificates.Own.GetPublicKeyString() })!;

    /// <summary>Windows keeps their keys on the disk until they are disposed.</summary>
    public sealed class Certificates : IDisposable
    {
        // in this order, since Wine knows only the key that came last
        public X509Certificate2 Foreign { get; } = Make();

        public X509Certificate2 Own { get; } = Make();

        public void Dispose()
        {
            Foreign.Dispose();
            Own.Dispose();
        }

        /// <summary>Packed and unpacked, since Windows serves none whose key lies only in memory.</summary>
        private static X509Certificate2 Make()
        {
            using var key = RSA.Create(2048);
            var request = new CertificateRequest("CN=devices", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
            var signer = X509SignatureGenerator.CreateForRSA(key, RSASignaturePadding.Pkcs1);
            using var certificate = request.Create(request.SubjectName, signer, DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1), [1]);
            var content = new Pkcs12SafeContents();
            content.AddCertificate(certificate);
            content.AddKeyUnencrypted(key);
            var pack = new Pkcs12Builder();
            pack.AddSafeContentsUnencrypted(content);
            pack.SealWithMac("", HashAlgorithmName.SHA256, 1);
            return X509CertificateLoader.LoadPkcs12(pack.Encode(), "");
        }
    }

    /// <summary>Answers every request with the same status.</summary>
    private sealed class TlsServer : IDisposable
    {
        private readonly TcpListener m_Listener = new(IPAddress.Loopback, 0);
        private readonly X509Certificate2 m_Certificate;
        private readonly string m_Status;

        public TlsServer(string status, X509Certificate2 certificate)
        {
            (m_Status, m_Certificate) = (status, certificate);
            m_Listener.Start();
            Address = $"https://{m_Listener.LocalEndpoint}/internaldevice.json";
            _ = Serve();
        }

        public string Address { get; }

        public void Dispose() => m_Listener.Dispose();

        private async Task Serve()
        {
            while (true)
            {
                using var client = await m_Listener.AcceptTcpClientAsync();
                await using var stream = new SslStream(client.GetStream());
                try
                {
                    await stream.AuthenticateAsServerAsync(m_Certificate);
                    await stream.ReadAtLeastAsync(new byte[16], 16);
                    await stream.WriteAsync(System.Text.Encoding.ASCII.GetBytes($"HTTP/1.1 {m_Status} Answer\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"));
                }
                catch (Exception e) when (e is IOException or AuthenticationException)
                {
                    // the client doesn't trust this key
                }
            }
        }
    }
}
