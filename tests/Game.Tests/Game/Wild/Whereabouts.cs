namespace Game;

/// <summary>Looks at the game now and then, and counts how often each screen, and each notable thing on one, has come.</summary>
internal sealed class Whereabouts
{
    public const string WARNING = "warning of advertisements";
    public const string POSTER = "hub: poster";
    public const string FILM = "hub: film";
    public const string GRID = "hub: grid";
    public const string PICTURE_GATE = "picture gate";

    /// <summary>What the game shows on its own.</summary>
    public static readonly string[] Alone =
        ["VIDEO_PLAYER", "LANDING_PAGE", "MAIN_MENU", "DRESS_UP", "PHOTO_FUN", "live camera", "PHOTO_ALBUM", "STICKER_GAME", "AGE_GATE", "SETTINGS", "DIALOG_PROMPT"];

    /// <summary>What comes to that with the development server's samples.</summary>
    public static readonly string[] WithServers = [.. Alone, "drawer", WARNING, POSTER, FILM, "hub button", GRID, PICTURE_GATE];

    private static readonly (string Name, string Object)[] s_Sights = [("live camera", "Shutter"), ("drawer", "AppIcon"), ("hub button", "HubButtonFace")];

    private List<string> m_InSight = [];

    public SortedDictionary<string, int> Reached { get; } = new(StringComparer.Ordinal);

    /// <summary>It covers all views but its own gate and question, for which it lets touches through.</summary>
    public static bool IsHubInFront => KorvoNetworkHubAdService.MoreKorvoAdService is { MoreKorvoIsShowing: true, MoreKorvoHub.m_CanvasGroup.BlocksHits: true };

    /// <summary>What is in front: a view's key, or one of the names above.</summary>
    public static string Now => (FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView) switch
    {
        null => "between screens",
        _ when IsHubInFront => SceneObject.FindFirst<MoreKorvoVideoPopupView>() is not null ? FILM : SceneObject.FindFirst<MoreKorvoImagePopupView>() is not null ? POSTER : GRID,
        DialogPromptView when FlowManager.Instance.IsViewOnTheStack("AD_WARNING") => WARNING,
        AgeGateView { m_AgeGate.Challenge: PictureChallenge } => PICTURE_GATE,
        var view => view.Key,
    };

    public void Look()
    {
        List<string> inSight = [Now, .. s_Sights.Where(sight => SceneObject.Find(sight.Object).Exists()).Select(sight => sight.Name)];
        foreach (string name in inSight.Except(m_InSight))
            Count(name);
        m_InSight = inSight;
    }

    public void Count(string name) => Reached[name] = Reached.GetValueOrDefault(name) + 1;
}
