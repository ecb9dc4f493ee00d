using Korvo.Advertisements.Views;

namespace Game;

/// <summary>The steps between the title page and the main menu of a game that has ads. They keep the title page's picture, so nothing flickers.</summary>
public sealed class AdScenes(string name, Func<View> makeView) : ISceneLayout
{
    /// <summary>Decided by what is known at this moment: a child never waits for a server.</summary>
    public static string ActionAfterTitlePage
        => AdvertisementHelper.Initialized && AdvertisementHelper.IsAdvertisementEnabled ? "GO_TO_AD_WARNING" : CrossPromoView.NEXT_SCENE;

    public static void Register()
    {
        Scenes.Register("AdWarning", () => new AdScenes("AdWarning", () => new AdvertisementWarningView { m_NextSceneActionKey = "GO_TO_AD_INTRO" }));
        Scenes.Register("AdIntro", () => new AdScenes("AdIntro", () => new AdvertisementIntroView { m_ActionKey = "GO_TO_MAIN_MENU" }));
        Scenes.Register("AdAgeGate", () => new AdScenes("AdAgeGate", () => new AdvertisementAgeGate()));
        AdConsolePanel.Register();
    }

    public void Build()
    {
        var screen = ScreenParts.MakeScreen(name, makeView());
        LandingPageScene.AddPictures(screen);
        screen.ShowOnInterface();
    }
}
