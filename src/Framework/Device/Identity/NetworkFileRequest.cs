using System.Collections;
using System.Security.Cryptography.X509Certificates;

namespace Korvo.Hardware;

/// <summary>Asks once whether the device hangs on the maker's network: some host there hands out a file and proves who it is.</summary>
public sealed class NetworkFileRequest
{
    private static readonly EngineLocal<NetworkConfiguration> s_Configuration = new(LoadConfiguration);

    public event Action<bool>? RequestComplete;

    internal static NetworkConfiguration Configuration => s_Configuration.Value;

    public void Send()
    {
        // without a key no host could pass, so nobody knocks at the addresses of a player's home
        if (Configuration is { Enabled: true, PublicKey.Length: > 0 } && Network.Kind == NetworkKind.Local)
            UpdateRunner.Instance.StartRoutine(Download(Configuration));
        else
            RequestComplete?.Invoke(false);
    }

    private IEnumerator Download(NetworkConfiguration configuration)
    {
        var certificateHandler = new CertificateHandler(configuration.PublicKey);
        bool success = false;

        // without TLS nobody would ask for the certificate, and any host could pass
        foreach (string address in configuration.HostUrls.Where(address => address.StartsWith("https://", StringComparison.OrdinalIgnoreCase)))
        {
            var request = WebRequest.Get(address);
            request.AcceptCertificate = certificateHandler.ValidateCertificate;
            request.Send();
            yield return request;
            success = request.Status == 200;
            if (success)
                break;
        }
        RequestComplete?.Invoke(success);
    }

    private static NetworkConfiguration LoadConfiguration()
    {
        var configuration = DynamicConfiguration.Create<NetworkConfiguration>();
        configuration.Load();

        // a server's document names the hosts, and comes after the first check
        configuration.Updated += _ => Device.UpdateStatus();
        return configuration;
    }
}

/// <summary>Trusts whoever holds the private half of one key, and nobody else.</summary>
public sealed class CertificateHandler(string publicKey)
{
    /// <param name="data">The certificate (DER).</param>
    public bool ValidateCertificate(byte[] data)
    {
        using var certificate = X509CertificateLoader.LoadCertificate(data);
        string key = certificate.GetPublicKeyString();
        return key.Length > 0 && key == publicKey;
    }
}
