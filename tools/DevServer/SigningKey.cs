using System.Security.Cryptography;
using System.Text;

namespace DevServer;

/// <summary>The pair with which documents are signed. It is made on the first run and kept, so that the game's cached copies stay good.</summary>
public sealed class SigningKey : IDisposable
{
    public const string FILE_NAME = "private-key.pem";

    private readonly RSA m_Pair = RSA.Create(2048);

    public SigningKey(string path)
    {
        if (!File.Exists(path))
        {
            Server.Replace(path, m_Pair.ExportRSAPrivateKeyPem());
            return;
        }
        try
        {
            m_Pair.ImportFromPem(File.ReadAllText(path));
        }
        catch (ArgumentException e)
        {
            throw new CryptographicException($"{path} holds no key. Delete it to have a new one made.", e);
        }
    }

    public string PublicXml => m_Pair.ToXmlString(includePrivateParameters: false);

    /// <summary>The text, U+0000 and its signature.</summary>
    public string Sign(string ascii)
    {
        lock (m_Pair)
            return ascii + '\0' + Convert.ToBase64String(m_Pair.SignData(Encoding.ASCII.GetBytes(ascii), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    public void Dispose() => m_Pair.Dispose();
}
