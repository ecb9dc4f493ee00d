namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>The button to the maker's other games.</summary>
public sealed class KorvoNetworkHubButtonManager : SubjectObserver
{
    private static readonly EngineLocal<KorvoNetworkHubButtonManager?> m_Instance = new();

    public static KorvoNetworkHubButtonManager Instance
    {
        get
        {
            if (!m_Instance.Value.Exists())
            {
                var home = new SceneObject(nameof(KorvoNetworkHubButtonManager));
                m_Instance.Value = home.Add<KorvoNetworkHubButtonManager>();
                home.KeepAcrossScenes();
            }
            return m_Instance.Value;
        }
    }

    /// <summary>Shows the button when that place of the game has one.</summary>
    public void ShowHubButton(string location)
    {
    }

    /// <param name="clearCache">Forgets the place as well.</param>
    public void RemoveKorvoNetworkHubButton(bool clearCache)
    {
    }
}
