using System.Collections;

namespace KorvoStudios.Utilities.DeepLinks;

/// <summary>Takes the links that the game is opened with to their handlers.</summary>
public sealed class DeepLinkManager : SingletonComponent<DeepLinkManager>
{
    private const string URL_KEY = "url";

    protected override void Initialize()
    {
        base.Initialize();
        NativeApp.SetListener(this);
    }

    /// <summary>A message of the device: a link as it is, or as {"url": "…"}.</summary>
    public void OnOpenUrl(string? uri)
    {
        if (!string.IsNullOrEmpty(uri))
            DeepLinkHandler.HandleUri(KorvoJson.jsonDecode(uri) is Hashtable members && members.ContainsKey(URL_KEY) ? members[URL_KEY]?.ToString() : uri);
    }

    /// <summary>The same for links from within the game.</summary>
    public void OpenUri(string? uri) => OnOpenUrl(uri);
}
