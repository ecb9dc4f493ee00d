namespace Framework;

/// <summary>Writes on its loading screen, in the player's language, that something is being loaded.</summary>
public sealed class LoadingScreenObj : Component
{
    private const string LOADING_TEXT = "Loading_Text";

    protected override void OnEnable() => OnShowingLoadingScreen();

    public void OnShowingLoadingScreen()
        => GetInChildren<BoundedText>(includeInactive: true)?.UpdateText(LocalizedTextUtility.GetLocalizedText(LOADING_TEXT, ""));
}
