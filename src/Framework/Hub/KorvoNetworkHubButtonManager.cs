namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>The button to the maker's other games.</summary>
public sealed class KorvoNetworkHubButtonManager : SingletonComponent<KorvoNetworkHubButtonManager>
{
    /// <summary>Shows the button when that place of the game has one.</summary>
    public void ShowHubButton(string location)
    {
    }

    /// <param name="clearCache">Forgets the place as well.</param>
    public void RemoveKorvoNetworkHubButton(bool clearCache)
    {
    }
}
