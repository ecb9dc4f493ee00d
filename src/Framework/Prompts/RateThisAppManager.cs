namespace Framework;

/// <summary>Asks a grown-up now and then to rate the game.</summary>
public sealed class RateThisAppManager : Singleton<RateThisAppManager>
{
    /// <summary>The player has rated the game.</summary>
    public bool IsAppRated => false;

    /// <summary>Counts a round of play; true when the question came up.</summary>
    public bool TriggerPopup() => false;
}
