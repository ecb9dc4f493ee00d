using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace Game;

/// <summary>Loads named assets out of bundles. What is asked for while its bundle is on the way waits for it.</summary>
public sealed class BundledAssetsLoader : Component
{
    private const string CACHE_FOLDER = "BundleCache";
    private const string INVALID_BUNDLE = "Trying to load an invalid asset bundle!";

    private static readonly EngineInstance<BundledAssetsLoader> s_Instance = new();
    private static readonly EngineEvent<Action<string, string, Asset?>> s_AssetImportSuccessful = new();
    private static readonly EngineEvent<Action<string, string, string>> s_AssetImportFailed = new();

    private readonly Dictionary<string, AssetBundle> m_LoadedAssetBundles = [];
    private readonly Dictionary<string, QueuedAssetBundle> m_AssetBundlesToLoadQueue = [];

    /// <summary>Bundle, asset's name, and the asset; none when the bundle has no such one.</summary>
    public static event Action<string, string, Asset?> m_AssetImportSuccessful
    {
        add => s_AssetImportSuccessful.Add(value);
        remove => s_AssetImportSuccessful.Remove(value);
    }

    /// <summary>Bundle, asset's name, and why the bundle or its asset is not to be had.</summary>
    public static event Action<string, string, string> m_AssetImportFailed
    {
        add => s_AssetImportFailed.Add(value);
        remove => s_AssetImportFailed.Remove(value);
    }

    public static BundledAssetsLoader Instance
    {
        get
        {
            if (s_Instance.Current is null)
                (SceneObject.FindFirst<BundledAssetsLoader>() ?? new SceneObject(nameof(BundledAssetsLoader)).Add<BundledAssetsLoader>()).BecomeInstance();
            return s_Instance.Current!;
        }
    }

    private static string CacheFolder => Path.Combine(Folders.Caches, CACHE_FOLDER);

    protected override void OnStart()
    {
        if (s_Instance.Current is null)
            BecomeInstance();
    }

    protected override void OnDestroy()
    {
        foreach (var bundle in m_LoadedAssetBundles.Values)
            bundle.Unload(unloadAllLoadedObjects: false);
        m_LoadedAssetBundles.Clear();
        m_AssetBundlesToLoadQueue.Clear();
        s_AssetImportSuccessful.Clear();
        s_AssetImportFailed.Clear();
        s_Instance.Release(this);
    }

    public void ImportAssetWithCallback(string bundleName, string assetName)
    {
        if (m_LoadedAssetBundles.ContainsKey(bundleName))
        {
            ImportSuccessful(bundleName, assetName);
            return;
        }
        QueueAssetToLoad(bundleName, assetName);
        LoadBundleAndAsset(bundleName, assetName);
    }

    public void QueueAssetToLoad(string bundleName, string assetName) => Queued(bundleName).AssetsToLoad.Add(assetName);

    /// <summary>A bundle that nobody downloads will never come.</summary>
    public void LoadBundleAndAsset(string bundleName, string assetName)
    {
        var queued = Queued(bundleName);
        if (queued.State != QueuedAssetBundle.eStates.NULL)
            return;
        queued.State = QueuedAssetBundle.eStates.LOADING;
        ImportFailure(bundleName, assetName, INVALID_BUNDLE);
    }

    /// <param name="assetName">Empty: the bundle's first asset.</param>
    public void ImportSuccessful(string bundleName, string assetName)
    {
        if (!m_LoadedAssetBundles.TryGetValue(bundleName, out var bundle))
        {
            Dekorvo.LogWarning("--- BundledAssetsLoader.ImportSuccessful() - AssetBundle wasn't previously loaded or was unloaded!");
            return;
        }
        if (!bundle.Exists())
            Dekorvo.LogWarning("--- BundledAssetsLoader.ImportSuccessful() - AssetBundle was null!");
        var asset = ImportObjectFromAssetBundleWithoutCallbacks(bundleName, assetName);
        if (asset is null && bundle.Exists() && bundle.AssetNames.Any(name => name == assetName || assetName.Length == 0))
            ImportFailure(bundleName, assetName, $"'{assetName}' is damaged in the bundle '{bundleName}'.");
        else
            s_AssetImportSuccessful.Handlers?.Invoke(bundleName, assetName, asset);
    }

