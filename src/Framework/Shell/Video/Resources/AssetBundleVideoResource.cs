/*
 * Finds a video's clip in an asset bundle and keeps both after the first use. GetVideoClip looks
 * for a loaded bundle under the path's file name, then for a file through GetAssetBundlePath, and
 * takes the clip named by m_AssetKey from it. Unload destroys the clip alone; Dispose goes on to
 * unload the bundle with the objects loaded from it.
 */
using KorvoStudios.Core;

namespace KorvoStudios.Videos.VideoResources;

/// <summary>A video whose clip lies in a bundle, which is looked for on its first use.</summary>
public sealed class AssetBundleVideoResource : VideoResource, IDisposable
{
    private const string PLATFORM_TOKEN = "${Application.platform}";

    /// <summary>Below the data folder, else below the content.</summary>
    public string m_AssetBundlePath = "";

    /// <summary>The clip's name in the bundle.</summary>
    public string m_AssetKey = "";

    private AssetBundle? m_AssetBundle;
    private FilmClip? m_VideoClip;

    public static AssetBundle? GetLoadedAssetBundle(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        return AssetBundle.Loaded.FirstOrDefault(bundle => bundle.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>None when there is no such file.</summary>
    public static string? GetAssetBundlePath(string relativePath)
    {
        ArgumentNullException.ThrowIfNull(relativePath);
        // The token is replaced before the paths are combined, because both candidates need the
        // platform's name in them. The data folder wins when both files exist.
        relativePath = relativePath.Replace(PLATFORM_TOKEN, PlatformDirectoryResolver.GetPlatformName(DeviceInfo.Platform));
        string kept = Path.Combine(Folders.Data, relativePath), shipped = Path.Combine(Folders.Content, relativePath);
        return File.Exists(kept) ? kept : FileExistsInStreamingAssets(shipped) ? shipped : null;
    }

    public static bool FileExistsInStreamingAssets(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        return File.Exists(uri);
    }

    public override FilmClip? GetVideoClip()
    {
        if (!m_AssetBundle.Exists() && m_AssetBundlePath.Length > 0)
        {
            // "videos/intro" is searched among the loaded bundles as "intro". A path that ends in
            // a slash has no file name, so only the search for a file is left.
            m_AssetBundle = Path.GetFileName(m_AssetBundlePath) is { Length: > 0 } name ? GetLoadedAssetBundle(name) : null;
            if (m_AssetBundle is null && GetAssetBundlePath(m_AssetBundlePath) is { } file)
                m_AssetBundle = AssetBundle.LoadFromFile(file);
        }
        if (!m_VideoClip.Exists())
            m_VideoClip = m_AssetBundle?.LoadAsset<FilmClip>(m_AssetKey);
        return m_VideoClip;
    }

    public void Unload() => m_VideoClip?.DestroyNow();

    public void Dispose()
    {
        Unload();
        m_AssetBundle?.Unload(unloadAllLoadedObjects: true);
    }
}
