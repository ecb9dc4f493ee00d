using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace Korvo.Advertisements.Security;

/// <summary>A service's key file: its identifiers, and a hash that tells whether they are the ones that were shipped.</summary>
public sealed class MasterKey
{
    private readonly KeyInfo? m_LiveKeysInfo;
    private string m_ComputedHash = "";

    /// <param name="path">Of a text among the resources.</param>
    public MasterKey(string path)
    {
        if (path.Length > 0 && Resources.Load<TextAsset>(path) is { } file && KorvoJson.jsonDecode(file.Text) is Hashtable table)
            m_LiveKeysInfo = new([.. (table[Keys.IDS] as ArrayList)?.OfType<string>() ?? Defaults.IDS], table[Keys.HASH] as string ?? Defaults.HASH);
    }

    public sealed record KeyInfo(IReadOnlyList<string> Ids, string Hash);

    /// <summary>There is such a file, and it could be read.</summary>
    public bool IsSupported => m_LiveKeysInfo is not null;

    public IReadOnlyList<string> AppKeys => m_LiveKeysInfo?.Ids ?? Defaults.IDS;

    public void Load(string salt)
    {
        if (AppKeys.Count > 0)
            m_ComputedHash = AdKeyEncryption.SHA1HashStringForUTF8String(salt, string.Concat(AppKeys));
    }

    public bool SecuritySignMatch() => m_LiveKeysInfo is { Hash.Length: > 0 } && m_LiveKeysInfo.Hash == m_ComputedHash;

    public static class Keys
    {
        public const string IDS = "ids";
        public const string HASH = "hash";
    }

    public static class Defaults
    {
        public const string HASH = "";

        public static readonly IReadOnlyList<string> IDS = [];
    }
}

public static class AdKeyEncryption
{
    /// <summary>SHA-512, whatever the name says.</summary>
    public static string SHA1HashStringForUTF8String(string salt, string data)
        => Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(data + salt)));
}
