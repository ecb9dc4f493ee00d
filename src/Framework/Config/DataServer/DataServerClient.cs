using System.Security.Cryptography;
using System.Text;
using static Framework.DataServerRequest;

namespace Framework;

/// <summary>
/// Gives every configuration its document: the newest one that the data server has sent and signed, else the one that the game
/// ships. Where no server is named, requests end unanswered and the shipped documents rule.
/// </summary>
public sealed partial class DataServerClient : SingletonComponent<DataServerClient>
{
    public const string GOOGLEPLAY_PLATFORM_NAME = "GooglePlay";
    public const string HASH_ALGORITHM = "SHA256";

    /// <summary>Documents from outside count only with a signature that this key proves.</summary>
    public const string PUBLIC_KEY = "<RSAKeyValue><Modulus>"
        + "twpnNW2taC1jPKbpk2jaJTBeutzO3VtfrRnkFBiC9eVaH1sJm5xuTyBRC70YYXr/kaTalx3hV5u/7skIGPVZ3T1Cc42pMp6zg7IlSA+CP/Mrd6e4cSe"
        + "k8e0moeQJLLv+m10w48hS5vyTya+JoRVDXQzCY0xD4/xv+wEgzW4chl1C+APRhi3BJ4RfJcTbaJtgXgNc1AkX9gi853hX6MzUKpFq3pvoE8nssDK1Nf"
        + "u4WpMy4sWfE8F15KyDxMGvsCGYFU9v24F2eea2vXTpsHomyTDkdhD4rCTeiGuDBL0YiYxavnfs04mIuL8Iii2IWxFlaMYKq0AVOk9VxZDxcyhUTw=="
        + "</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>";

    private const string VERSION_PREFERENCE = "CONFIG_VERSION";
    internal const string CACHE_FOLDER = "DataServerClient";

    private static readonly EngineLocal<DataServerClientLocale> s_Locale = new(() => new DataServerClientLocale());
    private static readonly EngineLocal<DataServerClientCache> s_Cache = new(() => new DataServerClientCache(CachePath, s_Locale.Value));
    private static readonly EngineLocal<RSA> s_RSAVerifier = new(MakeVerifier);
    private static readonly EngineEvent<Action> s_OnDataServerInitialized = new();

    private DataServerClientConfiguration? m_Configuration;

    public enum eRequestError
    {
        UNKNOWN = -1,
        OK = 0,
        NO_INTERNET = 1,
        DUPLICATE = 2,
        INVALID = 3,
        SERVER_ERROR = 4,
        VERIFICATION_ERROR = 5,
    }

    /// <summary>What becomes of a second request for a key that is queued: it fails, or it shares the answer.</summary>
    public enum eDataServerCallbackMode { Single = 0, Additive = 1 }

    /// <summary>A handler is held once, however often it is added.</summary>
    public static event Action OnDataServerInitialized
    {
        add => s_OnDataServerInitialized.AddOnce(value);
        remove => s_OnDataServerInitialized.Remove(value);
    }

    /// <summary>"XX" while unknown, as the region's.</summary>
    public static string ClientCountryCode => s_Locale.Value.CountryCode;

    public static string ClientRegionCode => s_Locale.Value.RegionCode;

    public static string CachePath => Path.Combine(Utils.PersistentDataPath(), CACHE_FOLDER);

    public static DataServerClientCache Cache => s_Cache.Value;

    /// <summary>Always false: nobody can switch the client off. <see cref="KorvoInternetReachability"/> knows whether there is a network.</summary>
    public static bool DataServerOffline => false;

    /// <summary>For tests, which sign documents with a key of their own.</summary>
    internal static RSA Verifier
    {
        set => s_RSAVerifier.Value = value;
    }

    public bool IsInitialized { get; private set; }

    /// <summary>Where the server is asked.</summary>
    public string ServerUrl { get; private set => field = AsRoot(value); } = "";

    /// <summary>Whether there is anybody to ask.</summary>
    internal static bool HasServer => DataServerClientSettings.Current.ServerUrl.Length > 0 || Current is { ServerUrl.Length: > 0 };

    /// <summary>Opens the client for this version of the game. What another version has kept is thrown away.</summary>
    /// <param name="serverUrl">Empty: the server that the configuration names.</param>
    public void Initialize(DataServerClientSettings settings, string serverUrl = "", eDataServerCallbackMode callbackMode = eDataServerCallbackMode.Single)
        => Initialize(DeviceInfo.Version, serverUrl, settings, callbackMode);

    /// <summary>For any version of the game.</summary>
    internal void Initialize(string version, string serverUrl = "", DataServerClientSettings? settings = null, eDataServerCallbackMode callbackMode = default)
    {
        if (m_Configuration == null)
        {
            m_Configuration = DynamicConfiguration.Create<DataServerClientConfiguration>();
            m_Configuration.Updated += _ => ConfigurationUpdate();
            m_Configuration.Load();
            ConfigurationUpdate();
        }
        if (serverUrl.Length > 0)
            ServerUrl = serverUrl;
        m_Parameters[ParameterKeys.VERSION_KEY] = version;
        m_Parameters[ParameterKeys.BRAND_KEY] = settings?.BrandName ?? "";
        m_Parameters[ParameterKeys.APP_NAME_KEY] = settings?.AppName ?? "";
        m_Parameters[ParameterKeys.PLATFORM_KEY] = GOOGLEPLAY_PLATFORM_NAME + UniqueProjectIdentifier.GlobalIdentifier;
        m_IsInternetReachable = KorvoInternetReachability.Instance.IsInternetReachable;
        KorvoInternetReachability.Instance.RegisterCallback(InternetStatusChange);
        if (Preferences.GetText(VERSION_PREFERENCE) != version)
        {
            Cache.Delete();
            Preferences.SetText(VERSION_PREFERENCE, version);
        }
        m_CallbackMode = callbackMode;
        IsInitialized = true;
        StartBatchTimer();
        s_OnDataServerInitialized.Handlers?.Invoke();
    }

