namespace Framework;

// what has come: its pictures, and the deleting of what nobody wants any more
public static partial class KorvoNetworkContentProvider
{
    /// <summary>How many addresses have been found or fetched in this run.</summary>
    public static int TextureCount => s_State.Value.Files.Count;

    /// <summary>Where the apps' pictures are kept; empty when their addresses name no folder in which a download may lie.</summary>
    public static string CacheFolder => Path.GetDirectoryName(CreativeFiles.PathOf(CreativeFiles.Parse(KorvoNetworkService.Configuration?.BaseURI))) ?? "";

    /// <summary>Where the file of that address lies; none unless a batch of this run has brought it and it is there. Reads nothing.</summary>
    public static string? GetFileForRemoteURI(string? assetUri) => Find(assetUri) is { } path && File.Exists(path) ? path : null;

    /// <summary>The same as a question, by the name that a document gives it.</summary>
    public static bool HasFileForUri(string? assetName) => !string.IsNullOrEmpty(assetName) && GetFileForRemoteURI(assetName.BuildAssetURI()) != null;

    /// <summary>As <see cref="LoadTexture"/>. To ask for an address that no batch has brought is an error.</summary>
    public static Texture? GetTextureForRemoteURI(string? assetUri, CreativeKind kind = CreativeKind.Poster)
    {
        if (string.IsNullOrEmpty(assetUri))
            return null;
        if (Find(assetUri) is { } path)
            return LoadTexture(path, kind);
        Log.Error(TAG, assetUri);
        return null;
    }

    /// <summary>As <see cref="LoadTexture"/>, by the name that a document gives it.</summary>
    public static Texture? GetTextureForUri(string? assetName, CreativeKind kind = CreativeKind.Poster)
        => !string.IsNullOrEmpty(assetName) && Find(assetName.BuildAssetURI()) is { } path ? LoadTexture(path, kind) : null;

    /// <summary>
    /// A new texture at every call, which the caller destroys. None when the file is missing or holds no whole picture, or one
    /// too large for its kind; such a download is deleted, so that the next batch fetches it anew. No icon while too many are in use.
    /// </summary>
    public static Texture? LoadTexture(string filePath, CreativeKind kind = CreativeKind.Poster)
    {
        if (kind == CreativeKind.Icon && !HasRoomForIcons())
        {
            Dekorvo.LogWarning(TAG, $"{filePath} is left out: too many icons are in use. Offer fewer apps, or smaller icons.");
            return null;
        }
        if (CreativeFiles.Read(filePath, CreativeLimits.PICTURE_BYTES) is not { } bytes)
            return null;
        int most = CreativeLimits.MostPixels(kind);
        if (Texture.FromUntrusted(bytes, most, CreativeLimits.LongestSide(kind)) is { } texture)
        {
            texture.Name = Path.GetFileName(filePath);
            if (kind == CreativeKind.Icon)
                s_State.Value.Icons.Add(new(texture));
            return texture;
        }
        Dekorvo.LogWarning(TAG, $"{filePath} holds no whole picture, or one of more than {most} pixels.");
        if (s_State.Value.Files.ContainsValue(filePath))
            CreativeFiles.Delete(filePath);
        return null;
    }

    /// <summary>One more will name its files: nothing is deleted until all have.</summary>
    public static void RequiresCachedAssetCleanup() => s_State.Value.CleanupListsRequired++;

    /// <summary>Names files that are still wanted. Those beside them that nobody has named in this run are deleted.</summary>
    public static void QueueCachedAssetsCleanup(IEnumerable<string?> uris)
    {
        ArgumentNullException.ThrowIfNull(uris);
        var state = s_State.Value;
        state.PathsToKeep.UnionWith(uris.Select(uri => CreativeFiles.PathOf(CreativeFiles.Parse(uri))).OfType<string>());
        if (++state.CleanupListsReceived < state.CleanupListsRequired)
            return;

        // a file that is being written just now still has a longer name
        CreativeFiles.Clean(CacheFolder,
            file => state.PathsToKeep.Contains(file) || state.Unwritten.Keys.Any(path => file.StartsWith(path, StringComparison.Ordinal)));
    }

    private static bool HasRoomForIcons()
    {
        var icons = s_State.Value.Icons;
        icons.RemoveAll(entry => PixelsOf(entry) == 0);
        return icons.Sum(PixelsOf) < CreativeLimits.PIXELS_OF_ALL_ICONS;

        static int PixelsOf(WeakReference<Texture> entry) => entry.TryGetTarget(out var texture) && texture.Exists() ? texture.Width * texture.Height : 0;
    }

    private static string? Find(string? assetUri) => CreativeFiles.Parse(assetUri) is { } uri ? s_State.Value.Files.GetValueOrDefault(uri.AbsoluteUri) : null;
}
