namespace Game;

/// <summary>Decides whether there is something to be shown at a place of the game, and shows it.</summary>
public static class AdvertisementHelper
{
    public static void PreloadAdvertisement(string location, bool ignorePlayTimeTimer)
    {
    }

    public static void ShowAdvertisement(string location, int reward, string locationPrefix, bool ignoreTimers)
    {
    }
}