    public void ImportFailure(string bundleName, string assetName, string error)
    {
        Dekorvo.LogError(error);
        m_AssetBundlesToLoadQueue.Remove(bundleName);
        s_AssetImportFailed.Handlers?.Invoke(bundleName, assetName, error);
    }

    public Asset? ImportObjectFromAssetBundleWithoutCallbacks(string bundleName, string assetName)
        => m_LoadedAssetBundles.GetValueOrDefault(bundleName) is { AssetNames: [var first, ..] } bundle
            ? bundle.LoadAsset<Asset>(assetName.Length > 0 ? assetName : first)
            : null;

    public void LoadAllQueuedAssetsFromBundle(string bundleName)
    {
        if (!HasAssetsToLoadForBundle(bundleName))
            return;
        foreach (string assetName in m_AssetBundlesToLoadQueue[bundleName].AssetsToLoad.ToArray())
            ImportSuccessful(bundleName, assetName);
    }

    public bool HasAssetsToLoadForBundle(string bundleName) => m_AssetBundlesToLoadQueue.GetValueOrDefault(bundleName) is { AssetsToLoad.Count: > 0 };

    /// <summary>What has been loaded from the bundle lives on.</summary>
    public void RemoveQueuedBundle(string bundleName)
    {
        m_AssetBundlesToLoadQueue.Remove(bundleName);
        UnloadAssetBundle(bundleName, unloadAllLoadedObjects: false);
    }

    public void UnloadAssetBundle(string bundleName, bool unloadAllLoadedObjects)
    {
        if (m_LoadedAssetBundles.Remove(bundleName, out var bundle))
            bundle.Unload(unloadAllLoadedObjects);
    }

    public void CleanBundleCache() => TryOnDisk(() =>
    {
        if (Directory.Exists(CacheFolder))
            Directory.Delete(CacheFolder, recursive: true);
    });

    /// <summary>A routine: fetches the bundle, hands out what waits for it, and lets it go again.</summary>
    /// <param name="path">An http(s) address or a file. The last download serves while its host can't be reached.</param>
    public IEnumerator DownloadBundleAndLoadAsset(string bundleName, string path, int version, string assetName)
    {
        Queued(bundleName).State = QueuedAssetBundle.eStates.LOADING;
        WebRequest? request = null;
        if (Uri.TryCreate(path, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
        {
            request = WebRequest.Get(path);
            request.MostBytes = WebRequest.MOST_ARCHIVE_BYTES;
            request.Send();
        }
        yield return request;

        Queued(bundleName).State = QueuedAssetBundle.eStates.LOADED;
        var bundle = m_LoadedAssetBundles.GetValueOrDefault(bundleName) ?? (request is null ? AssetBundle.LoadFromFile(path) : Receive(request, path));
        if (bundle is null)
        {
            ImportFailure(bundleName, "", request?.Error ?? INVALID_BUNDLE);
            yield break;
        }
        m_LoadedAssetBundles[bundleName] = bundle;
        LoadAllQueuedAssetsFromBundle(bundleName);
        RemoveQueuedBundle(bundleName);
    }

    private static AssetBundle? Receive(WebRequest request, string address)
    {
        string cached = Path.Combine(CacheFolder, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(address))));
        if (request.Error is not null)
            return request.IsNetworkError && File.Exists(cached) ? AssetBundle.LoadFromFile(cached) : null;
        var bundle = AssetBundle.LoadFromMemory(request.Body);
        if (bundle is not null)
            TryOnDisk(() => SafeFile.Write(cached, request.Body));
        return bundle;
    }

    private static void TryOnDisk(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogWarning($"The cache of bundles cannot be changed: {e.Message}");
        }
    }

    private void BecomeInstance()
    {
        s_Instance.Current = this;
        Owner.KeepAcrossScenes();
    }

    private QueuedAssetBundle Queued(string bundleName)
        => m_AssetBundlesToLoadQueue.GetValueOrDefault(bundleName) ?? (m_AssetBundlesToLoadQueue[bundleName] = new());

    public sealed class QueuedAssetBundle
    {
        public enum eStates
        {
            NULL,
            LOADING,
            LOADED,
        }

        public eStates State { get; set; }

        /// <summary>In the order in which they were asked for.</summary>
        public List<string> AssetsToLoad { get; } = [];
    }
}
