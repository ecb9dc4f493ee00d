using Korvo.Advertisements.Views;

namespace Game;

/// <summary>The steps between the title page and the main menu of a game that has ads.</summary>
public static class AdScenes
{
    /// <summary>Decided by what is known at this moment: a child never waits for a server.</summary>
    public static string ActionAfterTitlePage
        => AdvertisementHelper.Initialized && AdvertisementHelper.IsAdvertisementEnabled ? "GO_TO_AD_WARNING" : CrossPromoView.NEXT_SCENE;

    public static void Register()
    {
        Register("AdWarning", () => new AdvertisementWarningView { m_NextSceneActionKey = "GO_TO_AD_INTRO" });
        Register("AdIntro", () => new AdvertisementIntroView { m_ActionKey = "GO_TO_MAIN_MENU" });
        Register("AdAgeGate", () => new AdvertisementAgeGate());
        AdConsolePanel.Register();
    }

    private static void Register(string name, Func<View> makeView)
        => Scenes.Register(name, () => new PassingScene(makeView, page => LandingPageScene.AddPictures(page)));
}