    protected override void Clear()
    {
        base.Clear();
        AbortRequests();
        m_Requests.Clear();
        KorvoInternetReachability.Current?.UnRegisterCallback(InternetStatusChange);
        s_OnDataServerInitialized.Clear();
    }

    public void ConfigurationUpdate() => ServerUrl = m_Configuration?.ProductionURL ?? "";

    /// <summary>The best document there is now. The callback hears of a newer one.</summary>
    public static JSONFile GetJSONFileForKey(string key, DataServerRequestCallback? callback)
        => GetJSONFileForKey(key, GetResourcesFilePath(key), callback);

    public static JSONFile GetJSONFileForKey(string key, string? defaultPath, DataServerRequestCallback? callback)
    {
        var document = new JSONFile();
        document.Initialize(GetFilePathForKey(key, defaultPath, callback));
        return document;
    }

    public static string? GetFilePathForKey(string key, DataServerRequestCallback? callback)
        => GetFilePathForKey(key, GetResourcesFilePath(key), callback);

    /// <summary>The proven copy from the cache, else the default. None without a default: the copy then waits for the server's word.</summary>
    public static string? GetFilePathForKey(string key, string? defaultPath, DataServerRequestCallback? callback = null)
    {
        var request = new DataServerRequest(key, callback) { WriteToDisk = true, CachedText = ReadProven(key) };
        bool isCached = request.CachedText.Length > 0;
        if (isCached)
            request.Hash = request.CachedText.hashtableFromJson()?[HASH_KEY] as string ?? "";
        request.Send();
        return isCached && !string.IsNullOrEmpty(defaultPath) ? Cache.GetFilePath(key) : defaultPath;
    }

    /// <summary>Where the key's document lies without asking anybody: a proven copy, else the shipped one, else none.</summary>
    public static string? GetLocalFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
            return null;
        return IsCached(key) ? Cache.GetFilePath(key) : GetResourcesFilePath(key);
    }

    /// <summary>What lies at <see cref="GetLocalFilePath"/>; none when nothing does.</summary>
    public static JSONFile? CachedJSONFileForKey(string key)
    {
        if (GetLocalFilePath(key) is not { } path)
            return null;
        var document = new JSONFile();
        document.Initialize(path);
        return document;
    }

    public static string? GetResourcesFilePath(string key) => JSONFile.DefaultPathWithKey(key, appendPlatform: true);

    public static string? GetCacheFilePath(DataServerClientCache? cache, string key) => cache?.GetFilePath(key);

    /// <summary>Where test devices put the document as it was read.</summary>
    public static string? GetDebugFilePath(string key)
        => Cache.GetFilePath(key) is { } path ? Path.ChangeExtension(path, ".debug.json") : null;

    public static void DeleteFromCache(string key) => Cache.Delete(key);

    /// <summary>Whether the player is, or for this key ever was, in a country with such a law. An unknown country counts as one.</summary>
    public static bool IsGdprComplianceRequired(string key)
        => DataServerClientLocale.IsUnknownCountryCode(ClientCountryCode)
            || s_Locale.Value.IsGdprComplianceRequired([.. Cache.GetUsedCountryCodes(key), ClientCountryCode]);

    /// <summary>Whether the text is a document and its signature, parted by U+0000, and the signature is the server's.</summary>
    public static bool VerifyData(string text)
    {
        string[] parts = text.Split('\0');

        // Only ASCII is signed: all other characters count as question marks. Somebody could swap them, and the signature would still fit.
        if (parts.Length != 2 || !Ascii.IsValid(text))
            return false;
        byte[] document = Encoding.ASCII.GetBytes(parts[0]);
        byte[] signature = new byte[parts[1].Length];
        return Convert.TryFromBase64String(parts[1], signature, out int length)
            && s_RSAVerifier.Value.VerifyData(document, signature.AsSpan(0, length), new(HASH_ALGORITHM), RSASignaturePadding.Pkcs1);
    }

    public static void Log(string message) => Dekorvo.Log(nameof(DataServerClient), message);

    public static void LogWarning(string message) => Dekorvo.LogWarning(nameof(DataServerClient), message);

    public static void LogError(string message) => Dekorvo.LogError(nameof(DataServerClient), message);

    /// <summary>With its closing slash: without one, the query's first word would become part of the host's name.</summary>
    internal static string AsRoot(string address) => address.Length == 0 || address.EndsWith('/') ? address : address + "/";

    private static bool IsCached(string key) => ReadProven(key).Length > 0;

    /// <summary>Empty when the cache has no copy, or none that the server has signed.</summary>
    private static string ReadProven(string key) => Cache.Read(key) is var text && VerifyData(text) ? text : "";

    private static RSA MakeVerifier()
    {
        var verifier = RSA.Create();
        verifier.FromXmlString(DataServerClientSettings.Current.PublicKey);
        return verifier;
    }
}
