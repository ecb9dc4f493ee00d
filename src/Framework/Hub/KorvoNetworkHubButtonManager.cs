namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>The button to the maker's other games.</summary>
public sealed class KorvoNetworkHubButtonManager : SingletonComponent<KorvoNetworkHubButtonManager>
{
    /// <summary>Shows the button when that place of the game has one.</summary>
    public void ShowHubButton(string location)
    {
    }

    /// <summary>The hub that the button has opened is gone.</summary>
    public void KorvoNetworkHubButtonFinishedCallback()
    {
    }

    /// <param name="clearCache">Forgets the place as well.</param>
    public void RemoveKorvoNetworkHubButton(bool clearCache)
    {
    }
}
